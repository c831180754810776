// The road to the API server: one function for each operation, one answer for each request.
import type { Phone } from '@/phone'
import { operations, type Operation, type OperationName } from './operations'
import type { DataOf } from './records/answers'
import type { ResponseRecord } from './records/response'
import type { Utils } from './utils'

type Callback<T> = (answer: ResponseRecord<T>) => void

/** An operation as pages have always called it: with a prepared text, and a function that takes the answer. */
export type Api = {
  [Name in OperationName]: (argument: string | null | undefined, callback: Callback<DataOf<Name>>) => void
} & {
  /** The same to be awaited: it writes the text of a record itself, and never fails. */
  ask<Name extends OperationName>(name: Name, body?: object | string): Promise<ResponseRecord<DataOf<Name>>>
}

export function createApi(phone: Phone, utils: Utils, timeout = 15_000): Api {
  const baseUrl = utils.getBaseServerUrl()
  const storedToken = async () => (await phone.storage.read('token')).data ?? '0'

  async function request(
    address: string,
    body: string,
    show: Operation['show'],
    callback: Callback<unknown>,
  ): Promise<void> {
    const token = await storedToken()
    const { appVersion, osVersion, platform } = phone.environment
    utils.log(`POST ${address}`)
    const { status, body: text } = await phone.http({
      method: 'POST',
      address,
      headers: {
        'x-auth-token': token,
        'kvt-api-version': '1.0',
        'kvt-client-version': appVersion,
        'kvt-client-os': `${platform} ${osVersion}`,
        'Content-Type': 'application/json;charset=UTF-8',
      },
      body,
      timeout,
    })
    utils.log(`answered ${address}`)

    if (status === 200) {
      const answer = read(text)
      if (show !== 'check' && ['400', '500'].includes(answer.retCode)) utils.toast(answer.retMsg)
      callback(answer)
    } else if (status === 401) {
      // Whoever noticed first has led to the sign-in page already, and somebody may have signed in anew.
      // Looked up before the caller hears of it: he may close his page, which can't open another one later.
      const isNews = (await storedToken()) === token && phone.alive()
      callback({ retCode: '401' })
      if (isNews) endSession()
    } else if (status === 500) {
      callback({ retCode: '500' })
      utils.toast('系统错误')
    } else callback({ retCode: '' })
  }

  /** Back to the sign-in page. The settings page ends its session itself. */
  function endSession(): void {
    if (/my-settings|login-mv/.test(phone.address)) return
    void phone.storage.remove('token')
    utils.popNoAnim()
    utils.toast('请重新登录！')
    utils.openURL('login-mv')
  }

  const functions = Object.entries(operations).map(([name, { path, argument, show }]) => [
    name,
    (text: string | null | undefined, callback: Callback<unknown>) => {
      const given = text ?? ''
      const end = argument === 'query' ? query(given) : argument === 'suffix' ? encodeURI(given) : ''
      void request(baseUrl + path + end, argument ? '' : given, show, callback)
    },
  ])

  const api = Object.fromEntries(functions) as Api
  api.ask = (name, body = '') =>
    new Promise((resolve) => {
      const isQuery = operations[name].argument === 'query'
      const write = (record: object) =>
        isQuery ? (Object.entries(record)[0]?.join('=') ?? '') : JSON.stringify(record)
      api[name](typeof body === 'string' ? body : write(body), resolve as Callback<unknown>)
    })
  return api
}

/** The one `key=value` of an operation that takes no body. */
function query(text: string): string {
  const [key, ...value] = text.split('=')
  return key ? `?${key}=${encodeURIComponent(value.join('='))}` : ''
}

/** An answer that can't be read is an answer all the same: its caller waits for it. */
function read(text: string): ResponseRecord {
  try {
    const answer = JSON.parse(text) as Partial<ResponseRecord> | null
    return { ...answer, retCode: String(answer?.retCode ?? '') }
  } catch {
    return { retCode: '' }
  }
}
