/** A record that arrives as JSON text; `otherwise` when there is none or it can't be read. */
export function parseJson<T>(text: string | null | undefined, otherwise: T): T {
  try {
    return (JSON.parse(text || 'null') as T | null) ?? otherwise
  } catch {
    return otherwise
  }
}
