/*
 * Builds the field lists of the ledger templates 801 to 807, pairing each field's definition with
 * the value usually entered. A field lays its own options over common defaults, and small helpers
 * supply choices, pictures and the four automatic fields that close each list. Everything is built
 * once, when the module loads, so whoever reads a list shares its objects, and changing one in
 * place would show everywhere. A field's id tells its kind and isn't unique: template 801 has
 * three fields with id 12, and 803 has two with id 4, so only their place or title tells them
 * apart.
 */
import { drawSignature } from '../pictures.ts'

/** A field of a template, and what stores usually enter. */
const field = (id: number, title: string, usual: unknown = '', options: object = {}) => ({
  definition: {
    ...{ id, title, isShowTitle: true, isRequired: false, remarksCom: '', tips: '', originValue: '' },
    ...options,
  },
  usual,
})
/**
 * The usual value is unknown because its form follows the kind of field: text for most, a list of
 * names where several can be chosen, and a list of objects for pictures and files. Code that reads
 * it has to check or convert it first.
 */
export type LedgerField = ReturnType<typeof field>

/**
 * Spread into a field's options, this replaces the default isRequired of false, since options are
 * applied after the defaults.
 */
const required = { isRequired: true }
/**
 * Label and value are the same name, so a usual value must repeat an option letter for letter:
 * '午餐' matches the entry with label and value '午餐'. The list comes wrapped in an object so that it
 * can be spread beside other options, and it serves single and multiple choice alike.
 */
const optionsOf = (...names: string[]) => ({ radioList: names.map((name) => ({ label: name, value: name })) })

/** What the back end fills in; most templates show only the number. */
const automatic = (isShow: number) => [
  field(16, '填报人', '', { isShow }),
  field(17, '填报时间', '', { isShow, dateType: '4', dateFormat: 'YYYY-MM-DD HH:mm' }),
  field(18, '提交食堂', '', { isShow }),
  field(19, '流水号', '', { isShow: 1 }),
]

/**
 * A picture as it stands after its upload: progress is at 100 and there is no error. Fields take a
 * list of these, even for a single picture.
 */
const photo = (name: string) => {
  const image = `/demo/room/${name}.svg`
  // One path serves as url, image and thumbnail key, so the thumbnail is the full picture. For
  // '冷藏柜' all three are '/demo/room/冷藏柜.svg'.
  return { url: image, name: 'jpeg', progress: 100, error: false, image, imageThumb: { objKey: image } }
}

