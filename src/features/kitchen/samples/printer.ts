import { ref } from 'vue'
import { usePage } from '@/services/page'
import { blueTooth, chosenPrinter, type PrintInfo } from '@/services/printer'

/** The label printer, looked for at every arrival on the page; undefined while none is connected. */
export function usePrinter(checked: (connected: boolean) => void = () => {}) {
  const printer = ref<PrintInfo>()
  async function check() {
    const connected = await blueTooth()
    printer.value = connected ? chosenPrinter() : undefined
    return connected
  }
  usePage({ show: () => void check().then(checked) })
  return { printer, check }
}
