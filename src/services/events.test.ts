/*
 * Checks that an emitted value reaches the listeners still registered, and that `$off` takes out
 * just the one it is given.
 */
import { expect, test, vi } from 'vitest'
import { EventBus } from './events'

test('those who listen hear of a change until they stop', () => {
  const [list, closed] = [vi.fn(), vi.fn()]
  EventBus.$on('global-event', list)
  EventBus.$on('global-event', closed)
  EventBus.$off('global-event', closed)
  EventBus.$emit('global-event', 42)
  expect(list).toHaveBeenCalledExactlyOnceWith(42)
  expect(closed).not.toHaveBeenCalled()
})
