// A small stand-in for the hosted service: it speaks its protocol and keeps everything in memory.
import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Duplex } from 'node:stream'
import { type WebSocket, WebSocketServer } from 'ws'
import { type Area, refuse } from './answer'
import { nobody } from './company'
import { readForm } from './form'
import { getWorld, type World } from './world'

const areas = import.meta.glob<Area>('./areas/*.ts', { eager: true, import: 'default' })
const handlers = new Map(
  Object.values(areas).flatMap((area) => Object.entries(area).map(([path, handler]) => [path.toLowerCase(), handler])),
)
/** What may be asked before signing in. */
const OPEN = /^\/(comm\/comm|comm\/statistics|comm\/easypay|user\/account)\//
const OWN = /^\/(api|console|res)(?=\/)/

const worldOf = (request: IncomingMessage): World =>
  getWorld(/(?:^|; )world=([^;]+)/.exec(request.headers.cookie ?? '')?.[1] ?? 'common')

const readBody = async (request: IncomingMessage) => {
  const parts: Buffer[] = []
  for await (const part of request) parts.push(part as Buffer)
  return Buffer.concat(parts)
}

async function readData(request: IncomingMessage, query: URLSearchParams) {
  const body = await readBody(request)
  const type = request.headers['content-type'] ?? ''
  const asked = Object.fromEntries(query)
  if (type.includes('json')) return { data: { ...asked, ...JSON.parse(body.toString() || '{}') }, files: [] }
  if (!type.includes('multipart')) return { data: { ...asked, ...readForm(body.toString()) }, files: [] }
  const form = await new Response(new Uint8Array(body), { headers: { 'content-type': type } }).formData()
  const values = [...form.values()]
  return { data: asked, files: values.filter((value) => typeof value !== 'string') as File[] }
}

async function answer(request: IncomingMessage, url: URL): Promise<unknown> {
  const path = url.pathname.replace(OWN, '')
  const handler = handlers.get(path.toLowerCase())
  if (!handler) return refuse(`演示服务还没有 ${path}`, 199)
  const world = worldOf(request)
  const token = String(request.headers.token ?? url.searchParams.get('token') ?? '')
  const me = world.people.find((one) => one.id === world.tokens.get(token))
  if (!me && !OPEN.test(path.toLowerCase())) return refuse('登录已失效，请重新登录', 10)
  const { data, files } = await readData(request, url.searchParams)
  return handler(data as never, { world, me: me ?? nobody, token, files })
}

export async function handle(request: IncomingMessage, response: ServerResponse, next: () => void) {
  const url = new URL(request.url ?? '/', 'http://demo')
  if (!OWN.test(url.pathname)) {
    if (request.headers.accept?.includes('text/html')) chooseWorld(request, response, url)
    return next()
  }
  const result = await answer(request, url)
  if (result instanceof Response) {
    response.writeHead(result.status, Object.fromEntries(result.headers))
    if (result.body) for await (const part of result.body) response.write(part)
    return response.end()
  }
  response.setHeader('content-type', 'application/json; charset=utf-8')
  response.end(JSON.stringify(result))
}

/** A browser gets a world of its own with its first page, or joins the one that the address names. */
function chooseWorld(request: IncomingMessage, response: ServerResponse, url: URL) {
  const asked = url.searchParams.get('world')?.replace(/\W/g, '')
  if (!asked && request.headers.cookie?.includes('world=')) return
  response.setHeader('set-cookie', `world=${asked || crypto.randomUUID()}; Path=/; SameSite=Lax`)
}

const sockets = new WebSocketServer({ noServer: true })
const END = '\x1e'

export function upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
  const world = worldOf(request)
  sockets.handleUpgrade(request, socket, head, (client: WebSocket) => {
    const send = (message: object) => client.send(JSON.stringify(message) + END)
    client.on('message', (raw) => {
      for (const text of String(raw).split(END).filter(Boolean)) {
        const message = JSON.parse(text)
        if (message.protocol) send({})
        if (message.target !== 'login') continue
        const [{ userId, token }] = message.arguments
        if (world.tokens.get(token) !== userId) return client.close()
        const listener = { userId, send }
        world.listeners.add(listener)
        client.on('close', () => world.listeners.delete(listener))
        send({ type: 3, invocationId: message.invocationId })
      }
    })
  })
}
