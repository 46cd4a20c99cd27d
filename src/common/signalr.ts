// The live connection to the service: it tells of changed records and new comments while the app is in the foreground.
// It speaks the SignalR JSON protocol, version 1: messages end with a record separator.
import { watch } from 'vue'
import { emit } from '@/platform/events'
import { openSocket, type Socket } from '@/platform/socket'
import { renewalOver } from '@/service/signIn'
import { readValues } from '@/service/values'
import { store } from '@/store'
import { receiveBusinessUpdate } from './businessUpdate'

declare module '@/platform/events' {
  interface AppEvents {
    comment_refresh: { businessId: string; type: string }
    /** The live connection has been established, for the first time or again. */
    connected: undefined
    /** The live connection has been lost and established again. Changes in between aren't reported. */
    reconnected: undefined
  }
}

const END = '\x1e'
let socket: Socket | undefined
let loggedIn = false
let lost = false
let paused = true
let buffer = ''
let attempts = 0
let invocationId = 0
let reconnectTimer: ReturnType<typeof setTimeout> | undefined

const userId = () => store.userInfo?.userId
const send = (message: object) => socket?.send(JSON.stringify(message) + END)

function connect() {
  clearTimeout(reconnectTimer)
  if (paused || socket || !store.token || !userId()) return
  const url = `${store.baseUrlIM.replace(/^http/, 'ws').replace(/\/$/, '')}/chat`
  loggedIn = false
  buffer = ''
  const open = () => {
    attempts = 0
    send({ protocol: 'json', version: 1 })
  }
  const close = () => {
    socket = undefined
    lost = true
    if (store.token) reconnectTimer = setTimeout(connect, Math.min(1000 * 2 ** attempts++, 30000))
  }
  try {
    socket = openSocket(url, { open, message: read, close })
  } catch (error) {
    console.debug('signalr', error) // an address that can't be opened must not keep the app from starting
    close()
  }
}

function disconnect() {
  clearTimeout(reconnectTimer)
  socket?.close()
  socket = undefined
  lost = false
}

function read(text: string) {
  const messages = (buffer + text).split(END)
  buffer = messages.pop() ?? ''
  for (const message of messages) {
    const read = parse(message)
    if (read && !read.error) handle(read)
  }
}

const parse = (value: unknown) => {
  if (typeof value !== 'string') return value as Record<string, unknown> | undefined
  try {
    return JSON.parse(value) as Record<string, unknown>
  } catch {
    return
  }
}

async function logIn() {
  const greeted = socket
  await renewalOver()
  if (socket !== greeted || !store.token) return
  // Web views can't send the token in a header, and logs would keep it in an address.
  send({
    type: 1,
    invocationId: String(++invocationId),
    target: 'login',
    arguments: [{ userId: userId(), token: store.token }],
  })
}

function handle({ type, target, arguments: given }: Record<string, unknown>) {
  if (!loggedIn && (type === undefined || type === 3)) {
    loggedIn = true
    logIn()
  } else if (type === 3) {
    emit('connected')
    if (lost) emit('reconnected')
    lost = false
  }
  if (type !== 1) return
  const argument = parse((given as unknown[] | undefined)?.[0])
  if (!argument) return
  readValues(argument)
  const name = String(target).toLowerCase()
  if (name === 'updatebusinessdata') receiveBusinessUpdate(argument, 'signalr')
  if (name === 'sendtasknotice') {
    const businessId = argument.businessId || argument.BusinessId
    if (businessId)
      emit('comment_refresh', { businessId: String(businessId), type: String(argument.type || argument.Type || '') })
  }
}

export const signalr = {
  resume: () => {
    paused = false
    connect()
  },
  pause: () => {
    paused = true
    disconnect()
  },
}

/** Connects as soon as somebody has signed in. Each user gets a connection of his own. */
export const followSignIn = () =>
  watch([userId, () => !!store.token], () => {
    disconnect()
    connect()
  })
