import { pictureTarget } from '@/services/upload'
import { usePhotos } from '@/ui/media/photos'

/** The photo of a dish, filed under the store's name. */
export const useDishPhoto = (shopName: () => string) =>
  usePhotos({
    limit: 1,
    toAlbum: true,
    target: () =>
      pictureTarget('rectify', { path: '/common/picture/cos/new', shopName: shopName(), module: 50 }),
    texts: { removed: '' },
  })
