import { defineComponent, Fragment, h, ref, type FunctionalComponent, type VNode } from 'vue'

const rowsAtOnce = 50

/** Returns the first `limit` rows. Vue puts the rows of a `v-for` into a fragment, so the result has fragments too. */
function takeRows(nodes: VNode[], limit: number): { rows: VNode[]; count: number } {
  const rows: VNode[] = []
  let count = 0
  for (const node of nodes) {
    if (count >= limit) break
    if (node.type === Fragment && Array.isArray(node.children)) {
      const group = takeRows(node.children as VNode[], limit - count)
      rows.push(h(Fragment, { key: node.key! }, group.rows))
      count += group.count
    } else {
      rows.push(node)
      count++
    }
  }
  return { rows, count }
}

const FirstRows = defineComponent<{ all: VNode[] }>(
  (props) => {
    const limit = ref(rowsAtOnce)

    function growWhenNear({ el }: VNode): void {
      const end = el as Element
      // The first 200 rows are always rendered, and further ones up to ten screens below the visible rows.
      const screens = limit.value < 200 ? 1000 : 10
      new IntersectionObserver(
        (entries) => {
          if (entries.some(({ isIntersecting }) => isIntersecting)) limit.value += rowsAtOnce
        },
        { root: end.closest('[data-list]'), rootMargin: `${screens * 100}% 0px` },
      ).observe(end)
    }

    return () => {
      const { rows, count } = takeRows(props.all, limit.value)
      if (count < limit.value) return rows
      // An observer reports an element that stays near only once, so each limit has an element of its own. In a flex
      // column, the element fills the room of the rows that aren't rendered yet.
      return [
        ...rows,
        h('div', { key: `end ${limit.value}`, style: 'flex: 1', onVnodeMounted: growWhenNear }),
      ]
    }
  },
  { props: ['all'] },
)

/**
 * Renders the first rows in its slot, and more rows whenever the user scrolls near the end of the rendered ones. So a
 * long list opens as fast as a short one.
 */
export const GrowingRows: FunctionalComponent = (_, { slots }) =>
  h(FirstRows, { all: (slots.default?.() ?? []) as VNode[] })
