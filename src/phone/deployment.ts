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

/** Returns whether an address is on the company's API server, the only one that may get the session token. */
export const isOnApiServer = (address: string): boolean => {
  const origin = originOf(address)
  return origin !== undefined && origin === originOf(deployment.servers?.api)
}

/** Returns whether a `WebView` may show a web page: only the company's own pages and those of its taxi service. */
export const mayEmbed = (address: string): boolean => {
  const origin = originOf(address)
  return (
    origin !== undefined &&
    [...Object.values(deployment.servers ?? {}), deployment.taxi].some(
      (server) => originOf(server) === origin,
    )
  )
}
