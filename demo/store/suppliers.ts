import { byId, numberOf, type World } from '../api.ts'
import { dayOf, daysAgo, daysLeft } from '../days.ts'
import { categoriesOf, describeMaterial, materialsOf } from './materials.ts'

export interface Supplier {
  supplierId: number
  shopId: number
  /** 1: the store keeps its record itself. */
  type: number
  supplierName: string
  supplierPerson: string
  supplierMobile: string
  supplierAddress: string
  supplierGrade: string
  /** 1 in use, 0 out of use: it can't be chosen then. */
  supplierStatus: number
  effectuateStatus: number
  deliveryName: string
  deliveryPhone: string
  deliveryCard: string
  businessLicenseImage: string
  businessLicenseBeginTime: string
  businessLicenseEndTime: string
  foodLicenseImage: string
  foodLicenseBeginTime: string
  foodLicenseEndTime: string
  supplierContract: string
  supplierContractName: string
  supplierContractStartTime: string
  supplierContractEndTime: string
  /** Other files and their names, joined by commas. */
  supplierFile: string
  supplierFileName: string
  /** Ids of the raw materials that it supplies. */
  rawIds: number[]
  /** Its test reports, by the ids of these materials. */
  reports: Record<number, Report>
  /** It was deleted. Records that name it still show it. */
  deleted?: boolean
}

interface Report {
  /** Object keys, joined by commas. */
  reportFile: string
  effectiveTime: string
}

/** Name, person, address, grade, categories; the days that its two licences are still good for. */
const register = `
滨江绿源蔬菜配送有限公司 钱伟 杭州市滨江区长河路218号 A 1,7 900 700
江南肉联厂直营部 吴建国 杭州市萧山区市心南路66号 A 2 640 410
清溪清真牛羊肉行 马哈桑 杭州市上城区清泰街12号 B 2 420 380
东海水产批发部 林海生 杭州市近江水产市场3排15号 B 3 300 260
稻香粮油贸易有限公司 何秀芝 杭州市余杭区勾庄粮油市场8幢 A 4,5 820 500
家家福副食品商行 方敏 杭州市滨江区浦沿路301号 C 1,4,5,6,7 380 510
晨露禽蛋合作社 沈阿根 杭州市临安区板桥镇 B 6 450 330
老周豆制品作坊 周福生 杭州市滨江区西兴老街5号 D 7 -12 45`

const dotted = (days: number) => dayOf(daysAgo(-days)).replaceAll('-', '.')

/** Some materials come with a test report; of every seventh it has run out. */
const reportsOn = (world: World, rawIds: number[]) =>
  Object.fromEntries(
    materialsOf(world)
      .filter(({ id }) => rawIds.includes(id) && id % 3)
      .map(({ id, rawName }) => [
        id,
        {
          reportFile: `/demo/paper/${id}-${rawName}检测报告.pdf`,
          effectiveTime: dayOf(daysAgo(id % 7 ? -((id % 11) * 30 + 20) : 12)),
        },
      ]),
  )

/** The store's suppliers. */
export const suppliersOf = (world: World) => allSuppliers(world).filter(({ deleted }) => !deleted)

/**
 * The same with those that were deleted; new ones are added here. The last one is out of use, and a licence of its has
 * run out. Every third store still buys from one whose licence and contract have.
 */
