// The road to the API server: one function for each operation, one answer for each request.
import type { Phone } from '@/phone'
import { isOneOf, lookUp } from './codes/code'
import { Flag } from './codes/flags'
import { RetCode } from './codes/ret-code'
import { operations, type DataOf, type Operation, type OperationName, type SentWith } from './operations'
import { fieldTypes, unconverted } from './operations/field-types'
import type { ResponseRecord } from './records/response'
import type { Staff } from './records/staff'
import type { Utils } from './utils'
import { plainTime } from './utils/dates'

/** What is sent with an operation; nothing where it wants nothing. */
type Sent<Name extends OperationName> =
  undefined extends SentWith<Name> ? [request?: SentWith<Name>] : [request: SentWith<Name>]

type Callback<T> = (answer: ResponseRecord<T>) => void

export type Api = {
  /** Asks and waits for the answer. It always comes, and never fails. */
  request<Name extends OperationName>(name: Name, ...sent: Sent<Name>): Promise<ResponseRecord<DataOf<Name>>>
  /** The same for the data alone: nothing where the server refused, failed or had none. */
  requestData<Name extends OperationName>(name: Name, ...sent: Sent<Name>): Promise<DataOf<Name> | undefined>
  /**
   * The same as `ask` without a word to the user: for what changes something, whose sender tells the outcome, and for
   * what a page asks again by itself.
   */
  requestSilently<Name extends OperationName>(
    name: Name,
    ...sent: Sent<Name>
  ): Promise<ResponseRecord<DataOf<Name>>>
  /** To be told of a session that the phone has found ended itself, by its token. */
  signedOut(token: string): Promise<void>
  /** Whose session this is, before it is stored for all others. */
  ownerOf(token: string): Promise<ResponseRecord<Staff>>
} & {
  /** An operation by its own name, with a prepared text and a function that takes the answer. */
  [Name in OperationName]: (argument: string | null | undefined, callback: Callback<DataOf<Name>>) => void
}

export function createApi(phone: Phone, utils: Utils, timeout = 15_000): Api {
  const baseUrl = utils.getBaseServerUrl()
  const storedToken = async () => (await utils.readText('token')) ?? '0'
  /** the session with which the page has asked while it was open */
  let own: string | undefined

  async function post(
    name: OperationName,
    text: string,
    { isSent = false, session }: { isSent?: boolean; session?: string } = {},
  ): Promise<ResponseRecord> {
    const { path, argument, show } = operations[name]
    const end = argument === 'query' ? query(text) : argument === 'suffix' ? encodeURI(text) : ''
    const address = baseUrl + path + end
    const token = session ?? (await storedToken())
    // What a page has still to send when it has gone with its user doesn't go out as somebody else's.
    if (phone.alive()) own = token
    else if (own !== undefined && own !== token) return { retCode: RetCode.signedOut }
    const { appVersion, osVersion, platform } = phone.environment
    utils.log(`POST ${address}`)
    const { status, body } = await phone.http({
      method: 'POST',
      address,
      headers: {
        'x-auth-token': token,
        'kvt-api-version': '1.0',
        'kvt-client-version': appVersion,
        'kvt-client-os': `${platform} ${osVersion}`,
        'Content-Type': 'application/json;charset=UTF-8',
      },
      body: argument ? '' : text,
      timeout,
    })
    utils.log(`answered ${address}`)

    // Its page has gone with its user: what that page would still keep of him is not for the next one.
    if (!phone.alive() && (await storedToken()) !== token) return { retCode: RetCode.signedOut }
    if (status === 200) {
      const answer = read(name, body)
      if (!isSent && show !== 'check' && isOneOf(answer.retCode, RetCode.refused, RetCode.failed))
        utils.toast(answer.retMsg)
      return answer
    }
    if (status === 401) {
      await signedOut(token)
      return { retCode: RetCode.signedOut }
    }
    if (status === 500) {
      if (!isSent) utils.toast('系统错误')
      return { retCode: RetCode.failed }
    }
    return status ? { retCode: RetCode.noResponse } : { retCode: RetCode.noResponse, isUnsent: true }
  }

  async function signedOut(token: string): Promise<void> {
    // Whoever noticed first has led to the sign-in page already, and somebody may have signed in anew.
    const isNews = (await storedToken()) === token && phone.alive()
    // The caller hears his answer first; he may close his page, which can't open another one later.
    if (isNews) phone.afterTurn(endSession)
  }

  /** Back to the sign-in page, which itself stays with what was typed. The settings page ends its session itself. */
  function endSession(): void {
    if (phone.address.includes('my-settings')) return
    void utils.remove('token')
    utils.toast('请重新登录！')
    if (phone.address.includes('login-mv')) return
    // It closes all pages, and afterwards leads back to the one that was asked for: this one may be it.
    utils.open('login-mv')
  }

  async function request(name: OperationName, sent: unknown = '', isSent = false): Promise<ResponseRecord> {
    const text = typeof sent === 'string' ? sent : written(operations[name], sent as object)
    const answer = await post(name, text, { isSent })
    // What comes with a refusal isn't what was asked for.
    return answer.retCode === RetCode.ok ? answer : { ...answer, data: undefined }
  }
  const calls = (Object.keys(operations) as OperationName[]).map((name) => [
    name,
    (text: string | null | undefined, callback: Callback<unknown>) =>
      void post(name, text ?? '').then(callback),
  ])
  return {
    ...Object.fromEntries(calls),
    request: (name: OperationName, sent?: unknown) => request(name, sent),
    requestSilently: (name: OperationName, sent?: unknown) => request(name, sent, true),
    signedOut,
    requestData: async (name: OperationName, sent?: unknown) => (await request(name, sent)).data,
    ownerOf: (token: string) => post('userGet', '', { session: token }),
  } as Api
}

