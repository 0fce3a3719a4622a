/** In place of a record that belongs to the chosen store, while there is none. */
export const noShop = { code: 0, message: '请先选择门店', data: null }
