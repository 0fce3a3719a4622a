// The app hands over whose files they are and where they go, once this page has loaded.
const session = new Promise((resolve) =>
  addEventListener('message', ({ origin, source, data }) => {
    if (origin === location.origin && source === parent) resolve(data)
  }),
)

const input = document.querySelector('input')
const list = document.querySelector('ul')

/** Shows a file with what becomes of it. */
function addRow(name) {
  const row = document.createElement('li')
  const state = document.createElement('small')
  row.append(name, state)
  list.prepend(row)
  return (text, kind = '') => {
    state.textContent = text
    row.className = kind
  }
}

/** Sends a form past the web view of a phone, whose own calls the back end would have to allow. */
async function sendNative(http, url, Authorization, fields, file) {
  const bytes = new Uint8Array(await file.arrayBuffer())
  let text = ''
  for (let i = 0; i < bytes.length; i += 8192) text += String.fromCharCode(...bytes.subarray(i, i + 8192))
  const data = Object.entries(fields).map(([key, value]) => ({ key, value: String(value), type: 'string' }))
  const content = { value: btoa(text), type: 'base64File', contentType: file.type, fileName: 'file' }
  const headers = { Authorization, 'Content-Type': `multipart/form-data; boundary=${crypto.randomUUID()}` }
  const reply = await http.request({
    ...{ url, method: 'POST', headers, dataType: 'formData' },
    data: [...data, { key: 'picturefile', ...content }],
  })
  return typeof reply.data === 'string' ? JSON.parse(reply.data) : reply.data
}

async function send(url, Authorization, fields, file) {
  const { Capacitor } = parent
  if (Capacitor?.isNativePlatform())
    return sendNative(Capacitor.Plugins.CapacitorHttp, url, Authorization, fields, file)
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) form.append(name, value)
  form.append('picturefile', file)
  const reply = await fetch(url, { method: 'POST', headers: { Authorization }, body: form })
  return reply.json()
}

async function upload(file) {
  const tell = addRow(file.name)
  tell('上传中…')
  try {
    const { token, host } = await session
    const key = `/upload/${Date.now()}-${file.name.replaceAll(',', '')}`
    const fields = { imgPath: key, objKey: key, module: 0, shopName: '', needWatermark: 0 }
    const reply = await send(`${host}/common/picture/cos`, `Bearer ${token}`, fields, file)
    if (Number(reply.code) === 200) tell('上传成功', 'done')
    else tell(reply.msg || reply.message || '上传失败，请稍后重试', 'failed')
  } catch {
    tell('上传失败，请稍后重试', 'failed')
  }
}

input.addEventListener('change', async () => {
  const files = [...input.files]
  // The same file can be chosen again.
  input.value = ''
  for (const file of files) await upload(file)
})
session.then(() => (input.disabled = false))
