/**
 * What is still being sent after its page was left, photos say. A user who signs out is asked first, since it would be
 * lost.
 */
export const unsent = new Set<unknown>()
