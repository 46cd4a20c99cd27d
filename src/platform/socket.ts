/**
 * Wraps a WebSocket so that its end is reported at most once: an error and the close event share
 * one handler, and `over` mutes whatever follows, including the close event that the caller's own
 * `close` causes.
 */
export interface Socket {
  send: (text: string) => void
  close: () => void
}

/** Opens a WebSocket. After `close` none of the handlers is called again. */
export function openSocket(
  url: string,
  on: { open: () => void; message: (text: string) => void; close: () => void },
): Socket {
  const socket = new WebSocket(url)
  let over = false
  const end = () => {
    if (over) return
    over = true
    on.close()
  }
  socket.onopen = () => over || on.open()
  socket.onmessage = (event) => over || on.message(String(event.data))
  socket.onerror = end
  socket.onclose = end
  return {
    send: (text) => socket.send(text),
    close: () => {
      over = true
      socket.close()
    },
  }
}
