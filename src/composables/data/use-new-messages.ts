import { ref } from 'vue'
import { usePhone } from '@/phone'
import { useShared } from '@/shared'
import { dataOrEmpty } from '@/shared/outcomes'
import { useNewestResponse } from './use-latest-request'

/** For the message icon at the top of the home page. */
export function useNewMessages() {
  const { channel, onAppear } = usePhone()
  const { api, utils } = useShared()
  const newest = useNewestResponse()
  const showMsg = ref(false)

  const show = ({ unReadCount }: { unReadCount: number }) => (showMsg.value = unReadCount > 0)
  onAppear(() => newest(dataOrEmpty(api.request('msgUnRead'), { unReadCount: 0 }), show))
  channel('approvalmsg').listen(({ data }) => {
    if (data.msg) void newest(Promise.resolve({ unReadCount: 1 }), show)
  })
  function onMsg() {
    utils.resetCounters()
    utils.open('components/message/msg-approval', { from: '1' })
  }

  return {
    /** whether the icon has a dot for unread messages. Updated when the page appears and when a message arrives. */
    showMsg,
    /** Opens the list of messages after a tap on the icon, and resets the phone's counters of notifications. */
    onMsg,
  }
}
