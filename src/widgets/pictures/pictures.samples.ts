import { family } from '@/widgets/gallery/samples'
import PictureStrip from './picture-strip.vue'

const pictures = ['bill-add', 'hotel_title', 'edit'].map((name) => ({
  fileId: name,
  resourcePath: `assets:${name}.png`,
}))

export default family('图片', [
  [PictureStrip, { pictures, addable: true }, '可添加与删除'],
  [PictureStrip, { pictures, badge: '', size: 220 }, '仅查看'],
])
