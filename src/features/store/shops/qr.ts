import type { ShopInfo } from '@/services/shop'

/** Replaces the characters that would end the record inside an address. */
const writtenOut = (text?: string | null) => text?.replaceAll('&', '符号和').replaceAll('#', '＃')

/**
 * The address of a page of the staff website for a store, as its QR codes hold it. Other readers expect the
 * record without percent-encoding.
 */
export function staffPageAddress(path: string, shop: ShopInfo, withCreateTime = false) {
  const { shopId, shopName, shopAddress, createTime } = shop
  const record = {
    shopId,
    shopName: writtenOut(shopName),
    shopAddress: writtenOut(shopAddress),
    ...(withCreateTime && { createTime }),
  }
  return `${import.meta.env.VITE_STAFF_WEB_HOST}${path}?shopInfo=${JSON.stringify(record)}`
}
