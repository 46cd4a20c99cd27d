import { imgFormat } from '@/common/mapp/pictures'
import { settings } from '@/service/settings'

/** One of the service's own pictures for rankings. */
export const picture = (name: string) => imgFormat(`${settings.resourceUrl}/static/img/${name}.png`)
