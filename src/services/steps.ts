/**
 * What became of the user's steps, counted. A page learns from it whether something was changed while its own reading
 * was on its way, and whether what it shows may no longer hold.
 */
export const steps = {
  running: 0,
  agreed: 0,
  refused: 0,
  /** Nobody knows whether the back end has done what these asked for. */
  lost: 0,
}

/** Tells later whether a step may have changed something since: what was asked for before may come as it was before. */
export function changesFromNow() {
  const { agreed, lost } = steps
  return () => agreed !== steps.agreed || lost !== steps.lost
}
