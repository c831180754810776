import { usePhone } from '@/phone'

/**
 * Returns a function that asks the user for the permission to use the camera, unless they have granted it already. It
 * resolves to whether the permission is granted, and shows no message if it isn't.
 */
export function useCamera() {
  const { permission } = usePhone().native
  const camera = 'android.permission.CAMERA'
  return async (): Promise<boolean> =>
    (await permission.checkPermission(camera)).granted || (await permission.requestPermission(camera)).granted
}
