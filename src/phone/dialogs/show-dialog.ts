// The dialogs over the pages. The topmost one gets the taps and Back.
import { shallowReactive, type Component } from 'vue'
import type { PageInstance } from '../page'
import { resolveInTurn } from '../turns'

interface OpenDialog {
  readonly id: number
  readonly component: Component
  readonly attributes: Record<string, unknown>
  /** closes the dialog with the result that its component has emitted; a second call does nothing */
  close(result: unknown): void
  /** closes the dialog with the result `cancelled`; undefined if only the dialog's own button can close it */
  cancel?: () => void
}

interface DialogOptions<T> {
  /** the dialog's component, which emits 'answer' with the result, or 'cancel' */
  component: Component
  /** the props of `component` */
  attributes?: Record<string, unknown>
  /**
   * the result if the user cancels or goes back, or if the page is closed. Also the result if `component` throws an
   * error or can't be loaded, which a toast reports.
   */
  cancelled: T
  /** whether 'cancel' and Back have no effect: the user has to press the dialog's own button */
  ignoresBack?: boolean
}

/** The open dialogs, the topmost one last. */
export const openDialogs = shallowReactive<OpenDialog[]>([])

let count = 0

/** Shows a dialog over the page, and resolves to its result. */
export function showDialog<T>(page: PageInstance, options: DialogOptions<T>): Promise<T> {
  const { component, attributes = {}, cancelled, ignoresBack } = options
  if (page.life === 'closed') return resolveInTurn(cancelled)
  return new Promise((resolve) => {
    const close = (result: unknown) => {
      const index = openDialogs.indexOf(dialog)
      if (index < 0) return
      openDialogs.splice(index, 1)
      page.owner.cleanups.delete(cancel)
      resolve(resolveInTurn(result as T))
    }
    const cancel = () => close(cancelled)
    const dialog = { id: ++count, component, attributes, close, cancel: ignoresBack ? undefined : cancel }
    page.owner.cleanups.add(cancel)
    openDialogs.push(dialog)
  })
}
