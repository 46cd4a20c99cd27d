// A stand-in for the hosted service: it speaks its protocol and keeps everything in memory.
import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Duplex } from 'node:stream'
import { type WebSocket, WebSocketServer } from 'ws'
import { placeOf } from './accounts'
import { refuse } from './answer'
import { answerTo } from './areas'
import { nobody } from './company'
import { readForm } from './form'
import { tick } from './shares'
import { forgetUnused, getHost, type Host, liveHosts } from './world'

/** What may be asked before signing in. */
const OPEN = /^\/(comm\/comm|comm\/statistics|comm\/easypay|user\/account)\//
/**
 * The lookahead leaves the slash in place: /api/task/x becomes /task/x, while /apis/x doesn't
 * match and is not ours.
 */
const OWN = /^\/(api|console|res)(?=\/)/
/** Files alone are read with a token in their address: anybody can write an address, and have others open it. */
const FILE = /^\/comm\/res\/(show|download)$|\/(picture|poster|importTemplate)$|\.png$/i

/**
 * The address goes before the cookie, and the shared world comes last. As || is used, an empty
 * world= in the address falls through to the cookie. Socket upgrades pass no address, so for them
 * the cookie decides.
 */
const hostOf = (request: IncomingMessage, url?: URL): Host =>
  getHost(url?.searchParams.get('world') || /(?:^|; )world=([^;]+)/.exec(request.headers.cookie ?? '')?.[1] || 'common')

/**
 * The parts are joined before anything is decoded, because a character of several bytes may be
 * split between two of them.
 */
const readBody = async (request: IncomingMessage) => {
  const parts: Buffer[] = []
  for await (const part of request) parts.push(part as Buffer)
  return Buffer.concat(parts)
}

/**
 * Values from the address come first and those of the body overwrite them where names are equal.
 * An empty JSON body counts as an empty object. For multipart, data holds the values of the
 * address alone, and from the form just its files are taken.
 */
async function readData(request: IncomingMessage, query: URLSearchParams) {
  const body = await readBody(request)
  const type = request.headers['content-type'] ?? ''
  const asked = Object.fromEntries(query)
  if (type.includes('json')) return { data: { ...asked, ...JSON.parse(body.toString() || '{}') }, files: [] }
  if (!type.includes('multipart')) return { data: { ...asked, ...readForm(body.toString()) }, files: [] }
  // Response lends its multipart parser. It needs the original content type, which carries the
  // boundary between the parts.
  const form = await new Response(new Uint8Array(body), { headers: { 'content-type': type } }).formData()
  const values = [...form.values()]
  return { data: asked, files: values.filter((value) => typeof value !== 'string') as File[] }
}

// Kept outside the module: a changed one takes over from its former self.
const clock = globalThis as { demoClock?: ReturnType<typeof setInterval> }
// Without this, each reload of the module would leave one more clock running. The first time there
// is nothing to clear, which clearInterval accepts.
clearInterval(clock.demoClock)
clock.demoClock = setInterval(() => {
  forgetUnused()
  liveHosts().forEach(tick)
}, 5000)
// The clock alone must not keep the process alive.
clock.demoClock.unref()

async function answer(request: IncomingMessage, url: URL): Promise<unknown> {
  const path = url.pathname.replace(OWN, '')
  const host = hostOf(request, url)
  // What is due happens before the answer is made, so the answer doesn't wait for the next beat of
  // the clock; tick itself limits how often.
  tick(host)
  const inAddress = FILE.test(path) ? url.searchParams.get('token') : null
  const token = String(request.headers.token ?? inAddress ?? '')
  const place = placeOf(host, token)
  // Whoever isn't signed in is turned away before the body is read. The open paths go on with
  // nobody as the user, in the first world of the host.
  if (!place && !OPEN.test(path.toLowerCase())) return refuse('登录已失效，请重新登录', 10)
  const { data, files } = await readData(request, url.searchParams)
  const { world, me } = place ?? { world: host.worlds[0]!, me: nobody }
  // Null or undefined from answerTo means that no area knows the path; an area with nothing to say
  // must therefore return some other value.
  return (
    (await answerTo(path, data, { world, me, token, files, origin: `http://${request.headers.host}` })) ??
    refuse(`演示服务还没有 ${path}`, 199)
  )
}

export async function handle(request: IncomingMessage, response: ServerResponse, next: () => void) {
  const url = new URL(request.url ?? '/', 'http://demo')
  if (!OWN.test(url.pathname)) {
    if (request.headers.accept?.includes('text/html')) chooseWorld(request, response, url)
    return next()
  }
  const result = await answer(request, url)
  // Areas answer files with a Response, whose status, headers and body are passed on part by part.
  // Everything else becomes JSON.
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
  // Only letters, digits, underscores and hyphens are kept, since a semicolon would end the
  // cookie's value early: a;b becomes ab. If nothing is left, the address counts as naming no
  // world.
  const asked = url.searchParams.get('world')?.replace(/[^\w-]/g, '')
  if (!asked && request.headers.cookie?.includes('world=')) return
  response.setHeader('set-cookie', `world=${asked || crypto.randomUUID()}; Path=/; SameSite=Lax`)
}

const sockets = new WebSocketServer({ noServer: true })
/**
 * It closes each message in both directions, as one frame may hold several of them.
 */
const END = '\x1e'

export function upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
  const host = hostOf(request)
  sockets.handleUpgrade(request, socket, head, (client: WebSocket) => {
    const send = (message: object) => client.send(JSON.stringify(message) + END)
    // A message that names a protocol is greeted with an empty object. Beyond that only login
    // matters: it makes the connection a listener of its host until it closes, and the reply
    // repeats the invocationId so that the client can match it to its call.
    function hear(text: string) {
      const message = JSON.parse(text)
      if (message.protocol) send({})
      if (message.target !== 'login') return
      const [{ userId, token }] = message.arguments
      if (host.tokens.get(token)?.userId !== userId) return client.close()
      const listener = { userId, send }
      host.listeners.add(listener)
      client.on('close', () => host.listeners.delete(listener))
      send({ type: 3, invocationId: message.invocationId })
    }
    // Whatever can't be read costs its sender the connection, and nobody else anything.
    client.on('error', () => client.terminate())
    client.on('message', (raw) => {
      try {
        // The text after the last end mark is empty and is filtered out, as JSON.parse would throw
        // on it and so close the connection.
        for (const text of String(raw).split(END).filter(Boolean)) hear(text)
      } catch {
        client.close()
      }
    })
  })
}
