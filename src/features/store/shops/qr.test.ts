/*
 * Checks that `&` and `#` in a store's texts are replaced, as they would otherwise end the
 * `shopInfo` parameter early and leave JSON that can't be parsed.
 */
import { expect, test } from 'vitest'
import type { ShopInfo } from '@/services/shop'
import { staffPageAddress } from './qr'

test('no sign in a name or an address cuts off the code of a store', () => {
  const shop = { shopId: 1, shopName: '米&面', shopAddress: '科技园3#楼A&B座' } as ShopInfo
  const { searchParams, hash } = new URL(staffPageAddress('/list', shop), 'https://example.com')
  expect(JSON.parse(searchParams.get('shopInfo')!)).toEqual({
    shopId: 1,
    shopName: '米符号和面',
    shopAddress: '科技园3＃楼A符号和B座',
  })
  expect(hash).toBe('')
})
