import { computed, ref, shallowRef } from 'vue'

interface Branch<Node> {
  children?: Node[]
}

/**
 * Returns the state of a list that shows a tree, such as companies and their departments, one level at a time.
 * `topNodes` returns the nodes of the top level, `[]` until they have loaded.
 */
export function useDrillDown<Node extends Branch<Node>>(topNodes: () => Node[]) {
  /** the visible level, 0 at the top */
  const level = ref(0)
  const selectedOrg = shallowRef<Node[]>([])
  const opened = computed(() => selectedOrg.value[level.value - 1])

  function orgSelectedClick(index: number) {
    selectedOrg.value = selectedOrg.value.slice(0, index + 1)
    level.value = index
  }
  return {
    /** the nodes of the visible level */
    orgList: computed(() => opened.value?.children ?? topNodes()),
    /** the path from the top level to the selected node; `[]` if no node is selected */
    selectedOrg,
    /** the parent of the visible nodes; undefined at the top level */
    opened,
    /** Shows the top level, and keeps the selection. */
    toTop: () => void (level.value = 0),
    /**
     * Selects the node at this index of `selectedOrg`, and shows the level that contains this node, not its children.
     */
    orgSelectedClick,
    /** Shows the top level, and clears the selection. */
    clear() {
      selectedOrg.value = []
      level.value = 0
    },
    /** Selects a node of the visible level. If the node has `children`, their level becomes visible. */
    orgClick(node: Node) {
      selectedOrg.value = [...selectedOrg.value.slice(0, level.value), node]
      if (node.children?.length) level.value++
    },
    /**
     * Goes back by one level: selects the parent of the visible nodes, and shows the level that contains this parent.
     * Returns false at the top level.
     */
    up(): boolean {
      if (!level.value) return false
      orgSelectedClick(level.value - 1)
      return true
    },
  }
}
