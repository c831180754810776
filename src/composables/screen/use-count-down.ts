import { usePhone } from '@/phone'
import type { CountDownRecord } from '@/shared/business/dates'

/**
 * Returns the addresses of the pictures for a countdown from `business.getCountDown`: `ms` and `me` for the two digits
 * of the minutes, `ss` and `se` for the seconds. Pass them as props to the widgets `count-down-digits` and
 * `count-header`.
 */
export const digitPictures = ({ ms, me, ss, se }: CountDownRecord) => ({
  ms: `assets:gray_0${ms}.png`,
  me: `assets:gray_0${me}.png`,
  ss: `assets:red_0${ss}.png`,
  se: `assets:red_0${se}.png`,
})

/**
 * Returns whether `left`, the result of `business.getCountDown`, has any time left. Returns false for undefined. Don't
 * use `left.show` for this: it can be false for a new order, if the phone's clock is behind the server's.
 */
export const isTimeLeft = (left: CountDownRecord | undefined): boolean =>
  !!left && [left.ms, left.me, left.ss, left.se].some(Boolean)

/**
 * Returns a function that starts a countdown. The countdown calls `tick` at once, and then every second. It ends when
 * `tick` returns false, when the page is closed, or when the function starts a new countdown.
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
