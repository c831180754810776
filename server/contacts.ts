// The user's frequent contacts, and the company's contact for bookings.
import { assign } from '#domain/assign'
import type { Contact } from '#domain/records/contact'
import { limits, maxContacts } from '#domain/rules/limits'
import { removeInvisible } from '#domain/typed-texts'
import type { FieldsWith } from './fields'
import { hasRow } from './numbers'
import { defineHandlers } from './operations'
import { ApiError, apiError, done, ok, orNotFound, paged } from './responses'

export type OwnedContact = Contact & { userId: string }

const byPinyin = new Intl.Collator('zh-Hans-CN-u-co-pinyin')

// For each letter, the first Chinese character whose pinyin begins with this letter: 阿 for A, 八 for B.
const letters = 'ABCDEFGHJKLMNOPQRSTWXYZ'
const firsts = [...'阿八嚓哒妸发旮哈讥咔垃妈拏噢妑七呥扨它穵夕丫帀']

/**
 * Returns the letter under which a list shows a name: "B" for "bob", and for Chinese names the pinyin initial, "Z" for
 * "张三". Returns "#" if the name begins with any other character, such as a digit, and for "".
 */
export function firstLetter(name: string): string {
  const [character = ''] = name.trim()
  if (/[a-z]/i.test(character)) return character.toUpperCase()
  if (!/\p{Script=Han}/u.test(character)) return '#'
  return letters[firsts.findLastIndex((first) => byPinyin.compare(first, character) <= 0)] ?? '#'
}

/**
 * Returns a copy of the rows, sorted by their field `firstLetter`, with "#" last. Rows with the same letter are sorted
 * by the pinyin of their names. `name` returns the name of a row.
 */
export function byLetter<T extends { firstLetter: string }>(
  rows: readonly T[],
  name: (row: T) => string,
): T[] {
  const rank = ({ firstLetter }: T) => (firstLetter === '#' ? '~' : firstLetter.toUpperCase())
  return [...rows].sort((a, b) =>
    rank(a) === rank(b) ? byPinyin.compare(name(a), name(b)) : rank(a) < rank(b) ? -1 : 1,
  )
}

function readContact(fields: FieldsWith<'contactName' | 'contactMobile'>): Omit<Contact, 'contactId'> {
  const contactName = removeInvisible(fields.text('contactName', limits.personName)).trim()
  // Numbers from an address book may have spaces and the country code: "+86 138 0000 1001".
  const contactMobile = fields
    .text('contactMobile')
    .replace(/[\s-]/g, '')
    .replace(/^(\+|00)86(?=\d{11}$)/, '')
  if (!contactName) throw new ApiError('请输入姓名')
  if (!/^\d{11}$/.test(contactMobile)) throw new ApiError('手机号码格式不正确')
  return { contactName, contactMobile, firstLetter: firstLetter(contactName) }
}

/** Returns a name as the search compares it: "tom lee" finds TomLee, since the client's form removes the spaces. */
const comparable = (name: string) => name.replace(/\s/g, '').toLowerCase()

export const contacts = defineHandlers(({ tables, numbers }) => {
  return {
    defaulContact: () => ok({ contactName: '差旅服务台', contactMobile: '13800009999' }),

    personQuery({ user, body }) {
      const name = comparable(body.text('contactName'))
      const found = tables.contacts
        .filter((contact) => contact.userId === user.userId && comparable(contact.contactName).includes(name))
        .map(({ userId: _userId, ...contact }) => contact)
      const rows = byLetter(found, (contact) => contact.contactName)
      return ok(paged(body, rows, 20))
    },

    personAdd({ user, body }) {
      const items = body.list('items')
      if (!items.length || items.length > maxContacts) throw apiError('badRequest')
      const added = items.map(readContact)
      for (const contact of added) {
        const own = { userId: user.userId, ...contact }
        if (!hasRow(tables.contacts, own)) tables.contacts.push({ contactId: numbers.nextId('CT'), ...own })
      }
      return done('添加成功')
    },

    personUpdate({ user, body }) {
      const contactId = body.text('contactId')
      const contact = tables.contacts.find((one) => one.contactId === contactId && one.userId === user.userId)
      assign(orNotFound(contact), readContact(body))
      return done('修改成功')
    },

    personDelete({ user, body }) {
      const contactId = body.text('contactId')
      tables.contacts = tables.contacts.filter(
        (contact) => contact.contactId !== contactId || contact.userId !== user.userId,
      )
      return done('删除成功')
    },
  }
})
