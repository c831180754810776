import { ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared } from '@/shared'

/** What the phone counts for the app's icon and its pages. */
export const messageCounters = ['msg_approval', 'msg_apply']

/** The dot at the icon of the messages: lit by whatever is new, put out only by a tap on the icon. */
export function useNewMessages() {
  const { channel, native, onAppear } = usePhone()
  const { utils } = useShared()
  const showMsg = ref(false)

  onAppear(() => {
    for (const counter of messageCounters)
      void native.activity.getMsg(counter).then(({ msg }) => {
        if (Number(msg) > 0) showMsg.value = true
      })
  })
  channel('approvalmsg').listen(({ data }) => {
    if (data.msg) showMsg.value = true
  })
  function onMsg() {
    showMsg.value = false
    for (const counter of messageCounters) native.activity.setMsg(counter, 0)
    utils.open('components/message/msg-approval', { from: '1' })
  }

  return { showMsg, onMsg }
}
