// Which code comes in one file. On a phone's line each file costs a way there and back, so pages come by area:
// who opens one of them will open its neighbours too.
import type { Rolldown } from 'vite'

type Groups = Extract<Rolldown.OutputOptions['codeSplitting'], object>
type Modules = Parameters<
  Extract<NonNullable<Groups['groups']>[number]['name'], (...given: never[]) => unknown>
>[1]

/** A page lies in the folder of its area; those of the earlier releases lie above all areas. */
const page = /\/src\/(?:components\/([^/]+)\/.+|[^/]+)\.vue$/

/** The area whose pages alone need a module, or "common". What is fetched by itself later belongs to none. */
function areaOf(module: string, modules: Modules): string | null {
  if (module.includes('/src/phone/elements/')) return 'common'
  const areas = new Set<string>()
  const users = new Set([module.replace(/\?vue.*/, '')])
  // A set hands out what joins it meanwhile, too.
  for (const user of users) {
    const found = page.exec(user)
    if (found) areas.add(found[1] ?? 'earlier')
    else for (const importer of modules.getModuleInfo(user)?.importers ?? []) users.add(importer)
  }
  return areas.size > 1 ? 'common' : ([...areas][0] ?? null)
}

export const codeGroups: Groups = {
  // Otherwise the first area would take along what it needs, and all others would wait for it.
  includeDependenciesRecursively: false,
  groups: [
    { name: 'start', tags: ['$initial'] },
    { name: areaOf, debugName: 'areas', minSize: 40_000 },
    { name: (id, modules) => areaOf(id, modules) && 'small', debugName: 'small areas' },
    // Sheets and boxes of the phone. Those that bring a library with them are seldom opened.
    { name: 'boxes', test: /\/src\/phone\/(?!panel|.*(calendar-sheet|scan-box|read-code))/ },
  ],
}
