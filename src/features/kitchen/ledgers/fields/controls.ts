import type { Component } from 'vue'
import AutomaticControl from './AutomaticControl.vue'
import ButtonsControl from './ButtonsControl.vue'
import CounterControl from './CounterControl.vue'
import DateControl from './DateControl.vue'
import type { FieldKind } from './definition'
import FilesControl from './FilesControl.vue'
import LongTextControl from './LongTextControl.vue'
import NumberControl from './NumberControl.vue'
import PhotosControl from './PhotosControl.vue'
import SelectControl from './SelectControl.vue'
import SignatureControl from './SignatureControl.vue'
import TextControl from './TextControl.vue'

/**
 * What a field is filled in with. Each control has the field's `definition`, its value as `v-model`, and `readonly`;
 * `LedgerField` draws the caption, the remark and the message around it.
 */
export const controls: Record<Exclude<FieldKind, 'title' | 'divider'>, Component> = {
  text: TextControl,
  longText: LongTextControl,
  number: NumberControl,
  counter: CounterControl,
  date: DateControl,
  dateRange: DateControl,
  buttons: ButtonsControl,
  checkButtons: ButtonsControl,
  select: SelectControl,
  multiSelect: SelectControl,
  files: FilesControl,
  photos: PhotosControl,
  signature: SignatureControl,
  creator: AutomaticControl,
  createTime: AutomaticControl,
  canteen: AutomaticControl,
  serialNumber: AutomaticControl,
}
