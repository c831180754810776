import { usePhone } from '@/phone'

/** Whether the user lets the app take pictures; he is asked once if he hasn't decided. */
export function useCamera() {
  const { permission } = usePhone().native
  const camera = 'android.permission.CAMERA'
  return async (): Promise<boolean> =>
    (await permission.checkPermission(camera)).granted || (await permission.requestPermission(camera)).granted
}
