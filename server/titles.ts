// Invoice titles: the user's own and the company's.
import { assign } from '#domain/assign'
import { TitleKind } from '#domain/codes/titles'
import type { InvoiceTitle } from '#domain/records/title'
import { limits } from '#domain/rules/limits'
import { hasRow } from './numbers'
import { defineHandlers, type Body } from './operations'
import { apiError, done, ok } from './responses'
import type { Employee } from './tables'

const texts = { ...limits.title, taxName: 40, taxTel: 40 }

function readTitle(body: Body<'compnayAdd'>) {
  const title = body.readTexts(texts)
  if (!title.entName.trim()) throw apiError('badRequest')
  return title
}

/** Texts that the form for invoice titles doesn't show. `companyEdit` keeps a stored text if the request has none. */
const hidden = ['entLogo', 'qrCode', 'taxRemarks'] as const

export const titles = defineHandlers(({ tables, org, numbers }) => {
  /**
   * Returns one of the user's own titles. Throws `notFound` for an unknown one, and for the company's title, which
   * users can't edit.
   */
  const findEditable = (user: Employee, infoId: string): InvoiceTitle => {
    const title = tables.titles.find((title) => title.infoId === infoId && title.userId === user.userId)
    if (!title || title.infoKind === TitleKind.company) throw apiError('notFound')
    return title
  }

  return {
    companyQuery: ({ user }) => ok({ invoice: tables.titles.filter(({ userId }) => userId === user.userId) }),

    compnayAdd({ user, body }) {
      const [entLogo = '', qrCode = '', taxRemarks = ''] = hidden.map((name) => body.text(name))
      const title = { userId: user.userId, ...readTitle(body) }
      if (hasRow(tables.titles, title)) return done()
      tables.titles.push({
        ...title,
        infoId: numbers.nextId('IT'),
        infoKind: TitleKind.own,
        entLogo,
        qrCode,
        taxRemarks,
      })
      return done()
    },

    companyEdit({ user, body }) {
      const title = findEditable(user, body.text('infoId'))
      const texts = readTitle(body)
      const hiddenTexts = hidden.map((name) => [name, body.text(name) || title[name]])
      assign(title, texts, Object.fromEntries(hiddenTexts))
      return done()
    },

    companyDelete({ user, body }) {
      const infoId = body.text('infoId')
      tables.titles = tables.titles.filter((title) => title.infoId !== infoId || title.userId !== user.userId)
      return done()
    },

    orgGet({ user, body }) {
      if (body.text('orgId') !== user.orgId) throw apiError('notFound')
      const four = user.orgId.replace(/\D/g, '').padStart(4, '0')
      return ok({
        taxName: org.company(user.orgId).orgName,
        taxNo: `91999999MA000${four}X`,
        taxBankName: '示例银行北京分行营业部',
        taxAccountNo: `620000000000${four}`,
        taxAddr: '北京市朝阳区示例路1号',
        taxTel: `010-0000${four}`,
        iconPath: `/platform-fastdfs/sys/file/getFileStream4Master?groupId=logo-${user.orgId}`,
      })
    },
  }
})
