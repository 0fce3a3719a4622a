/*
 * Lists what is wrong with a supplier's record as pairs of field and message. A check that passes
 * leaves a falsy entry, so whoever reads a list has to skip those. A new supplier goes through
 * gapsOf and then through checks of characters, length and format; an edited one gets only those
 * of licences, delivery and contract. A pair with an empty field name concerns several fields
 * together.
 */
import { isMobile, isPhone } from '@/services/phones'
import type { Faults } from '@/ui/forms/form'
import type { Supplier } from './api'

/**
 * An empty or missing text fails too, as at least one character is needed; spaces and brackets
 * also fail.
 */
const isPlain = (text = '') => /^[a-z\d\u4e00-\u9fa5]+$/i.test(text)
/**
 * Takes 15 digits, or 17 and a last digit or x in either case; 16 digits fail.
 */
const isCard = (text: string) => /^(\d{15}|\d{17}[\dx])$/i.test(text)

/** Whether a licence lacks its picture or its validity, while it has the other one. */
function isPartial(...parts: (string | undefined)[]) {
  return parts.some(Boolean) && !parts.every(Boolean)
}
const isLicencePartial = (supplier: Supplier) =>
  isPartial(supplier.businessLicenseImage, supplier.businessLicenseBeginTime, supplier.businessLicenseEndTime)
const isPermitPartial = (supplier: Supplier) =>
  isPartial(supplier.foodLicenseImage, supplier.foodLicenseBeginTime, supplier.foodLicenseEndTime)

type Fields = Omit<Supplier, 'supplierId'>

/** What nobody can do without. */
export const gapsOf = (supplier: Fields): Faults<Fields> => [
  !supplier.supplierName && ['supplierName', '请输入供货商名称'],
  !supplier.supplierPerson && ['supplierPerson', '请输入负责人'],
  !supplier.supplierMobile && ['supplierMobile', '请输入联系方式'],
  !supplier.supplierAddress && ['supplierAddress', '请输入供货商地址'],
]

/** What is wrong with a supplier who is added. */
export function faultsOfNew(supplier: Fields): Faults<Fields> {
  const { supplierName, supplierPerson = '', supplierMobile, supplierAddress = '' } = supplier
  const { deliveryName, deliveryPhone, deliveryCard } = supplier
  // The gaps come first, because an empty name also fails isPlain and would otherwise be told of
  // as having wrong characters. Delivery fields are optional, so each is checked only when filled.
  return [
    ...gapsOf(supplier),
    !isPlain(supplierName) && ['supplierName', '供货商名称仅支持输入中英文数字'],
    supplierName.length > 15 && ['supplierName', '长度最长15个字'],
    !isPlain(supplierPerson) && ['supplierPerson', '负责人仅支持输入中英文数字'],
    supplierPerson.length > 20 && ['supplierPerson', '长度最长20个字符'],
    !isPhone(supplierMobile) && ['supplierMobile', '请输入正确的手机格式'],
    !isPlain(supplierAddress) && ['supplierAddress', '供货商地址仅支持输入中英文数字'],
    supplierAddress.length > 50 && ['supplierAddress', '长度最长50个字符'],
    deliveryName && !isPlain(deliveryName) && ['deliveryName', '配送人仅支持输入中英文数字'],
    deliveryName && deliveryName.length > 10 && ['deliveryName', '长度最长10个字符'],
    deliveryPhone && !isPhone(deliveryPhone) && ['deliveryPhone', '请输入正确的手机格式'],
    deliveryCard && !isCard(deliveryCard) && ['deliveryCard', '请输入正确的身份证格式'],
    isLicencePartial(supplier as Supplier) && ['', '营业执照信息不完整'],
    isPermitPartial(supplier as Supplier) && ['', '信息不完全'],
  ]
}

/** What is wrong with a supplier who is edited: of the rest the back end judges, as older records follow other rules. */
export function faultsOfEdited(supplier: Supplier): Faults<Supplier> {
  const { deliveryName, deliveryPhone, deliveryCard, supplierContract, supplierContractStartTime } = supplier
  // The negations compare presence, not content: a contract without a start day gives false !==
  // true, a fault, while both or neither give none.
  return [
    isLicencePartial(supplier) && ['', '信息不完全'],
    isPermitPartial(supplier) && ['', '信息不完全'],
    deliveryName && !isPlain(deliveryName) && ['deliveryName', '配送员姓名只能是中英文数字'],
    deliveryPhone && !isMobile(deliveryPhone) && ['deliveryPhone', '请输入正确格式的联系人手机号码'],
    deliveryCard && !isCard(deliveryCard) && ['deliveryCard', '请输入正确格式的身份证号码'],
    !supplierContract !== !supplierContractStartTime && ['', '供货合同及有效期需同时填写上传'],
  ]
}
