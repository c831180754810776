// The client of the API server.
import type { Phone } from '@/phone'
import { isOneOf, lookUp } from '#domain/codes/code'
import { Flag } from '#domain/codes/flags'
import { RetCode } from '#domain/codes/ret-code'
import { toChinaTime } from '#domain/dates'
import {
  operations,
  type DataOf,
  type Operation,
  type OperationName,
  type RequestOf,
} from '#domain/operations'
import { fieldTypes, unconverted } from '#domain/operations/field-types'
import type { ResponseRecord } from '#domain/records/response'
import type { Staff } from '#domain/records/staff'
import type { Utils } from './utils'

/** The argument `request`. It is optional for operations that need no data from the client. */
type RequestArgument<Name extends OperationName> =
  undefined extends RequestOf<Name> ? [request?: RequestOf<Name>] : [request: RequestOf<Name>]

type Callback<T> = (response: ResponseRecord<T>) => void

/** Each operation also has a function of this type, such as `api.login(text, callback)`. */
interface SendText<Data> {
  /**
   * Sends a text, usually JSON, and passes the response to `callback`, which runs exactly once, also after a failure.
   * If the server refuses the request, the response keeps its `data`, unlike with `request`.
   */
  (text: string | null | undefined, callback: Callback<Data>): void
}

export type Api = {
  /**
   * Sends a request and resolves to the response; never rejects. `outcomeOf(response)` returns what the response means.
   *
   * If the server refuses the request or fails, a toast shows the server's message, except for operations with
   * `show: 'check'`, such as `costCheck`. After HTTP status 500, a toast shows 系统错误 for all operations. There is no
   * toast after `RetCode.noResponse`, `RetCode.notFound` and `RetCode.needsConfirmation`. Without a toast, the caller
   * has to show a message.
   */
  request<Name extends OperationName>(
    name: Name,
    ...request: RequestArgument<Name>
  ): Promise<ResponseRecord<DataOf<Name>>>
  /**
   * Like `request`, but resolves to the data alone. Resolves to undefined if the server has no data, refuses the
   * request, fails or doesn't respond.
   */
  requestData<Name extends OperationName>(
    name: Name,
    ...request: RequestArgument<Name>
  ): Promise<DataOf<Name> | undefined>
  /**
   * Like `request`, but doesn't show the server's message after a refusal or a failure. Use it for automatic retries,
   * and if the caller shows the outcome itself.
   */
  requestSilently<Name extends OperationName>(
    name: Name,
    ...request: RequestArgument<Name>
  ): Promise<ResponseRecord<DataOf<Name>>>
  /**
   * Removes the expired `token`, shows 请重新登录！ and opens the sign-in page. Does nothing if the user has signed in
   * again since, or if the page has been closed. Call it if an upload gets `RetCode.signedOut`: uploads don't go
   * through `api`.
   */
  handleExpiredSession(token: string): Promise<void>
  /**
   * Loads the profile of the user to whom `token` belongs. Use it after a sign-in, before you store the new token: all
   * other requests send the stored one.
   */
  requestOwner(token: string): Promise<ResponseRecord<Staff>>
} & {
  [Name in OperationName]: SendText<DataOf<Name>>
}

/**
 * Creates `api` for one page. Pages get it from `useShared`. A request that takes longer than `timeout` milliseconds
 * resolves to a response with `RetCode.noResponse`.
 */
export function createApi(phone: Phone, utils: Utils, timeout = 15_000): Api {
  const baseUrl = utils.getBaseServerUrl()
  const storedToken = async () => (await utils.readText('token')) ?? '0'
  /** the session token with which this page sends its requests */
  let pageToken: string | undefined

  async function post(
    name: OperationName,
    text: string,
    { isSilent = false, session }: { isSilent?: boolean; session?: string } = {},
  ): Promise<ResponseRecord> {
    const { path, argument, show } = operations[name]
    const end = argument === 'query' ? query(text) : argument === 'suffix' ? encodeURI(text) : ''
    const address = baseUrl + path + end
    const token = session ?? (await storedToken())
    // Don't send the request of a closed page in the session of another user.
    if (phone.alive()) pageToken = token
    else if (pageToken !== undefined && pageToken !== token) return { retCode: RetCode.signedOut }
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

    // After another user has signed in, give a closed page no data: the page might store the data for the wrong user.
    if (!phone.alive() && (await storedToken()) !== token) return { retCode: RetCode.signedOut }
    if (status === 200) {
      const response = parseResponse(name, body)
      if (!isSilent && show !== 'check' && isOneOf(response.retCode, RetCode.refused, RetCode.failed))
        utils.toast(response.retMsg)
      return response
    }
    if (status === 401) {
      await handleExpiredSession(token)
      return { retCode: RetCode.signedOut }
    }
    if (status === 500) {
      if (!isSilent) utils.toast('系统错误')
      return { retCode: RetCode.failed }
    }
    return status ? { retCode: RetCode.noResponse } : { retCode: RetCode.noResponse, isUnsent: true }
  }

  async function handleExpiredSession(token: string): Promise<void> {
    // Don't end a newer session: the user may have signed in again since the request was sent.
    const isCurrent = (await storedToken()) === token && phone.alive()
    // Let the caller handle the response first. The sign-in page opens even if the caller closes its own page.
    if (isCurrent) phone.afterTurn(endSession)
  }

  function endSession(): void {
    // The settings page ends the session itself.
    if (phone.address.includes('my-settings')) return
    void utils.remove('token')
    utils.toast('请重新登录！')
    if (phone.address.includes('login-mv')) return
    utils.open('login-mv')
  }

  async function request(name: OperationName, body: unknown = '', isSilent = false): Promise<ResponseRecord> {
    const text = typeof body === 'string' ? body : serialize(operations[name], body as object)
    const response = await post(name, text, { isSilent })
    // After a refusal, `data` doesn't have the type `DataOf<Name>`, so leave it out.
    return response.retCode === RetCode.ok ? response : { ...response, data: undefined }
  }
  const calls = (Object.keys(operations) as OperationName[]).map((name) => [
    name,
    (text: string | null | undefined, callback: Callback<unknown>) =>
      void post(name, text ?? '').then(callback),
  ])
  return {
    ...Object.fromEntries(calls),
    request: (name: OperationName, body?: unknown) => request(name, body),
    requestSilently: (name: OperationName, body?: unknown) => request(name, body, true),
    handleExpiredSession,
    requestData: async (name: OperationName, body?: unknown) => (await request(name, body)).data,
    requestOwner: (token: string) => post('userGet', '', { session: token }),
  } as Api
}

