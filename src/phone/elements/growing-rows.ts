import { defineComponent, Fragment, h, onBeforeUnmount, ref, type VNode } from 'vue'

const initialRows = 40
const rowsPerFrame = 20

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
 * Renders the rows in its slot: the first `initialRows` at once, then `rowsPerFrame` more in each frame. So a long list
 * opens as fast as a short one.
 */
export const GrowingRows = defineComponent((_, { slots }) => {
  const limit = ref(initialRows)
  let frame = 0
  onBeforeUnmount(() => cancelAnimationFrame(frame))

  return () => {
    const rows = (slots.default?.() ?? []) as VNode[]
    if (count(rows) <= limit.value) return rows
    cancelAnimationFrame(frame)
    frame = requestAnimationFrame(() => (limit.value += rowsPerFrame))
    return takeRows(rows, limit.value)
  }
})
