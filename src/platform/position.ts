export interface Position {
  latitude: number
  longitude: number
}

const { abs, cos, PI, sin, sqrt } = Math
const waves = (at: number, ...heights: [height: number, length: number][]) =>
  heights.reduce((sum, [height, length]) => sum + (height * sin((at * PI) / length) * 2) / 3, 0)

/** Converts satellite coordinates (WGS 84) to those of maps of China (GCJ-02), which differ a little. */
export function toChineseMap({ latitude, longitude }: Position): Position {
  if (longitude < 72.004 || longitude > 137.8347 || latitude < 0.8293 || latitude > 55.8271)
    return { latitude, longitude }
  const x = longitude - 105
  const y = latitude - 35
  const ripple = waves(x, [20, 1 / 6], [20, 1 / 2])
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * sqrt(abs(x)) +
    ripple +
    waves(y, [20, 1], [40, 3], [160, 12], [320, 30])
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * sqrt(abs(x)) +
    ripple +
    waves(x, [20, 1], [40, 3], [150, 12], [300, 30])
  const flat = 0.006693421622965943 // the squared eccentricity of the ellipsoid that these maps use
  const radius = 6378245
  const angle = (latitude * PI) / 180
  const bend = 1 - flat * sin(angle) ** 2
  return {
    latitude: latitude + (north * 180 * bend * sqrt(bend)) / (radius * (1 - flat) * PI),
    longitude: longitude + (east * 180 * sqrt(bend)) / (radius * cos(angle) * PI),
  }
}

/** Resolves to the phone's place on a Chinese map, or to undefined if the phone doesn't know it or mustn't tell. */
export const getPosition = () =>
  new Promise<Position | undefined>((done) => {
    if (!navigator.geolocation) return done(undefined)
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => done(toChineseMap(coords)),
      () => done(undefined),
      { timeout: 10000, enableHighAccuracy: true },
    )
  })
