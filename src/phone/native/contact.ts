import { showDialog } from '../dialogs/boxes'
import { lazyComponent } from '../load-order'
import type { PageInstance } from '../page'
import type { NativeResult } from '../types'

export interface Contact {
  id: string
  contactName: string
  contactMobile: string
}

export interface ContactModule {
  /** people of the phone's own address book */
  get(): Promise<NativeResult<Contact[]>>
}

/** The browser's own picker, where there is one. */
interface ContactsManager {
  select(properties: string[], options: { multiple: boolean }): Promise<{ name?: string[]; tel?: string[] }[]>
}

/** Who has several numbers is reached by his mobile one. */
const reachedBy = (numbers: string[] = []): string =>
  numbers.find((number) => /^(00)?(86)?1\d{10}$/.test(number.replace(/\D/g, ''))) ?? numbers[0] ?? ''

const contactsSheet = lazyComponent(() => import('./contacts-sheet.vue'))

export const createContact = (page: PageInstance): ContactModule => ({
  async get() {
    const { contacts } = navigator as { contacts?: ContactsManager }
    if (!contacts) return showDialog(page, { component: contactsSheet, cancelled: { result: 'cancel' } })
    const people = await contacts.select(['name', 'tel'], { multiple: true })
    if (!people.length) return { result: 'cancel' }
    const data = people.map(({ name, tel }, at) => ({
      id: String(at + 1),
      contactName: name?.[0] ?? '',
      contactMobile: reachedBy(tel).replace(/[^\d+]/g, ''),
    }))
    return { result: 'success', data }
  },
})
