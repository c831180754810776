// Reads and validates the fields of a request.
import { readCode } from '#domain/codes/code'
import { dayText } from '#domain/dates'
import { maxMoney, type TextLimit } from '#domain/rules/limits'
import { parseMoment } from './clock'
import { ApiError, apiError } from './responses'

type NameOf<Body> = Body extends object ? keyof Body & string : never
type ValueOf<Body, Name> = Name extends keyof Body ? Body[Name] : never
type ItemOf<Value> = Value extends readonly (infer Item)[] ? Item : Value

/**
 * The names of all fields in a request body, with those inside its records and lists:
 * `{ no: string; items: { id: string }[] }` becomes `{ no: {}; items: { id: {} } }`.
 */
type NamesIn<Body> = {
  [Name in NameOf<Body>]: NamesIn<ItemOf<Body extends unknown ? ValueOf<Body, Name> : never>>
}

/** The fields of a request body. If the body is a list, the list becomes the field `items`. */
export type FieldsOf<Body> = Fields<NamesIn<Body extends readonly unknown[] ? { items: Body } : Body>>
/** The fields of any request that has at least these fields: `FieldsWith<'startDate' | 'endDate'>`. */
export type FieldsWith<Name extends string> = Fields<Record<Name, unknown>>

/**
 * The fields of a request. TypeScript reports a misspelt field name, because `Names` has all names in the request. All
 * methods but `has` and `flag` throw `badRequest` for a value of the wrong type.
 */
export class Fields<out Names> {
  readonly #value: Record<string, unknown>

  constructor(value: unknown) {
    if (value !== null && value !== undefined && typeof value !== 'object') throw apiError('badRequest')
    this.#value = Array.isArray(value) ? { items: value } : ((value ?? {}) as Record<string, unknown>)
  }

  #read(name: string): unknown {
    return Object.hasOwn(this.#value, name) ? (this.#value[name] ?? undefined) : undefined
  }

  /** Returns whether the request has this field. A field that is null counts as missing. */
  has(name: keyof Names & string): boolean {
    return this.#read(name) !== undefined
  }

  /**
   * Returns a text, "" for a missing field. Converts a number to text. Throws if the text is longer than `limit`. If
   * `limit` is a `TextLimit`, such as `limits.remarks`, the error names the field.
   */
  text(name: keyof Names & string, limit: number | TextLimit = 2000): string {
    const value = this.#read(name) ?? ''
    if (typeof value !== 'string' && typeof value !== 'number') throw apiError('badRequest')
    if (typeof limit === 'object' && String(value).length > limit.max)
      throw new ApiError(`${limit.name}不能超过${limit.max}个字`)
    if (typeof limit === 'number' && String(value).length > limit) throw apiError('badRequest')
    return String(value)
  }

  /** Returns several texts, each with its own limit: `readTexts({ city: 20 })` returns `{ city: '北京' }`. */
  readTexts<Name extends keyof Names & string>(
    limits: Readonly<Record<Name, number | TextLimit>>,
  ): Record<Name, string> {
    const names = Object.keys(limits) as Name[]
    return Object.fromEntries(names.map((name) => [name, this.text(name, limits[name])])) as Record<
      Name,
      string
    >
  }

  /**
   * Returns a code, "" for a missing or empty field. `table` has the valid codes, such as `CostKind`. Throws
   * `badRequest` for any other code.
   */
  code<Code extends string>(name: keyof Names & string, table: Readonly<Record<string, Code>>): Code | '' {
    const text = this.text(name)
    const code = readCode(table, text)
    if (text && !code) throw apiError('badRequest')
    return code ?? ''
  }

  /** Returns a number, undefined for a missing or empty field. Also accepts a number as text: "-12.5", "+200". */
  number(name: keyof Names & string): number | undefined {
    const text = this.text(name).trim()
    if (text === '') return undefined
    const isDecimal = typeof this.#read(name) === 'number' || /^[+-]?(\d+\.?\d*|\.\d+)$/.test(text)
    const value = Number(text)
    if (!isDecimal || !Number.isFinite(value)) throw apiError('badRequest')
    return value
  }

  /**
   * Returns an amount of money, 0 for a missing or empty field. Throws `badRequest` unless the amount is between 0 and
   * `max` and has at most two decimals.
   */
  amount(name: keyof Names & string, max = maxMoney.spent): number {
    const value = this.number(name) ?? 0
    if (value < 0 || value > max || !/^\d+(\.\d{1,2})?$/.test(String(value))) throw apiError('badRequest')
    return value
  }

  /** Returns a day as "2024-05-01". Throws `badRequest` if the field is missing or isn't a date. */
  day(name: keyof Names & string): string {
    const moment = parseMoment(this.text(name, 20))
    if (!moment) throw apiError('badRequest')
    return dayText(moment)
  }

  /** Returns whether the field is true, 1, "true" or "1". */
  flag(name: keyof Names & string): boolean {
    const value = this.#read(name)
    return value === true || value === 'true' || value === 1 || value === '1'
  }

  /** Returns a list of texts, [] for a missing field. */
  texts(name: keyof Names & string): string[] {
    return this.#list(name).map((value) => {
      if (typeof value !== 'string' && typeof value !== 'number') throw apiError('badRequest')
      return String(value)
    })
  }

  /** Returns the fields of each record in a list, [] for a missing list. */
  list<Name extends keyof Names & string>(name: Name): Fields<Names[Name]>[] {
    return this.#list(name).map((value) => new Fields(value))
  }

  /** Returns the fields of an object inside the request, such as `contact`. All are empty if the object is missing. */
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
