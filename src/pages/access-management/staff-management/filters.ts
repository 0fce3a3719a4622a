/** The choices of the register's filters. */
export const staffStates = [
  { text: '启用', value: 1 },
  { text: '停用', value: 0 },
]
export const faceStates = [
  { text: '已上传', value: 1 },
  { text: '未上传', value: 0 },
]
export const certificateStates = [
  { text: '正常', value: 2 },
  { text: '缺失', value: 3 },
  { text: '临期', value: 1 },
  { text: '过期', value: 0 },
]
export const ageStates = [
  { text: '适龄', value: 0 },
  { text: '大龄', value: 1 },
  { text: '超龄', value: 2 },
]
