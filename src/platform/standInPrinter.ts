import type { NearDevice, WriteTarget } from './bluetooth'

/**
 * Stands in for Bluetooth in a browser: a label printer that shows on the screen what it would print, and a device
 * that can't print. `window.printedLabels` keeps the printed programs for tests.
 */
declare global {
  interface Window {
    printedLabels?: string[]
  }
}

const PRINTER = 'stand-in-printer'
const devices: NearDevice[] = [
  { deviceId: 'stand-in-headset', name: '模拟耳机（不能打印）', RSSI: -66 },
  { deviceId: PRINTER, name: '模拟打印机（仅供演示）', RSSI: -45 },
]
const links = new Set<string>()
let received: number[] = []

export const open = async () => 'on' as const

let searching: ReturnType<typeof setTimeout>
export async function search(found: (device: NearDevice) => void) {
  searching = setTimeout(() => devices.forEach(found), 400)
}
export const stop = async () => clearTimeout(searching)

export const connected = async () => [...links]
export const connect = async (deviceId: string) => void links.add(deviceId)
export const disconnect = async (deviceId: string) => void links.delete(deviceId)

export const targets = async (deviceId: string): Promise<WriteTarget[]> =>
  deviceId === PRINTER ? [{ deviceId, serviceId: 'ff00', characteristicId: 'ff02' }] : []

export async function write({ deviceId }: WriteTarget, bytes: Uint8Array) {
  if (!links.has(deviceId)) throw new Error('Not connected')
  received.push(...bytes)
  const program = new TextDecoder('gbk').decode(new Uint8Array(received))
  if (!program.endsWith('PRINT 1\r\n')) return
  received = []
  window.printedLabels = [...(window.printedLabels ?? []), program]
  showPaper(program)
}

/** Draws a program of bars and texts, eight dots a millimetre, and takes it away again after some seconds. */
function showPaper(program: string) {
  const paper = document.createElementNS('http://www.w3.org/2000/svg', 'svg')
  const draw = (name: string, attributes: Record<string, string | number>, text = '') => {
    const part = document.createElementNS(paper.namespaceURI, name)
    for (const [key, value] of Object.entries(attributes)) part.setAttribute(key, String(value))
    part.textContent = text
    paper.append(part)
  }
  paper.setAttribute('viewBox', '0 0 480 240')
  paper.style.cssText = 'display: block; background: #fff; border-radius: 4px'
  for (const line of program.split('\r\n')) {
    const [, x, y, width, height] = /^BAR (\d+),(\d+),(\d+),(\d+)$/.exec(line) ?? []
    if (width) draw('rect', { x, y, width, height })
    const [, left, top, content] = /^TEXT (\d+),(\d+),"0",0,1,1,"(.*)"$/.exec(line) ?? []
    if (left)
      draw('text', { x: left, y: Number(top) + 20, 'font-size': 22 }, content.replaceAll('\\["]', '"'))
  }

  const frame = document.createElement('figure')
  frame.style.cssText = `width: 220px; margin: 4px auto; padding: 6px; border-radius: 10px; color: #fff;
    background: rgba(27, 35, 51, 0.92); font-size: 12px; text-align: center`
  frame.append('模拟打印（未连接真实打印机）', paper)
  tray().replaceChildren(frame)
  setTimeout(() => frame.remove(), 3500)
}

/** Where papers come out: over every page, and never in the way of a tap. */
function tray() {
  const existing = document.getElementById('stand-in-printer')
  if (existing) return existing
  const made = document.createElement('aside')
  made.id = 'stand-in-printer'
  made.style.cssText = 'position: fixed; inset: 0 0 auto; z-index: 9999; pointer-events: none'
  document.body.append(made)
  return made
}
