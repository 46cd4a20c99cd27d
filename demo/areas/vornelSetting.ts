// What the forms of the gas utility's fitters need: rights, choices, offices, prices, addresses, signatures.
import type { InstallationType } from '../../src/api/vornelDigital'
import { area, ok, refuse } from '../answer'
import { storeFile } from '../files'
import { backpackOf } from '../gas/backpack'
import { DICTIONARIES } from '../gas/dictionaries'
import { mayAdd, officeOf, officesOf } from '../gas/fitters'
import { KINDS } from '../gas/kinds'
import { orders } from '../gas/orders'
import { drawScene } from '../gas/picture'
import { priceList } from '../gas/prices'

/**
 * Serves the lookups behind the fitters' forms from the world's orders, the offices of the
 * signed-in fitter and fixed tables. Prices hang on an office, which is worked out first, and on
 * the fitter's own backpack. A signature is the one thing stored here: it arrives as a data
 * address with this prefix, becomes a file owned by the fitter, and goes back as an address to
 * show.
 */
const DRAWN = 'data:image/png;base64,'
interface PricesAsked {
  installationType: string
  orderId?: string
  officeId?: string
}

export default area({
  '/plugin/vornelDigital/config': (_, { me }) => {
    // Kinds that name no right add nothing to the list. A fitter gets either all these rights or
    // none.
    const rights = Object.values(KINDS).flatMap(({ mayAdd: right }) => right ?? [])
    return ok({ permissionList: mayAdd(me) ? rights.map((name) => ({ name })) : [] })
  },
  '/plugin/vornelDigital/dictionary': ({ type }: { type: string }) =>
    ok((DICTIONARIES[type] ?? []).map((text, at) => ({ text, value: at + 1 }))),
  '/plugin/vornelDigital/myOfficeList': (_, { me }) => ok(officesOf(me).map(({ id, name }) => ({ id, name }))),
  '/plugin/vornelDigital/serviceList': ({ installationType, orderId, officeId }: PricesAsked, { world, me }) => {
    const order = orders(world).find(({ id }) => id === orderId)
    // The order's office comes first, then the office asked for, then the fitter's first one. An
    // unknown office id therefore falls through to his own.
    const office = order?.officeId ?? officeOf(officeId)?.id ?? officesOf(me)[0]?.id
    if (!office) return refuse('您不属于任何办事处')
    return ok(priceList(Number(installationType) as InstallationType, office, backpackOf(world, me.id)))
  },
  '/plugin/vornelDigital/addressAutocomplete': ({ address = '' }: { address?: string }, { world }) => {
    const known = orders(world).map(({ fields }) => String(fields.detailedAddress ?? ''))
    // The set drops repeated addresses. What is already typed in full is left out, which also
    // removes orders without an address while nothing is typed.
    const found = [...new Set(known)].filter((one) => one.includes(address.trim()) && one !== address.trim())
    return ok(found.slice(0, 8).map((name) => ({ name })))
  },
  '/plugin/vornelDigital/signVerify': ({ sign = '' }: { sign?: string }, { world, me }) => {
    if (!sign.startsWith(DRAWN)) return refuse('签名图片无效，请重新签名')
    // Only what follows the prefix is base64, so the prefix is cut off before decoding.
    const bytes = new Uint8Array(Buffer.from(sign.slice(DRAWN.length), 'base64'))
    const { id } = storeFile(world, {
      id: crypto.randomUUID(),
      name: '签名.png',
      type: 'image/png',
      bytes,
      ownerId: me.id,
    })
    return ok(`/api/comm/res/show?id=${id}`)
  },
  '/plugin/vornelDigital/picture': drawScene,
})
