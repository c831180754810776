// Looks for the browser once, before the tests that drive it start side by side.
import { provideBrowser } from './browser'

export default () => {
  try {
    provideBrowser()
  } catch (error) {
    console.error((error as Error).message)
    process.exit(1)
  }
}
