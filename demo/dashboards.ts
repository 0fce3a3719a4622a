interface Shown {
  name: string
  slogan: string
  tiles: [name: string, figure: string | number][]
}

/** What the screens show, by the token that opens it. */
const shown = new Map<string, () => Shown>()

/** Has a token open a dashboard, which is drawn as things stand then. */
export function openDashboard(read: () => Shown) {
  const token = crypto.randomUUID()
  shown.set(token, read)
  return token
}

const plain = (text: unknown) => String(text).replace(/[&<]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** A store's dashboard, as its display screens show it: "/demo/dashboard/view/1?token=…". */
export function drawDashboard({ pathname, searchParams }: URL): string | undefined {
  if (!pathname.startsWith('/files/demo/dashboard/view/')) return undefined
  const dashboard = shown.get(searchParams.get('token') ?? '')?.()
  if (!dashboard) return undefined
  const { name, slogan, tiles } = dashboard
  return `<!doctype html><meta charset="utf-8"><title>${plain(name)}</title>
<style>
  body { display: grid; grid: auto 1fr 1fr auto / 1fr 1fr; gap: 2vw; height: 100vh; margin: 0; padding: 2vw 4vw; box-sizing: border-box; background: #10224a; color: #fff; font: 3.4vw sans-serif; text-align: center }
  h1, p { grid-column: 1 / -1; margin: 0; font-size: 4vw }
  section { display: grid; place-content: center; border: 1px solid #3c6fe0; border-radius: 2vw; background: #17306a }
  b { font-size: 6vw }
</style>
<h1>${plain(name)}</h1>
${tiles.map(([tile, figure]) => `<section><b>${plain(figure)}</b>${plain(tile)}</section>`).join('')}
<p>${plain(slogan)}</p>`
}
