// Uploads of pictures, and the right to see them.
import { maxPictures } from '#domain/rules/limits'
import { defineHandlers } from '../operations'
import { ApiError, apiError, ok } from '../responses'
import type { Employee } from '../tables'
import type { World } from '../world'

const megabyte = 1024 * 1024

function pictureType(bytes: Uint8Array): string | undefined {
  const start = Buffer.from(bytes.subarray(0, 12)).toString('latin1')
  if (start.startsWith('\x89PNG\r\n\x1a\n')) return 'image/png'
  if (start.startsWith('\xff\xd8\xff')) return 'image/jpeg'
  if (/^GIF8[79]a/.test(start)) return 'image/gif'
  if (/^RIFF.{4}WEBP/s.test(start)) return 'image/webp'
  return undefined
}

/**
 * Returns whether a user may see the picture with this key, false for an unknown key. All users may see a picture
 * without an owner. Any other picture may be seen by:
 * - the user who has uploaded it
 * - a colleague who has taken over its receipt, or a copy of the receipt
 * - everybody who may read a claim that contains the picture
 */
export function mayReadFile({ files, tables, flow }: World, user: Employee, key: string): boolean {
  const owner = files.get(key)?.owner
  if (owner === undefined) return false
  if (owner === '' || owner === user.userId) return true
  const receipts = tables.receipts.filter(({ fileKey }) => fileKey === key)
  if (receipts.some(({ applyBy }) => applyBy === user.userId)) return true
  const hasPicture = (fileId: string) => receipts.some((receipt) => receipt.fileId === fileId)
  return tables.claims.some(
    ({ reimNo, reimFiles, reimLines }) =>
      // Don't look up `fileId` in `receipts`: the user may have deleted the receipts of a rejected claim.
      (reimFiles.some(({ resourcePath }) => resourcePath === key) ||
        reimLines.some(
          ({ invoiceId, fileIds }) =>
            hasPicture(invoiceId) || fileIds.some(({ resourcePath }) => resourcePath === key),
        )) &&
      flow.mayRead(user, reimNo),
  )
}

export const uploads = defineHandlers(({ files: store }) => ({
  async fileUpload({ user, files }) {
    if (!files.length || files.length > maxPictures) throw apiError('badRequest')
    const pictures = await Promise.all(
      files.map(async (file) => {
        const bytes = new Uint8Array(await file.arrayBuffer())
        const type = pictureType(bytes)
        if (!type) throw new ApiError('只能上传JPG、PNG、GIF或WebP图片，其他文件请截图后上传')
        if (bytes.length > 10 * megabyte) throw new ApiError('图片不能超过10MB')
        return { type, bytes }
      }),
    )
    return ok(
      pictures.map(({ type, bytes }) => ({ fileKey: store.add(user.userId, type, bytes), reimNo: '0' })),
    )
  },
}))
