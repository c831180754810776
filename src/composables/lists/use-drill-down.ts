import { computed, ref, shallowRef } from 'vue'

interface Branch<Node> {
  children?: Node[]
}

/** Returns the state of a list that shows a tree, such as companies and their departments, one level at a time. */
export function useDrillDown<Node extends Branch<Node>>() {
  let top: Node[] = []
  const orgLevel = ref(1)
  const orgList = shallowRef<Node[]>([])
  /** For each `node` on the path to the selected one, `list` has all nodes of its level, to show this level again. */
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
    /** the nodes of the visible level */
    orgList,
    /** the path from the top level to the selected node; `[]` if no node is selected */
    selectedOrg,
    /** the parent of the visible nodes; undefined at the top level */
    opened,
    /** Shows the top level, and keeps the selection. */
    toTop,
    /**
     * Selects the node at this index of `selectedOrg`, and shows the level that contains this node, not its children.
     */
    orgSelectedClick,
    /** Shows the nodes of the top level. Call it when they have loaded: until then the list is empty. */
    start(nodes: Node[]) {
      top = nodes
      toTop()
    },
    /** Shows the top level, and clears the selection. */
    clear() {
      selectedOrg.value = []
      toTop()
    },
    /** Selects a node of the visible level. If the node has `children`, their level becomes visible. */
    orgClick(node: Node) {
      selectedOrg.value = [...selectedOrg.value.slice(0, orgLevel.value - 1), { node, list: orgList.value }]
      if (!node.children?.length) return
      orgList.value = node.children
      orgLevel.value++
    },
    /**
     * Goes back by one level: selects the parent of the visible nodes, and shows the level that contains this parent.
     * Returns false at the top level.
     */
    up(): boolean {
      if (!opened.value) return false
      orgSelectedClick(orgLevel.value - 2)
      return true
    },
  }
}
