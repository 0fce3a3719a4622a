import type { World } from '../api.ts'
import { pastTime, stamp } from '../days.ts'
import { materialsOf, materialOf } from './materials.ts'
import { nameOf } from './staff.ts'
import { allStalls } from './stalls.ts'
import { suppliersFor } from './suppliers.ts'

/** One material of a declaration. Its material fields are copies, taken when the line was written. */
export interface DeclarationLine {
  id: number
  rawMaterialId: number
  rawName: string
  rawNo: string
  rawType: number
  rawTypeName?: string
  rawPicture: string
  rawBrand: string
  remark: string
  shopId: number
  /** The quantity. */
  number: string
  /** Its unit. */
  specs: string
  supplierId: number
  supplierName: string
}

export interface Declaration {
  id: number
  shopId: number
  /** 1 of the canteen, 2 of a stall. */
  declarationType: number
  /** 0 to accept, 1 accepted, 3 to submit, 4 under review, 5 being accepted; a stall's has none until it passed. */
  status: number | null
  /** Of a stall's: 0 in progress, 1 under review, 2 submitted, 3 imported, 4 returned, 5 accepted. */
  stallDeclarationStatus: string
  declarationNo: string
  /** "YYYY-MM-DD" */
  declarationDate: string
  stallId?: number
  createTime: string
  updateTime: string
  createBy: string
  updateBy: string
  lines: DeclarationLine[]
}

const byCase = (unit: string) => '箱袋桶'.includes(unit)

/** Some materials as somebody would order them; other days bring other ones. */
function order(world: World, place: number, share: number): DeclarationLine[] {
  const day = place + world.shopId - 1
  return materialsOf(world).flatMap((material, i) => {
    const suppliers = suppliersFor(world, material.id)
    if (!suppliers.length || (i * 5 + day * 3) % share) return []
    const specs = material.unit.split('、')[0]
    const { supplierId, supplierName } = suppliers[(i + day) % suppliers.length]
    const number = byCase(specs) ? String(1 + ((i + day) % 6)) : String(8 + ((i * 7 + day) % 50) / 2)
    return {
      ...materialOf(world, material.id)!,
      id: world.id(place * 100 + i + 1),
      rawMaterialId: material.id,
      number,
      specs,
      supplierId,
      supplierName,
    }
  })
}

export const declarationNo = (date: string, id: number) => `BD${date.replaceAll('-', '')}${id}`

type Plan = Pick<Declaration, 'status' | 'stallDeclarationStatus'> & { ago: number; stallId?: number }

/** The canteen's latest declarations, by the days since; earlier ones were accepted. */
const canteen: Record<number, number> = { 0: 0, 1: 5, 3: 0 }
/** A stall's latest ones; what lies further back was accepted. */
const ofStall: Record<number, string[]> = {
  1: ['0', '1', '2', '3', '4'],
  2: ['1', '0', '3', '2'],
  3: ['4', '2', '1'],
}

function plans(): Plan[] {
  const days = Array.from({ length: 28 }, (_, i) => 27 - i)
  return days.flatMap((ago) => [
    // Once a week nothing is ordered. Counted from today: by the weekday, every day would give the records other ids.
    ...(ago % 7 === 6 ? [] : [{ ago, status: canteen[ago] ?? 1, stallDeclarationStatus: '' }]),
    ...[1, 2, 3]
      .filter((stallId) => (ago + stallId) % 3 === 0 || ago < ofStall[stallId].length)
      .map((stallId) => {
        const state = ofStall[stallId][ago] ?? '5'
        // Submitted declarations wait for their acceptance; that of one stall is being accepted.
        const status = { 2: stallId === 2 ? 5 : 0, 5: 1 }[state] ?? null
        return { ago, stallId, stallDeclarationStatus: state, status }
      }),
    ...(ago ? [] : [3, 4].map((status) => ({ ago, status, stallDeclarationStatus: '' }))),
  ])
}

const pickers: Record<number, string> = { 1: '李建平', 2: '郑海燕', 3: '买买提江' }

/** The purchase declarations of the last weeks, the oldest first. */
export const declarationsOf = (world: World) =>
  world.store.keep('declarations', () =>
    plans().map(({ ago, stallId, ...states }, i): Declaration => {
      const time = stamp(pastTime(ago, 6, 10 + (i % 40)))
      const declarationDate = time.slice(0, 10)
      const person = nameOf(world, stallId ? pickers[stallId] : i % 4 ? '周敏' : '陈慧')
      return {
        id: world.id(5001 + i),
        shopId: world.shopId,
        declarationType: stallId ? 2 : 1,
        ...states,
        declarationNo: i % 9 === 4 ? '' : declarationNo(declarationDate, 5001 + i),
        declarationDate,
        stallId: stallId && world.id(stallId),
        createTime: time,
        updateTime: i % 5 ? time : '',
        createBy: person,
        updateBy: i % 5 ? person : '',
        lines: order(world, i + 1, stallId ? 11 : 4),
      }
    }),
  )

/** A declaration as lists show it. */
export function describeDeclaration(world: World, { lines, ...declaration }: Declaration) {
  const stall = allStalls(world).find(({ stallId }) => stallId === declaration.stallId)
  const [year, month, day] = declaration.declarationDate.split('-')
  return {
    ...declaration,
    // The back end writes dates in two ways, and some states as text.
    declarationDate: declaration.id % 2 ? declaration.declarationDate : `${year}年${month}月${day}日`,
    status:
      declaration.id % 3 || declaration.status === null ? declaration.status : String(declaration.status),
    stallName: stall?.stallName,
    rawTypeNum: new Set(lines.map(({ rawType }) => rawType)).size,
    rawNum: lines.length,
  }
}
