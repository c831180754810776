// Finds promises that are used as if they were their values, and promises that are ignored. Write `void` before a
// promise to ignore it on purpose.
import ts from 'typescript'

const { SyntaxKind, TypeFlags } = ts
const choices = [SyntaxKind.AmpersandAmpersandToken, SyntaxKind.BarBarToken]
const equalities = [SyntaxKind.EqualsEqualsEqualsToken, SyntaxKind.ExclamationEqualsEqualsToken]

/** Returns a diagnostic for each missing `await` in a file. */
export function forgottenAwaits(checker: ts.TypeChecker, file: ts.SourceFile): ts.Diagnostic[] {
  const found: ts.Expression[] = []
  const visit = (node: ts.Node): void => {
    found.push(...mistakesIn(node))
    ts.forEachChild(node, visit)
  }
  visit(file)
  return found.map((node) => ({
    category: ts.DiagnosticCategory.Error,
    // The compiler's own code and text for this error.
    code: 2773,
    messageText: "Did you forget to use 'await'?",
    file,
    start: node.getStart(file),
    length: node.getWidth(file),
  }))

  function mistakesIn(node: ts.Node): ts.Expression[] {
    if (ts.isExpressionStatement(node)) {
      const { expression } = node
      return !isAssignment(expression) && (mayBePromise(expression) || hasPromises(expression))
        ? [expression]
        : []
    }
    if (ts.isIfStatement(node) || ts.isWhileStatement(node) || ts.isDoStatement(node))
      return [node.expression].filter(isPromise)
    if (ts.isConditionalExpression(node)) return [node.condition].filter(isPromise)
    if (ts.isPrefixUnaryExpression(node)) return [node.operand].filter(isPromise)
    if (ts.isBinaryExpression(node)) {
      const { left, right, operatorToken } = node
      if (choices.includes(operatorToken.kind)) return [left].filter(isPromise)
      // Two promises may be compared with each other.
      if (!equalities.includes(operatorToken.kind) || (mayBePromise(left) && mayBePromise(right))) return []
      return [left, right].filter(isPromise)
    }
    if (ts.isTemplateSpan(node)) return [node.expression].filter(mayBePromise)
    if (ts.isCallExpression(node))
      return node.arguments.filter(
        (argument, at) =>
          (mayBePromise(argument) && acceptsAnything(argument)) ||
          ((isPromise(argument) || hasPromises(argument)) && isGeneric(node, at)),
      )
    // Without an `await`, the `catch` wouldn't get the error.
    if (ts.isReturnStatement(node) && node.expression && isInTry(node))
      return [node.expression].filter(mayBePromise)
    return []
  }

  function typesOf(node: ts.Expression): ts.Type[] {
    return alternatives(checker.getTypeAtLocation(node))
  }
  function mayBePromise(node: ts.Expression): boolean {
    return typesOf(node).some(hasThen)
  }
  function hasPromises(node: ts.Expression): boolean {
    return typesOf(node).some(
      (type) => checker.isArrayLikeType(type) && alternatives(type.getNumberIndexType()).some(hasThen),
    )
  }
  /** Returns false if the value may also be undefined or null: conditions may test whether there is a promise. */
  function isPromise(node: ts.Expression): boolean {
    const none = TypeFlags.Undefined | TypeFlags.Null | TypeFlags.Void
    return mayBePromise(node) && !typesOf(node).some(({ flags }) => flags & none)
  }
  /** Returns whether an argument is passed to a parameter of type `any` or `unknown`. */
  function acceptsAnything(argument: ts.Expression): boolean {
    const type = checker.getContextualType(argument)
    return !!type && (type.flags & (TypeFlags.Any | TypeFlags.Unknown)) !== 0
  }
  /**
   * Returns whether a call accepts a value of any type `T` as this argument, as `expect(…)` does. Returns false before
   * `.resolves` and `.rejects`, which wait for the promise.
   */
  function isGeneric(call: ts.CallExpression, at: number): boolean {
    const { parent } = call
    if (ts.isPropertyAccessExpression(parent) && /^(resolves|rejects)$/.test(parent.name.text)) return false
    const callee = checker.getResolvedSignature(call)?.declaration
    if (!callee || ts.isJSDocSignature(callee)) return false
    const type = callee.parameters[at]?.type?.getText()
    return ts
      .getEffectiveTypeParameterDeclarations(callee)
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

function isInTry(node: ts.Node): boolean {
  const { parent } = node
  if (!parent || ts.isFunctionLike(parent)) return false
  return (ts.isTryStatement(parent) && parent.tryBlock === node) || isInTry(parent)
}
