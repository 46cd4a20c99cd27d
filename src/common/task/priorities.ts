/** From the lowest to the highest; `value` is what the service stores. */
export const PRIORITIES = [
  { value: 1, name: '最低', background: 'rgb(239, 239, 239)', color: 'rgb(144, 144, 144)' },
  { value: 2, name: '较低', background: 'rgb(217, 244, 237)', color: 'rgb(0, 179, 136)' },
  { value: 3, name: '普通', background: 'rgb(224, 236, 251)', color: 'rgb(48, 127, 226)' },
  { value: 4, name: '较高', background: 'rgb(255, 233, 226)', color: 'rgb(255, 106, 57)' },
  { value: 5, name: '最高', background: 'rgb(230, 52, 34)', color: 'rgb(255, 255, 255)' },
]
