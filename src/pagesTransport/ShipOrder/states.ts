/** Who loads a ship: a factory, or the company's own cars. */
export const FACTORY = 1
export const OWN = 2

/** The states that the user may give a ship's order. A factory loads before that. */
const STATES = ['装船报港', '装船完成', '卸船报港', '卸船完成'].map((label, at) => ({ label, value: at + 1 }))
export const DISCHARGING = 3
export const statesOf = (type?: number) => (type === OWN ? STATES : STATES.slice(1))
