import { guid } from '@/service/ids'
import * as checks from './mapp/checks'
import * as files from './mapp/files'
import * as format from './mapp/format'
import * as messages from './mapp/messages'
import * as navigation from './mapp/navigation'
import * as pictures from './mapp/pictures'
import { loginSuccessAfter } from './mapp/signedIn'
import * as texts from './mapp/texts'
import { noticeJump } from './noticeJump'

/** Every template can use these functions as `$app`. */
export const $app = {
  guid,
  ...checks,
  ...files,
  ...format,
  ...messages,
  ...navigation,
  ...pictures,
  ...texts,
  loginSuccessAfter,
  noticeJump,
}
