import { usePhone } from '@/phone'
import { AutoState } from '#domain/codes/lines'
import type { LineInput, PassedLine } from '#domain/records/line'
import type { useAccounting } from '@/composables/forms/use-accounting'
import { useShared } from '@/shared'

/**
 * Returns a function that updates an edited consumption record in all open claim forms, and among the records that the
 * phone has stored for the next claim: `publishRecord(index, record, before)`. Call it once the server has saved the
 * record. `index` is the editor's page parameter, and `before` is the record before the edit.
 *
 * `accounting` has the names of the department and the accounting values: `record` has only their codes.
 */
export function usePublishRecord(accounting: ReturnType<typeof useAccounting>) {
  const { block } = accounting
  const { utils } = useShared()
  const edited = usePhone().channel('updateconsume')

  return async (
    index: string,
    record: LineInput & { lineId: string },
    before?: PassedLine,
  ): Promise<void> => {
    const { lineId } = record
    const rows = block.showaccountlist ? block.accountarr : []
    const values = rows
      .filter((row) => row.accountingCode)
      .map((row) => ({
        accountingType: row.code,
        accountingTypeName: row.name,
        accountingCode: row.accountingCode ?? '',
        accountingName: row.accountname ?? '',
      }))
    const isShown = (type: string) => rows.some(({ code }) => code === type)
    const others = (before?.temReimburseAccountings ?? []).filter(
      ({ accountingType }) => !isShown(accountingType),
    )
    const line: PassedLine = {
      ...record,
      autoStatus: AutoState.saved,
      acntDeptIdName: record.acntDeptId && block.feepart,
      // Keep the old values of accounting types that the editor doesn't show.
      temReimburseAccountings: [...values, ...others],
    }

    const chosen = await utils.read('consume')
    const isSame = (other: PassedLine) => other.lineId === lineId
    if (Array.isArray(chosen) && chosen.some(isSame))
      await utils.write(
        'consume',
        chosen.map((other) =>
          isSame(other) ? { ...line, applyBy: other.applyBy, applyUser: other.applyUser } : other,
        ),
      )
    edited.post({ index, p: line })
  }
}
