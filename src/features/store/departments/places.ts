import { isSame } from '@/services/codes'
import type { Id, Reply } from '@/services/http'
import type { TreeNode } from '@/ui/filters/trees'
import { deptDetail, deptTree, getSuper, type TreeDept } from './api'

/** The departments from the top of a tree down to the last one of the chain that it has. */
export function wayTo<Node extends TreeNode>(root: Node, chain: Id[]) {
  const path = [root]
  // Before the department's own superiors stand a mark for the top, and the top itself.
  for (const id of chain.slice(2)) {
    const next = (path.at(-1)!.children as Node[] | undefined)?.find((child) => isSame(child.id, id))
    if (next) path.push(next)
  }
  return path
}

const nodeOf = ({ deptId, deptName, children }: TreeDept, without?: Id): TreeNode => ({
  id: deptId,
  label: deptName,
  children: (children ?? [])
    .filter((child) => without === undefined || !isSame(child.deptId, without))
    .map((child) => nodeOf(child, without)),
})

/**
 * Where a department stands, from the top down to its superior: of a new one that is to come under `deptId`, or of
 * `deptId` itself, which isn't in the tree then, as it can't come under itself.
 */
export async function superiorsOf(shopId: number, deptId: Id, isNew: boolean): Promise<Reply<TreeNode[]>> {
  const [tree, chain] = await Promise.all([deptTree(shopId), getSuper(deptId)])
  const refused = [tree, chain].find(({ code }) => code !== 200)
  if (refused) return { ...refused, data: [] }
  const [root] = tree.data
  if (!root) return { ...tree, data: [] }
  const superiors = isNew ? chain.data : chain.data.slice(0, -1)
  const path = wayTo(nodeOf(root, isNew ? undefined : deptId), superiors)
  const superior = superiors[superiors.length - 1]
  // A stopped department isn't in the tree; what is under it must not move up when it is saved.
  if (superiors.length > 1 && !isSame(path.at(-1)!.id, superior)) {
    const { data } = await deptDetail(superior)
    if (data) path.push({ id: superior, label: data.deptName })
  }
  return { ...tree, data: path }
}