const serialize = ({ argument }: Operation, record: object): string =>
  argument === 'query' ? (Object.entries(record)[0]?.join('=') ?? '') : JSON.stringify(record)

/** Converts a parameter to a query string: "name=a b" gives "?name=a%20b". Returns "" for "". */
function query(text: string): string {
  const [key, ...value] = text.split('=')
  return key ? `?${key}=${encodeURIComponent(value.join('='))}` : ''
}

type Plain = string | number | boolean

/** Converts a value to a boolean. Servers also send 1, 0 and texts such as "true". Undefined for any other value. */
const parseBoolean = (value: Plain) =>
  /^(1|true)$/i.test(String(value)) || (/^(0|false)$/i.test(String(value)) ? false : undefined)

/** Matches amounts, also with a currency sign and commas: ￥1,340.00 */
const amountForm = /^(?:[-+]?[￥¥]?|[￥¥][-+])(?:\d+|\d{1,3}(?:,\d{3})+)(?:\.\d+)?$/

/**
 * Converts a value to a number: "￥1,340.00" gives 1340. Undefined for a text such as "--", because pages can't
 * calculate with it.
 */
function parseNumber(value: Plain): number | undefined {
  const text = typeof value === 'string' ? value.trim() : String(Number(value))
  const number = Number(amountForm.test(text) ? text.replace(/[￥¥,]/g, '') : text)
  return text && Number.isFinite(number) ? number : undefined
}

/** Converts a field's value to the type in `fieldTypes`; undefined if it can't be converted. */
function convertField(value: Plain, name: string, parent: string): unknown {
  const listed = lookUp<string | Readonly<Record<string, string | undefined>>>(fieldTypes, name)
  const type = typeof listed === 'object' ? listed[parent] : listed
  const boolean = parseBoolean(value)
  if (type === 'number') return parseNumber(value)
  if (type === 'boolean') return boolean
  if (type === 'boolean or text') return boolean ?? value
  if (type === 'flag' && boolean !== undefined) return Flag[boolean ? 'yes' : 'no']
  // Some servers send false for a missing text.
  if (value === false) return undefined
  const text = toChinaTime(String(value))
  // Some servers send a day as its midnight: 2024-05-01 00:00:00.
  if (type === 'day') return text.replace(/ 00:00(:00)?$/, '')
  // Keep the type: for an allowance, the number 0 means "not reduced", and the text "0" means "reduced to 0".
  if (type === 'number or text') return typeof value === 'number' ? value : String(parseNumber(text) ?? text)
  return text
}

/**
 * Converts a value from a response to its type in `field-types.ts`. In an object, converts each field, and removes
 * fields that are null or can't be converted.
 *
 * `name` is the field that has this value, and `parent` is the field around it: "amount" and "items" for the 5 in
 * `{ items: [{ amount: 5 }] }`. For the whole data of a response, `name` is the operation.
 */
function convert(value: unknown, name: string, parent = ''): unknown {
  if (value === null || value === undefined || isOneOf(name, ...unconverted)) return value
  if (Array.isArray(value)) return value.map((item) => convert(item, name, parent))
  if (typeof value !== 'object') return convertField(value as Plain, name, parent)
  const record = value as Record<string, unknown>
  for (const field of Object.keys(record)) {
    const converted = convert(record[field], field, name)
    if (converted === undefined || converted === null) delete record[field]
    else record[field] = converted
  }
  return record
}

/**
 * Puts quotes around integers in JSON that are too large for a JavaScript number, so that `JSON.parse` returns texts.
 * Some servers send such integers as row ids.
 */
function quoteLargeIntegers(text: string): string {
  if (!/\d{16}/.test(text)) return text
  return text.replace(/"[^"\\]*(?:\\.[^"\\]*)*"?|-?\d[\d.eE+-]*/g, (part) =>
    /^-?\d+$/.test(part) && !Number.isSafeInteger(Number(part)) ? `"${part}"` : part,
  )
}

/** Parses the body of a response. If that fails, `retCode` is `RetCode.noResponse`. */
function parseResponse(name: OperationName, body: string): ResponseRecord {
  try {
    const { data, ...rest } = JSON.parse(quoteLargeIntegers(body)) ?? {}
    // Some servers send "" if there is no data.
    const converted = data === '' ? undefined : (convert(data, name) ?? undefined)
    return { retCode: RetCode.noResponse, ...(convert(rest, '') as object), data: converted }
  } catch {
    return { retCode: RetCode.noResponse }
  }
}
