import type { ResponseRecord } from '@/shared/records/response'
import { useServices } from '@/shared/services'

/** Says why the server hasn't done what was asked; also that it hasn't answered at all. */
export function useRefusal() {
  const { utils } = useServices()
  return ({ retCode, retMsg }: ResponseRecord): void =>
    utils.toast(retMsg ?? (retCode ? '' : '无法连接服务器，请稍后重试'))
}
