import { computed, reactive, ref } from 'vue'
import { loadBluetooth, type NearDevice } from '@/platform/bluetooth'
import { showToast, tellUser } from '@/services/feedback'
import { usePage } from '@/services/page'
import { chosenPrinter, forgetPrinter } from '@/services/printer'

const SEARCH_TIME = 120_000

/** Devices that may be printers, strongest signal first. */
export const listDevices = (found: NearDevice[], connected?: { deviceId: string }) =>
  found
    .filter(({ name, RSSI }) => name && name !== '未知设备' && RSSI <= 0)
    .filter(({ deviceId }) => deviceId !== connected?.deviceId)
    .sort((a, b) => b.RSSI - a.RSSI)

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
      await bluetooth.search((device) => {
        if (!found.value.some(({ deviceId }) => deviceId === device.deviceId)) found.value.push(device)
      })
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
    connected.value = undefined
    if (!printer) return
    try {
      const ids = await (await loadBluetooth()).connected(printer.serviceId)
      if (ids.includes(printer.deviceId)) connected.value = printer
    } catch {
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
