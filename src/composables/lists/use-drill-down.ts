import { computed, ref, shallowRef } from 'vue'

interface Branch<Node> {
  children?: Node[]
}

/**
 * Returns the state of a list that shows a tree, such as companies and their departments, one level at a time.
 * - `start(nodes)` shows the nodes of the top level. Call it when they have loaded: until then the list is empty.
 * - `orgList`, a ref, has the nodes of the visible level.
 * - `orgClick(node)` selects a node of the visible level. If the node has `children`, their level becomes visible.
 * - `selectedOrg`, a ref, is the path to the selected node: `[{ node: company }, { node: department }]`. It is `[]` if
 *   no node is selected.
 * - `orgSelectedClick(index)` selects the node at this index of the path, and shows the level that contains this node,
 *   not its children.
 * - `opened`, a ref, is the parent of the visible nodes; undefined at the top level.
 * - `up()` goes back by one level: it selects the parent of the visible nodes, and shows the level that contains this
 *   parent. At the top level it does nothing and returns false, otherwise it returns true.
 * - `toTop()` shows the top level, and keeps the selection. `clear()` also clears the selection.
 */
export function useDrillDown<Node extends Branch<Node>>() {
  let top: Node[] = []
  const orgLevel = ref(1)
  const orgList = shallowRef<Node[]>([])
  /**
   * The path from the top level to the selected node. For each `node` of the path, `list` has all nodes of its level,
   * so that this level can be shown again.
   */
  const selectedOrg = shallowRef<{ node: Node; list: Node[] }[]>([])

  const opened = computed(() => selectedOrg.value[orgLevel.value - 2]?.node)

  function toTop() {
    orgList.value = top
    orgLevel.value = 1
  }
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
    clear() {
      selectedOrg.value = []
      toTop()
    },
    orgClick(node: Node) {
      selectedOrg.value = [...selectedOrg.value.slice(0, orgLevel.value - 1), { node, list: orgList.value }]
      if (!node.children?.length) return
      orgList.value = node.children
      orgLevel.value++
    },
    up(): boolean {
      if (!opened.value) return false
      orgSelectedClick(orgLevel.value - 2)
      return true
    },
  }
}
