import { pictureTarget } from '@/services/upload'
import { usePhotos } from '@/ui/media/photos'

/** The photo of a test report, filed under the store's name. */
export const useReportPhoto = (shopName: string) =>
  usePhotos({
    limit: 1,
    toAlbum: true,
    target: () => pictureTarget('sample', { path: '/common/picture/cos/new', shopName, module: 50 }),
    texts: { removed: '' },
  })
