// Finds promises that are used like the values they bring, or left alone. Who means to leave one alone writes `void`.
import ts from 'typescript'

const { SyntaxKind, TypeFlags } = ts
const choices = [SyntaxKind.AmpersandAmpersandToken, SyntaxKind.BarBarToken]
const equalities = [SyntaxKind.EqualsEqualsEqualsToken, SyntaxKind.ExclamationEqualsEqualsToken]

export function forgottenAwaits(checker: ts.TypeChecker, file: ts.SourceFile): ts.Diagnostic[] {
  const found: ts.Expression[] = []
  const look = (node: ts.Node): void => {
    found.push(...slips(node))
    ts.forEachChild(node, look)
  }
  look(file)
  return found.map((node) => ({
    category: ts.DiagnosticCategory.Error,
    // Number and words are the compiler's own.
    code: 2773,
    messageText: "Did you forget to use 'await'?",
    file,
    start: node.getStart(file),
    length: node.getWidth(file),
  }))

  function slips(node: ts.Node): ts.Expression[] {
    if (ts.isExpressionStatement(node)) {
      const { expression } = node
      return !isAssignment(expression) && (brings(expression) || bringsMany(expression)) ? [expression] : []
    }
    if (ts.isIfStatement(node) || ts.isWhileStatement(node) || ts.isDoStatement(node))
      return [node.expression].filter(isPromise)
    if (ts.isConditionalExpression(node)) return [node.condition].filter(isPromise)
    if (ts.isPrefixUnaryExpression(node)) return [node.operand].filter(isPromise)
    if (ts.isBinaryExpression(node)) {
      const { left, right, operatorToken } = node
      if (choices.includes(operatorToken.kind)) return [left].filter(isPromise)
      // Whether two promises are the same one may be asked.
      if (!equalities.includes(operatorToken.kind) || (brings(left) && brings(right))) return []
      return [left, right].filter(isPromise)
    }
    if (ts.isTemplateSpan(node)) return [node.expression].filter(brings)
    if (ts.isCallExpression(node))
      return node.arguments.filter(
        (given, at) =>
          (brings(given) && isForAnything(given)) ||
          ((isPromise(given) || bringsMany(given)) && takesAnything(node, at)),
      )
    // A failure would pass by the `catch`.
    if (ts.isReturnStatement(node) && node.expression && isTried(node))
      return [node.expression].filter(brings)
    return []
  }

  function typesOf(node: ts.Expression): ts.Type[] {
    return alternatives(checker.getTypeAtLocation(node))
  }
  function brings(node: ts.Expression): boolean {
    return typesOf(node).some(hasThen)
  }
  function bringsMany(node: ts.Expression): boolean {
    return typesOf(node).some(
      (type) => checker.isArrayLikeType(type) && alternatives(type.getNumberIndexType()).some(hasThen),
    )
  }
  /** Whether there is one may be asked where there may be none. */
  function isPromise(node: ts.Expression): boolean {
    const none = TypeFlags.Undefined | TypeFlags.Null | TypeFlags.Void
    return brings(node) && !typesOf(node).some(({ flags }) => flags & none)
  }
  function isForAnything(given: ts.Expression): boolean {
    const wanted = checker.getContextualType(given)
    return !!wanted && (wanted.flags & (TypeFlags.Any | TypeFlags.Unknown)) !== 0
  }
  /** As `expect(…)` does, which tests a promise only with what follows. */
  function takesAnything(call: ts.CallExpression, at: number): boolean {
    const { parent } = call
    if (ts.isPropertyAccessExpression(parent) && /^(resolves|rejects)$/.test(parent.name.text)) return false
    const taker = checker.getResolvedSignature(call)?.declaration
    if (!taker || ts.isJSDocSignature(taker)) return false
    const type = taker.parameters[at]?.type?.getText()
    return ts
      .getEffectiveTypeParameterDeclarations(taker)
      .some(({ name, constraint }) => !constraint && name.text === type)
  }
}

const alternatives = (type?: ts.Type): ts.Type[] => (type?.isUnion() ? type.types : type ? [type] : [])
const hasThen = (type: ts.Type): boolean => !!type.getProperty('then')

function isAssignment(node: ts.Expression): boolean {
  if (!ts.isBinaryExpression(node)) return false
  const { kind } = node.operatorToken
  return kind >= SyntaxKind.FirstAssignment && kind <= SyntaxKind.LastAssignment
}

function isTried(node: ts.Node): boolean {
  const { parent } = node
  if (!parent || ts.isFunctionLike(parent)) return false
  return (ts.isTryStatement(parent) && parent.tryBlock === node) || isTried(parent)
}
