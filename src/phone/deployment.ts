// The addresses of the company's servers and its taxi service. `startPhone` sets them.

export type Servers = Readonly<Record<'api' | 'channel' | 'platform', string>>

export const deployment: { servers?: Servers; taxi?: string } = {}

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
  return origin !== undefined && origin === originOf(deployment.servers?.api)
}

/**
 * Returns whether a `WebView` may show the web page at this address. Only pages of the company's servers and of its
 * taxi service are allowed. The address must be complete (`https://…`): for a path it returns false.
 */
export const mayEmbed = (address: string): boolean => {
  const origin = originOf(address)
  return (
    origin !== undefined &&
    [...Object.values(deployment.servers ?? {}), deployment.taxi].some(
      (server) => originOf(server) === origin,
    )
  )
}
