import { spawnSync } from 'node:child_process'
import { mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'

const page = `<script setup lang="ts">
declare function expect<T>(found: T): { toBe(wanted: T): void; rejects: { toThrow(): Promise<void> } }
declare function ask(): Promise<boolean>
declare function log(...given: unknown[]): void
declare const known: Map<string, Promise<boolean>>
let last: Promise<boolean> | undefined

async function onTap() {
  ask() // told
  ask().catch(log) // told
  known.get('a')?.then(log) // told
  ;['a', 'b'].map(ask) // told
  if (!ask()) return // told
  const isMeant = known.size > 1 || ask()
  if (isMeant) log('meant') // told
  log(\`\${ask()}\`) // told
  log(ask()) // told
  expect(ask()).toBe(ask()) // told
  try {
    return ask() // told
  } catch {
    return ask()
  }
}

async function onSoundTap() {
  void ask()
  if (await ask()) last = ask()
  if (!last) last ??= ask()
  if (last === known.get('a')) log(await last)
  await expect(ask()).rejects.toThrow()
  await Promise.all([ask(), ask()])
  return ask()
}
</script>

<template>
  <button v-if="last" @click="onTap">确定</button>
  <button v-if="ask()" @click="onSoundTap()">取消</button><!-- told -->
</template>
`

test('a forgotten `await` is told by its line in the page', () => {
  const folder = mkdtempSync(join(tmpdir(), 'check-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  symlinkSync(resolve('node_modules'), join(folder, 'node_modules'), 'junction')
  const compilerOptions = {
    strict: true,
    module: 'ESNext',
    moduleResolution: 'Bundler',
    types: [],
    skipLibCheck: true,
  }
  writeFileSync(join(folder, 'tsconfig.json'), JSON.stringify({ compilerOptions, include: ['*'] }))
  writeFileSync(join(folder, 'page.vue'), page)

  const check = ['--import', 'tsx', resolve('check-types.ts')]
  const { stdout, status } = spawnSync(process.execPath, check, { cwd: folder, encoding: 'utf8' })
  const lines = page.split('\n').flatMap((line, at) => (line.includes('told') ? at + 1 : []))
  expect(
    [...new Set([...stdout.matchAll(/^page\.vue\((\d+),/gm)].map(([, line]) => Number(line)))],
    stdout,
  ).toEqual(lines)
  expect(status).toBe(1)
})
