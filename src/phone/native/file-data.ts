import { pageConfig, type PageConfig } from '../page-config'
import { storage } from '../storage'
import type { NativeResult } from '../types'

export interface FileData {
  /**
   * Resolves to the rejected application that the user resubmits, as JSON text in `data`. `kind` is `travel` for a trip
   * application, `reim` for a claim and `loan` for a loan. The page that opens the form stores the application first.
   * If none is stored, `data` is "".
   */
  getFileData(kind: keyof PageConfig['drafts']): Promise<NativeResult<string>>
}

export const fileData: FileData = {
  async getFileData(kind) {
    const { data } = await storage.read(pageConfig.drafts[kind])
    return { result: 'success', data: data ?? '' }
  },
}
