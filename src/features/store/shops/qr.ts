import type { ShopInfo } from '@/services/shop'

/**
 * The address of a page of the staff website for a store, as its QR codes hold it. Other readers expect the
 * record without percent-encoding, so the one sign that would break it is written out.
 */
export function staffPageAddress(path: string, shop: ShopInfo, withCreateTime = false) {
  const { shopId, shopName, shopAddress, createTime } = shop
  const record = {
    shopId,
    shopName: shopName.replaceAll('&', '符号和'),
    shopAddress,
    ...(withCreateTime && { createTime }),
  }
  return `${import.meta.env.VITE_STAFF_WEB_HOST}${path}?shopInfo=${JSON.stringify(record)}`
}
