/** "+86 138 0000 0001" */
export const internationalPhone = (phoneNo: string) =>
  `+86 ${phoneNo.slice(0, 3)} ${phoneNo.slice(3, 7)} ${phoneNo.slice(7, 11)}`
