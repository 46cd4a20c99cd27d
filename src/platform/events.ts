import { onUnmounted } from 'vue'

/** The app's events and what each carries. A feature adds its own by extending this interface beside its pages. */
export interface AppEvents {}

type Name = keyof AppEvents
const listeners = new Map<Name, Set<(value: never) => void>>()

type Carried<N extends Name> = undefined extends AppEvents[N] ? [AppEvents[N]?] : [AppEvents[N]]

/** Calls every listener at once, in the order in which they came. */
export function emit<N extends Name>(name: N, ...[value]: Carried<N>) {
  for (const listener of [...(listeners.get(name) ?? [])]) listener(value as never)
}
/** The same, and promises the end of what they begin, such as to load what is new. */
export const emitAndWait = <N extends Name>(name: N, ...[value]: Carried<N>) =>
  Promise.all([...(listeners.get(name) ?? [])].map((listener) => listener(value as never)))

/** Listens until the function that it returns is called. */
export function listen<N extends Name>(name: N, listener: (value: AppEvents[N]) => void) {
  const all = listeners.get(name) ?? new Set()
  listeners.set(name, all.add(listener))
  return () => {
    all.delete(listener)
  }
}

/** Listens as long as the component lives. */
export function useEvent<N extends Name>(name: N, listener: (value: AppEvents[N]) => void) {
  onUnmounted(listen(name, listener))
}
