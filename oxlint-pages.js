// A page reads its own parameters: no type knows in which file it stands.
const ownParams = {
  create: (context) => ({
    CallExpression({ callee, arguments: pages }) {
      if (callee.name !== 'usePageParams') return
      const own = /src[\\/](.*)\.vue$/.exec(context.filename)?.[1].replaceAll('\\', '/')
      for (const node of pages)
        if (node.value !== own) context.report({ node, message: `This page is ${own}.` })
    },
  }),
}
export default { meta: { name: 'pages' }, rules: { 'own-params': ownParams } }
