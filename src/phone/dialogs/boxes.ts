// The boxes that stand over the pages. The topmost one takes the taps and hears Back.
import { shallowReactive, type Component } from 'vue'
import type { PageInstance } from '../page'
import { resolveInTurn } from '../turns'

interface Box {
  readonly id: number
  readonly component: Component
  readonly attributes: Record<string, unknown>
  /** ends the box; a second answer does nothing */
  settle(value: unknown): void
  /** absent where the box has no other way out than its button */
  cancel?: () => void
}

interface Question<T> {
  component: Component
  attributes?: Record<string, unknown>
  /** the answer when the user goes back, or the page ends */
  cancelled: T
  /** only its own button closes the box */
  stays?: boolean
}

export const openDialogs = shallowReactive<Box[]>([])

let count = 0

/** Shows a box and answers what it was told there. A page that has been closed shows none. */
export function showDialog<T>(page: PageInstance, question: Question<T>): Promise<T> {
  const { component, attributes = {}, cancelled, stays } = question
  if (page.life === 'closed') return resolveInTurn(cancelled)
  return new Promise((resolve) => {
    const id = ++count
    let open = true
    const settle = (value: unknown) => {
      if (!open) return
      open = false
      page.owner.ends.delete(cancel)
      const place = openDialogs.findIndex((box) => box.id === id)
      if (place >= 0) openDialogs.splice(place, 1)
      resolve(resolveInTurn(value as T))
    }
    const cancel = () => settle(cancelled)
    page.owner.ends.add(cancel)
    openDialogs.push({ id, component, attributes, settle, cancel: stays ? undefined : cancel })
  })
}

/** Cancels the topmost box. False where only its own button closes it, undefined where there is none. */
export function cancelTop(): boolean | undefined {
  const top = openDialogs.at(-1)
  top?.cancel?.()
  return top && top.cancel !== undefined
}
