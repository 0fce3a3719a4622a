import { accepted, listed, uRequest } from '@/services/http'
import { storageItem } from '@/services/storage'
import type { TreeNode } from '@/ui/filters/trees'

/** Where the user was last on the page of the stores' organisation. */
export const leftOrganisation = storageItem<TreeNode[]>('video/video-look/all-shop:datas')

/** The departments, whole; with a store's id, that store's. */
export const getDeptTree = (query: { shopId?: number } = {}) =>
  uRequest.get<TreeNode[] | null>('/system/dept/treeselect', query)

/** What stands directly below a node of the organisation of stores; without one, its top. */
export const shopStructure = (structureId?: TreeNode['id']) =>
  uRequest.get<TreeNode[] | null>('/business/shop/structure/sub', { structureId })

/** The same, but only the nodes that the user is responsible for. */
export const shopStructureTree = (structureId?: TreeNode['id']) =>
  uRequest.get<TreeNode[] | null>('/business/shop/structure/auth/list', { structureId })

const branchesBy = (read: typeof shopStructure) => async (node: TreeNode) => {
  const reply = await listed(read(node.id))
  if (accepted(reply)) return reply.data
}
/** Fetches a node's branches for a tree; undefined if they couldn't be read. */
export const loadBranches = branchesBy(shopStructure)
export const loadOwnBranches = branchesBy(shopStructureTree)
