/** Between 0 and 1, and always the same for the same numbers: samples look random, and stay as they are. */
export function chance(...numbers: number[]) {
  let mixed = 0x9e3779b1
  for (const one of numbers) {
    mixed = Math.imul(mixed ^ one, 0x85ebca6b)
    mixed ^= mixed >>> 15
    mixed = Math.imul(mixed, 0xc2b2ae35)
    mixed ^= mixed >>> 13
  }
  return (mixed >>> 0) / 2 ** 32
}
export const choose = <T>(list: T[], ...numbers: number[]) => list[Math.floor(chance(...numbers) * list.length)]!
