/*
 * Sends a draft three times against a mocked back end and checks which dishes went out each time.
 * The first call fails without an answer although its dish was stored, the second is refused, and
 * the third succeeds. What one send must remember for the next can go through the storage mock.
 */
import { expect, test, vi } from 'vitest'
import { tellUser } from '@/services/feedback'
import { CallFailed } from '@/services/http'
import { addRecordNew, sampleDetailMeal, type SampleItem } from './api'
import { recordOf } from './cooks'
import { emptyDraft, sendDraft, type SampleDish } from './draft'

vi.mock('./api')
vi.mock('@/services/feedback')
vi.mock('@/services/session', () => ({ storedUser: () => undefined }))
// The Map is created inside the factory because vi.mock is hoisted above the file's other code. It
// outlives a single test, so the second row starts with whatever the first left there.
vi.mock('@/platform/storage', () => {
  const values = new Map<string, string>()
  return {
    readText: (key: string) => values.get(key) ?? null,
    writeText: (key: string, value: string) => values.set(key, value),
    removeText: (key: string) => values.delete(key),
  }
})

const createTime = '2027-03-05 11:20'
const dish = (foodName: string): SampleDish => ({ stallId: 1, stallName: '面点', libraryId: 1, foodName })
const send = (...names: string[]) => {
  const draft = { ...emptyDraft(), createTime, itemArray: names.map(dish) }
  return sendDraft(draft, recordOf(draft, []))
}

// The third list is 馒头 in both rows, even where the last draft no longer names it.
test.each([
  ['those added to it', ['米饭', '馒头'], [['米饭'], ['馒头'], ['馒头']]],
  ['those added to it and taken out again', ['米饭'], [['米饭'], ['馒头']]],
])(
  'a dish that was stored without an answer is sampled once, though %s are refused at first',
  async (_, last, expected) => {
    // The stored sample has seconds, while the draft's time ends at the minute.
    const rice = { stallId: 1, itemName: '米饭', createTime: `${createTime}:07` } as SampleItem
    vi.mocked(sampleDetailMeal).mockResolvedValue({ code: 200, data: [rice] })
    // Without the reset, calls of the previous row would be counted again below.
    vi.mocked(addRecordNew)
      .mockReset()
      .mockRejectedValueOnce(new CallFailed())
      .mockResolvedValueOnce({ code: 500, data: null })
      .mockResolvedValueOnce({ code: 200, data: null })

    await expect(send('米饭')).rejects.toThrow(CallFailed)
    await send('米饭', '馒头')
    expect(await send(...last)).toMatchObject({ code: 200 })
    const sent = vi
      .mocked(addRecordNew)
      .mock.calls.map(([{ itemArray }]) => JSON.parse(itemArray) as SampleDish[])
    expect(sent.map((dishes) => dishes.map(({ foodName }) => foodName))).toEqual(expected)
    // Everything is stored as it was sent.
    expect(tellUser).not.toHaveBeenCalled()
  },
)
