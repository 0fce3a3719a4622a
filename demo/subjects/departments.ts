/*
 * Shows and edits the department tree of a store, in place. Nearly all lookups go through paths:
 * arrays that lead from a top department down to the one meant, so the last entry is the
 * department and the one before it its superior. The paths hold the stored objects themselves, so
 * changing an entry changes the tree. Adding and moving share the same checks on depth and cycles.
 */
import { done, nextId, refuse, type Api, type World } from '../api.ts'
import { deptsOf, staffOf, type Dept } from '../store/staff.ts'

const LEVELS = 5

/** Every department with those above it, from the top down, itself the last. */
const pathsOf = (depts: Dept[], above: Dept[] = []): Dept[][] =>
  depts.flatMap((dept) => [[...above, dept], ...pathsOf(dept.children ?? [], [...above, dept])])

/**
 * Ids are compared as text, since they may come from a URL as well as from a body.
 */
function pathOf(world: World, id: unknown) {
  const path = pathsOf(deptsOf(world)).find((path) => String(path.at(-1)!.id) === String(id))
  return path ?? refuse('部门不存在，请刷新后重试')
}

/** How many levels a department has, its own included. */
const heightOf = (dept: Dept): number => 1 + Math.max(0, ...(dept.children ?? []).map(heightOf))

/** A department with its people, as it is looked at. */
function describe(world: World, dept: Dept): object {
  // The ids of the department and everything below it. With two people in the department and three
  // in a child, staffs lists two, while staffCnt is 5.
  const inside = new Set(pathsOf([dept]).map((path) => path.at(-1)!.id))
  const people = staffOf(world)
  return {
    ...dept,
    status: dept.status ?? 0,
    children: (dept.children ?? []).map((child) => describe(world, child)),
    staffs: people
      .filter(({ deptId }) => deptId === dept.id)
      .map(({ staffId, staffName, staffStatus }) => ({ staffId, staffName, staffStatus })),
    staffCnt: people.filter(({ deptId }) => inside.has(deptId)).length,
  }
}

/**
 * A department with a status other than 0 is left out together with everything below it, even if
 * those are in use.
 */
const inUse = ({ id, label, children = [] }: Dept): object => ({
  deptId: id,
  deptName: label,
  children: children.filter(({ status }) => !status).map(inUse),
})

/** Puts a department under its superior, at the end. */
function place(world: World, dept: Dept, parentId: unknown) {
  const path = pathOf(world, parentId)
  // The path to the new superior contains the department exactly when the superior is the
  // department itself or lies below it. Hanging it there would cut the branch off as a loop.
  if (path.includes(dept)) refuse('上级部门不能是部门本身或其子部门')
  // The whole branch has to fit, not just its top: under a superior on level 3, a department of
  // height 3 would reach level 6 and is refused.
  if (path.length + heightOf(dept) > LEVELS) refuse(`部门最多支持${LEVELS}级`)
  ;(path.at(-1)!.children ??= []).push(dept)
}

function checkName(world: World, name: string, own?: Dept) {
  if (!name) refuse('请输入部门名称')
  // Names are unique in the whole tree, not only among siblings. The department being edited is
  // exempt, so it can keep its name.
  const others = pathsOf(deptsOf(world)).map((path) => path.at(-1)!)
  if (others.some((dept) => dept !== own && dept.label === name)) refuse('部门名称已存在')
}

export default function departments(api: Api) {
  api.get('/system/dept/list', ({ world, query }) =>
    query.deptName
      ? pathsOf(deptsOf(world))
          .map((path) => path.at(-1)!)
          .filter(({ label }) => label.includes(query.deptName))
          .map((dept) => describe(world, dept))
      : deptsOf(world).map((dept) => describe(world, dept)),
  )
  api.get('/system/dept/tree', ({ world }) => deptsOf(world).map(inUse))
  api.get('/system/dept/superior', ({ world, query }) => [
    0,
    ...pathOf(world, query.deptId).map(({ id }) => id),
  ])
  api.get('/system/dept/detail/:id', ({ world, params }) => {
    const { id, label, status = 0 } = pathOf(world, params.id).at(-1)!
    return { deptId: id, deptName: label, status }
  })
  api.post('/system/dept/add', ({ world, body }) => {
    checkName(world, body.deptName)
    const all = pathsOf(deptsOf(world)).map((path) => path.at(-1)!)
    place(world, { id: nextId(world, all), label: body.deptName }, body.parentId)
    return done('新增成功')
  })
  api.put('/system/dept/edit', ({ world, body }) => {
    const path = pathOf(world, body.deptId)
    // For a top department the path has one entry, which lands in parent and leaves dept
    // undefined. The length check therefore has to come before either is used.
    const [parent, dept] = path.slice(-2)
    if (path.length < 2) refuse('不能修改顶级部门')
    checkName(world, body.deptName, dept)
    if (String(parent.id) !== String(body.parentId)) {
      // Placing comes first because it may refuse. Only then is the department taken from its old
      // superior, so a refused move leaves it where it was.
      place(world, dept, body.parentId)
      parent.children!.splice(parent.children!.indexOf(dept), 1)
    }
    dept.label = body.deptName
    // Each person carries a copy of the department's name, which has to follow the change.
    for (const person of staffOf(world)) if (person.deptId === dept.id) person.deptName = dept.label
    return done('修改成功')
  })
  api.delete('/system/dept/delete/:id', ({ world, params }) => {
    const path = pathOf(world, params.id)
    const [parent, dept] = path.slice(-2)
    if (path.length < 2) refuse('不能删除顶级部门')
    const inside = new Set(pathsOf([dept]).map((path) => path.at(-1)!.id))
    // People anywhere in the branch prevent the deletion. Empty departments below go along with
    // it.
    if (staffOf(world).some(({ deptId }) => inside.has(deptId))) refuse('该部门下还有员工，不能删除')
    parent.children!.splice(parent.children!.indexOf(dept), 1)
    return done('删除成功')
  })
  api.post('/system/dept/sort', ({ world, body }) => {
    const parent = pathOf(world, body.deptId).at(-1)!
    // Keyed by text to match ids of either type. A child that isn't sent counts as 0 and so comes
    // before those with positive numbers.
    const places = new Map<unknown, number>(
      body.depts.map(({ deptId, orderNum }: { deptId: unknown; orderNum: number }) => [
        String(deptId),
        orderNum,
      ]),
    )
    parent.children?.sort(
      (one, other) => (places.get(String(one.id)) ?? 0) - (places.get(String(other.id)) ?? 0),
    )
    return done('排序成功')
  })
}
