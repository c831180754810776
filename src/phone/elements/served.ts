// The servers whose web pages the client may show.
let servers: string[] = []

export const installServers = (addresses: (string | undefined)[]): void => {
  servers = addresses.filter((address) => address !== undefined)
}

const originOf = (address: string): string | undefined =>
  URL.canParse(address) ? new URL(address).origin : undefined

export const isServed = (address: string): boolean => {
  const origin = originOf(address)
  return /^https?:/.test(address) && servers.some((server) => originOf(server) === origin)
}
