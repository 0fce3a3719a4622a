import { readFileSync } from 'node:fs'
import { drawIcon } from './icons.ts'
import { pdf } from './pdf.ts'
import { drawTile } from './tiles.ts'

export interface StoredFile {
  bytes: Uint8Array
  type: string
}

const uploads = new Map<string, StoredFile>()

const palettes = [
  ['#FFE3C2', '#E8873A'],
  ['#D5F0E3', '#1E9A6A'],
  ['#DCE8FF', '#3C6FE0'],
  ['#F9DCDA', '#CF4F48'],
  ['#EDE6FF', '#7A55D6'],
]

// One simple drawing for each kind of picture; the first folder of a key names the kind.
const drawings: Record<string, string> = {
  face: '<circle cx="200" cy="125" r="58"/><path d="M88 294c10-72 58-100 112-100s102 28 112 100z"/>',
  dish: '<ellipse cx="200" cy="215" rx="150" ry="42" opacity=".35"/><path d="M70 170h260c0 74-54 112-130 112S70 244 70 170z"/><path d="M150 140c-12-24 12-30 0-54M200 140c-12-24 12-30 0-54M250 140c-12-24 12-30 0-54" fill="none" stroke-width="9"/>',
  paper:
    '<rect x="110" y="50" width="180" height="230" rx="12"/><path d="M140 110h120M140 150h120M140 190h80" stroke="#fff" stroke-width="12"/>',
  card: '<path d="M60 90h280a14 14 0 0 1 14 14v150a14 14 0 0 1-14 14H60a14 14 0 0 1-14-14V104a14 14 0 0 1 14-14z" opacity=".3"/><circle cx="285" cy="155" r="26"/><path d="M240 235c4-34 24-46 45-46s41 12 45 46z"/><path d="M76 135h120M76 170h120M76 205h80" stroke-width="12"/>',
  goods:
    '<path d="M200 60c34-26 70-22 84-12-2 34-34 62-84 56-50 6-82-22-84-56 14-10 50-14 84 12z" opacity=".5"/><path d="M70 130h260l-22 150H92z"/><path d="M86 180h228M94 230h212" stroke="#fff" stroke-width="8" opacity=".6"/>',
  palm: '<path d="M150 190V110M183 180V80M217 180V85M250 190V115M135 235l-40-45" stroke-width="26" stroke-linecap="round"/><path d="M137 190h126v60a63 55 0 0 1-126 0z"/>',
  room: '<path d="M60 250V120h280v130zM90 150h90v60H90zm130 0h90v60h-90z" fill-rule="evenodd"/><rect x="50" y="250" width="300" height="14"/>',
}

/** A few seconds of a camera; every demo video shows it. */
const clip: StoredFile = { bytes: readFileSync(new URL('./clip.mp4', import.meta.url)), type: 'video/mp4' }

/** The picture that every store's page of QR codes shows for the sample program. */
const SAMPLE_CODE = '/app_images/images/sample.jpg'

function draw(key: string): StoredFile | undefined {
  // Of a camera that is offline there is no film.
  if (key === '/demo/live/offline.mp4') return undefined
  if (key.startsWith('/demo/') && key.endsWith('.mp4')) return clip
  if (key.startsWith('/demo/') && key.endsWith('.pdf')) {
    const title = key.split('/').at(-1)!.slice(0, -'.pdf'.length)
    return { bytes: pdf(title, ['演示文件，仅供试用。', '滨江第一中学食堂']), type: 'application/pdf' }
  }
  const svg =
    drawIcon(key) ?? drawTile(key) ?? drawPicture(key === SAMPLE_CODE ? '/demo/paper/留样小程序码.svg' : key)
  return svg ? { bytes: new TextEncoder().encode(svg), type: 'image/svg+xml' } : undefined
}

function drawPicture(key: string): string | undefined {
  const [, root, kind, name = ''] = key.split('/')
  if (root !== 'demo' || !drawings[kind]) return undefined
  const [light, strong] =
    palettes[[...name].reduce((sum, letter) => sum + letter.codePointAt(0)!, 0) % palettes.length]
  const label = name.replace(/\.\w+$/, '').replace(/[<&]/g, '')
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 360"><rect width="400" height="360" fill="${light}"/><g fill="${strong}" stroke="${strong}">${drawings[kind]}</g><text x="200" y="336" text-anchor="middle" font-size="26" fill="${strong}" font-family="sans-serif">${label}</text></svg>`
}

/** A name as somebody signs it, as an address of its own. */
export const drawSignature = (name: string) => {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 200"><rect width="400" height="200" fill="#fff"/><text x="200" y="125" text-anchor="middle" font-size="76" font-family="Kaiti SC,KaiTi,STKaiti,cursive" transform="rotate(-5 200 100)">${name}</text></svg>`
  return `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`
}

/**
 * Uploaded files, kept until the demo ends, drawn pictures ("/demo/dish/红烧肉.svg", "/demo/face/陈慧.svg"),
 * videos ("/demo/video/后厨.mp4") and documents ("/demo/paper/配送单.pdf").
 */
export const pictures = {
  find: (key: string) => uploads.get(key) ?? draw(key),
  save: (key: string, file: StoredFile) => void uploads.set(key, file),
  /** Keeps a file that the app has sent. */
  async keep(key: string, file: File) {
    const bytes = new Uint8Array(await file.arrayBuffer())
    uploads.set(key, { bytes, type: file.type || 'image/jpeg' })
  },
}