/** The fields of each template, by its number. One has all types that there are. */
export const ledgerForms: Record<number, LedgerField[]> = {
  801: [
    field(11, '餐饮具消毒记录单', '', { fontSize: 18, color: '#1A54E1', alignType: '2' }),
    field(12, '消毒过程', '', { type: '1' }),
    field(1, '消毒柜编号', 'A03', {
      ...{ prefix: '洗消间', suffix: '号柜', format: '2', maxSize: 10, originValue: 'A03' },
      ...{ isRequired: true, remarksCom: '字母或数字，字数不超过' },
    }),
    field(9, '餐次', '午餐', optionsOf('早餐', '午餐', '晚餐', '夜宵')),
    field(7, '消毒方式', '热力消毒', {
      ...optionsOf('热力消毒', '化学消毒', '紫外线消毒'),
      ...{ originValue: '热力消毒', isRequired: true },
    }),
    field(8, '消毒物品', ['餐盘', '筷子', '汤碗'], optionsOf('餐盘', '筷子', '汤碗', '汤勺', '刀具和砧板')),
    field(3, '消毒温度（℃）', '121.5', {
      ...{ min: '0', max: '200', decimals: true, decimalsCnt: 1, format: '1', tips: '柜门上显示的温度' },
    }),
    field(4, '消毒批次', '2', { min: '1', max: '20', precision: 0, isShowStep: 2, originValue: '1' }),
    field(5, '开始时间', '', {
      ...{ dateType: '4', dateFormat: 'YYYY-MM-DD HH:mm:ss', originValue: '2026-09-01 08:00:00' },
      ...{ isEnd: true, endRange: { type: '1', value: '1' } },
    }),
    field(6, '消毒柜检定有效期', ['2026-09-01', '2027-08-31'], { dateType: '1', dateFormat: 'YYYY-MM-DD' }),
    field(12, '附件与说明', '', { type: '3' }),
    field(14, '现场照片', [photo('洗消间')], {
      ...{ maxSize: 3, fileSize: 20, istip: 1, onlyCamera: false, compress: true },
    }),
    field(
      13,
      '检定证书',
      [{ name: '消毒柜检定证书.pdf', size: '86.40', fileUrl: '/demo/paper/检定证书.pdf' }],
      {
        ...{ maxSize: 2, fileSize: 10, istip: 1, fileType: [3, 5] },
      },
    ),
    field(10, '参与人员', ['王秀兰', '李建平'], optionsOf('王秀兰', '李建平', '周敏', '赵国强', '孙丽')),
    field(2, '备注', '餐具光洁、干燥，无残留物。', { maxSize: 200, showLimit: 1 }),
    field(15, '当班人签名', drawSignature('王秀兰')),
    field(12, '填报信息', '', { type: '4', remarksCom: '以下内容由系统填写' }),
    ...automatic(1),
  ],
  802: [
    field(9, '添加剂名称', '泡打粉', { ...optionsOf('泡打粉', '酵母', '食用碱', '柠檬酸'), ...required }),
    field(3, '用量（克）', '25', { min: '0', max: '1000', decimals: true, decimalsCnt: 2, ...required }),
    field(1, '用于菜品', '馒头', { format: '0', maxSize: 30 }),
    ...automatic(0),
  ],
  803: [
    field(4, '应到人数', '12', { min: '0' }),
    field(4, '实到人数', '12', { min: '0' }),
    field(7, '晨检结果', '全部合格', { ...optionsOf('全部合格', '有人不合格'), ...required }),
    field(2, '异常情况', '', { maxSize: 200, showLimit: 1 }),
    ...automatic(0),
  ],
  804: [
    field(3, '清洁后温度（℃）', '-18', {
      min: '-40',
      max: '10',
      decimals: true,
      decimalsCnt: 1,
      ...required,
    }),
    field(14, '清洁后照片', [photo('冷藏柜')], { maxSize: 6, fileSize: 20, istip: 1, compress: true }),
    ...automatic(0),
  ],
  805: [
    field(5, '清洗日期', '', {
      ...{ dateType: '1', dateFormat: 'YYYY-MM-DD', originValue: '2026-09-01', ...required },
      ...{
        isBegin: true,
        beginRange: { type: '1', value: '4' },
        isEnd: true,
        endRange: { type: '1', value: '1' },
      },
    }),
    field(7, '清洗结果', '无油垢', { ...optionsOf('无油垢', '有少量油垢'), ...required }),
    ...automatic(0),
  ],
  806: [
    field(8, '已检查的项目', ['原料', '加工', '留样'], {
      ...optionsOf('原料', '加工', '留样', '洗消'),
      ...required,
    }),
    field(3, '合格率', '98', { format: '2', min: '0', max: '100', ...required }),
    field(2, '发现的问题', '库房一处货架离墙不足10厘米，已调整。', { maxSize: 500, showLimit: 1 }),
    ...automatic(0),
  ],
  // An old template: its flags are numbers, some options are missing, and one kind of field no longer exists.
  807: [
    field(7, '设备试运行', '全部正常', {
      ...optionsOf('全部正常', '有设备异常'),
      isRequired: 1,
      isShowTitle: 1,
      remarksCom: null,
    }),
    field(2, '说明', '', { showLimit: '1', maxSize: null, tips: null, originValue: null }),
    field(20, '旧版定位', ''),
    ...automatic(0),
  ],
}
