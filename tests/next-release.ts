// A copy of the built client that is replaced by its next release while users have it open.
import { cp, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { clientFolder } from './app'

export interface Release {
  folder: string
  /** Renames all files with code, as each new release does. */
  replace(): Promise<void>
  remove(): Promise<void>
}

/** Copies the built client to a temporary folder. Call `remove` at the end. */
export async function copyClient(): Promise<Release> {
  const folder = await mkdtemp(join(tmpdir(), 'release-'))
  const pathOf = (name: string) => join(folder, 'assets', name)
  await cp(clientFolder, folder, { recursive: true })
  return {
    folder,
    async replace() {
      const all = await readdir(join(folder, 'assets'))
      const code = all.filter((name) => /\.(js|css)$/.test(name))
      const rename = async (from: string, to: string) => {
        const text = await readFile(from, 'utf8')
        await rm(from)
        await writeFile(
          to,
          code.reduce((renamed, name) => renamed.replaceAll(name, `next-${name}`), text),
        )
      }
      const first = join(folder, 'index.html')
      await Promise.all([
        rename(first, first),
        ...code.map((name) => rename(pathOf(name), pathOf(`next-${name}`))),
      ])
      await Promise.all(all.filter((name) => name.endsWith('.br')).map((name) => rm(pathOf(name))))
    },
    remove: () => rm(folder, { recursive: true }),
  }
}