export const allSuppliers = (world: World) =>
  world.store.keep('suppliers', () =>
    register
      .trim()
      .split('\n')
      .map((line, i, lines): Supplier => {
        const [supplierName, supplierPerson, supplierAddress, supplierGrade, types, ...left] = line.split(' ')
        const isLate = i === 4 && world.shopId % 3 === 0
        const [business, food] = isLate ? [-9, 500] : left.map(Number)
        const rawIds = materialsOf(world)
          .filter(({ rawType }) => types.split(',').includes(String(numberOf(rawType))))
          .filter(({ remark }) => i !== 1 || !remark.includes('清真'))
          // Materials without a unit have no supplier yet.
          .filter(({ unit }) => unit)
          .map(({ id }) => id)
        return {
          supplierId: world.id(301 + i),
          shopId: world.shopId,
          type: i === 1 ? 2 : 1,
          supplierName,
          supplierPerson,
          supplierMobile: `1350000${2001 + i}`,
          supplierAddress,
          supplierGrade,
          supplierStatus: i === lines.length - 1 ? 0 : 1,
          effectuateStatus: i === 6 ? 1 : 2,
          deliveryName: i % 3 === 2 ? '' : `${supplierPerson[0]}师傅`,
          deliveryPhone: i % 3 === 2 ? '' : `1390000${3001 + i}`,
          deliveryCard: i % 3 ? '' : `33010819870${3 + i}12451X`,
          businessLicenseImage: '/demo/paper/营业执照.svg',
          businessLicenseBeginTime: dotted(business - 1825),
          businessLicenseEndTime: dotted(business),
          foodLicenseImage: '/demo/paper/食品经营许可证.svg',
          foodLicenseBeginTime: dotted(food - 1825),
          foodLicenseEndTime: dotted(food),
          supplierContract: `/demo/paper/供货合同.pdf`,
          supplierContractName: '供货合同.pdf',
          supplierContractStartTime: dayOf(daysAgo(200)),
          supplierContractEndTime: dayOf(daysAgo(isLate ? 9 : -165 - i)),
          supplierFile: i % 2 ? '' : '/demo/paper/送货车辆.svg,/demo/paper/食品安全承诺书.pdf',
          supplierFileName: i % 2 ? '' : '送货车辆.svg,食品安全承诺书.pdf',
          rawIds,
          reports: reportsOn(world, rawIds),
        }
      }),
  )

/** Who can deliver a material now. */
export const suppliersFor = (world: World, rawId: number) =>
  suppliersOf(world).filter(({ supplierStatus, rawIds }) => supplierStatus === 1 && rawIds.includes(rawId))

export const supplierOf = (world: World, id: unknown) => byId(suppliersOf(world), 'supplierId', id)

/** Finds deleted suppliers, too: their deliveries still show their names. */
export const knownSupplier = (world: World, id: unknown) => byId(allSuppliers(world), 'supplierId', id)

/** How a licence stands, by the codes of the list's filter. */
function licenceState(image: string, end: string) {
  if (!image || !end) return { state: 0 }
  const days = daysLeft(end)
  return { state: days <= 0 ? 3 : days <= 90 ? 2 : 1, days }
}
export const licenceOf = (one: Supplier) => licenceState(one.businessLicenseImage, one.businessLicenseEndTime)
export const permitOf = (one: Supplier) => licenceState(one.foodLicenseImage, one.foodLicenseEndTime)
export type Licence = ReturnType<typeof licenceState>
/** It is missing or has expired. */
export const isLacking = ({ state }: Licence) => state === 0 || state === 3
export const hasOldContract = ({ supplierContractEndTime: end }: Supplier) => !!end && daysLeft(end) <= 0

/** Each material that a supplier supplies with its test report: "1" good, "2" expired, "0" missing. */
export const testsOf = (world: World, { rawIds, reports }: Supplier) =>
  materialsOf(world)
    .filter(({ id }) => rawIds.includes(id))
    .map((material) => {
      const { reportFile = '', effectiveTime = '' } = reports[material.id] ?? {}
      const isOld = !!effectiveTime && daysLeft(effectiveTime) < 0
      return {
        ...describeMaterial(world, material),
        rawId: material.id,
        reportFile,
        effectiveTime,
        status: !reportFile ? '0' : isOld ? '2' : '1',
      }
    })

/** A supplier's record with the materials that it supplies, by category. */
export function describeSupplier(world: World, { rawIds, reports, deleted: _, ...supplier }: Supplier) {
  const supplied = materialsOf(world).filter(({ id }) => rawIds.includes(id))
  const inventories = categoriesOf(world)
    .map(({ id, typeName }) => ({ id, typeName, raws: supplied.filter(({ rawType }) => rawType === id) }))
    .filter(({ raws }) => raws.length)
  const tests = testsOf(world, { rawIds, reports } as Supplier)
  return {
    ...supplier,
    inventories,
    // A new supplier has none yet.
    supplierCategory: inventories.map(({ typeName }) => typeName).join('、') || null,
    supplierContractStatus: supplier.supplierContract ? '已上传' : '未上传',
    supplierTesting: tests.length
      ? `（${tests.filter(({ status }) => status === '1').length}/${tests.length}）`
      : '',
  }
}
