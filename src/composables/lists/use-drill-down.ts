import { computed, ref, shallowRef } from 'vue'

interface Branch<Node> {
  children?: Node[]
}

/**
 * Returns the state of a list that shows a tree, such as companies and departments, one level at a time. It is empty
 * until `start` is called with the top nodes. Call `orgClick` for a tap on a node, and `orgSelectedClick` for a tap on
 * the path above the list.
 */
export function useDrillDown<Node extends Branch<Node>>() {
  let top: Node[] = []
  const orgLevel = ref(1)
  const orgList = shallowRef<Node[]>([])
  /** the path to the selected node, its last one: a node for each level, with the list that contains it */
  const selectedOrg = shallowRef<{ node: Node; list: Node[] }[]>([])

  /** the node whose children are shown; undefined at the top */
  const opened = computed(() => selectedOrg.value[orgLevel.value - 2]?.node)

  function toTop() {
    orgList.value = top
    orgLevel.value = 1
  }
  /** Goes back to the list that contains a node of the path, and selects that node. */
  function orgSelectedClick(index: number) {
    orgList.value = selectedOrg.value[index]!.list
    selectedOrg.value = selectedOrg.value.slice(0, index + 1)
    orgLevel.value = index + 1
  }
  return {
    orgList,
    selectedOrg,
    opened,
    toTop,
    orgSelectedClick,
    start(nodes: Node[]) {
      top = nodes
      toTop()
    },
    /** Deselects all and shows the top. */
    clear() {
      selectedOrg.value = []
      toTop()
    },
    /** Selects a node, and shows its children if it has any. */
    orgClick(node: Node) {
      selectedOrg.value = [...selectedOrg.value.slice(0, orgLevel.value - 1), { node, list: orgList.value }]
      if (!node.children?.length) return
      orgList.value = node.children
      orgLevel.value++
    },
    /** Goes one level up. Returns false at the top. */
    up(): boolean {
      if (!opened.value) return false
      orgSelectedClick(orgLevel.value - 2)
      return true
    },
  }
}
