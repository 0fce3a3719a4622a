import type { Component } from 'vue'
import AutomaticControl from './AutomaticControl.vue'
import CounterControl from './CounterControl.vue'
import type { FieldKind } from './definition'
import LongTextControl from './LongTextControl.vue'
import NumberControl from './NumberControl.vue'
import TextControl from './TextControl.vue'
import UnfinishedControl from './UnfinishedControl.vue'

/**
 * What a field is filled in with. Each control has the field's `definition`, its value as `v-model`, and `readonly`;
 * `LedgerField` draws the caption, the remark and the message around it.
 */
export const controls: Record<Exclude<FieldKind, 'title' | 'divider'>, Component> = {
  text: TextControl,
  longText: LongTextControl,
  number: NumberControl,
  counter: CounterControl,
  date: UnfinishedControl,
  dateRange: UnfinishedControl,
  buttons: UnfinishedControl,
  checkButtons: UnfinishedControl,
  select: UnfinishedControl,
  multiSelect: UnfinishedControl,
  files: UnfinishedControl,
  photos: UnfinishedControl,
  signature: UnfinishedControl,
  creator: AutomaticControl,
  createTime: AutomaticControl,
  canteen: AutomaticControl,
  serialNumber: AutomaticControl,
}
