// A client that has its next release put in its place, as a company does while people work with it.
import { cp, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { built } from './app'

export interface Release {
  folder: string
  /** From now on no file of code has the name that it had. */
  replace(): Promise<void>
  remove(): Promise<void>
}

export async function layRelease(): Promise<Release> {
  const folder = await mkdtemp(join(tmpdir(), 'release-'))
  const place = (name: string) => join(folder, 'assets', name)
  await cp(built, folder, { recursive: true })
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
        ...code.map((name) => rename(place(name), place(`next-${name}`))),
      ])
      await Promise.all(all.filter((name) => name.endsWith('.br')).map((name) => rm(place(name))))
    },
    remove: () => rm(folder, { recursive: true }),
  }
}
