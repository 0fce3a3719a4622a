import { nameOf, type TreeNode } from '@/ui/filters/trees'

/** The way to a chosen node. Deep in the tree only its ends are named. */
export function crumbsOf(path: TreeNode[], chosen: TreeNode) {
  const way = chosen === path.at(-1) ? path : [...path, chosen]
  return way.length > 2 ? ['总部', '...', nameOf(chosen)] : way.map(nameOf)
}
