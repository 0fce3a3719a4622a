export interface Position {
  latitude: number
  longitude: number
}

/**
 * Where the phone is: as satellites say it ("wgs84"), or as maps of mainland China draw it ("gcj02"). Rejects when
 * the user refuses, location is switched off, or no position is found in time.
 */
export async function locate(system: 'wgs84' | 'gcj02'): Promise<Position> {
  const { Geolocation } = await import('@capacitor/geolocation')
  const { coords } = await Geolocation.getCurrentPosition({ enableHighAccuracy: true, timeout: 10_000 })
  const { latitude, longitude } = coords
  return system === 'gcj02' ? toGcj02({ latitude, longitude }) : { latitude, longitude }
}

const { PI, abs, cos, sin, sqrt } = Math
// The ellipsoid on which the shift is defined: its longer half axis and its squared eccentricity.
const AXIS = 6378245
const ECCENTRICITY = 0.00669342162296594

/** Shifts a position by the offset that maps of mainland China carry; positions elsewhere have none. */
export function toGcj02({ latitude, longitude }: Position): Position {
  if (longitude < 73.66 || longitude > 135.05 || latitude < 3.86 || latitude > 53.55)
    return { latitude, longitude }

  const x = longitude - 105
  const y = latitude - 35
  const wave = (strength: number, angle: number) => (strength * 2 * sin(angle * PI)) / 3
  const common = wave(20, 6 * x) + wave(20, 2 * x)
  const north =
    -100 + 2 * x + 3 * y + 0.2 * y * y + 0.1 * x * y + 0.2 * sqrt(abs(x)) + common
    + wave(20, y) + wave(40, y / 3) + wave(160, y / 12) + wave(320, y / 30) // prettier-ignore
  const east =
    300 + x + 2 * y + 0.1 * x * x + 0.1 * x * y + 0.1 * sqrt(abs(x)) + common
    + wave(20, x) + wave(40, x / 3) + wave(150, x / 12) + wave(300, x / 30) // prettier-ignore

  const radians = (latitude * PI) / 180
  const bend = 1 - ECCENTRICITY * sin(radians) ** 2
  const metresNorth = (AXIS * (1 - ECCENTRICITY)) / bend ** 1.5
  const metresEast = (AXIS / sqrt(bend)) * cos(radians)
  return {
    latitude: latitude + (north * 180) / (metresNorth * PI),
    longitude: longitude + (east * 180) / (metresEast * PI),
  }
}
