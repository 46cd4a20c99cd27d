// Finds the areas by their files. Nobody edits a list to add one.
import { type Area, area, type Call, type Handler, Refusal } from './answer'
import { gather } from './shares'

type Found = [file: string, area: Area][]

/** Every path under its handler. No two areas may answer the same one. */
export function handlersOf(areas: Found) {
  const owners = new Map<string, string>()
  const handlers = new Map<string, Handler>()
  for (const [file, { handlers: own }] of areas)
    for (const [path, handler] of Object.entries(own)) {
      const key = path.toLowerCase()
      if (owners.has(key)) throw new Error(`${path} is answered by both ${owners.get(key)} and ${file}`)
      owners.set(key, file)
      handlers.set(key, handler)
    }
  return handlers
}

/** A file that somebody is in the middle of changing costs nobody else the service. */
async function load(files: Record<string, () => Promise<Area>>): Promise<Found> {
  const loaded = Object.entries(files).map(async ([file, get]): Promise<Found[0]> => {
    const found = await get().catch((error) => console.error(`The demo service goes without ${file}:`, error))
    return [file, found ?? area({})]
  })
  return Promise.all(loaded)
}

const areas = await load(import.meta.glob<Area>('./areas/*.ts', { import: 'default' }))
gather(areas.map(([, one]) => one))
const handlers = handlersOf(areas)

const refused = (error: unknown) => {
  if (error instanceof Refusal) return error.answer
  throw error
}
/** What the service answers, or nothing where no area knows the path. */
export function answerTo(path: string, data: object, call: Call): unknown {
  try {
    const answer = handlers.get(path.toLowerCase())?.(data as never, call)
    return answer instanceof Promise ? answer.catch(refused) : answer
  } catch (error) {
    return refused(error)
  }
}
