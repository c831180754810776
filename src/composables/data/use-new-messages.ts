import { ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import { dataOrEmpty } from '@/shared/outcomes'
import { useNewestResponse } from './use-latest-request'

/** What the phone counts for the app's icon and its pages. */
export const messageCounters = ['msg_approval', 'msg_apply'] as const

/** The dot at the icon of the messages: it stands there as long as there are some that haven't been read. */
export function useNewMessages() {
  const { channel, native, onAppear } = usePhone()
  const { api, utils } = useShared()
  const newest = useNewestResponse()
  const showMsg = ref(false)

  const show = ({ unReadCount }: { unReadCount: number }) => (showMsg.value = unReadCount > 0)
  onAppear(() => newest(dataOrEmpty(api.request('msgUnRead'), { unReadCount: 0 }), show))
  channel('approvalmsg').listen(({ data }) => {
    if (data.msg) void newest(Promise.resolve({ unReadCount: 1 }), show)
  })
  function onMsg() {
    for (const counter of messageCounters) native.activity.setMsg(counter, 0)
    utils.open('components/message/msg-approval', { from: '1' })
  }

  return { showMsg, onMsg }
}
