/*
 * Follows photos of a ledger card from picking to saving when the back end refuses a save or its
 * reply gets lost. Picking, uploading and the ledger's calls are faked, while the card, its photo
 * list and its queue of saves are real. Saves run in the background, so the tests wait for the
 * marks to appear before they go on.
 */
import { expect, test, vi } from 'vitest'
import { pickPhotos } from '@/platform/photos'
import { CallFailed } from '@/services/http'
import { uploadFile } from '@/services/upload'
import { accountInfo, addOrUpdate } from './api'
import { useLedgerCard } from './card'
import { modules } from './modules'

vi.mock('./api')
vi.mock('@/platform/photos')
vi.mock('@/services/feedback')
vi.mock('@/platform/storage')
vi.mock('@/services/upload', async (original) => ({
  ...(await original<object>()),
  // Lets a picked file through, though its content is no real picture.
  canBeShown: async () => true,
  uploadFile: vi.fn(async (_, file: File) => ({ code: 200, data: { objKey: file.name } })),
}))

const [module] = modules
const openCard = () => useLedgerCard({ shopId: 1, shopName: '一食堂' }, '2026-12-31', module, module.kinds[0])
/**
 * The faked upload answers with the file's name as its key, so the tests can recognise photos by
 * name.
 */
async function add({ photos }: ReturnType<typeof openCard>, name: string) {
  vi.mocked(pickPhotos).mockResolvedValueOnce([new File(['photo'], name)])
  await photos.add('album')
}

test('a photo whose save was refused stays marked, and goes out with the next one or a tap', async () => {
  const card = openCard()
  vi.mocked(accountInfo).mockResolvedValue({ code: 200, data: null })
  const refused = { code: 500, data: null }
  vi.mocked(addOrUpdate).mockResolvedValue({ code: 200, data: null })
  // The first two saves are refused; after these the accepting reply set above applies again.
  vi.mocked(addOrUpdate).mockResolvedValueOnce(refused).mockResolvedValueOnce(refused)
  const { photos } = card
  const marked = () => photos.failed.map(({ key }) => key)

  await add(card, 'a.jpeg')
  await vi.waitFor(() => expect(marked()).toEqual(['a.jpeg']))
  expect(photos.keys).toEqual([])
  // The user has looked at another kind meanwhile.
  card.fill()
  // Filling without a record would empty the card, but a failed photo holds that back.
  expect(marked()).toEqual(['a.jpeg'])

  await add(card, 'b.jpeg')
  await vi.waitFor(() => expect(marked()).toEqual(['a.jpeg', 'b.jpeg']))
  photos.retry(photos.photos[0])
  await vi.waitFor(() => expect(photos.keys).toEqual(['a.jpeg', 'b.jpeg']))
  // Retrying one photo sends both, as a save takes along whatever isn't stored yet.
  expect(vi.mocked(addOrUpdate).mock.lastCall![0].picArr).toEqual(['a.jpeg', 'b.jpeg'])
  // A retry repeats the save, not the upload.
  expect(uploadFile).toHaveBeenCalledTimes(2)
})

test('a photo that is taken away after the reply to its save got lost leaves the ledger, too', async () => {
  const card = openCard()
  vi.mocked(accountInfo).mockResolvedValue({ code: 200, data: null })
  vi.mocked(addOrUpdate).mockRejectedValueOnce(new CallFailed())
  await add(card, 'c.jpeg')
  await vi.waitFor(() => expect(card.photos.failed).toHaveLength(1))
  const { childType } = module.kinds[0]
  // The lost save did arrive, and d.jpeg was added elsewhere. Only c.jpeg was sent from here, so
  // only that one may be removed.
  vi.mocked(accountInfo).mockResolvedValue({ code: 200, data: [{ childType, picture: 'c.jpeg,d.jpeg' }] })
  card.photos.remove(card.photos.photos[0])
  await card.save()
  expect(vi.mocked(addOrUpdate).mock.lastCall![0].picArr).toEqual(['d.jpeg'])
})

test('a refused photo that is taken away leaves no empty record behind', async () => {
  // Calls of the earlier tests would spoil the count at the end.
  vi.mocked(addOrUpdate).mockClear()
  const card = openCard()
  vi.mocked(accountInfo).mockResolvedValue({ code: 200, data: null })
  vi.mocked(addOrUpdate).mockResolvedValueOnce({ code: 500, data: null })
  await add(card, 'e.jpeg')
  await vi.waitFor(() => expect(card.photos.failed).toHaveLength(1))
  card.photos.remove(card.photos.photos[0])
  await card.save()
  // With nothing kept here and nothing held there, the second save has no difference to send.
  expect(addOrUpdate).toHaveBeenCalledOnce()
})
