// Reads the rejected application that the user resubmits. Another page has stored it before it opened the form.
import { pageConfig, type PageConfig } from '../page-config'
import { storage } from '../storage'
import type { NativeResult } from '../types'

export interface FileData {
  /** Resolves to the JSON text of the application as `data`, or to "" if none is stored. */
  getFileData(kind: keyof PageConfig['drafts']): Promise<NativeResult<string>>
}

export const fileData: FileData = {
  async getFileData(kind) {
    const { data } = await storage.read(pageConfig.drafts[kind])
    return { result: 'success', data: data ?? '' }
  },
}
