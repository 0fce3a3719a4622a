/** Names of categories, materials, brands and warehouses hold Chinese characters, letters and digits only. */
export const isPlain = (text: string) => /^[\u4e00-\u9fa5A-Za-z0-9]*$/.test(text)
