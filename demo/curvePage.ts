/**
 * The web page that draws a device's readings of today, at "#/?deviceSn=…&trendType=1&token=…". It asks the back end by
 * itself, in the session that the token stands for.
 */
export const readingsPage = `<!doctype html><meta charset="utf-8"><title>今日趋势</title>
<style>
  body { margin: 0; font: 11px sans-serif; color: #5B6478 }
  svg { display: block; width: 100vw; height: 100vh }
  p { display: grid; place-items: center; height: 100vh; margin: 0; font-size: 14px }
</style>
<script type="module">
  const query = new URLSearchParams(location.hash.split('?')[1])
  const humid = query.get('trendType') === '2'
  const asked = new URLSearchParams({ deviceSn: query.get('deviceSn'), type: query.get('trendType') })
  const reply = await fetch('trend?' + asked, { method: 'POST', body: query.get('token') })
    .then((reply) => reply.json())
    .catch(() => ({}))
  const { categories = [], series = [] } = reply.data ?? {}
  const values = series[0]?.data ?? []
  if (!values.length) document.body.innerHTML = '<p>暂无数据</p>'
  else {
    const [width, height, low, high] = [350, 180, Math.min(...values) - 1, Math.max(...values) + 1]
    const x = (i) => 34 + (i * (width - 52)) / Math.max(values.length - 1, 1)
    const y = (value) => 10 + ((high - value) * (height - 34)) / (high - low)
    const line = values.map((value, i) => x(i) + ',' + y(value)).join(' ')
    const color = humid ? '#1876FF' : '#00C8A5'
    const steps = [0, 1, 2, 3, 4].map((i) => low + ((high - low) * i) / 4)
    const times = categories.map((text, i) => [text, i]).filter(([, i]) => i % Math.ceil(values.length / 6) === 0)
    document.body.innerHTML = '<svg viewBox="0 0 350 180" preserveAspectRatio="none">' +
      steps.map((value) => '<path d="M34 ' + y(value) + 'H346" stroke="#EBEEF4"/><text x="0" y="' + (y(value) + 4) + '" fill="#5B6478">' + value.toFixed(high - low < 6 ? 1 : 0) + (humid ? '%' : '℃') + '</text>').join('') +
      '<polygon points="34,' + y(low) + ' ' + line + ' ' + x(values.length - 1) + ',' + y(low) + '" fill="' + color + '" opacity=".14"/>' +
      '<polyline points="' + line + '" fill="none" stroke="' + color + '" stroke-width="2"/>' +
      (values.length === 1 ? '<circle cx="' + x(0) + '" cy="' + y(values[0]) + '" r="3" fill="' + color + '"/>' : '') +
      times.map(([text, i]) => '<text x="' + x(i) + '" y="174" text-anchor="middle" fill="#5B6478">' + text + '</text>').join('') + '</svg>'
  }
</script>`
