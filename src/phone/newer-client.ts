// A newer client may take the place of this one at the server while somebody has it open. What he hasn't fetched by
// then has gone.
import { showDialog } from './dialogs/boxes'
import MessageBox from './dialogs/message-box.vue'
import { stack } from './navigator'
import { pageConfig } from './page-config'

/** What a first page starts; undefined where the answer is no page of the client. */
const scriptOf = (page: Document) =>
  page.querySelector('#phone') && page.querySelector('script[type=module]')?.getAttribute('src')

async function isReplaced(): Promise<boolean> {
  try {
    const answer = await fetch(location.pathname, { cache: 'no-store', signal: AbortSignal.timeout(3000) })
    const script = scriptOf(new DOMParser().parseFromString(await answer.text(), 'text/html'))
    return !!script && script !== scriptOf(document)
  } catch {
    return false
  }
}

let offer: Promise<void> | undefined

/** Starts a newer client at the page that is open, if there is one and the user agrees: he may have typed something. */
export const offerNewer = (): Promise<void> => (offer ??= makeOffer().finally(() => (offer = undefined)))

async function makeOffer(): Promise<void> {
  if (!(await isReplaced())) return
  const page = stack.at(-1)!
  const attributes = {
    title: '系统已更新',
    message: '重新打开后，未提交的内容不会保留',
    ok: '重新打开',
    cancel: '取消',
  }
  if ((await showDialog(page, { component: MessageBox, attributes, cancelled: 'cancel' })) !== 'ok') return
  const search = page.path === pageConfig.signIn ? '' : `?page=${encodeURIComponent(page.address)}`
  // The way back lies in the browser's history, which a reload keeps.
  history.replaceState(history.state, '', location.pathname + search)
  location.reload()
  return new Promise(() => {})
}
