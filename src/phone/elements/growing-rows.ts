import { defineComponent, Fragment, h, onBeforeUnmount, ref, type VNode } from 'vue'

const initialRows = 40
const rowsPerFrame = 20
/** Rows after the first 200 are rendered only when the user scrolls near them, 100 at a time. */
const rowsAhead = 200
const rowsPerScroll = 100

const isGroup = (node: VNode): node is VNode & { children: VNode[] } =>
  node.type === Fragment && Array.isArray(node.children)

const count = (nodes: VNode[]): number =>
  nodes.reduce((sum, node) => sum + (isGroup(node) ? count(node.children) : 1), 0)

/** Returns the first `limit` rows. A node can contain many rows: Vue puts all rows of a `v-for` into one node. */
function takeRows(nodes: VNode[], limit: number): VNode[] {
  const taken: VNode[] = []
  for (const node of nodes) {
    if (limit <= 0) break
    const rows = count([node])
    taken.push(
      rows > limit && isGroup(node) ? h(Fragment, { key: node.key! }, takeRows(node.children, limit)) : node,
    )
    limit -= rows
  }
  return taken
}

/**
 * Renders the rows in its slot: the first `initialRows` at once, then `rowsPerFrame` more in each frame up to `rowsAhead`,
 * and the others when the user scrolls near them. So a long list opens as fast as a short one.
 */
export const GrowingRows = defineComponent((_, { slots }) => {
  const limit = ref(initialRows)
  let frame = 0
  let nearEnd: IntersectionObserver | undefined
  function grow(rows: number): void {
    cancelAnimationFrame(frame)
    frame = requestAnimationFrame(() => (limit.value += rows))
  }
  function growNear({ el }: VNode): void {
    const end = el as Element
    nearEnd?.disconnect()
    nearEnd = new IntersectionObserver(
      (entries) => entries.some(({ isIntersecting }) => isIntersecting) && grow(rowsPerScroll),
      { root: end.closest('[data-list]'), rootMargin: '200% 0px' },
    )
    nearEnd.observe(end)
  }
  onBeforeUnmount(() => {
    cancelAnimationFrame(frame)
    nearEnd?.disconnect()
  })

  return () => {
    const rows = (slots.default?.() ?? []) as VNode[]
    if (count(rows) <= limit.value) return rows
    const taken = takeRows(rows, limit.value)
    // A new key for each limit: the observer then looks again, even if the end is still near.
    if (limit.value >= rowsAhead)
      return [...taken, h('div', { key: `end ${limit.value}`, 'data-more': '', onVnodeMounted: growNear })]
    grow(rowsPerFrame)
    return taken
  }
})
