// Checks the types of code and pages, and tells where an `await` is forgotten.
// TypeScript stays at 6: the pages are read through its compiler API, in whose place version 7 has another.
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

/** Among the compiler's own findings these too are told by their places in the pages, not in the code made of them. */
function createProgram(given: ts.CreateProgramOptions): ts.Program {
  const program = ts.createProgram(given)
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

const faults = ts.getPreEmitDiagnostics(program)
const format = process.stdout.isTTY ? ts.formatDiagnosticsWithColorAndContext : ts.formatDiagnostics
process.stdout.write(format(faults, host))
process.exitCode = faults.length ? 1 : 0
