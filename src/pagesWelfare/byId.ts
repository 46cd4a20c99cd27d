import type { Envelope } from '@/service/request'

/** Loads the page's record; a page that was opened without its id says so. */
export const byId =
  <T>(id: string | undefined, load: (data: { id: string }) => Promise<Envelope<T>>) =>
  async () =>
    id ? load({ id }) : ({ statusCode: 101, msg: '参数错误！' } as Envelope<T>)
