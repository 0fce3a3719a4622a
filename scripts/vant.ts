import { readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

/** Finds Vant's widgets by their tags. Each comes from its own file, so that a page's imports tell what it needs. */
export function vantWidget(tag: string) {
  if (!tag.startsWith('Van')) return
  const folder = tag
    .slice(3)
    .replace(/\B[A-Z]/g, '-$&')
    .toLowerCase()
  const from = folder === 'field' ? '@/ui/forms/vantField' : `vant/es/${folder}/index.mjs`
  return { from, sideEffects: `vant/es/${folder}/style/index.mjs` }
}

/** The icons that Vant's widgets use, and ours in their place. Any other name stays blank. */
const icons = {
  arrow: 'chevron-right',
  'arrow-left': 'chevron-left',
  'arrow-up': 'chevron-up',
  'arrow-down': 'chevron-down',
  'arrow-double-left': 'chevrons-left',
  'arrow-double-right': 'chevrons-right',
  cross: 'x',
  clear: 'circle-x-filled',
  success: 'check',
  checked: 'circle-check-filled',
  minus: 'minus',
  photo: 'photo',
  'photo-fail': 'photo-off',
  star: 'star-filled',
  'star-o': 'star',
}

function iconStyle() {
  const drawings = JSON.parse(readFileSync('node_modules/@iconify-json/tabler/icons.json', 'utf8')).icons
  const rules = Object.entries(icons).map(([name, icon]) => {
    const body = drawings[icon].body.replaceAll('currentColor', '#000')
    // These would look small beside the others.
    const box = /chevron|^x$|^check$|minus/.test(icon) ? '3 3 18 18' : '0 0 24 24'
    const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${box}">${body}</svg>`
    return `.van-icon-${name} { --icon: url('data:image/svg+xml,${encodeURIComponent(picture)}') }`
  })
  return `
    .van-icon { position: relative; display: inline-block; line-height: 1 }
    .van-icon::before {
      /* A blank, which makes the icon as high as its line. */
      content: '\\2003';
      display: inline-block;
      width: 1em;
      background: currentColor;
      mask: var(--icon, linear-gradient(#0000, #0000)) center / 1em no-repeat;
    }
    .van-icon__image { display: block; width: 1em; height: 1em; object-fit: contain }
    ${rules.join('\n')}`
}

/** Our icons in place of Vant's font of 27 kB, which every start would load. */
export function vantIcons(): Plugin {
  return {
    name: 'vant-icons',
    enforce: 'pre',
    load: {
      filter: { id: /vant\/es\/icon\/index\.css/ },
      handler: iconStyle,
    },
  }
}
