/** To two decimals, as money, points and hours are given. */
export const cents = (value: number) => Math.round(value * 100) / 100
