/** What a player of live streams reports, by its codes. */
export const reports = {
  connected: 2001,
  receiving: 2002,
  decoding: 2008,
  sized: 2009,
  playing: 2003,
  waiting: 2007,
  broken: -2301,
}

/** Reports that come while a stream is being opened, and how far it is then, in per cent. */
const steps: Record<number, number | undefined> = { 2001: 20, 2002: 40, 2008: 60, 2009: 80 }
const playing = [2003, 2032]
const broken = [2103, 3001, 3002, 3003, 3005, -2301]

/** What a report means: the picture is there, it is lost, or it is on its way, so many per cent. */
export function readReport(code: number): { state: 'playing' | 'broken' | 'loading'; progress: number } {
  if (playing.includes(code)) return { state: 'playing', progress: 100 }
  if (broken.includes(code)) return { state: 'broken', progress: 100 }
  const step = steps[code]
  return { state: 'loading', progress: step ? step + Math.ceil(Math.random() * 10) : 0 }
}
