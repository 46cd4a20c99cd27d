// The teams that people belong to, and how a newcomer gets to one.
import { area, ok, refuse } from '../answer'
import { departments, newPerson, type Person, type Team, teams } from '../company'
import { records, type World } from '../world'
import { signIn } from './account'
import { takeCode } from './comm'

/** The management belongs to all teams, everybody else to the company alone. */
const teamsOf = ({ depId, teams: more = [] }: Person) => [
  ...teams.slice(0, depId === departments[0]?.id ? undefined : Number(!!depId)),
  ...more,
]
const allTeams = (world: World) => [...new Set([...teams, ...world.people.flatMap((one) => one.teams ?? [])])]

function enter(person: Person, team: Team) {
  person.teams = [...(person.teams ?? []), team]
  person.teamId = team.id
  person.standing = 100
}

const plain = (name: string) => name.replace(/有限公司|公司|科技|协会/g, '')
const isLike = (one: string, other: string) => plain(one).slice(0, 2) === plain(other).slice(0, 2)

/** How long an owner takes to decide, unless reminded. */
const PATIENCE = 60000
const applications = records('applications', () => new Map<string, { team: Team; due: number }>())
/** The association takes nobody new this year. */
const REFUSING = teams[1]

export default area({
  '/user/userManage/getTeamList': (_, { me }) => ok(teamsOf(me).map(({ id, name }) => ({ id, name }))),
  '/user/userManage/switchTeam': ({ enterpriseId }: { enterpriseId: string }, { me }) => {
    if (!teamsOf(me).some(({ id }) => id === enterpriseId)) return refuse('您不在该团队中')
    me.teamId = enterpriseId
    return ok(null, '切换成功')
  },

  '/user/account/check': ({ tel }: { tel: string }, { world }) => {
    if (!/^1\d{10}$/.test(tel)) return refuse('手机号码格式不正确')
    return world.people.some(({ phone }) => phone === tel) ? refuse('该手机号已注册，可以直接登录', 102) : ok()
  },
  '/user/account/register': ({ phone, code }: { phone: string; code: string }, { world }) => {
    if (world.people.some((one) => one.phone === phone)) return refuse('该手机号已注册')
    if (!takeCode(world, phone, '0', code)) return refuse('验证码错误或已失效')
    const person = newPerson(phone, world.people.length + 1)
    world.people.push(person)
    return ok(signIn(world, person).data, '注册成功')
  },

  '/user/team/create': (
    { trueName, enterName, isContinue }: { trueName: string; enterName: string; isContinue?: string },
    { world, me },
  ) => {
    const known = allTeams(world)
    const same = known.filter(({ name }) => name === enterName)
    if (same.length) return { ...refuse('已存在同名的团队'), data: same }
    const similar = known.filter(({ name }) => isLike(name, enterName))
    if (similar.length && !isContinue) return { ...refuse('存在类似的团队', 102), data: similar }
    const eId = String(100001 + known.length)
    enter(me, { id: crypto.randomUUID(), name: enterName, shortName: enterName.slice(0, 8), eId })
    Object.assign(me, { name: trueName, isManager: true })
    return ok({ demandSubmit: true, showPreSalesService: false }, '创建成功')
  },
  '/user/team/join': ({ trueName, enterName }: { trueName: string; enterName: string }, { world, me }) => {
    const team = allTeams(world).find(({ name }) => name === enterName)
    if (!team) return refuse('没有找到该团队')
    if (teamsOf(me).includes(team)) return refuse('您已在该团队中')
    me.name = trueName
    if (me.standing !== 100) me.standing = 107
    applications(world).set(me.id, { team, due: Date.now() + PATIENCE })
    return ok({ eId: team.eId }, '申请已提交')
  },
  '/user/team/applyResult': (_, { world, me }) => {
    const application = applications(world).get(me.id)
    if (!application) return refuse('没有找到您的申请')
    const { team, due } = application
    const answer = { name: team.name, eId: team.eId, reason: '' }
    if (Date.now() < due) return { ...refuse('等待审核'), data: answer }
    if (team === REFUSING) return { ...refuse('申请被拒绝', 102), data: { ...answer, reason: '今年的名额已满。' } }
    applications(world).delete(me.id)
    enter(me, team)
    return ok(answer, '申请已通过')
  },
  '/user/team/noticeOwner': (_, { world, me }) => {
    const application = applications(world).get(me.id)
    if (!application) return refuse('没有找到您的申请')
    application.due = Date.now()
    return ok(null, '已提醒负责人审核')
  },
  '/user/team/cancel': (_, { world, me }) => {
    applications(world).delete(me.id)
    if (me.standing === 107) me.standing = 106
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
})
