import { onUnmounted } from 'vue'

/** The app's events and their values. A feature adds its own by extending this interface beside its pages. */
export interface AppEvents {}

type Name = keyof AppEvents
const listeners = new Map<Name, Set<(value: never) => void>>()

type Carried<N extends Name> = undefined extends AppEvents[N] ? [AppEvents[N]?] : [AppEvents[N]]

/** Calls all listeners of an event, in the order in which they were added. */
export function emit<N extends Name>(name: N, ...[value]: Carried<N>) {
  for (const listener of [...(listeners.get(name) ?? [])]) listener(value as never)
}
/** Like `emit`, but resolves when all listeners have ended, such as when the pages have loaded again. */
export const emitAndWait = <N extends Name>(name: N, ...[value]: Carried<N>) =>
  Promise.all([...(listeners.get(name) ?? [])].map((listener) => listener(value as never)))

/** Adds a listener, and returns a function that removes it. */
export function listen<N extends Name>(name: N, listener: (value: AppEvents[N]) => void) {
  const all = listeners.get(name) ?? new Set()
  listeners.set(name, all.add(listener))
  return () => {
    all.delete(listener)
  }
}

/** Adds a listener, which is removed when the component is unmounted. */
export function useEvent<N extends Name>(name: N, listener: (value: AppEvents[N]) => void) {
  onUnmounted(listen(name, listener))
}
