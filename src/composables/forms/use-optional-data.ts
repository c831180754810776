// What a form asks for that only helps: it waits for that before it goes out, but isn't kept back by a server that fails.
import { usePhone } from '@/phone'
import { noConnectionText } from '@/composables/sending/outcomes'
import { useShared, type Api } from '@/shared'

/**
 * Why a form can't be submitted: a message for the user, or the names of optional data that couldn't be loaded. The user
 * decides whether to go on without them.
 */
export type SubmitBlocker = string | { missing: string | string[] }

/** the word on the form's button, for messages */
export type SubmitWord = '提交' | '保存'

/** `ask` asks with what it is given, and answers whether it is known now what the server has, be it nothing. */
export function useOptionalData(missing: string, load: (ask: Api['request']) => Promise<boolean>) {
  const { api } = useShared()
  let isKnown = Promise.resolve(true)
  return {
    load: () => (isKnown = load(api.request)),
    /** What couldn't be had is asked for once more, without a word: nobody has asked for it himself. */
    async ready(): Promise<SubmitBlocker | undefined> {
      if (!(await isKnown)) isKnown = load(api.requestSilently)
      return (await isKnown) ? undefined : { missing }
    },
  }
}

interface Going {
  /** what the form must know before it goes out */
  waits: Promise<SubmitBlocker | undefined>[]
  /** the form as its user sees it: what changes after his tap he reads first */
  read: () => unknown
  atTap?: string
  /** what is wrong with the form */
  check?: () => string | undefined
}

/**
 * Waits for all that a form must know, and answers why it doesn't go out: "" where its user has thought better of it. For
 * all that is missing he is asked once, and about the same form not again.
 */
export function useSubmitBlockers(act: SubmitWord = '提交') {
  const { native } = usePhone()
  const { utils } = useShared()
  /** what he goes without, and the form as it was then */
  let agreed = { missing: [] as string[], form: '' }

  return async ({
    waits,
    read,
    atTap = JSON.stringify(read()),
    check,
  }: Going): Promise<string | undefined> => {
    const wrong = () =>
      check?.() ?? (JSON.stringify(read()) === atTap ? undefined : `表单内容已更新，请核对后${act}`)
    const holds = await Promise.all(waits)
    const error = holds.find((hold) => typeof hold === 'string') ?? wrong()
    const missing = holds.flatMap((hold) => (typeof hold === 'object' ? hold.missing : []))
    const isAgreed = agreed.form === atTap && missing.every((name) => agreed.missing.includes(name))
    if (error || !missing.length || isAgreed) return error
    if ((await native.network.isNetworkAvailable()) === 'false') return noConnectionText
    if (!(await utils.confirm(`未能获取${missing.join('、')}，是否继续${act}？`))) return ''
    agreed = { missing, form: atTap }
    return wrong()
  }
}
