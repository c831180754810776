// What a deployment tells the phone at its start: where the company's servers and its taxi service are.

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

/** Whether files go to and come from there with the session, which no other server is told. */
export const takesSession = (address: string): boolean => {
  const origin = originOf(address)
  return origin !== undefined && origin === originOf(deployment.servers?.api)
}

/** Whether a web page comes from the company or its taxi service and may be shown. */
export const isServed = (address: string): boolean => {
  const origin = originOf(address)
  return (
    origin !== undefined &&
    [...Object.values(deployment.servers ?? {}), deployment.taxi].some(
      (server) => originOf(server) === origin,
    )
  )
}
