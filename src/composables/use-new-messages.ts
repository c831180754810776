import { ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared } from '@/shared'

/** What the phone counts for the app's icon and its pages. */
export const messageCounters = ['msg_approval', 'msg_apply']

/** The dot at the icon of the messages: it stands there as long as there are some that haven't been read. */
export function useNewMessages() {
  const { channel, native, onAppear } = usePhone()
  const { api, utils } = useShared()
  const showMsg = ref(false)

  onAppear(async () => {
    const unread = await api.get('msgUnRead')
    // What can't be had leaves the dot as it was.
    if (unread) showMsg.value = unread.unReadCount > 0
  })
  channel('approvalmsg').listen(({ data }) => {
    if (data.msg) showMsg.value = true
  })
  function onMsg() {
    for (const counter of messageCounters) native.activity.setMsg(counter, 0)
    utils.open('components/message/msg-approval', { from: '1' })
  }

  return { showMsg, onMsg }
}
