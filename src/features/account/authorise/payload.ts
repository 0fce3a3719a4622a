const prefix = `${import.meta.env.VITE_FACE_QR_HOST}/app/login/tip?`

/** A sign-in code of another client; the other kinds belong to devices. */
export const CLIENT = 0

export interface ScannedCode {
  uuid: string
  /** When the code ends, as a date-time text. */
  time: string
  kind: number
  deviceSn?: string
}

/**
 * Reads the text of a sign-in code; undefined when the text is something else. Only the place of a value counts: its
 * name is not read, and the value stands as it is, up to a second "=".
 */
export function readPayload(text: string): ScannedCode | undefined {
  if (!text.startsWith(prefix) || text === prefix) return undefined
  const items = text.split(prefix)[1].split('&')
  const [uuid = '', time = '', kind, deviceSn] = items.map((item): string | undefined => item.split('=')[1])
  return { uuid, time, kind: items.length > 2 ? Number(kind) : CLIENT, deviceSn }
}
