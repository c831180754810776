// Busy layer, dialogs and toasts, as the shell lays them over the pages.
import { defineComponent } from 'vue'
import type { PageInstance } from '../page'
import type { Dialogs } from '../types'

export const BusyLayer = defineComponent(() => () => null)
export const DialogLayer = defineComponent(() => () => null)

/** Cancels the topmost box, if there is one. */
export const cancelTop = (): boolean => false
export const isBusy = (): boolean => false

export function createDialogs(_page: PageInstance): Dialogs {
  return {
    toast: (text) => console.info(text),
    alert: async () => undefined,
    confirm: async ({ cancel = '取消' }) => cancel,
    pick: async () => ({ result: 'cancel' }),
    pickDate: async () => ({ result: 'cancel' }),
    pickTime: async () => ({ result: 'cancel' }),
  }
}
