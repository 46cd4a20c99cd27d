/*
 * Hooks the demo service into both of Vite's servers, for development and for preview. attach
 * listens for upgrades under /hub/ and returns a middleware for ordinary requests; both reach the
 * service through the load they are given. In development load asks Vite anew each time, so edited
 * code takes effect without a restart, while preview keeps the one module it loaded at the start.
 */
import type { IncomingMessage, Server, ServerResponse } from 'node:http'
import type { Duplex } from 'node:stream'
import { createServer, type Plugin } from 'vite'

/**
 * A type only, so nothing of the service is imported when the plugin itself is loaded.
 */
type Service = typeof import('./service')
type Next = (error?: unknown) => void

/** Serves the demo service beside the app, on the same address. */
export function demoService(): Plugin {
  const attach = (load: () => Promise<Service>, http: Server | null) => {
    http?.on('upgrade', (request: IncomingMessage, socket: Duplex, head: Buffer) => {
      // Other upgrades, such as Vite's own for hot reloading, are left to their listeners.
      if (!request.url?.startsWith('/hub/')) return
      // Set before loading starts: a socket error without a listener would be thrown and could end
      // the process.
      socket.on('error', () => socket.destroy())
      load()
        .then((service) => service.upgrade(request, socket, head))
        .catch(() => socket.destroy())
    })
    return (request: IncomingMessage, response: ServerResponse, next: Next) =>
      load()
        .then((service) => service.handle(request, response, next))
        .catch(next)
  }
  return {
    name: 'demo-service',
    async configureServer(server) {
      const load = () => server.ssrLoadModule('/demo/service.ts') as Promise<Service>
      if (server.httpServer) await load() // or the start fails
      server.middlewares.use(attach(load, server.httpServer as Server | null))
    },
    async configurePreviewServer(server) {
      // The preview server can't load TypeScript modules itself, so a second Vite server does it,
      // in middleware mode and thus without a port. With configFile false it doesn't read the
      // project's config and the plugins named there.
      const loader = await createServer({
        configFile: false,
        appType: 'custom',
        server: { middlewareMode: true, ws: false, watch: null },
        optimizeDeps: { noDiscovery: true },
      })
      const service = (await loader.ssrLoadModule('/demo/service.ts')) as Service
      server.middlewares.use(attach(async () => service, server.httpServer as Server))
    },
  }
}
