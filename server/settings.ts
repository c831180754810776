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

export function readSettings(env: Record<string, string | undefined> = process.env): ServerSettings {
  const number = (name: string, otherwise: number) => {
    const value = Number(env[name] || otherwise)
    return Number.isFinite(value) && value >= 0 ? value : otherwise
  }
  return {
    password: env.SAMPLE_PASSWORD || 'sample-2024',
    payPassword: env.SAMPLE_PAY_PASSWORD || '246810',
    safeCode: env.SAMPLE_SAFE_CODE || 'SAMPLE01',
    delay: number('SAMPLE_DELAY', 60),
    update: ([0, 1, 2] as const).find((update) => update === number('SAMPLE_UPDATE', 0)) ?? 0,
    notice: env.SAMPLE_NOTICE === '1',
    hotelApproveFrom: number('SAMPLE_HOTEL_APPROVE_FROM', 1000),
    requests: env.SAMPLE_REQUESTS === '1',
  }
}
