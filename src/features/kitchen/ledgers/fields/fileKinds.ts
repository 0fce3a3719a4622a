import type { FieldDefinition } from './definition'

/** The names that files of each kind end with: tables, texts, PDF, plain texts, pictures, films, sounds, archives. */
const extensions: Record<string, string[]> = {
  1: ['.xls', '.xlsx'],
  2: ['.doc', '.docx'],
  3: ['.pdf'],
  4: ['.txt'],
  5: ['.jpg', '.jpeg', '.png'],
  6: ['.mov', '.mp4', '.avi', '.mpeg-4', '.3gp', '.flv'],
  7: ['.wma', '.wav', '.mp3', '.aiff', '.cd'],
  8: ['.rar', '.zip'],
}

/** What may be uploaded in a field. */
export const extensionsOf = ({ fileType }: FieldDefinition) =>
  (fileType ?? []).flatMap((kind) => extensions[String(kind)] ?? [])
