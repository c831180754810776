import { computed, ref, shallowRef } from 'vue'

interface Branch<Node> {
  children?: Node[]
}

/**
 * Returns the state of a list that shows a tree, such as companies and departments, one level at a time. Call `start`
 * with the top nodes; until then the list is empty.
 *
 * `orgList` has the nodes of the level that is shown, `opened` is their parent, and `selectedOrg` is the path to the
 * selected node. Call `orgClick` for a tap on a node in the list, `orgSelectedClick` for a tap on a node of the path,
 * and `up` to go one level up.
 */
export function useDrillDown<Node extends Branch<Node>>() {
  let top: Node[] = []
  const orgLevel = ref(1)
  const orgList = shallowRef<Node[]>([])
  /**
   * the path from the top to the selected node, which is the last entry. Each entry also has the list that contains its
   * node.
   */
  const selectedOrg = shallowRef<{ node: Node; list: Node[] }[]>([])

  /** the node whose children are shown; undefined at the top */
  const opened = computed(() => selectedOrg.value[orgLevel.value - 2]?.node)

  /** Shows the top level. The selection stays. */
  function toTop() {
    orgList.value = top
    orgLevel.value = 1
  }
  /** Selects the node at this index of the path, and shows the list that contains it. */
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
    /** Deselects all nodes and shows the top level. */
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
