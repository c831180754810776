import { dirname, relative, resolve } from 'node:path'

const root = dirname(import.meta.dirname)

/** Checks that a page passes its own path to `usePageParams`. Type checks can't, since types don't know their file. */
const ownParams = {
  create: (context) => ({
    CallExpression({ callee, arguments: pages }) {
      if (callee.name !== 'usePageParams') return
      const path = /src[\\/](.*)\.vue$/.exec(context.filename)?.[1].replaceAll('\\', '/')
      for (const node of pages)
        if (node.value !== path) context.report({ node, message: `Pass this page's own path: ${path}.` })
    },
  }),
}

/** The folders of the client. Each may import only those after it, and `domain`. */
const layers = ['components', 'widgets', 'composables', 'shared', 'between-pages', 'phone']

/**
 * Returns the error message if `file` may not import `imported`, otherwise undefined. Both are paths from the project's
 * root, or names of packages.
 */
function faultOf(file, imported) {
  const [folder, layer] = file.split(/[\\/]/)
  const [importedFolder, importedLayer] = imported.split(/[\\/]/)
  if (folder === 'domain' && importedFolder !== folder)
    return '`domain` imports only itself: client and server both run it.'
  if (['src', 'server'].includes(importedFolder) && importedFolder !== folder)
    return 'Client and server share only `domain`.'
  if (
    folder === 'src' &&
    layers.includes(importedLayer) &&
    layers.indexOf(importedLayer) < layers.indexOf(layer)
  )
    return `Imports go one way: ${layers.join(' → ')}.`
}

/** Checks which folders a file imports. */
const folders = {
  create(context) {
    const file = relative(root, context.filename)
    function check({ source }) {
      // `import()` with a variable has no value.
      if (typeof source?.value !== 'string') return
      const path = source.value.replace(/^@\//, 'src/').replace(/^#/, '')
      const imported = path.startsWith('.') ? relative(root, resolve(dirname(context.filename), path)) : path
      const message = faultOf(file, imported)
      if (message) context.report({ node: source, message })
    }
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      TSImportType: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    }
  },
}

export default { meta: { name: 'project' }, rules: { 'own-params': ownParams, folders } }
