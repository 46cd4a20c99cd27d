/**
 * Shortens amounts beyond 10000 either way: 12345 reads 1.23万, 10000 stays a number.
 */
export const inTenThousands = (points: number) =>
  Math.abs(points) > 10000 ? `${(points / 10000).toFixed(2)}万` : points