const written = ({ argument }: Operation, record: object): string =>
  argument === 'query' ? (Object.entries(record)[0]?.join('=') ?? '') : JSON.stringify(record)

/** The one `key=value` of an operation that takes no body. */
function query(text: string): string {
  const [key, ...value] = text.split('=')
  return key ? `?${key}=${encodeURIComponent(value.join('='))}` : ''
}

type Plain = string | number | boolean

/** Yes or no, whoever writes it; nothing for any other word. */
const answerIn = (value: Plain) =>
  /^(1|true)$/i.test(String(value)) || (/^(0|false)$/i.test(String(value)) ? false : undefined)

/** An amount as people write it: ￥1,340.00 */
const amountForm = /^(?:[-+]?[￥¥]?|[￥¥][-+])(?:\d+|\d{1,3}(?:,\d{3})+)(?:\.\d+)?$/

/** An amount that is no number is missing: pages can't reckon with "--". */
function numberIn(value: Plain): number | undefined {
  const text = typeof value === 'string' ? value.trim() : String(Number(value))
  const number = Number(amountForm.test(text) ? text.replace(/[￥¥,]/g, '') : text)
  return text && Number.isFinite(number) ? number : undefined
}

/** A field as its record's type has it. */
function convertField(value: Plain, name: string, holder: string): unknown {
  const listed = lookUp<string | Readonly<Record<string, string | undefined>>>(fieldTypes, name)
  const kind = typeof listed === 'object' ? listed[holder] : listed
  const answer = answerIn(value)
  if (kind === 'number') return numberIn(value)
  if (kind === 'boolean') return answer
  if (kind === 'boolean or text') return answer ?? value
  if (kind === 'flag' && answer !== undefined) return Flag[answer ? 'yes' : 'no']
  // Some servers tell so that there is none.
  if (value === false) return undefined
  const text = plainTime(String(value))
  // They may tell a day by its midnight.
  if (kind === 'day') return text.replace(/ 00:00(:00)?$/, '')
  // A zero says something else as a text than as a number.
  if (kind === 'number or text') return typeof value === 'number' ? value : String(numberIn(text) ?? text)
  return text
}

/**
 * What a server tells, as pages take it: every answer comes through here, so that none of them guards itself. What is
 * told as nothing is missing, for one kind of nothing only. `holder` is the field or operation whose record has it.
 */
function convert(value: unknown, name: string, holder = ''): unknown {
  if (value === null || value === undefined || isOneOf(name, ...unconverted)) return value
  if (Array.isArray(value)) return value.map((item) => convert(item, name, holder))
  if (typeof value !== 'object') return convertField(value as Plain, name, holder)
  const record = value as Record<string, unknown>
  for (const field of Object.keys(record)) {
    const sound = convert(record[field], field, name)
    if (sound === undefined || sound === null) delete record[field]
    else record[field] = sound
  }
  return record
}

/** Some servers number their rows with more digits than a number can have here: those stay texts. */
function exact(text: string): string {
  if (!/\d{16}/.test(text)) return text
  return text.replace(/"[^"\\]*(?:\\.[^"\\]*)*"?|-?\d[\d.eE+-]*/g, (part) =>
    /^-?\d+$/.test(part) && !Number.isSafeInteger(Number(part)) ? `"${part}"` : part,
  )
}

/** An answer that can't be read is an answer all the same: its caller waits for it. A strange code goes on as it is. */
function read(name: OperationName, text: string): ResponseRecord {
  try {
    const { data, ...answer } = JSON.parse(exact(text)) ?? {}
    // Some servers tell an empty text where there is nothing.
    const found = data === '' ? undefined : (convert(data, name) ?? undefined)
    return { retCode: RetCode.noResponse, ...(convert(answer, '') as object), data: found }
  } catch {
    return { retCode: RetCode.noResponse }
  }
}
