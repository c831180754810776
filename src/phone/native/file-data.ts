import { setup, type PageConfig } from '../setup'
import { storage } from '../storage'
import type { NativeResult } from '../types'

export interface FileData {
  /**
   * Reads the rejected application that the user is resubmitting: a trip application (`travel`), a claim (`reim`) or a
   * loan (`loan`). `data` is the application as JSON text, or "" if none is stored.
   */
  getFileData(kind: keyof PageConfig['drafts']): Promise<NativeResult<string>>
}

export const fileData: FileData = {
  async getFileData(kind) {
    const { data } = await storage.read(setup.drafts[kind])
    return { result: 'success', data: data ?? '' }
  },
}
