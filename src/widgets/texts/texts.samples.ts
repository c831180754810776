import { family } from '@/widgets/gallery/samples'
import HeadedTexts from './headed-texts.vue'

export default family('文字', [
  [
    HeadedTexts,
    {
      texts: [
        { title: '改签规则', text: '起飞前24小时外免费改期；\n24小时内收取票面价10%。' },
        { text: '以航空公司公布的规则为准。' },
      ],
    },
  ],
])
