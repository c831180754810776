import { computed, ref, shallowRef } from 'vue'

interface Branch<Node> {
  children?: Node[]
}

/**
 * Walks down a tree of companies and departments. A tap on a node chooses it, and opens it when something lies
 * below; the path of names above the list leads back.
 */
export function useDrillDown<Node extends Branch<Node>>() {
  let top: Node[] = []
  const orgLevel = ref(1)
  const orgList = shallowRef<Node[]>([])
  /** one node a level from the top, each with the list in which it was chosen; the last one is the choice */
  const selectedOrg = shallowRef<{ node: Node; list: Node[] }[]>([])

  /** the node whose list is shown; none at the top */
  const opened = computed(() => selectedOrg.value[orgLevel.value - 2]?.node)

  function toTop() {
    orgList.value = top
    orgLevel.value = 1
  }
  function orgSelectedClick(place: number) {
    orgList.value = selectedOrg.value[place]!.list
    selectedOrg.value = selectedOrg.value.slice(0, place + 1)
    orgLevel.value = place + 1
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
    /** Goes one level up; false when there is none. */
    up(): boolean {
      if (!opened.value) return false
      orgSelectedClick(orgLevel.value - 2)
      return true
    },
  }
}
