import { MealSheet } from '#domain/codes/meals'
import { family, unused } from '@/widgets/gallery/samples'
import ListCenterItem from './list-center-item.vue'
import ListMealItem from './list-meal-item.vue'
import MealMultSelect from './meal-mult-select.vue'
import MealNearbySelect from './meal-nearby-select.vue'
import ShopSortingDistance from './meal-sort-distance.vue'

const cuisines = ['中餐', '西餐', '日料', '快餐'].map((name, index) => ({ code: `0${index + 1}`, name }))

export default family('餐饮', [
  [unused(ListCenterItem)],
  [
    ListMealItem,
    {
      name: '晨光国际美食中心旗舰店（滨江商务区店）',
      type: '咖啡茶饮',
      price: 0,
      location: '杭州市滨江区示例大道一百二十八号创新中心B座一层',
      distance: '12.3km',
      logo: 'assets:1.jpg',
    },
    '长名称',
  ],
  [MealMultSelect, { items: cuisines }, '全部分类', { changeState: { show: true } }],
  [ShopSortingDistance, {}, '附近', { changeState: { show: true, type: MealSheet.radius }, clearItem: {} }],
  [MealNearbySelect, {}, '排序', { changeState: { show: true, type: MealSheet.order, dis: true } }],
])
