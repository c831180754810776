// Reads what a request carries. Nothing in it is trusted: a field of the wrong kind is refused, a missing one is empty.
import { refuse } from './answers'
import { dayOf, momentOf } from './clock'

export class Fields {
  readonly #value: Record<string, unknown>
  readonly #items: unknown[]

  constructor(value: unknown) {
    if (value !== null && value !== undefined && typeof value !== 'object') throw refuse('bad')
    this.#items = Array.isArray(value) ? value : []
    this.#value = Array.isArray(value) ? {} : ((value ?? {}) as Record<string, unknown>)
  }

  #read(name: string): unknown {
    return Object.hasOwn(this.#value, name) ? (this.#value[name] ?? undefined) : undefined
  }

  has(name: string): boolean {
    return this.#read(name) !== undefined
  }

  /** A text; a number counts as one. Longer than `limit` is refused. */
  text(name: string, limit = 2000): string {
    const value = this.#read(name) ?? ''
    if (typeof value !== 'string' && typeof value !== 'number') throw refuse('bad')
    if (String(value).length > limit) throw refuse('bad')
    return String(value)
  }

  /** Several texts by name, each with its longest length. */
  written<Name extends string>(limits: Readonly<Record<Name, number>>): Record<Name, string> {
    const names = Object.keys(limits) as Name[]
    return Object.fromEntries(names.map((name) => [name, this.text(name, limits[name])])) as Record<
      Name,
      string
    >
  }

  /** A number, also when it comes as text; undefined when there is none. */
  number(name: string): number | undefined {
    const text = this.text(name).trim()
    if (text === '') return undefined
    const value = Number(text)
    if (!Number.isFinite(value)) throw refuse('bad')
    return value
  }

  /** An amount of money from 0 on with at most two decimals; 0 when there is none. */
  amount(name: string, most = 999_999_999): number {
    const value = this.number(name) ?? 0
    if (value < 0 || value > most || !/^\d+(\.\d{1,2})?$/.test(String(value))) throw refuse('bad')
    return value
  }

  /** A day as "2024-05-01"; it must be there. */
  day(name: string): string {
    const moment = momentOf(this.text(name, 20))
    if (!moment) throw refuse('bad')
    return dayOf(moment)
  }

  flag(name: string): boolean {
    const value = this.#read(name)
    return value === true || value === 'true' || value === 1 || value === '1'
  }

  /** A list of texts. */
  texts(name: string): string[] {
    return this.#list(name).map((value) => {
      if (typeof value !== 'string' && typeof value !== 'number') throw refuse('bad')
      return String(value)
    })
  }

  /** A list of records. */
  list(name: string): Fields[] {
    return this.#list(name).map((value) => new Fields(value))
  }

  record(name: string): Fields {
    return new Fields(this.#read(name))
  }

  /** The records of a request that is itself a list. */
  items(): Fields[] {
    return this.#items.map((value) => new Fields(value))
  }

  #list(name: string): unknown[] {
    const value = this.#read(name) ?? []
    if (value === '') return []
    if (!Array.isArray(value) || value.length > 1000) throw refuse('bad')
    return value
  }
}
