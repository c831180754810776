// Decides which code is bundled into one file. On a phone's connection each file costs a round trip, so there is one
// file for all pages of an area: a user who opens one of them will probably open others. Small areas share one file.
import type { Rolldown } from 'vite'

type Groups = Extract<Rolldown.OutputOptions['codeSplitting'], object>
type Modules = Parameters<
  Extract<NonNullable<Groups['groups']>[number]['name'], (...args: never[]) => unknown>
>[1]

/**
 * Captures a page's area, which is its folder in `components`; the gallery has none. Pages in `src` itself are from
 * earlier releases, except the sign-in page, whose code is in the group `start`.
 */
const page = /\/src\/(?:components\/([^/]+)\/.+|[^/]+)\.vue$/

/**
 * Returns the area whose pages import a module, "common" if the pages of several areas do, or null if no page does.
 * Lazy imports don't count. The phone's elements are always "common".
 */
function areaOf(module: string, modules: Modules): string | null {
  if (module.includes('/src/phone/elements/')) return 'common'
  const areas = new Set<string>()
  const users = new Set([module.replace(/\?vue.*/, '')])
  // The loop also reaches the modules that it adds to the set.
  for (const user of users) {
    const found = page.exec(user)
    if (found) areas.add(found[1] ?? 'earlier')
    else for (const importer of modules.getModuleInfo(user)?.importers ?? []) users.add(importer)
  }
  return areas.size > 1 ? 'common' : ([...areas][0] ?? null)
}

export const codeGroups: Groups = {
  // Otherwise the first area's file would include shared modules, and all other areas would have to load it.
  includeDependenciesRecursively: false,
  groups: [
    { name: 'start', tags: ['$initial'] },
    { name: areaOf, debugName: 'areas', minSize: 40_000 },
    { name: (id, modules) => areaOf(id, modules) && 'small', debugName: 'small areas' },
    // The phone's sheets and dialogs, except those that contain a library: users seldom open these.
    { name: 'boxes', test: /\/src\/phone\/(?!panel|.*(calendar-sheet|scan-box|read-code))/ },
  ],
}
