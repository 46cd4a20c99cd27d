// Small pages of the service's own, for people outside the app.

import type { Call } from './answer'
import { plain } from './changes'

const STYLE =
  'body{max-width:640px;margin:24px auto;padding:0 16px;font:15px/1.6 system-ui;color:#303133}h1{font-size:20px}'
export const quoted = (text: string) => plain(text).replaceAll('"', '&quot;')
/** What others have written runs no scripts in it. */
export const webPage = (title: string, body: string, status = 200) =>
  new Response(
    `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${plain(title)}</title><style>${STYLE}</style><h1>${plain(title)}</h1>${body}`,
    {
      status,
      headers: {
        'content-type': 'text/html; charset=utf-8',
        'content-security-policy':
          "default-src 'none'; style-src 'unsafe-inline'; img-src * data:; form-action 'self'; base-uri 'none'",
      },
    },
  )

/** The address of such a page for anybody's browser. Its path must be one that needs no sign-in: `/comm/comm/...`. */
export const linkTo = ({ origin, world }: Call, path: string, query: Record<string, string>) =>
  `${origin}/res${path}?${new URLSearchParams({ ...query, world: world.host.name })}`
