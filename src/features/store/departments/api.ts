import { isSame } from '@/services/codes'
import { creates } from '@/services/creates'
import type { Value } from '@/services/codes'
import { listed, pathTo, uRequest, type Id } from '@/services/http'

interface DeptStaff {
  staffId: Id
  staffName: string
  /** 1 at work, 0 stopped. */
  staffStatus: Value | null | undefined
}

/** A department as it is looked at. */
export interface Dept {
  id: Id
  label: string
  children?: Dept[] | null
  staffs?: DeptStaff[] | null
  /** 0 in use, 1 stopped. */
  status?: Value | null
  staffCnt?: Value | null
}

/** The whole tree in one node; with a name, all departments that are called like that. */
export const deptList = (query: { shopId: number; deptName?: string }) =>
  listed(uRequest.get<Dept[] | null>('/system/dept/list', query))

export interface TreeDept {
  deptId: Id
  deptName: string
  children?: TreeDept[] | null
}

/** The departments in use, as a tree to choose from. */
export const deptTree = (shopId: number) =>
  listed(uRequest.get<TreeDept[] | null>('/system/dept/tree', { shopId, status: '0' }))

/** The ids above a department, from a mark for the top down to its own. */
export const getSuper = (id: Id) =>
  listed(uRequest.get<Id[] | null>(pathTo`system/dept/superior?deptId=${id}`))

/** What is entered of a department. */
export interface DeptForm {
  deptId?: Id
  deptName: string
  parentId?: Id
  parentName?: string
  shopId: number
  status?: Value | null
}

export const deptDetail = (id: Id) => uRequest.get<DeptForm | null>(pathTo`/system/dept/detail/${id}`)

export const addDept = creates((dept: DeptForm) => uRequest.post('/system/dept/add', dept), {
  async find({ shopId, deptName, parentId }) {
    const reply = await deptList({ shopId })
    const isThere = ({ id, children }: Dept): boolean =>
      !!children?.some((one) => (isSame(id, parentId) && one.label === deptName) || isThere(one))
    return { ...reply, data: reply.data.some(isThere) }
  },
})

export const editDept = (dept: DeptForm) => uRequest.put('/system/dept/edit', dept)

export const deptDel = (deptId: Id) => uRequest.delete(pathTo`/system/dept/delete/${deptId}`)

/** A department in its new place, from 0. */
interface SortedDept extends Dept {
  orderNum: number
  deptId: Id
  deptName: string
}

export const deptSort = (order: { deptId: Id; depts: SortedDept[] }) =>
  uRequest.post('/system/dept/sort', order)
