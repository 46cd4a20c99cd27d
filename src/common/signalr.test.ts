import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { listen } from '@/platform/events'
import { refreshTokenSilently } from '@/service/signIn'
import { store } from '@/store'
import { fakeService, freshApp, lateAnswer, signedIn } from '../../tests/service'
import { followSignIn, signalr } from './signalr'

const END = '\x1e'

class Socket {
  static all: Socket[] = []
  sent: string[] = []
  closed = false
  onopen = () => {}
  onclose = () => {}
  onerror = () => {}
  onmessage = (_: { data: string }) => {}
  constructor(readonly url: string) {
    Socket.all.push(this)
  }
  send(text: string) {
    this.sent.push(text)
  }
  /** A real socket tells of its end only later. */
  close() {
    this.closed = true
  }
  receive(...messages: (object | string)[]) {
    const text = messages.map((one) => (typeof one === 'string' ? one : JSON.stringify(one) + END)).join('')
    this.onmessage({ data: text })
  }
  get logins() {
    return this.sent.map((text) => JSON.parse(text.replace(END, ''))).filter((one) => one.target === 'login')
  }
}
const last = () => Socket.all.at(-1)!

let stop: () => void
beforeEach(async () => {
  await freshApp()
  vi.useFakeTimers()
  Socket.all = []
  vi.stubGlobal('WebSocket', Socket)
  stop = followSignIn()
  signalr.resume()
})
afterEach(() => {
  stop()
  signalr.pause()
  vi.useRealTimers()
})

test('it logs in once the service has answered the greeting, never with a token that is being renewed', async () => {
  const { answer, give } = lateAnswer()
  fakeService({ '/user/token/refresh': answer })
  expect(last().url).toMatch(/^ws:.*\/hub\/chat$/)
  last().onopen()
  expect(last().sent).toEqual([`{"protocol":"json","version":1}${END}`])
  last().receive({ error: 'no' })
  expect(last().logins).toEqual([])
  const renewal = refreshTokenSilently()
  last().receive({}, { type: 6 }, { type: 3 })
  await vi.advanceTimersByTimeAsync(0)
  expect(last().logins).toEqual([])
  give({ statusCode: 100, token: 'token-2' })
  await renewal
  await vi.advanceTimersByTimeAsync(0)
  expect(last().logins).toMatchObject([{ type: 1, arguments: [{ userId: 'user-1', token: 'token-2' }] }])
})

test('messages arrive whole, however the network cut them, and read as answers do', () => {
  const heard: unknown[] = []
  const stops = [
    listen('comment_refresh', (comment) => heard.push(comment)),
    listen('updateBusinessData', ({ businessId, patch }) => heard.push([businessId, patch?.score])),
  ]
  const change = (businessId: number) => {
    return { businessType: 1, businessId, eventId: `cut-${businessId}`, patch: { score: '36.00' } }
  }
  const third = JSON.stringify({ type: 1, target: 'sendtasknotice', arguments: [{ BusinessId: 7 }] })
  last().onopen()
  last().receive(
    {},
    { type: 1, target: 'UpdateBusinessData', arguments: [change(1)] },
    `not JSON${END}`,
    { type: 1, target: 'updatebusinessdata', arguments: [JSON.stringify(change(2))] },
    third.slice(0, 20),
  )
  expect(heard).toEqual([
    ['1', 36],
    ['2', 36],
  ])
  last().receive(third.slice(20) + END)
  expect(heard[2]).toEqual({ businessId: '7', type: '' })
  for (const one of stops) one()
})

test('a lost connection is tried again, later each time, until it stands', async () => {
  for (const delay of [1000, 2000, 4000]) {
    const count = Socket.all.length
    last().onerror()
    last().onclose()
    await vi.advanceTimersByTimeAsync(delay - 1)
    expect(Socket.all).toHaveLength(count)
    await vi.advanceTimersByTimeAsync(1)
    expect(Socket.all).toHaveLength(count + 1)
  }
  last().onopen()
  last().onclose()
  await vi.advanceTimersByTimeAsync(1000)
  expect(Socket.all).toHaveLength(5)
})

test('pages hear when it stands again after a loss, and only then', async () => {
  const heard = vi.fn()
  const end = listen('reconnected', heard)
  const logIn = () => {
    last().onopen()
    last().receive({}, { type: 3 })
  }
  logIn()
  signalr.pause()
  signalr.resume()
  logIn()
  expect(heard).not.toHaveBeenCalled()
  last().onclose()
  await vi.advanceTimersByTimeAsync(1000)
  logIn()
  expect(heard).toHaveBeenCalledOnce()
  end()
})

test('in the background there is no connection, and none is tried', async () => {
  last().onclose()
  signalr.pause()
  await vi.advanceTimersByTimeAsync(60000)
  expect(Socket.all).toHaveLength(1)
  signalr.resume()
  expect(Socket.all).toHaveLength(2)
})

test('the connection belongs to one user', async () => {
  const first = last()
  first.onopen()
  first.receive({})
  store.config.setToken('')
  await nextTick()
  expect([first.closed, Socket.all.length]).toEqual([true, 1])

  signedIn('token-2', 'user-2')
  await nextTick()
  const second = last()
  second.onopen()
  first.onclose() // only now does the old one tell of its end
  second.receive({})
  await vi.advanceTimersByTimeAsync(0)
  expect(second.logins).toMatchObject([{ arguments: [{ userId: 'user-2', token: 'token-2' }] }])

  store.config.setToken('renewed')
  await nextTick()
  expect([second.closed, Socket.all.length]).toEqual([false, 2])
})

test('an address that the browser refuses to open keeps nobody from starting', () => {
  signalr.pause()
  vi.stubGlobal(
    'WebSocket',
    class {
      constructor() {
        throw new DOMException('insecure', 'SecurityError')
      }
    },
  )
  expect(signalr.resume).not.toThrow()
})
