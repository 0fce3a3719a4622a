/*
 * Runs both sets of supplier checks on one valid record with a few fields replaced, and compares
 * the first fault, field and message together.
 */
import { expect, test } from 'vitest'
import { faultsOfEdited, faultsOfNew } from './checks'

/**
 * The address has exactly 50 characters, the most that passes; the row with 51 fails.
 */
const supplier = {
  supplierName: '远山菌菇合作社',
  supplierPerson: '高远',
  supplierMobile: '12700001234',
  supplierAddress: '文'.repeat(50),
}
const first = (faults: unknown[]) => faults.find((fault) => !!fault)

test.each([
  [{}, undefined],
  [{ supplierName: '' }, ['supplierName', '请输入供货商名称']],
  [{ supplierName: '远山（杭州）' }, ['supplierName', '供货商名称仅支持输入中英文数字']],
  [{ supplierAddress: '文'.repeat(51) }, ['supplierAddress', '长度最长50个字符']],
  [{ deliveryCard: '12345678901234567x' }, undefined],
  [{ deliveryCard: '1234567890123456' }, ['deliveryCard', '请输入正确的身份证格式']],
  [{ businessLicenseImage: '/photo' }, ['', '营业执照信息不完整']],
  [{ foodLicenseBeginTime: '2026.01.01', foodLicenseEndTime: '2027.01.01' }, ['', '信息不完全']],
])('a new supplier with %j', (fields, fault) => {
  expect(first(faultsOfNew({ ...supplier, ...fields }))).toEqual(fault)
})

test.each([
  // Older names follow other rules.
  [{ supplierName: '远山（杭州）' }, undefined],
  [{ businessLicenseImage: '/photo' }, ['', '信息不完全']],
  [{ deliveryPhone: '12700001234' }, ['deliveryPhone', '请输入正确格式的联系人手机号码']],
  [{ supplierContract: '/contract.pdf' }, ['', '供货合同及有效期需同时填写上传']],
])('an edited supplier with %j', (fields, fault) => {
  // "12700001234" passes as a new supplier's supplierMobile but is refused here as deliveryPhone,
  // since isPhone judges the one and isMobile the other.
  expect(first(faultsOfEdited({ ...supplier, supplierId: 1, ...fields }))).toEqual(fault)
})
