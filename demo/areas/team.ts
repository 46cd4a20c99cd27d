// The companies that people belong to, and how a newcomer gets to one.
import {
  addAccount,
  admittedTo,
  applied,
  apply,
  askToLetIn,
  companiesOf,
  decideDue,
  enter,
  moveTo,
  signIn,
  withdraw,
} from '../accounts'
import { area, type Call, find, ok, refuse, stop } from '../answer'
import type { Company } from '../company'
import { atWork } from '../people'
import { foundCompany, isLobby, type World } from '../world'
import { takeCode } from './comm'

/** Those that somebody works in. */
const others = ({ host }: World) => host.worlds.filter((one) => !isLobby(one) && atWork(one).length)

/**
 * Takes the words out that many company names share, so that isLike compares what is left.
 */
const core = (name: string) => name.replace(/有限公司|公司|科技|协会/g, '')
/**
 * Two names are alike when their cores begin with the same two characters: 幸福科技有限公司 and 幸福协会 both
 * come down to 幸福. Names made up of nothing but the removed words have an empty core and are alike
 * too.
 */
const isLike = (one: string, other: string) => core(one).slice(0, 2) === core(other).slice(0, 2)
/**
 * Cuts a company down to the fields that the app may list, so that nothing else about it goes out
 * with the answer.
 */
const shown = ({ id, name, eId }: Company) => ({ id, name, eId })

const NOT_APPLIED = '没有找到您的申请'
/** The application that still waits, or the call ends with how it was decided. */
function waitingOf({ world: { host }, me }: Call) {
  const found = applied(host, me)
  const own = admittedTo(host, me)
  if (!found) return stop(own ? `申请已通过，您已加入「${own.company.name}」` : NOT_APPLIED)
  const { refusal } = found.application
  // Just undefined means that nobody has decided yet. The caller gets the application together
  // with the world that it was sent to.
  return refusal === undefined ? found : stop(`您的申请已被拒绝：${refusal}`)
}

export default area(
  {
    '/user/userManage/getTeamList': (_, { world, me }) =>
      ok(
        companiesOf(world.host, me.id)
          .map(({ company }) => shown(company))
          .sort((one, other) => Number(one.eId) - Number(other.eId)),
      ),
    '/user/userManage/switchTeam': ({ enterpriseId }: { enterpriseId: string }, call) => {
      // Entries are found by their id, so each world is paired with the id of its company. The
      // search runs over the user's own companies, and one that he does not belong to is answered
      // like an unknown one.
      const own = companiesOf(call.world.host, call.me.id).map((world) => ({ id: world.company.id, world }))
      moveTo(find(own, enterpriseId, '您不在该团队中').world, call)
      return ok(null, '切换成功')
    },

    '/user/account/check': ({ tel }: { tel: string }, { world }) => {
      // A 1 and ten more digits, eleven in all, with nothing before or after them.
      if (!/^1\d{10}$/.test(tel)) return refuse('手机号码格式不正确')
      const isKnown = world.host.accounts.some(({ phone }) => phone === tel)
      return isKnown ? refuse('该手机号已注册，可以直接登录', 102) : ok()
    },
    '/user/account/register': ({ phone, code }: { phone: string; code: string }, { world }) => {
      // The number is looked up again because check is a call of its own and may have been
      // skipped. It stands before takeCode, so a known number is refused without a look at its
      // code.
      if (world.host.accounts.some((one) => one.phone === phone)) return refuse('该手机号已注册')
      if (!takeCode(world, phone, '0', code)) return refuse('验证码错误或已失效')
      const { data } = signIn(world.host, addAccount(world.host, phone))
      return ok(data, '注册成功')
    },

    '/user/team/create': (
      { trueName, enterName, isContinue }: { trueName: string; enterName: string; isContinue?: string },
      call,
    ) => {
      const { world, me } = call
      // The lobby and companies in which nobody works are left out, so their names do not stand in
      // the way of a new one.
      const known = others(world).map(({ company }) => shown(company))
      const same = known.filter(({ name }) => name === enterName)
      // The same name is final. A similar one, below, is refused with code 102 and the list of
      // those found, and the call goes through when it is sent again with isContinue.
      if (same.length) return { ...refuse('已存在同名的团队'), data: same }
      const similar = known.filter(({ name }) => isLike(name, enterName))
      if (similar.length && !isContinue) return { ...refuse('存在类似的团队', 102), data: similar }
      // Counted before the company is founded: with 4 worlds on the host the new one gets
      // '100004'.
      const eId = String(100000 + world.host.worlds.length) // with the one of those who have none
      const company = { id: crypto.randomUUID(), name: enterName, shortName: enterName.slice(0, 8), eId }
      const founded = foundCompany(world.host, company, me.id)
      // The founder becomes member and administrator at once, so the company has somebody to run
      // it. After that the session moves over to it.
      enter(founded, me.account, trueName, { headImg: me.headImg, roleIds: ['role-member', 'role-admin'] })
      moveTo(founded, call)
      return ok({ demandSubmit: true, showPreSalesService: false }, '创建成功')
    },
    '/user/team/join': ({ trueName, enterName }: { trueName: string; enterName: string }, { world, me }) => {
      // The name has to match exactly; a similar one is not offered here. Companies in which
      // nobody works cannot be found, as there would be no one to let the newcomer in.
      const wanted = others(world).find(({ company }) => company.name === enterName)
      if (!wanted) return refuse('没有找到该团队')
      if (companiesOf(world.host, me.id).includes(wanted)) return refuse('您已在该团队中')
      // Without a name of his own choice he applies under the one that he has now.
      apply(wanted, me.account, trueName || me.name)
      return ok({ eId: wanted.company.eId }, '申请已提交')
    },
    '/user/team/applyResult': (_, { world, me }) => {
      // An open or refused application comes before a membership. Without one, the answer is
      // either the company that let him in or that he never applied.
      const found = applied(world.host, me)
      const own = admittedTo(world.host, me)
      if (!found) return own ? ok({ ...shown(own.company), reason: '' }, '申请已通过') : refuse(NOT_APPLIED)
      const { name, eId } = found.world.company
      const { refusal: reason } = found.application
      // Waiting and refused both go out as refusals with the company as data; code 102 and the
      // reason tell the second from the first.
      return { ...(reason ? refuse('申请被拒绝', 102) : refuse('等待审核')), data: { name, eId, reason } }
    },
    '/user/team/noticeOwner': (_, call) => {
      const { world, application } = waitingOf(call)
      askToLetIn(world, application, '提醒您审核')
      return ok(null, '已提醒负责人审核')
    },
    '/user/team/cancel': (_, call) => {
      // Called for its checks alone: if there is no waiting application, it ends the call here and
      // nothing is withdrawn.
      waitingOf(call)
      withdraw(call.world.host, call.me)
      return ok(null, '已撤销申请')
    },

    '/comm/comm/demandList': () =>
      ok(
        ['任务协作', '工作汇报', '绩效考核', '项目管理', '请假调休', '设备巡检', '福利激励', 'AI 助手'].map(
          (name, index) => ({ id: `demand-${index + 1}`, name }),
        ),
      ),
    '/enterprise/setDemand': ({ demands }: { demands: string[] }) =>
      demands?.length ? ok(null, '提交成功') : refuse('请选择您的需求'),
  },
  { tick: decideDue },
)
