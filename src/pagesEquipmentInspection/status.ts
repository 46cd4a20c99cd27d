const CALM = [1, 3, 5, 6, 8, 9]
/** Of an inspection's state: red where something stands in its way. */
export const colourOf = (status: number) => (CALM.includes(status) ? '#4892e1' : '#ff5555')
