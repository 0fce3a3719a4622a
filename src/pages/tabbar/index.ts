import type { Component } from 'vue'

/** The home tab comes first: no start waits for the others. */
export default {
  ...import.meta.glob<Component>('./first/index.vue', { eager: true, import: 'default' }),
  ...import.meta.glob<Component>(['./*/index.vue', '!./first/index.vue'], { import: 'default' }),
}
