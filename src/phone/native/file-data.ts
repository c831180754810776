// The record that a form is opened with. The lists keep it under one key for each kind of form.
import type { PageInstance } from '../page'
import type { Answer } from '../types'

export interface FileData {
  /** the JSON text of the record, or "" */
  getFileData(kind: 'travel' | 'reim' | 'loan'): Promise<Answer<string>>
}

const keys = { travel: 'edittravel', reim: 'expense', loan: 'loan' }

export const createFileData = (page: PageInstance): FileData => ({
  async getFileData(kind) {
    const { data } = await page.phone.storage.read(keys[kind])
    return { result: 'success', data: data ?? '' }
  },
})
