import { computed, reactive, ref } from 'vue'
import { loadBluetooth, type NearDevice } from '@/platform/bluetooth'
import { showToast, tellUser } from '@/services/feedback'
import { usePage } from '@/services/page'
import { chosenPrinter, forgetPrinter } from '@/services/printer'

const SEARCH_TIME = 120_000

/** Keeps a device that may be a printer, once. Many tell their name only after they were heard for the first time. */
export function keepDevice(found: NearDevice[], device: NearDevice) {
  const { deviceId, name, RSSI } = device
  if (!name || name === '未知设备' || RSSI > 0) return
  if (!found.some((one) => one.deviceId === deviceId)) found.push(device)
}

/** Strongest signal first. */
export const listDevices = (found: NearDevice[], connected?: { deviceId: string }) =>
  found.filter(({ deviceId }) => deviceId !== connected?.deviceId).sort((a, b) => b.RSSI - a.RSSI)

/** The Bluetooth devices near the phone, searched for while the page is in view, and the connected printer. */
export function useNearby() {
  const found = ref<NearDevice[]>([])
  const connected = ref<{ deviceId: string; name: string; RSSI?: number }>()
  const searching = ref(false)
  let timer: ReturnType<typeof setTimeout>

  const page = usePage({
    show() {
      searchDevices()
      findConnected()
    },
    hide: endSearch,
  })

  async function searchDevices() {
    if (searching.value) return
    searching.value = true
    try {
      const bluetooth = await loadBluetooth()
      const state = await bluetooth.open()
      if (state !== 'on') {
        searching.value = false
        forgetPrinter()
        connected.value = undefined
        tellUser(state === 'off' ? '蓝牙初始化失败，请到设置打开蓝牙' : '本机蓝牙不可用')
        return
      }
      // The user may have left while the phone asked for permission.
      if (!page.isTop()) return void (searching.value = false)
      await bluetooth.search((device) => keepDevice(found.value, device))
      timer = setTimeout(endSearch, SEARCH_TIME)
    } catch {
      searching.value = false
    }
  }

  function endSearch() {
    clearTimeout(timer)
    if (!searching.value) return
    searching.value = false
    loadBluetooth().then(({ stop }) => stop().catch(() => {}))
  }

  /** Shows the printer that was chosen earlier, if it is still connected. */
  async function findConnected() {
    const printer = chosenPrinter()
    try {
      const ids = printer && (await (await loadBluetooth()).connected(printer.serviceId))
      connected.value = ids?.includes(printer!.deviceId) ? printer : undefined
    } catch {
      connected.value = undefined
      showToast('蓝牙未连接')
    }
  }

  return reactive({
    others: computed(() => listDevices(found.value, connected.value)),
    connected,
    searching,
    searchDevices,
    findConnected,
  })
}
