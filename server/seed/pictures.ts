import { drawing } from '../files/drawing'
import type { World } from '../world'

const promotions = [
  ['差旅出行，一站搞定', '机票 · 酒店 · 用餐'],
  ['随手记一笔，报销更轻松', '拍照上传票据，自动关联'],
  ['协议酒店，安心入住', '全国热门城市，公司支付'],
]

/**
 * Adds the pictures that all users may see: promotions (`ad-1`), company logos (`logo-o-1`) and restaurants (`shop-1`).
 * The operations refer to the pictures by these keys. Call it after `seedPeople`, which adds the companies.
 */
export function seedPictures({ files, tables }: World): void {
  for (const [index, [title, line]] of promotions.entries()) {
    const key = `ad-${index + 1}`
    files.addDrawing(key, drawing(key, { width: 750, height: 300, title, line }))
  }
  for (const { orgId, orgName } of tables.companies) {
    const key = `logo-${orgId}`
    files.addDrawing(key, drawing(key, { width: 200, height: 200, title: orgName.slice(0, 2) }))
  }
  for (const [index, title] of ['中餐', '西餐', '日料', '快餐', '咖啡'].entries()) {
    const key = `shop-${index + 1}`
    files.addDrawing(key, drawing(key, { width: 320, height: 240, title }))
  }
}
