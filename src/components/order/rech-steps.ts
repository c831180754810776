// How changes and refunds of tickets stand, and the steps that they went through.
import type { RechStep } from '@/shared/records/flight'
import { tones } from '@/shared/tones'

const sign = (name: string) => `assets:${name}.png`

const refunds: Record<RechStep['rechState'], { sign: string; name: string }> = {
  '18': { sign: sign('fly_clock'), name: '退款申请' },
  '19': { sign: sign('d_icon_sb'), name: '退款申请失败' },
  '20': { sign: sign('fly_clock'), name: '退款申请待审核' },
  '21': { sign: sign('fly_clock'), name: '退款申请受理中' },
  '22': { sign: sign('d_icon_cp'), name: '退款成功' },
  '23': { sign: sign('d_icon_sb'), name: '退款失败' },
  '24': { sign: sign('d_icon_sb'), name: '退款驳回' },
  '25': { sign: sign('d_icon_cp'), name: '退款成功' },
}
export const refundLook = (state: RechStep['rechState']) => refunds[state]

const common = {
  '18': '提交申请',
  '19': '申请失败',
  '20': '申请待审核',
  '21': '申请受理中',
  '24': '被驳回',
}
const names: Record<RechStep['rechType'], Partial<Record<RechStep['rechState'], string>>> = {
  '1': { ...common, '22': '改签成功', '23': '改签失败' },
  '2': { ...common, '22': '退票成功', '23': '退款失败', '25': '退款成功' },
}
export const stepName = ({ rechType, rechState }: RechStep): string => names[rechType]?.[rechState] ?? ''

export const stepColour = ({ rechState }: RechStep): string =>
  ['19', '23', '24'].includes(rechState) ? tones.danger : tones.done
