export interface Participant {
  id: string
  trueName: string
  headImg: string
  /** The role on the record, as it is shown. */
  roleStr?: string
}

/** Returns where the text mentions a name, or -1. If several names fit after an @, the longest one is meant. */
function placeOf(name: string, text: string, names: string[]) {
  const longestFirst = [...names].sort((one, other) => other.length - one.length)
  for (let at = text.indexOf('@'); at >= 0; at = text.indexOf('@', at + 1))
    if (longestFirst.find((one) => text.startsWith(one, at + 1)) === name) return at
  return -1
}

/** Changes a text so that it mentions the chosen ones of `people`, and no others of them. */
export function withMentions(text: string, people: Pick<Participant, 'id' | 'trueName'>[], chosen: string[]) {
  const names = [...new Set(people.map((one) => one.trueName))]
  const wanted = new Set(people.filter((one) => chosen.includes(one.id)).map((one) => one.trueName))
  return names.reduce((written, name) => {
    const at = placeOf(name, written, names)
    if (wanted.has(name) && at < 0) return `${written.replace(/@$/, '')} @${name} `
    if (wanted.has(name) || at < 0) return written
    return (written.slice(0, at) + written.slice(at + 1 + name.length)).trim()
  }, text)
}
