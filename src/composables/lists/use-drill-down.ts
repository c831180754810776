import { computed, ref, shallowRef } from 'vue'

interface Branch<Node> {
  children?: Node[]
}

/**
 * Returns the state of a list that shows a tree, such as companies and departments, one level at a time. Call
 * `start(nodes)` with the nodes of the top level; until then the list is empty.
 * - `orgList`, a ref, has the nodes of the visible level. `orgClick(node)` selects one of them, and shows its children
 *   if it has any.
 * - `selectedOrg`, a ref, is the path to the selected node: `[{ node: company }, { node: department }]`, or `[]` if no
 *   node is selected. `orgSelectedClick(index)` selects the node at this index of the path, and shows the level that
 *   contains this node, not its children.
 * - `opened`, a ref, is the parent of the visible nodes, undefined at the top level.
 * - `up` selects the parent of the visible nodes, and shows the level that contains it. At the top level it does
 *   nothing and returns false.
 * - `toTop` shows the top level and keeps the selection. `clear` shows it too, and clears the selection.
 */
export function useDrillDown<Node extends Branch<Node>>() {
  let top: Node[] = []
  const orgLevel = ref(1)
  const orgList = shallowRef<Node[]>([])
  /**
   * the path from the top level to the selected node. Each entry has a `node` of the path, and the `list` of all nodes
   * on the same level.
   */
  const selectedOrg = shallowRef<{ node: Node; list: Node[] }[]>([])

  /** the node whose children are visible; undefined at the top level */
  const opened = computed(() => selectedOrg.value[orgLevel.value - 2]?.node)

  /** Shows the top level. The selection stays. */
  function toTop() {
    orgList.value = top
    orgLevel.value = 1
  }
  /** Selects the node at this index of the path `selectedOrg`, and shows the level that contains the node. */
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
    /** Clears the selection and shows the top level. */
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
    /**
     * Selects the parent of the visible nodes, and shows the level that contains it. Returns false at the top level.
     */
    up(): boolean {
      if (!opened.value) return false
      orgSelectedClick(orgLevel.value - 2)
      return true
    },
  }
}
