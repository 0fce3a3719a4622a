/*
 * Runs random templates through the whole life of a journal: read, opened, answered, stored as a
 * draft, taken up again, closed and shown. The answers given at the start are compared with what
 * the draft, the submitted journal and the rendered page hold at the end. It also checks that
 * `isComplete` and `pictureFault` agree about missing photos.
 */
import fc from 'fast-check'
import { expect, test } from 'vitest'
import { createSSRApp, h } from 'vue'
import { renderToString } from 'vue/server-renderer'
import { current } from './edition'
import { isKind, itemKinds, picturesOf, readTemplate } from './items'
import JournalItemView from './JournalItemView.vue'
import { closeJournal, isComplete, openJournal, pictureFault, tick, type WrittenItem } from './writing'

/**
 * Both kinds of comma are among the characters because chosen options are joined by commas, so an
 * option that contains one must survive too. None of the characters is escaped in HTML, so the
 * page can be searched for the plain text.
 */
const words = fc.string({ unit: fc.constantFrom(...'合格地面A1 ,，-'), minLength: 1, maxLength: 9 })
/**
 * Odd kinds stay numbers and even ones become text, since a template may hold either.
 */
const asked = fc.record({
  id: fc.constantFrom(...Object.values(itemKinds)).map((kind) => (kind % 2 ? kind : String(kind))),
  data: fc.record({
    title: words,
    required: fc.constantFrom(undefined, false, true),
    min: fc.constantFrom(undefined, '', 0, '0', 1, '2'),
    options: fc.uniqueArray(words, { minLength: 1, maxLength: 5 }),
    text: fc.constantFrom(undefined, ''),
  }),
})
/**
 * `ticked` has five bits, one for each of at most five options: 5 is binary 101 and ticks the
 * first and the third.
 */
const entry = fc.record({ text: words, ticked: fc.nat(31), photos: fc.nat(3) })

/** Answers an item in the way in which the fields of the form do. */
function answer(
  item: WrittenItem,
  { text, ticked, photos }: typeof entry extends fc.Arbitrary<infer E> ? E : never,
) {
  const options = item.data.options!.map((option) => (typeof option === 'string' ? option : option.name))
  if (isKind(item, 'choices'))
    tick(
      item,
      options.filter((_, place) => ticked & (1 << place)),
    )
  else item.data.text = isKind(item, 'choice') ? options[ticked % options.length] : text
  item.imageList = Array.from({ length: photos }, (_, i) => {
    const image = `/journal/${i}.jpeg`
    return { url: '', name: 'jpeg', progress: 100, error: false, image, imageThumb: '' }
  })
}

test('whatever a template asks for, answers stand in the draft and in the journal, and no needed photo is missing', async () => {
  await fc.assert(
    fc.asyncProperty(
      fc.array(fc.tuple(asked, fc.option(entry)), { minLength: 1, maxLength: 6 }),
      async (items) => {
        const template = readTemplate(JSON.stringify({ component: items.map(([item]) => item) }))!
        const written = openJournal(template)
        // `fc.option` gives null for some entries, and those items stay unanswered.
        items.forEach(([, given], place) => given && answer(written.component[place], given))

        const taken = openJournal(JSON.parse(JSON.stringify(written)))
        // Both sides pass through JSON, which drops undefined fields; otherwise they could differ
        // without a loss.
        expect(JSON.parse(JSON.stringify(taken))).toEqual(JSON.parse(JSON.stringify(written)))
        // The copy from the draft is submitted, while the expectations below come from the journal
        // first written, so a loss in either step shows.
        const submitted = readTemplate(closeJournal(taken))!
        for (const [place, item] of submitted.component.entries()) {
          const { data, imageList = [] } = written.component[place]
          const page = await renderToString(
            createSSRApp({
              render: () => h(JournalItemView, { item, number: 1, edition: current, remarks: true }),
            }),
          )
          expect(page).toContain(data.text)
          if (!isKind(item, 'pictures', 'pictureText')) continue
          expect(picturesOf(item).files).toEqual(imageList.map(({ image }) => image))
          if (isKind(item, 'pictures') && data.required && isComplete(written, current))
            expect(imageList.length).toBeGreaterThan(0)
        }
        if (isComplete(written, current)) expect(pictureFault(written, current)).toBeUndefined()
      },
    ),
    { numRuns: 200 },
  )
})
