// Of a long list the rows in sight are made at once and the others a few at a time, frame by frame: a list of a
// thousand rows then opens as fast as one of fifty.
import { defineComponent, Fragment, h, onBeforeUnmount, ref, type VNode } from 'vue'

const atOnce = 40
const eachFrame = 20

const isGroup = (node: VNode): node is VNode & { children: VNode[] } =>
  node.type === Fragment && Array.isArray(node.children)

const count = (nodes: VNode[]): number =>
  nodes.reduce((sum, node) => sum + (isGroup(node) ? count(node.children) : 1), 0)

/** The first rows, whatever groups they stand in. */
function first(nodes: VNode[], room: number): VNode[] {
  const taken: VNode[] = []
  for (const node of nodes) {
    if (room <= 0) break
    const rows = count([node])
    taken.push(
      rows > room && isGroup(node) ? h(Fragment, { key: node.key! }, first(node.children, room)) : node,
    )
    room -= rows
  }
  return taken
}

export const GrowingRows = defineComponent((_, { slots }) => {
  const room = ref(atOnce)
  let frame = 0
  onBeforeUnmount(() => cancelAnimationFrame(frame))

  return () => {
    const rows = (slots.default?.() ?? []) as VNode[]
    if (count(rows) <= room.value) return rows
    cancelAnimationFrame(frame)
    frame = requestAnimationFrame(() => (room.value += eachFrame))
    return first(rows, room.value)
  }
})
