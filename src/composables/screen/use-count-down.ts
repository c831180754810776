import { usePhone } from '@/phone'
import type { CountDownRecord } from '@/shared'

/** The pictures of a remaining time, as `count-down-digits` and the title bar of orders take them. */
export const digitPictures = ({ ms, me, ss, se }: CountDownRecord) => ({
  ms: `assets:gray_0${ms}.png`,
  me: `assets:gray_0${me}.png`,
  ss: `assets:red_0${ss}.png`,
  se: `assets:red_0${se}.png`,
})

/** The phone's clock may be a little behind the server's: then the time has not begun to run, and isn't shown yet. */
export const isTimeLeft = (left: CountDownRecord | undefined): boolean =>
  !!left && [left.ms, left.me, left.ss, left.se].some(Boolean)

/**
 * Draws something anew each second, until it says that nothing is left to count. Starting again stops the
 * clock that runs.
 */
export function useCountDown(tick: () => boolean) {
  const phone = usePhone()
  let timer: number | undefined
  return () => {
    phone.stop(timer)
    if (!tick()) return
    timer = phone.every(1000, () => {
      if (!tick()) phone.stop(timer)
    })
  }
}
