import { watch } from 'vue'
import { fetchPicture, savePicture } from '@/platform/album'
import { fetchDocument } from '@/platform/documents'
import { askUser, showToast, whileLoading } from '@/services/feedback'
import { fileName } from '@/services/files'
import { topPage } from '@/services/navigation'

interface PreviewOptions {
  /** Whether the first picture follows the last one. */
  loop?: boolean
  /** A long press offers to save the picture that is seen. */
  save?: boolean
  onClose?: () => void
}

/** Shows pictures full screen, beginning with the one that was tapped. They go when their page is left. */
export async function previewPictures(
  images: string[],
  startPosition = 0,
  { loop = true, save, onClose }: PreviewOptions = {},
) {
  const page = topPage.value
  const [{ showImagePreview }] = await Promise.all([
    import('vant/es/image-preview'),
    import('vant/es/image-preview/style/index'),
  ])
  if (page !== topPage.value) return
  const onLongPress = ({ index }: { index: number }) => save && keepPicture(images[index])
  const options = { images, startPosition, closeable: true, loop, onClose, closeOnPopstate: false }
  const preview = showImagePreview({ ...options, ...{ onLongPress } })
  watch(topPage, () => preview?.close(), { once: true })
}

async function keepPicture(url: string) {
  if (!(await askUser({ message: '将图片保存到手机相册？', confirmText: '保存图片' }))) return
  try {
    await whileLoading('正在保存中', async () =>
      savePicture(await fetchPicture(url), fileName(decodeURI(url))),
    )
    showToast('保存成功！')
  } catch {
    showToast('保存失败！')
  }
}

/** Downloads a document and opens it in the phone's viewer. `name` is its own, where its address doesn't tell. */
export async function openDocument(url: string, name?: string) {
  try {
    const open = await whileLoading('加载中', () => fetchDocument(url, name))
    await open()
  } catch {
    showToast('文件打开失败')
  }
}
