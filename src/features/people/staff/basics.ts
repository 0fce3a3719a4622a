import { writeDay } from '@/services/dates'
import type { StaffBasics, StaffRecord } from './api'

const names = `staffId staffName staffGender staffNo staffPhone staffIdCard shopId attendance morningCheck
  deptId deptName postId postName postCode stallId stallName
  faceImg faceVerifyStatus healthImg healthStartTime healthStopTime`.split(/\s+/)

/** What the editor of the basic data takes from a record, and gives back with it. */
export function basicsOf(person: StaffRecord): StaffBasics {
  const known = Object.fromEntries(Object.entries(person).filter(([name]) => names.includes(name)))
  return {
    ...(known as unknown as StaffRecord),
    // A "-" stands for no number.
    staffIdCard: person.staffIdCard === '-' ? '' : person.staffIdCard,
    healthStartTime: writeDay(person.healthStartTime, 'YYYY.MM.DD'),
    healthStopTime: writeDay(person.healthStopTime, 'YYYY.MM.DD'),
  } as StaffRecord
}
