import { fetchDocument } from '@/platform/documents'
import { showToast, whileLoading } from '@/services/feedback'

/** Shows pictures full screen, beginning with the one that was tapped. */
export async function previewPictures(images: string[], startPosition = 0) {
  const [{ showImagePreview }] = await Promise.all([
    import('vant/es/image-preview'),
    import('vant/es/image-preview/style/index'),
  ])
  showImagePreview({ images, startPosition, closeable: true })
}

/** Downloads a document and opens it in the phone's viewer. */
export async function openDocument(url: string) {
  try {
    const open = await whileLoading('加载中', () => fetchDocument(url))
    await open()
  } catch {
    showToast('文件打开失败')
  }
}
