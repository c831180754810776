import { spawnSync } from 'node:child_process'
import { mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'

const page = `<script setup lang="ts">
declare function expect<T>(found: T): { toBe(wanted: T): void; rejects: { toThrow(): Promise<void> } }
declare function save(): Promise<boolean>
declare function log(...values: unknown[]): void
declare const pending: Map<string, Promise<boolean>>
let last: Promise<boolean> | undefined

async function onTap() {
  save() // reported
  save().catch(log) // reported
  pending.get('a')?.then(log) // reported
  ;['a', 'b'].map(save) // reported
  if (!save()) return // reported
  const isSaved = pending.size > 1 || save()
  if (isSaved) log('saved') // reported
  log(\`\${save()}\`) // reported
  log(save()) // reported
  expect(save()).toBe(save()) // reported
  try {
    return save() // reported
  } catch {
    return save()
  }
}

async function onCorrectTap() {
  void save()
  if (await save()) last = save()
  if (!last) last ??= save()
  if (last === pending.get('a')) log(await last)
  await expect(save()).rejects.toThrow()
  await Promise.all([save(), save()])
  return save()
}
</script>

<template>
  <button v-if="last" @click="onTap">确定</button>
  <button v-if="save()" @click="onCorrectTap()">取消</button><!-- reported -->
</template>
`

test('a forgotten `await` is reported with its line in the page', () => {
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

  const check = ['--import', 'tsx', resolve('scripts/check-types.ts')]
  const { stdout, status } = spawnSync(process.execPath, check, { cwd: folder, encoding: 'utf8' })
  const lines = page.split('\n').flatMap((line, index) => (line.includes('reported') ? index + 1 : []))
  expect(
    [...new Set([...stdout.matchAll(/^page\.vue\((\d+),/gm)].map(([, line]) => Number(line)))],
    stdout,
  ).toEqual(lines)
  expect(status).toBe(1)
})
