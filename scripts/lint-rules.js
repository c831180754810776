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

/** Returns what is wrong if a file imports another one, or a package. Both paths begin in the project's folder. */
function faultOf(file, imported) {
  const [home, layer] = file.split(/[\\/]/)
  const [source, lower] = imported.split(/[\\/]/)
  if (home === 'domain' && source !== home)
    return '`domain` imports only itself: client and server both run it.'
  if (['src', 'server'].includes(source) && source !== home) return 'Client and server share only `domain`.'
  if (home === 'src' && layers.includes(lower) && layers.indexOf(lower) < layers.indexOf(layer))
    return `Imports go one way: ${layers.join(' → ')}.`
}

/** Checks which folders a file imports. */
const folders = {
  create(context) {
    const file = relative(root, context.filename)
    function check({ source }) {
      if (!source) return
      const path = source.value.replace(/^@\//, 'src/').replace(/^#/, '')
      const imported = path.startsWith('.') ? relative(root, resolve(dirname(context.filename), path)) : path
      const message = faultOf(file, imported)
      if (message) context.report({ node: source, message })
    }
    return { ImportDeclaration: check, ExportNamedDeclaration: check, ExportAllDeclaration: check }
  },
}

export default { meta: { name: 'project' }, rules: { 'own-params': ownParams, folders } }
