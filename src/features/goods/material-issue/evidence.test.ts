/*
 * Drives useEvidence against a mocked back end to check which photo keys keep() sends when the
 * page and the stored record have drifted apart.
 */
import { expect, test, vi } from 'vitest'
import { CallFailed } from '@/services/http'
import { pickingMaterials, updatePickingMa } from './api'
import type { IssueDraft } from './draft'
import { useEvidence } from './evidence'

vi.mock('./api')
vi.mock('@/platform/storage')
vi.mock('@/services/feedback')
vi.mock('@/services/shop', () => ({ chosenShop: () => ({ shopName: '一食堂' }) }))
vi.mock('@/services/session', () => ({ storedUser: () => undefined, getToken: () => '' }))

test('a photo that is taken away after the reply to its save got lost stays away', async () => {
  const store = (...photos: string[]) =>
    vi.mocked(pickingMaterials).mockResolvedValue({ code: 200, data: { signature: 'sign', photos } })
  store('a')
  // With neither picker nor lines, the remembered and the current taking are alike, so the stored
  // signature still counts and keep() doesn't return early.
  const evidence = useEvidence({ id: 1, lines: {} } as IssueDraft, {})
  await vi.waitFor(() => expect(evidence.photos.keys).toEqual(['a']))
  evidence.photos.join(['b'])
  vi.mocked(updatePickingMa).mockRejectedValueOnce(new CallFailed())
  await expect(evidence.keep()).rejects.toThrow(CallFailed)

  // The failed save left "a" and "b" in `unheard`. So "b", stored but gone from the page, counts
  // as removed here, while the unknown third key is somebody else's and stays.
  store('a', 'b', 'of somebody else')
  vi.mocked(updatePickingMa).mockResolvedValue({ code: 200, data: null })
  evidence.photos.remove(evidence.photos.photos[1])
  await evidence.keep()
  expect(vi.mocked(updatePickingMa).mock.lastCall![0].pickingPicture).toBe('a,of somebody else')
})

test('a photo that somebody else takes away doesn’t come back with the next one', async () => {
  const store = (...photos: string[]) =>
    vi.mocked(pickingMaterials).mockResolvedValue({ code: 200, data: { signature: 'sign', photos } })
  const kept = () => vi.mocked(updatePickingMa).mock.lastCall![0].pickingPicture
  vi.mocked(updatePickingMa).mockResolvedValue({ code: 200, data: null })
  store('a', 'b')
  const evidence = useEvidence({ id: 1, lines: {} } as IssueDraft, {})
  await vi.waitFor(() => expect(evidence.photos.keys).toEqual(['a', 'b']))
  for (const [photo, all] of [
    ['c', 'b,c'],
    ['d', 'b,c,d'],
  ]) {
    // Stored is `all` without its new last key: "b" at first, so "a", known but no longer stored,
    // goes. The second round also needs follow() to have dropped "a" from the page, or it would
    // pass for a new photo.
    store(...all.split(',').slice(0, -1))
    evidence.photos.join([photo])
    await evidence.keep()
    expect(kept()).toBe(all)
  }
})
