import type { Edition } from './edition'
import { hasPictures, isKind, leastPictures, type JournalItem, type JournalTemplate } from './items'

/** A photo of an item, as drafts and submitted journals keep it. */
export interface PictureEntry {
  /** Always empty: the address of a file on the phone is useless after the page is closed. */
  url: ''
  name: 'jpeg'
  /** In percent; 100 once it is stored. */
  progress: number
  error: boolean
  /** Its key, and that of a smaller picture. */
  image: string
  imageThumb: string
}

/** An item while it is being filled in. */
export interface WrittenItem extends JournalItem {
  imageList?: PictureEntry[]
  uploading?: boolean
}

export interface WrittenJournal extends JournalTemplate {
  component: WrittenItem[]
}

type Option = NonNullable<JournalItem['data']['options']>[number]
export const nameOf = (option: Option) => (typeof option === 'string' ? option : option.name)
const isTicked = (option: Option) => typeof option !== 'string' && option.checked
/** The answer to several choices, in the order of the options. */
const tickedText = (options: Option[]) => options.filter(isTicked).map(nameOf).join(',')

/** Ticks these options. */
export function tick({ data }: JournalItem, names: string[]) {
  data.options = data.options?.map((option) => {
    const name = nameOf(option)
    return { name, checked: names.includes(name) }
  })
  data.text = tickedText(data.options ?? [])
}

export const tickedOf = ({ data }: JournalItem) => (data.options ?? []).filter(isTicked).map(nameOf)

/** A template that is begun, or a draft that is taken up again. */
export function openJournal(template: WrittenJournal): WrittenJournal {
  return { ...template, component: template.component.map(openItem) }
}

function openItem(item: WrittenItem): WrittenItem {
  const opened = { ...item, data: { ...item.data, text: item.data?.text ?? '' } }
  // No photo is on its way any more.
  if (hasPictures(item)) Object.assign(opened, { imageList: item.imageList ?? [], uploading: false })
  // The ticks themselves tell what was chosen; the text can't, where an option holds a comma.
  const { options = [], text } = opened.data
  if (isKind(item, 'choices') && (!text || tickedText(options) !== text)) tick(opened, text.split(','))
  return opened
}

/** How a date item writes its answer. */
export const dateForm = ({ data }: JournalItem) =>
  ({ '年-月-日': 'YYYY-MM-DD', '时:分': 'HH:mm' })[data.dateType ?? ''] ?? 'YYYY-MM-DD HH:mm'

export const isShown = (item: JournalItem, { pictureTexts }: Edition) =>
  pictureTexts || !isKind(item, 'pictureText')

export function isAnswered(item: WrittenItem, { onePictureWillDo }: Edition) {
  const pictures = item.imageList?.length ?? 0
  if (isKind(item, 'pictures')) return pictures >= (onePictureWillDo ? 1 : leastPictures(item))
  // A minus or a point alone isn't a number.
  if (isKind(item, 'number')) return /\d/.test(item.data.text ?? '')
  return !!item.data.text && (!isKind(item, 'pictureText') || pictures >= leastPictures(item))
}

/** Whether every required item that the page shows is answered. */
export const isComplete = ({ component }: WrittenJournal, edition: Edition) =>
  component.every((item) => !item.data.required || !isShown(item, edition) || isAnswered(item, edition))

/** What is wrong with the photos of a journal that is about to be submitted. */
export function pictureFault({ component }: WrittenJournal, edition: Edition) {
  const short: number[] = []
  for (const [i, item] of component.entries()) {
    if (!hasPictures(item) || !isShown(item, edition)) continue
    const pictures = item.imageList ?? []
    if (pictures.some(({ image }) => !image)) return `第${i + 1}项的图片上传失败，请重新上传`
    if (item.data.required && pictures.length < leastPictures(item)) short.push(i + 1)
  }
  if (!short.length) return undefined
  const count = short.length > 3 ? `等${short.length}` : ''
  return `当前第${short.join('、')}${count}项图片上传数量不足，请补充后重新提交`
}

/** The filled template as it is submitted. */
export function closeJournal(journal: WrittenJournal) {
  const keys = ({ imageList = [] }: WrittenItem) => {
    // An item that this page doesn't show may hold a photo that was never stored.
    const arrived = imageList.filter(({ image }) => image)
    return {
      imageList: arrived.map(({ image }) => image).join(','),
      imageThumbList: arrived.map(({ imageThumb }) => imageThumb).join(','),
    }
  }
  const component = journal.component.map((item) =>
    hasPictures(item) ? { ...item, data: { ...item.data, ...keys(item) } } : item,
  )
  return JSON.stringify({ ...journal, component })
}
