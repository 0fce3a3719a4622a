import { accepted, listed, uRequest } from '@/services/http'
import type { TreeNode } from '@/ui/filters/trees'

/** The departments, whole; with a store's id, that store's. */
export const getDeptTree = (query: { shopId?: number } = {}) =>
  uRequest.get<TreeNode[] | null>('/system/dept/treeselect', query)

/** What stands directly below a node of the organisation of stores; without one, its top. */
export const shopStructure = (structureId?: TreeNode['id']) =>
  uRequest.get<TreeNode[] | null>('/business/shop/structure/sub', { structureId })

/** For a tree that is walked level by level; nothing if they couldn't be read. */
export async function loadBranches({ id }: TreeNode) {
  const reply = await listed(shopStructure(id))
  if (accepted(reply)) return reply.data
}
