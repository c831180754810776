export interface ServerSettings {
  /** the password with which users sign in, until they change theirs */
  password: string
  /** the payment password of all users, until they change theirs */
  payPassword: string
  /** the code that the client sends with every decision on a flight */
  safeCode: string
  /** seconds until simulated external events happen, such as payments and issued tickets */
  delay: number
  /** 0 offers no update of the client, 1 offers an update, 2 forces it */
  update: 0 | 1 | 2
  /** whether the client shows an announcement */
  notice: boolean
  /**
   * Hotel orders of this amount or more need an approval. Cheaper orders need it only if a guest exceeds the travel
   * standard.
   */
  hotelApproveFrom: number
  /** whether requests are printed on the console, except those for the client's files */
  requests: boolean
}

type Variables = Record<string, string | undefined>

const fail = (name: string, wanted: string, env: Variables): never => {
  throw new Error(`${name} must be ${wanted}, not "${env[name]}".`)
}

/**
 * Reads the server's settings from the environment variables, with defaults for those that aren't set. Throws an error
 * that names the variable if a value is wrong.
 */
export function readSettings(env: Variables = process.env): ServerSettings {
  const number = (name: string, defaultValue: number) => {
    const text = env[name] || String(defaultValue)
    return /^\d+(\.\d+)?$/.test(text) ? Number(text) : fail(name, 'a number from 0 on', env)
  }
  const oneOf = <Value extends number>(name: string, ...values: Value[]): Value =>
    values.find((value) => String(value) === (env[name] || '0')) ??
    fail(name, `one of ${values.join(', ')}`, env)

  const payPassword = env.SAMPLE_PAY_PASSWORD || '246810'
  if (payPassword.length !== 6) throw new Error('SAMPLE_PAY_PASSWORD must have 6 characters.')
  // The server refuses all decisions on flights if its safe code differs from the client's.
  const { SAMPLE_SAFE_CODE, VITE_SAFE_CODE } = env
  if (SAMPLE_SAFE_CODE && VITE_SAFE_CODE && SAMPLE_SAFE_CODE !== VITE_SAFE_CODE)
    throw new Error(
      'SAMPLE_SAFE_CODE and VITE_SAFE_CODE must be the same. You can also set only one of them.',
    )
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
 * Returns the origins of the other servers that the client uses, for the content security policy. Reads them from the
 * variables with which the client is built: `VITE_API_TEST=api.example/v1` gives "https://api.example". Skips paths
 * such as "/api", because they are on the client's own server.
 *
 * Throws an error that names the variable if its value is neither an address nor a path.
 */
export function readServers(env: Variables = process.env): string[] {
  const servers = Object.keys(env).filter(
    (name) => env[name] && /^VITE_(API|CHANNEL|PLATFORM)_|^VITE_TAXI_ADDRESS$/.test(name),
  )
  return servers.flatMap((name) => {
    const address = env[name]!
    if (/^\/(?!\/)[^\s?#]*$/.test(address)) return []
    const isAddress = /^(https?:\/\/)?(\[[\da-f:]+\]|[^\s/:?#@[\]]+)(:\d+)?(\/[^\s?#]*)?$/i.test(address)
    const url = /^https?:\/\//i.test(address) ? address : `https://${address}`
    if (!isAddress || !URL.canParse(url)) fail(name, 'the address of a server', env)
    return new URL(url).origin
  })
}

/**
 * Reads the server's port and host from the environment variables `PORT` and `HOST`. If a variable is empty or not set,
 * its value in the result is undefined, and the caller uses a default. Throws an error that names `PORT` if its value
 * isn't a number from 0 to 65535.
 */
export function readAddress(env: Variables = process.env): { port?: number; host?: string } {
  const { PORT, HOST } = env
  const isPort = !PORT || (/^\d{1,5}$/.test(PORT) && Number(PORT) <= 65535)
  if (!isPort) fail('PORT', 'a number up to 65535', env)
  return { port: PORT ? Number(PORT) : undefined, host: HOST || undefined }
}

/**
 * Prints a message without a stack trace, and ends the process with status 1. Call it for errors that the user can
 * correct, such as a wrong setting.
 */
export function stop(message: string): never {
  console.error(message)
  process.exit(1)
}

/**
 * Calls `read`, such as `readSettings`, and returns its result. If `read` throws an error, prints only the error's
 * message and ends the process.
 */
export function orStop<Settings>(read: () => Settings): Settings {
  try {
    return read()
  } catch (error) {
    return stop((error as Error).message)
  }
}
