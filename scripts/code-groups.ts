// Bundles the client into three files: the sign-in page, home, and all other pages. So once the user has opened a form,
// the code of every page and dialog is there, and a bad connection can't interrupt their work. Only the panel beside the
// phone and the gallery have a file of their own, with the sample data of both.
import type { Rolldown } from 'vite'

export const codeGroups: Extract<Rolldown.OutputOptions['codeSplitting'], object> = {
  groups: [
    { name: 'start', tags: ['$initial'] },
    {
      name: 'tools',
      test: /\/src\/(phone\/panel\/|components\/(gallery\.vue|(\w+\/)?pages\.ts)|widgets\/(gallery\/|.*\.samples\.ts))/,
      priority: 1,
      includeDependenciesRecursively: false,
    },
    {
      name: 'home',
      test: /\/src\/(components\/(main\/(main-mv|business|manager)|personal\/main)\.vue|pictures\/)|\/domain\/rules\/places/,
    },
    { name: 'pages' },
  ],
}
