import { ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import { dataOrEmpty } from '@/shared/outcomes'
import { useNewestResponse } from './use-latest-request'

/** The names of the phone's counters: of new approval tasks, and of new messages. */
export const messageCounters = ['msg_approval', 'msg_apply'] as const

/**
 * For the message icon of a home page. Returns `showMsg`, a ref that is true while there are unread messages: the icon
 * then has a dot. Call `onMsg()` when the user taps the icon: it opens the messages, and resets the phone's counters of
 * new approval tasks and new messages.
 */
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
