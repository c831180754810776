// The record that a form is opened with. The lists keep it under one key for each kind of form.
import { known, type Known } from '../known'
import { storage } from '../storage'
import type { Answer } from '../types'

export interface FileData {
  /** the JSON text of the record, or "" */
  getFileData(kind: keyof Known['drafts']): Promise<Answer<string>>
}

export const fileData: FileData = {
  async getFileData(kind) {
    const { data } = await storage.read(known.drafts[kind])
    return { result: 'success', data: data ?? '' }
  },
}
