// What may differ from one start to another. Everything has a default that suits a first look.

export interface ServerSettings {
  /** sign-in password of everybody in the sample; kept only as salted hashes */
  password: string
  /** payment password of everybody in the sample; kept only as salted hashes */
  payPassword: string
  /** goes with every decision on a flight; the client must know the same one */
  safeCode: string
  /** seconds until the world outside acts: payments, tickets and the like; 0 is by the next request */
  delay: number
  /** what the question for a newer version answers: 0 none, 1 a newer one, 2 one that must be taken */
  update: 0 | 1 | 2
  /** whether the announcement is shown */
  notice: boolean
  /** from this amount on a hotel order needs an approval */
  hotelApproveFrom: number
  /** whether each request is printed, beside the texts and mails that are sent */
  requests: boolean
}

type Variables = Record<string, string | undefined>

/** Refuses what can't work in a sentence: a start that goes on with something else would surprise later. */
const refuse = (name: string, wanted: string, env: Variables): never => {
  throw new Error(`${name} must be ${wanted}, not "${env[name]}".`)
}

export function readSettings(env: Variables = process.env): ServerSettings {
  const number = (name: string, otherwise: number) => {
    const text = env[name] || String(otherwise)
    return /^\d+(\.\d+)?$/.test(text) ? Number(text) : refuse(name, 'a number from 0 on', env)
  }
  const oneOf = <Value extends number>(name: string, ...values: Value[]): Value =>
    values.find((value) => String(value) === (env[name] || '0')) ??
    refuse(name, `one of ${values.join(', ')}`, env)

  const payPassword = env.SAMPLE_PAY_PASSWORD || '246810'
  if (payPassword.length !== 6) throw new Error('SAMPLE_PAY_PASSWORD must have 6 characters.')
  // The client is built with the same variables, and takes either of the two as well.
  const { SAMPLE_SAFE_CODE, VITE_SAFE_CODE } = env
  if (SAMPLE_SAFE_CODE && VITE_SAFE_CODE && SAMPLE_SAFE_CODE !== VITE_SAFE_CODE)
    throw new Error('SAMPLE_SAFE_CODE and VITE_SAFE_CODE must be the same, or only one of them be set.')
  return {
    password: env.SAMPLE_PASSWORD || 'sample-2024',
    payPassword,
    safeCode: SAMPLE_SAFE_CODE || VITE_SAFE_CODE || 'SAMPLE01',
    delay: number('SAMPLE_DELAY', 60),
    update: oneOf('SAMPLE_UPDATE', 0, 1, 2),
    notice: oneOf('SAMPLE_NOTICE', 0, 1) === 1,
    hotelApproveFrom: number('SAMPLE_HOTEL_APPROVE_FROM', 1000),
    requests: oneOf('SAMPLE_REQUESTS', 0, 1) === 1,
  }
}

/**
 * Where the client's other servers are, by the variables that it is built with. A bare name is reached by https; a path
 * lies where the client comes from.
 */
export function readServers(env: Variables = process.env): string[] {
  const servers = Object.keys(env).filter(
    (name) => env[name] && /^VITE_(API|CHANNEL|PLATFORM)_|^VITE_TAXI_ADDRESS$/.test(name),
  )
  return servers.flatMap((name) => {
    const address = env[name]!
    if (/^\/(?!\/)[^\s?#]*$/.test(address)) return []
    const isAddress = /^(https?:\/\/)?(\[[\da-f:]+\]|[^\s/:?#@[\]]+)(:\d+)?(\/[^\s?#]*)?$/i.test(address)
    const whole = /^https?:\/\//i.test(address) ? address : `https://${address}`
    if (!isAddress || !URL.canParse(whole)) refuse(name, 'the address of a server', env)
    return new URL(whole).origin
  })
}

/** Where to listen, as far as it is told. */
export function readAddress(env: Variables = process.env): { port?: number; host?: string } {
  const { PORT, HOST } = env
  const isPort = !PORT || (/^\d{1,5}$/.test(PORT) && Number(PORT) <= 65535)
  if (!isPort) refuse('PORT', 'a number up to 65535', env)
  return { port: PORT ? Number(PORT) : undefined, host: HOST || undefined }
}

/** Ends a start that can't go on, with a sentence alone. */
export function stop(sentence: string): never {
  console.error(sentence)
  process.exit(1)
}

export function orStop<Settings>(read: () => Settings): Settings {
  try {
    return read()
  } catch (error) {
    return stop((error as Error).message)
  }
}
