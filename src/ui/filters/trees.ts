/** A node of a tree as the back end sends it: departments have a `label`, stores a `name`. */
export interface TreeNode {
  id?: number | string
  name?: string
  label?: string
  children?: TreeNode[] | null
  /** The node has branches, in `children` or still to be fetched. */
  hasChild?: boolean
}

/** A mark beside each node chooses it, also one with branches. Only so many `levels` open. */
export interface TreeMarks {
  chosen?: number | string
  levels: number
}

export const nameOf = ({ name, label }: TreeNode) => name ?? label ?? ''
export const branchesOf = ({ children }: TreeNode) => children ?? []
