// Returns the rejected application that a form opens with. Another page has stored it before, under one key for each
// kind of form.
import { pageConfig, type PageConfig } from '../page-config'
import { storage } from '../storage'
import type { NativeResult } from '../types'

export interface FileData {
  /** Returns the JSON text of the application, or "" if none is stored. */
  getFileData(kind: keyof PageConfig['drafts']): Promise<NativeResult<string>>
}

export const fileData: FileData = {
  async getFileData(kind) {
    const { data } = await storage.read(pageConfig.drafts[kind])
    return { result: 'success', data: data ?? '' }
  },
}
