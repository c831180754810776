// Checks that a page passes its own path to `usePageParams`. Type checks can't, since types don't know their file.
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
export default { meta: { name: 'pages' }, rules: { 'own-params': ownParams } }
