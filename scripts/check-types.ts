// Checks the types of code and pages, and reports missing `await`s.
// TypeScript has to stay at version 6: pages are read through its compiler API, and version 7 has a different one.
import { proxyCreateProgram } from '@volar/typescript'
import { createParsedCommandLine, createVueLanguagePlugin } from '@vue/language-core'
import ts from 'typescript'
import { forgottenAwaits } from './forgotten-await.ts'

const config = 'tsconfig.json'
const page = { extension: 'vue', isMixedContent: true, scriptKind: ts.ScriptKind.Deferred }
const { vueOptions } = createParsedCommandLine(ts, ts.sys, config)
const project = ts.parseJsonSourceFileConfigFileContent(
  ts.readJsonConfigFile(config, ts.sys.readFile),
  ts.sys,
  '.',
  { allowNonTsExtensions: true },
  config,
  undefined,
  [page],
)
const { fileNames, options } = project

/**
 * Adds the missing `await`s to the compiler's own diagnostics. Those in pages are then reported at their lines in the
 * `.vue` files, not in the code that is generated from them.
 */
function createProgram(programOptions: ts.CreateProgramOptions): ts.Program {
  const program = ts.createProgram(programOptions)
  const { getSemanticDiagnostics } = program
  program.getSemanticDiagnostics = () => [
    ...getSemanticDiagnostics(),
    ...fileNames.flatMap((name) => forgottenAwaits(program.getTypeChecker(), program.getSourceFile(name)!)),
  ]
  return program
}

const host = ts.createCompilerHost(options)
const program = proxyCreateProgram(ts, createProgram as typeof ts.createProgram, () => [
  createVueLanguagePlugin<string>(ts, options, vueOptions, (name) => name),
])({
  rootNames: fileNames,
  options,
  host,
  configFileParsingDiagnostics: ts.getConfigFileParsingDiagnostics(project),
})

const diagnostics = ts.getPreEmitDiagnostics(program)
const format = process.stdout.isTTY ? ts.formatDiagnosticsWithColorAndContext : ts.formatDiagnostics
process.stdout.write(format(diagnostics, host))
process.exitCode = diagnostics.length ? 1 : 0
