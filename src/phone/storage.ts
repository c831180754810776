// Texts under keys, shared by all pages and kept over a restart. Each call takes effect at once;
// the answers come in the order of the calls.
import { answer } from './turns'
import type { Storage } from './types'

const prefix = 'page.'

const attempt = (write: () => void): boolean => {
  try {
    write()
    return true
  } catch (error) {
    console.error(error)
    return false
  }
}

export const storage: Storage = {
  read(key) {
    const data = localStorage.getItem(prefix + key)
    return answer(data === null ? { result: 'failed' } : { result: 'success', data })
  },
  write(key, value) {
    const missing = value === undefined || value === null
    const written = !missing && attempt(() => localStorage.setItem(prefix + key, String(value)))
    return answer({ result: written ? 'success' : 'failed' })
  },
  remove(key) {
    localStorage.removeItem(prefix + key)
    return answer({ result: 'success' })
  },
  keepOnly(keys) {
    const kept = new Set(keys.map((key) => prefix + key))
    for (const key of Object.keys(localStorage)) {
      if (key.startsWith(prefix) && !kept.has(key)) localStorage.removeItem(key)
    }
    return answer({ result: 'success' })
  },
}
