/*
 * Turns a key into an SVG: the tone picks two colours, the name picks an icon, and the icon is set
 * on a rounded square. The icon set is loaded at the first key of the right form and then kept.
 * Any other key, an unknown tone or an unknown icon gives undefined.
 */
import { createRequire } from 'node:module'

interface IconSet {
  icons: Record<string, { body: string } | undefined>
}

const tones: Record<string, [tint: string, ink: string] | undefined> = {
  deep: ['#E8F0FF', '#1A54E1'],
  fine: ['#E4F6EE', '#0B7A4E'],
  warning: ['#FFF2E0', '#A34F00'],
  violet: ['#F0EBFF', '#6A3FD1'],
  serious: ['#FDECEA', '#C9261F'],
}

let set: IconSet | undefined

/** An application's picture: "/demo/icon/fine/heartbeat.svg" is a green heart on a light green square. */
export function drawIcon(key: string): string | undefined {
  const [, tone, name] = key.match(/^\/demo\/icon\/(\w+)\/([\w-]+)\.svg$/) ?? []
  if (!tone) return undefined
  set ??= createRequire(import.meta.url)('@iconify-json/tabler/icons.json') as IconSet
  const icon = set.icons[name]
  const colours = tones[tone]
  if (!icon || !colours) return undefined
  const [tint, ink] = colours
  const body = icon.body.replaceAll('stroke-width="2"', 'stroke-width="1.7"')
  // The box runs from -12 to 36, so an icon drawn from 0 to 24 sits in its middle.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-12 -12 48 48" color="${ink}"><rect x="-12" y="-12" width="48" height="48" rx="14" fill="${tint}"/>${body}</svg>`
}
