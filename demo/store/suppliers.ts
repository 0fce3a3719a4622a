import { byId, numberOf, type World } from '../api.ts'
import { dayOf, daysAgo } from '../days.ts'
import { categoriesOf, materialsOf } from './materials.ts'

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
  /** Ids of the raw materials that it supplies. */
  rawIds: number[]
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

/** The store's suppliers. The last one is out of use, and a licence of its has run out. */
export const suppliersOf = (world: World) =>
  world.store.keep('suppliers', () =>
    register
      .trim()
      .split('\n')
      .map((line, i, lines): Supplier => {
        const [supplierName, supplierPerson, supplierAddress, supplierGrade, types, ...left] = line.split(' ')
        const [business, food] = left.map(Number)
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
          businessLicenseImage: '/demo/paper/营业执照.svg',
          businessLicenseBeginTime: dotted(business - 1825),
          businessLicenseEndTime: dotted(business),
          foodLicenseImage: '/demo/paper/食品经营许可证.svg',
          foodLicenseBeginTime: dotted(food - 1825),
          foodLicenseEndTime: dotted(food),
          supplierContract: `/demo/paper/供货合同.pdf`,
          supplierContractName: '供货合同.pdf',
          supplierContractStartTime: dayOf(daysAgo(200)),
          supplierContractEndTime: dayOf(daysAgo(-165 - i)),
          rawIds: materialsOf(world)
            .filter(({ rawType }) => types.split(',').includes(String(numberOf(rawType))))
            .filter(({ remark }) => i !== 1 || !remark.includes('清真'))
            // Nobody supplies what has no unit yet.
            .filter(({ unit }) => unit)
            .map(({ id }) => id),
        }
      }),
  )

/** Who can deliver a material now. */
export const suppliersFor = (world: World, rawId: number) =>
  suppliersOf(world).filter(({ supplierStatus, rawIds }) => supplierStatus === 1 && rawIds.includes(rawId))

export const supplierOf = (world: World, id: unknown) => byId(suppliersOf(world), 'supplierId', id)

/** A supplier's record with the materials that it supplies, by category. */
export function describeSupplier(world: World, supplier: Supplier) {
  const supplied = materialsOf(world).filter(({ id }) => supplier.rawIds.includes(id))
  const inventories = categoriesOf(world)
    .map(({ id, typeName }) => ({ id, typeName, raws: supplied.filter(({ rawType }) => rawType === id) }))
    .filter(({ raws }) => raws.length)
  return {
    ...supplier,
    inventories,
    supplierCategory: inventories.map(({ typeName }) => typeName).join('、'),
    supplierContractStatus: supplier.supplierContract ? '已上传' : '未上传',
  }
}
