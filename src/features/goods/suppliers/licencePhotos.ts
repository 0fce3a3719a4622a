import type { UploadKind } from '@/services/files'
import { pictureTarget } from '@/services/upload'
import { usePhotos, type Photos } from '@/ui/media/photos'

/** The photos of a supplier's two licences, by their fields. While one is on its way, the other one waits. */
export function useLicencePhotos(shopName: string) {
  const photoOf = (kind: UploadKind, elsewhere: () => Photos): Photos =>
    usePhotos({
      limit: 1,
      crop: 294 / 208,
      target: () => pictureTarget(kind, { shopName, module: 0 }),
      elsewhere: () => elsewhere().uploading,
      texts: { wait: '图片正在上传中，请稍后再试' },
    })
  const businessLicenseImage = photoOf('supplier_license', () => foodLicenseImage)
  const foodLicenseImage = photoOf('supplier_food_permit', () => businessLicenseImage)
  return { businessLicenseImage, foodLicenseImage }
}
