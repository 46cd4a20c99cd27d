// Invitations: a link, also as a QR code, to a page where anybody applies to join.
import { addAccount, apply, companiesOf } from '../accounts'
import { area, type Call, ok, refuse, stop } from '../answer'
import { plain } from '../changes'
import { forAdministrators } from '../organisation/members'
import { linkTo, quoted, webPage } from '../outside'
import { atWork, departmentOf } from '../people'
import { qrCode } from '../qrCode'

/**
 * The link brings company, department and by in its query, while name and phone arrive only once
 * the form is sent. All are optional, since anybody can open the page with any query.
 */
type Sent = Partial<Record<'company' | 'department' | 'by' | 'name' | 'phone', string>>

/**
 * The form names no action, so the browser posts it back to the page's own address and the query
 * with company and department comes along again. What was typed is put back through quoted, so a
 * refused form need not be filled in anew.
 */
const form = ({ name = '', phone = '' }: Sent, fault = '') => `<p>${fault || '填写姓名和手机号，即可申请加入。'}</p>
<form method="post"><p><input name="name" aria-label="姓名" placeholder="姓名" maxlength="20" value="${quoted(name)}"></p>
<p><input name="phone" type="tel" aria-label="手机号" placeholder="手机号" value="${quoted(phone)}"></p>
<button>申请加入</button></form>`

/**
 * Opening the link and sending the form both end here, and the fields that came decide which step
 * is answered.
 */
function join(sent: Sent, { world: { host } }: Call) {
  const world = host.worlds.find(({ company }) => company.id === sent.company)
  const department = world && departmentOf(world, sent.department)
  // A company where nobody is at work any more counts as a dead invitation, just like an unknown
  // company or department.
  if (!department || !atWork(world).length) return webPage('邀请已失效', '<p>请联系邀请您的同事重新发送。</p>', 404)
  const { name = '', phone = '' } = sent
  // A department below another is shown with the company before it, as in 甲公司-研发部, and one without
  // a parent by its own name alone.
  const title = `${sent.by ?? ''}邀请您加入${department.parentId ? `${world.company.name}-` : ''}${department.name}`
  // A missing name means the link was just opened, so no fault is shown, whereas an empty one was
  // sent and is refused below.
  if (sent.name === undefined) return webPage(title, form(sent))
  if (!name.trim()) return webPage(title, form(sent, '姓名不能为空'))
  if (!/^1\d{10}$/.test(phone)) return webPage(title, form(sent, '手机号码格式不正确'))
  const known = host.accounts.find((one) => one.phone === phone)
  if (known && companiesOf(host, known.id).includes(world))
    return webPage(title, '<p>您已在该团队中，直接登录即可。</p>')
  // Somebody with an account from another company keeps it, and the name typed now goes only into
  // this application.
  const account = known ?? addAccount(host, phone, { name })
  apply(world, account, name.trim(), department.id)
  return webPage('申请已提交', `<p>${plain(name)}，管理员通过后，用手机号 ${phone} 登录 App 即可进入团队。</p>`)
}

export default area({
  '/comm/comm/join': join,
  '/comm/comm/qrCode': ({ text = '' }: { text?: string }) => qrCode(text).then(({ image }) => new Response(image)),
  ...forAdministrators({
    '/user/emailInvite/appLink': ({ depId }: { depId: string }, call) => {
      const { id } = departmentOf(call.world, depId) ?? stop('该部门不存在或已被删除')
      const given = { company: call.world.company.id, department: String(id), by: call.me.name }
      const para = linkTo(call, '/comm/comm/join', given)
      const url = `${call.origin}/res/comm/comm/qrCode?text=${encodeURIComponent(para)}&size=300`
      return ok(null, '', { para, url })
    },
    '/user/emailInvite/add': ({ email }: { email: string }) => {
      // The addresses come as JSON text of objects with a text field, and the first that does not
      // fit is named in the refusal.
      const wrong = (JSON.parse(email) as { text: string }[]).find(({ text }) => !/^\S+@\S+\.\S+$/.test(text.trim()))
      return wrong ? refuse(`邮箱${wrong.text}格式不正确`) : ok(null, '邀请邮件已发送')
    },
  }),
})
