/** Stands for "&" in a store's name inside the address of a page. */
const AND = '\\u0026'

export const writeShopName = (shopName: string) => shopName.replaceAll('&', AND)
export const readShopName = (written: string) => written.replaceAll(AND, '&')
