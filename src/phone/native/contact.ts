import { defineAsyncComponent } from 'vue'
import { showDialog } from '../dialogs/show-dialog'
import type { PageInstance } from '../page'
import type { NativeResult } from '../types'

export interface Contact {
  id: string
  /** the name, which may be "" */
  contactName: string
  /** a mobile number if the person has one, or else any number, or "" */
  contactMobile: string
}

export interface ContactModule {
  /**
   * Lets the user pick people from the phone's address book. Call it while a tap is handled: browsers don't open the
   * address book at other times. Browsers without access to the address book show sample people instead.
   */
  get(): Promise<NativeResult<Contact[]>>
}

/** The browser's access to the phone's address book. Not every browser has it. */
interface ContactsManager {
  select(properties: string[], options: { multiple: boolean }): Promise<{ name?: string[]; tel?: string[] }[]>
}

const preferredNumber = (numbers: string[] = []): string =>
  numbers.find((number) => /^(00)?(86)?1\d{10}$/.test(number.replace(/\D/g, ''))) ?? numbers[0] ?? ''

const contactsSheet = defineAsyncComponent(() => import('./contacts-sheet.vue'))

export const createContact = (page: PageInstance): ContactModule => ({
  async get() {
    const { contacts } = navigator as { contacts?: ContactsManager }
    if (!contacts) return showDialog(page, { component: contactsSheet, cancelled: { result: 'cancel' } })
    const people = await contacts.select(['name', 'tel'], { multiple: true })
    if (!people.length) return { result: 'cancel' }
    const data = people.map(({ name, tel }, at) => ({
      id: String(at + 1),
      contactName: name?.[0] ?? '',
      contactMobile: preferredNumber(tel).replace(/[^\d+]/g, ''),
    }))
    return { result: 'success', data }
  },
})
