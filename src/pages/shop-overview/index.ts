/*
 * Maps the path of each index.vue in or below this folder to its component, loaded eagerly.
 */
import type { Component } from 'vue'

export default import.meta.glob<Component>('./**/index.vue', { eager: true, import: 'default' })
