// Returns the record that a form shows when it opens. Other pages store it before, under one key for each kind of form.
import { pageConfig, type PageConfig } from '../page-config'
import { storage } from '../storage'
import type { NativeResult } from '../types'

export interface FileData {
  /** Returns the JSON text of the record, or "" if there is none. */
  getFileData(kind: keyof PageConfig['drafts']): Promise<NativeResult<string>>
}

export const fileData: FileData = {
  async getFileData(kind) {
    const { data } = await storage.read(pageConfig.drafts[kind])
    return { result: 'success', data: data ?? '' }
  },
}
