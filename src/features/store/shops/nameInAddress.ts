/** In the address of a page, a store's name has this for every "&". */
const AND = '\\u0026'

export const writeShopName = (shopName: string) => shopName.replaceAll('&', AND)
export const readShopName = (written: string) => written.replaceAll(AND, '&')
