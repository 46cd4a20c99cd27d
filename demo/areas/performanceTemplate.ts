// The templates that reviews are started from.
import { area, type Call, find, ok, type PageAsked, page, remove, stop } from '../answer'
import { need } from '../people'
import { MANAGE } from '../performance/pass'
import { involved, reviews } from '../performance/reviews'
import { readTemplate, type SentTemplate } from '../performance/saveTemplate'
import { templates } from '../performance/templates'
import { STATUSES, templateDetail, templateRow, withLibrary } from '../performance/templateViews'

type Named = { id: string }
type Asked = PageAsked & { status?: string; keyword?: string }
/**
 * Looks up a template to be managed. The right is checked first, so the paths below that go
 * through kept need no check of their own.
 */
const kept = ({ id }: Named, call: Call) => {
  need(call, MANAGE)
  return find(templates(call.world), id, '绩效表不存在或已被删除')
}

/** One of those that are kept, or that of a review, for all who have a part in it. */
function shown({ id }: Named, call: Call) {
  const { world, me } = call
  // Reviews are searched first, and only an id that belongs to no review goes on to kept, where
  // the right to manage is needed.
  const review = reviews(world).find(({ template }) => template.id === id)
  if (!review) return withLibrary(world, kept({ id }, call))
  // For a review's template, having a part in that review is what counts, and the right to manage
  // does not replace it.
  return involved(review).includes(me.id) ? review.template : stop('您没有查看该绩效表的权限')
}

export default area({
  '/performance/template/list': ({ status, keyword = '', ...asked }: Asked, call) => {
    need(call, MANAGE)
    const fits = templates(call.world).filter(
      (one) => (!status || String(one.status) === status) && one.title.includes(keyword.trim()),
    )
    return page(fits, asked, (one) => templateRow(call.world, one))
  },
  '/performance/template/detail': (sent: Named, call) => ok(templateDetail(call.world, shown(sent, call))),
  '/performance/template/save': (sent: SentTemplate, call) => {
    need(call, MANAGE)
    // The old template is looked up before the sent one is read, so a wrong id ends the call
    // early. Without an id, known stays falsy and a new template is put at the front.
    const known = sent.id && kept(sent, call)
    const saved = readTemplate(call.world, sent)
    if (known) Object.assign(known, saved)
    else templates(call.world).unshift({ ...saved, id: crypto.randomUUID() })
    return ok(null, '保存成功，启用后即可发起考核')
  },
  '/performance/template/copy': (sent: Named, call) => {
    const template = kept(sent, call)
    // These four fields are spread last, so they win over those of the original. The deep clone
    // keeps later edits of the copy from reaching the original's nested parts. A copy starts with
    // status 0, even if the original has 1.
    const copy = { id: crypto.randomUUID(), title: `${template.title}-副本`, status: 0 as const, updatedAt: Date.now() }
    templates(call.world).unshift({ ...structuredClone(template), ...copy })
    return ok(null, '复制成功')
  },
  '/performance/template/setStatus': ({ status, ...sent }: Named & { status: string }, call) => {
    // Anything but '1' counts as 0, and the same number picks the word for the answer.
    const now = status === '1' ? 1 : 0
    Object.assign(kept(sent, call), { status: now, updatedAt: Date.now() })
    return ok(null, `已${STATUSES[now]}`)
  },
  '/performance/template/delete': (sent: Named, call) => {
    remove(templates(call.world), kept(sent, call))
    return ok(null, '删除成功')
  },
})
