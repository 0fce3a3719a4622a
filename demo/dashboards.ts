/** A store's dashboard, as its display screens show it: "/demo/dashboard/view/1". */
export function drawDashboard(key: string): string | undefined {
  if (!key.startsWith('/demo/dashboard/view/')) return undefined
  const tiles = [
    ['食安评分', '96'],
    ['今日留样', '12 / 12'],
    ['晨检合格', '18 人'],
    ['未处理报警', '0'],
  ]
  return `<!doctype html><meta charset="utf-8"><title>数据驾驶舱</title>
<style>
  body { display: grid; grid-template-columns: 1fr 1fr; gap: 3vw; height: 100vh; margin: 0; padding: 4vw; box-sizing: border-box; background: #10224a; color: #fff; font: 4vw sans-serif }
  section { display: grid; place-content: center; text-align: center; border: 1px solid #3c6fe0; border-radius: 2vw; background: #17306a }
  b { font-size: 8vw }
</style>
${tiles.map(([name, figure]) => `<section><b>${figure}</b>${name}</section>`).join('')}`
}
