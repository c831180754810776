// Reads what a request carries. Nothing in it is trusted: a field of the wrong kind is refused, a missing one is empty.
import { maxMoney, type TextLimit } from '../src/rules/limits'
import { readCode } from '../src/shared/codes/code'
import { dayText, parseMoment } from './clock'
import { ApiError, apiError } from './responses'

type NameOf<Sent> = Sent extends object ? keyof Sent & string : never
type ValueOf<Sent, Name> = Name extends keyof Sent ? Sent[Name] : never
type ItemOf<Value> = Value extends readonly (infer Item)[] ? Item : Value

/** The names in what is sent, each with those in its record or in the records of its list. */
type NamesIn<Sent> = {
  [Name in NameOf<Sent>]: NamesIn<ItemOf<Sent extends unknown ? ValueOf<Sent, Name> : never>>
}

/** The fields of a request by what is sent with it. A request that is itself a list has it under `items`. */
export type FieldsOf<Sent> = Fields<NamesIn<Sent extends readonly unknown[] ? { items: Sent } : Sent>>
/** The fields of any request that has at least these: `With<'startDate' | 'endDate'>`. */
export type FieldsWith<Name extends string> = Fields<Record<Name, unknown>>

/** Only names that are sent can be read: a misspelt one would lose what the user typed without a word. */
export class Fields<out Names> {
  readonly #value: Record<string, unknown>

  constructor(value: unknown) {
    if (value !== null && value !== undefined && typeof value !== 'object') throw apiError('badRequest')
    this.#value = Array.isArray(value) ? { items: value } : ((value ?? {}) as Record<string, unknown>)
  }

  #read(name: string): unknown {
    return Object.hasOwn(this.#value, name) ? (this.#value[name] ?? undefined) : undefined
  }

  has(name: keyof Names & string): boolean {
    return this.#read(name) !== undefined
  }

  /** A text; a number counts as one. Longer than `limit` is refused, by the name that its user knows. */
  text(name: keyof Names & string, limit: number | TextLimit = 2000): string {
    const value = this.#read(name) ?? ''
    if (typeof value !== 'string' && typeof value !== 'number') throw apiError('badRequest')
    if (typeof limit === 'object' && String(value).length > limit.max)
      throw new ApiError(`${limit.name}不能超过${limit.max}个字`)
    if (typeof limit === 'number' && String(value).length > limit) throw apiError('badRequest')
    return String(value)
  }

  /** Several texts by name, each with its longest length. */
  readTexts<Name extends keyof Names & string>(
    limits: Readonly<Record<Name, number | TextLimit>>,
  ): Record<Name, string> {
    const names = Object.keys(limits) as Name[]
    return Object.fromEntries(names.map((name) => [name, this.text(name, limits[name])])) as Record<
      Name,
      string
    >
  }

  /** A code of this table, "" when there is none. An unknown one is refused, and never taken for another. */
  code<Code extends string>(name: keyof Names & string, table: Readonly<Record<string, Code>>): Code | '' {
    const text = this.text(name)
    const code = readCode(table, text)
    if (text && !code) throw apiError('badRequest')
    return code ?? ''
  }

  /** A number, also when it comes as text, as people write it; undefined when there is none. */
  number(name: keyof Names & string): number | undefined {
    const text = this.text(name).trim()
    if (text === '') return undefined
    const isWritten = typeof this.#read(name) === 'number' || /^-?(\d+\.?\d*|\.\d+)$/.test(text)
    const value = Number(text)
    if (!isWritten || !Number.isFinite(value)) throw apiError('badRequest')
    return value
  }

  /** An amount of money from 0 on with at most two decimals; 0 when there is none. */
  amount(name: keyof Names & string, max = maxMoney.spent): number {
    const value = this.number(name) ?? 0
    if (value < 0 || value > max || !/^\d+(\.\d{1,2})?$/.test(String(value))) throw apiError('badRequest')
    return value
  }

  /** A day as "2024-05-01"; it must be there. */
  day(name: keyof Names & string): string {
    const moment = parseMoment(this.text(name, 20))
    if (!moment) throw apiError('badRequest')
    return dayText(moment)
  }

  flag(name: keyof Names & string): boolean {
    const value = this.#read(name)
    return value === true || value === 'true' || value === 1 || value === '1'
  }

  /** A list of texts. */
  texts(name: keyof Names & string): string[] {
    return this.#list(name).map((value) => {
      if (typeof value !== 'string' && typeof value !== 'number') throw apiError('badRequest')
      return String(value)
    })
  }

  /** A list of records. */
  list<Name extends keyof Names & string>(name: Name): Fields<Names[Name]>[] {
    return this.#list(name).map((value) => new Fields(value))
  }

  record<Name extends keyof Names & string>(name: Name): Fields<Names[Name]> {
    return new Fields(this.#read(name))
  }

  #list(name: string): unknown[] {
    const value = this.#read(name) ?? []
    if (value === '') return []
    if (!Array.isArray(value) || value.length > 1000) throw apiError('badRequest')
    return value
  }
}
