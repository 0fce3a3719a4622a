/** How many of five bars a signal is worth. */
export const signalBars = (RSSI = -Infinity) =>
  1 + [-70, -60, -50, -40].filter((limit) => RSSI > limit).length
