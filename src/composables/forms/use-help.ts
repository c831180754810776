// What a form asks for that only helps: it waits for that before it goes out, but isn't kept back by a server that fails.
import { usePhone } from '@/phone'
import { noLine } from '@/composables/sending/outcomes'
import { useShared, type Api } from '@/shared'

/** Why a form doesn't go out: what its user is told, or the name of something that it can do without if he says so. */
export type Hold = string | { missing: string }

/** `ask` asks with what it is given, and answers whether it is known now what the server has, be it nothing. */
export function useHelp(missing: string, ask: (ask: Api['ask']) => Promise<boolean>) {
  const { api } = useShared()
  let isKnown = Promise.resolve(true)
  return {
    load: () => (isKnown = ask(api.ask)),
    /** What couldn't be had is asked for once more, without a word: nobody has asked for it himself. */
    async ready(): Promise<Hold | undefined> {
      if (!(await isKnown)) isKnown = ask(api.send)
      return (await isKnown) ? undefined : { missing }
    },
  }
}

/**
 * Waits for all that a form must know, and answers why it doesn't go out: "" where its user has thought better of it. For
 * all that is missing he is asked once. `check` tells what is wrong with the form by then.
 */
export function useHolds(act: '提交' | '保存' = '提交') {
  const { native } = usePhone()
  const { utils } = useShared()

  return async (
    waits: Promise<Hold | undefined>[],
    check: () => string | undefined = () => undefined,
  ): Promise<string | undefined> => {
    const holds = await Promise.all(waits)
    const refusal = holds.find((hold) => typeof hold === 'string') ?? check()
    const missing = holds.flatMap((hold) => (typeof hold === 'object' ? hold.missing : []))
    if (refusal || !missing.length) return refusal
    if ((await native.network.isNetworkAvailable()) === 'false') return noLine
    const isMeant = await utils.isMeant(`未能获取${missing.join('、')}，是否继续${act}？`)
    // What has come meanwhile hasn't been read.
    return isMeant ? check() : ''
  }
}
