import { area, ok, refuse } from '../answer'
import { departments, type Person, teams } from '../company'

/** The management belongs to all teams, everybody else to the company alone. */
const teamsOf = ({ depId }: Person) => (depId === departments[0]?.id ? teams : teams.slice(0, 1))

export default area({
  '/user/userManage/getTeamList': (_, { me }) => ok(teamsOf(me).map(({ id, name }) => ({ id, name }))),
  '/user/userManage/switchTeam': ({ enterpriseId }: { enterpriseId: string }, { me }) => {
    if (!teamsOf(me).some(({ id }) => id === enterpriseId)) return refuse('您不在该团队中')
    me.teamId = enterpriseId
    return ok(null, '切换成功')
  },
})
