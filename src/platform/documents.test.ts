import { expect, test, vi } from 'vitest'

test('a phone keeps a downloaded document under a plain name and opens it from there', async () => {
  const plugins = { CapacitorHttp: 'get', Filesystem: 'writeFile', FileViewer: 'openDocumentFromLocalPath' }
  const nativePromise = vi.fn(async (plugin: string, _method: string, options: Record<string, string>) => {
    if (plugin === 'CapacitorHttp')
      return options.url.includes('%E6%8A%A5') ? { status: 200, data: 'UEs=' } : { status: 404 }
    if (plugin === 'Filesystem') return { uri: `file:///cache/${options.path}` }
  })
  vi.stubGlobal('androidBridge', { postMessage() {} })
  vi.stubGlobal('Capacitor', {
    PluginHeaders: Object.entries(plugins).map(([name, method]) => ({
      name,
      methods: [{ name: method, rtype: 'promise' }],
    })),
    nativePromise,
  })
  const { fetchDocument } = await import('./documents')

  const open = await fetchDocument(`https://files.example/export/${encodeURIComponent('报表')}.xlsx`)
  await open()
  expect(nativePromise.mock.calls.slice(1)).toEqual([
    ['Filesystem', 'writeFile', { path: 'document.xlsx', data: 'UEs=', directory: 'CACHE' }],
    ['FileViewer', 'openDocumentFromLocalPath', { path: 'file:///cache/document.xlsx' }],
  ])

  await expect(fetchDocument('https://files.example/export/gone.xlsx')).rejects.toThrow('gone.xlsx')
})
