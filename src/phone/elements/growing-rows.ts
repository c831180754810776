import { defineComponent, Fragment, h, ref, watch, withMemo, type FunctionalComponent, type VNode } from 'vue'

/** enough for a page of 20 rows, each of which may have two nodes */
const initialRows = 50
const rowsPerFrame = 20
/** This many rows are rendered in any case, and further ones up to ten screens below the visible ones. */
const rowsAhead = 200
const screensAhead = 10

const isGroup = (node: VNode): node is VNode & { children: VNode[] } =>
  node.type === Fragment && Array.isArray(node.children)

const count = (nodes: VNode[]): number =>
  nodes.reduce((sum, node) => sum + (isGroup(node) ? count(node.children) : 1), 0)

/**
 * Marks a node as the directive `v-memo` does: Vue doesn't render the same node again. Leaves out static nodes, because
 * Vue uses them in several places.
 */
const memoize = (node: VNode): VNode => (node.patchFlag === -1 ? node : withMemo([], () => node, [], 0))

/** Returns the first `limit` rows. A node can contain many rows: Vue puts all rows of a `v-for` into one node. */
function takeRows(nodes: VNode[], limit: number): VNode[] {
  const taken: VNode[] = []
  for (const node of nodes) {
    if (limit <= 0) break
    const rows = count([node])
    taken.push(
      rows > limit && isGroup(node)
        ? h(Fragment, { key: node.key! }, takeRows(node.children, limit))
        : memoize(node),
    )
    limit -= rows
  }
  return taken
}

const FirstRows = defineComponent<{ rows: VNode[] }>(
  (props) => {
    const limit = ref(initialRows)
    // Render the next page of a completely rendered list at once: the user is at its end, or the focus moves to its first
    // row.
    watch(
      () => props.rows,
      (_, before) => {
        const rows = count(before)
        if (rows <= limit.value) limit.value = Math.max(limit.value, rows + initialRows)
      },
    )

    function growWhenNear({ el }: VNode): void {
      const end = el as Element
      const screens = limit.value < rowsAhead ? 1000 : screensAhead
      new IntersectionObserver(
        (entries) => {
          if (entries.some(({ isIntersecting }) => isIntersecting)) limit.value += rowsPerFrame
        },
        { root: end.closest('[data-list]'), rootMargin: `${screens * 100}% 0px` },
      ).observe(end)
    }

    return () => {
      if (count(props.rows) <= limit.value) return props.rows.map(memoize)
      // A new element for each limit, because an observer reports an element that stays near only once. In a flex column
      // with room for all rows, the element fills the room of those that aren't rendered yet.
      const end = h('div', { key: `end ${limit.value}`, style: 'flex: 1', onVnodeMounted: growWhenNear })
      return [...takeRows(props.rows, limit.value), end]
    }
  },
  { props: ['rows'] },
)

/**
 * Renders the first rows in its slot, and the others when the user scrolls near them. So a long list opens as fast as a
 * short one. Rendered rows stay in the page.
 */
export const GrowingRows: FunctionalComponent = (_, { slots }) =>
  h(FirstRows, { rows: (slots.default?.() ?? []) as VNode[] })
