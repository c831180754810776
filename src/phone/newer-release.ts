// The server may get a newer release while the client is open. If the server no longer has the old release's code, the
// user has to reload the client.
import MessageBox from './dialogs/message-box.vue'
import { showDialog } from './dialogs/show-dialog'
import { stack } from './navigator'
import { pageConfig } from './page-config'

/**
 * Returns the address of the client's start script, which is different in each release. Returns null if the document
 * isn't the client's `index.html`.
 */
const scriptOf = (page: Document) =>
  page.querySelector('#phone') && page.querySelector('script[type=module]')?.getAttribute('src')

async function isReplaced(): Promise<boolean> {
  try {
    const response = await fetch(location.pathname, { cache: 'no-store', signal: AbortSignal.timeout(3000) })
    const script = scriptOf(new DOMParser().parseFromString(await response.text(), 'text/html'))
    return !!script && script !== scriptOf(document)
  } catch {
    return false
  }
}

let offer: Promise<void> | undefined

/**
 * Call it when code can't be loaded. If the server has a newer release of the client, asks the user to reload the
 * client, which loses unsaved input. After the reload, the client opens the current page again.
 *
 * Resolves only if the client isn't reloaded: the user has declined, or no newer release was found.
 */
export const offerReload = (): Promise<void> => (offer ??= askForReload().finally(() => (offer = undefined)))

async function askForReload(): Promise<void> {
  if (!(await isReplaced())) return
  const page = stack.at(-1)!
  const attributes = {
    title: '应用已更新',
    message: '重新打开后，未提交的内容不会保留',
    ok: '重新打开',
    cancel: '取消',
  }
  if ((await showDialog(page, { component: MessageBox, attributes, cancelled: 'cancel' })) !== 'ok') return
  const search = page.path === pageConfig.signIn ? '' : `?page=${encodeURIComponent(page.address)}`
  // Change only the address and keep the state of the history entry: the Back button needs it after the reload.
  history.replaceState(history.state, '', location.pathname + search)
  location.reload()
  return new Promise(() => {})
}
