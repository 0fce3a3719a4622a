/**
 * What is still on its way to the back end and goes on when its page is left, photos say. Whoever signs out is asked,
 * since it would be lost.
 */
export const unsent = new Set<unknown>()
