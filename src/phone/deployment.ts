// Recognizes the addresses of the company's servers and of its taxi service.
import { environment } from './environment'
import { setup } from './setup'

const servers = () => setup.servers[environment.release]

function originOf(address = ''): string | undefined {
  if (!/^https?:/i.test(address)) return undefined
  try {
    return new URL(address).origin
  } catch {
    return undefined
  }
}

/**
 * Returns whether an address is on the company's API server. Only this server may get the session token. The address
 * must be complete (`https://…`): for a path such as "/upload" it returns false.
 */
export const isOnApiServer = (address: string): boolean => {
  const origin = originOf(address)
  return origin !== undefined && origin === originOf(servers()?.api)
}

/**
 * Returns whether a `WebView` may show the web page at this address. Only pages of the company's servers and of its
 * taxi service are allowed. The address must be complete (`https://…`): for a path it returns false.
 */
export const mayEmbed = (address: string): boolean => {
  const origin = originOf(address)
  return (
    origin !== undefined &&
    [...Object.values(servers() ?? {}), setup.taxiWebApp].some((server) => originOf(server) === origin)
  )
}
