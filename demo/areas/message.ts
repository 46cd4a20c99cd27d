import type { Bulletin, LikeDetail, Message, MessageCategory, MessageDays, MessageDetail } from '../../src/api/message'
import { area, ok, page, refuse } from '../answer'
import { type Person, portrait } from '../company'
import { records, tell, type World } from '../world'
import { attach, attachmentsOf, storeFile } from './res'

const [BULLETINS, LIKED, LIKES_OF_ME] = [7, 8, 9]
/** The kinds of message that are good news: published ones, contributions, medals, welfare and achievements. */
const LIKEABLE = [5, 6, 7, 13, 14, 20, 21]

type Seed = [day: number, category: number, type: number, record: string, text: string, from?: string, event?: number]
/** What everybody in the company has received, latest first, with its day counted back from today. */
const SEEDS: Seed[] = [
  [0, 1, 1, 'task-1', '向您派发了任务「登录流程改版联调」', '王建国'],
  [0, 5, 5, 'publication-1', '本周六消防演练及值班安排', '潘悦'],
  [0, 2, 2, 'report-1', '提交了日报，请审阅', '赵敏'],
  [0, 9, 12, 'apply-2', '等同事赞了您的贡献', '李思涵'],
  [0, 13, 23, 'inspection-task-1', '泵房二号泵的巡检任务将于今天 18:00 截止'],
  [0, 16, 33, 'publication-5', '您的访客已到达前台', '门禁系统'],
  [0, 4, 6, 'apply-1', '您的贡献申请「协助客服部处理紧急投诉」已通过，贡献 <b>+15</b>'],
  [0, 1, 1, 'task-2', '完成了任务「整理新品发布会的现场照片」，等待您审核', '张伟'],
  [0, 14, 24, 'car-order-1', '已确认送达：华成仪表，12 箱', '田野'],
  [1, 5, 5, 'publication-2', '本周五下午三点召开季度经营分析会', '陈志远'],
  [1, 1, 10, 'plan-task-1', '更新了项目任务「订单接口改造」的进度：60%', '孙立军'],
  [1, 3, 3, 'project-1', '邀请您参与项目「智慧园区二期」', '王建国'],
  [1, 6, 13, 'medal-1', '向您颁发了奖章「协作之星」', '董明哲'],
  [1, 10, 18, 'evaluation-1', '目标「客户满意度提升到 95%」需要您评价', '', 2],
  [1, 15, 25, 'safe-order-1', '工单「幸福里小区 3 栋安全装置加装」已指派给您', '', 6],
  [1, 2, 2, 'report-2', '的周报等待您考核', '刘洋', 7],
  [1, 5, 34, 'Paid:salary-1', '您的工资条已发放，请查收'],
  [1, 1, 4, 'auto-task-1', '定时任务「每周数据备份检查」已自动派发'],
  [2, 5, 17, 'holiday-1', '通过了您的调休申请：2 天', '潘悦'],
  [2, 4, 7, 'standard-1', '贡献标准「新人带教」已更新，请查看新的分值'],
  [2, 11, 21, 'achievement-1', '恭喜您达成成就「全勤标兵」：连续 90 天按时完成汇报'],
  [2, 12, 14, 'welfare-apply-1', '您兑换的福利「电影票两张」已发放，请到前台领取'],
  [3, 5, 5, 'publication-3', '报销流程调整：自下月起统一提交电子发票', '薛宝珍'],
  [3, 5, 8, 'note-1', '与您共享了便签「客户拜访要点」', '林晓雯'],
  [3, 13, 22, 'inspection-plan-1', '您已加入巡检计划「仓库消防设施周检」'],
  [3, 3, 10, 'plan-task-2', '将项目任务「压力测试报告」提交给您验收', '马超群'],
  [4, 5, 9, 'note-bag-1', '邀请您加入便签包「产品灵感」', '谢雨欣'],
  [4, 6, 13, 'medal-2', '向您颁发了奖章「攻坚先锋」', '陈志远'],
  [4, 9, 12, 'medal-2', '等同事赞了您的奖章', '许晴'],
  [5, 5, 5, 'publication-4', '新版设备巡检规范已发布，请巡检人员本周内完成学习', '汪洋'],
  [5, 4, 6, 'apply-2', '您的贡献申请「为新同事讲解代码规范」已通过，贡献 <b>+8</b>'],
  [5, 4, 20, 'identity-1', '您的岗位认证「中级专员」已通过审核'],
  [5, 10, 18, 'target-1', '目标「上线移动端 2.0」的关键结果已更新', '', 1],
  [6, 1, 1, 'task-3', '驳回了任务「支付页回归测试」：还有两个用例没有执行', '高翔'],
  [6, 5, 17, 'holiday-2', '的请假申请等待您审批', '周启明'],
  [6, 14, 24, 'car-order-2', '提交了新的汽运订单，等待派车', '任我行'],
  [7, 5, 34, 'AppealHandled:salary-2', '您的工资申诉已处理，请查看结果'],
  [7, 12, 14, 'welfare-apply-2', '您兑换的福利「年度体检套餐」已预约成功'],
  [8, 16, 33, 'publication-6', '有 3 条客户线索等待分配', '客户系统'],
  [8, 5, 8, 'note-2', '在便签「展会物料清单」中提到了您', '宋佳'],
  [9, 15, 25, 'calibration-1', '工单「百味餐厅探测器校准」已完成，等待客户确认', '', 2],
  [9, 5, 5, 'publication-7', '食堂本周起提供低脂套餐', '杜鹃'],
]
const UNREAD = 6

/** What the published messages say. */
const TEXTS: Record<string, string> = {
  'publication-1':
    '各位同事：\n\n本周六上午十点进行消防演练，请注意：\n1. 听到警报后沿指示标志撤离，不要乘坐电梯；\n2. 在南门广场按部门集合点名；\n3. 值班同事演练后留在岗位。\n\n值班表见附件。',
  'publication-2': '地点：三楼大会议室。\n请各部门负责人准备十分钟汇报，材料于周四下班前发给林晓雯。',
  'publication-3': '纸质发票不再受理。出差期间的费用请在返回后五个工作日内提交。',
  'publication-4': '学习后请在巡检任务中确认，未确认的人员不能领取新的巡检任务。',
  'publication-5': '访客：华成仪表 周经理\n来访事由：设备验收',
  'publication-6': '线索来自本周的行业展会，请在两个工作日内分配。',
  'publication-7': '每天中午在二号窗口供应，欢迎把口味建议告诉人力行政部。',
}

const BULLETIN_SEEDS: [action: string, score: number, name: string][] = [
  ['连续三个月按时完成全部工作汇报', 20, '李思涵'],
  ['未按规定完成仓库消防设施周检', -5, '姜大卫'],
  ['提出的包装改进建议被采纳，每月节省物料费用约三千元', 50, '范思哲'],
  ['协助销售部完成大客户现场演示', 15, '黄子轩'],
  ['主动承担节假日值班', 10, '戴维'],
  ['客户投诉未在两小时内响应', -3, '蔡明'],
  ['完成新员工带教并通过考核', 8, '朱婷婷'],
  ['修复支付页偶发的重复扣款问题', 30, '马超群'],
  ['参加行业展会并带回二十条有效线索', 25, '沈悦'],
  ['会议室设备使用后没有归位，已口头提醒', 0, '丁一'],
  ['翻译海外客户的安装手册', 12, '曹颖'],
  ['完成年度盘点，账实相符', 18, '叶青'],
  ['整理并共享前端组件使用说明', 6, '吴佳怡'],
]

const HOUR = 3600000
const DAY = 24 * HOUR
const ZONE = 8 * HOUR
const dayNumber = (time: number) => Math.floor((time + ZONE) / DAY)
const daysAgo = (time: number) => dayNumber(Date.now()) - dayNumber(time)
const textOf = (time: number) => new Date(time + ZONE).toISOString().slice(0, 16).replace('T', ' ')
/** Today's lie just behind us, those of other days before the end of work. */
function timeOn(day: number, turn: number) {
  const midnight = (dayNumber(Date.now()) - day) * DAY - ZONE
  return Math.max(midnight, (day ? midnight + 18 * HOUR : Date.now()) - (turn + 1) * 0.3 * HOUR)
}

interface Kept
  extends Pick<Message, 'id' | 'userId' | 'senderName' | 'noticeType' | 'operator' | 'businessId' | 'contents'> {
  category: number
  time: number
  isRead: boolean
}
const named = (world: World, name?: string) => world.people.find((one) => one.name === name)
const sentence = (text: string, from?: string) => (from ? `<b>${from}</b> ${text}` : text)

const messages = records('messages', ({ people }: World): Kept[] =>
  people.flatMap(({ id: userId }, person) =>
    SEEDS.map(([day, category, noticeType, businessId, text, senderName = '', operator = 0], index) => ({
      id: `message-${person + 1}-${index + 1}`,
      userId,
      category,
      noticeType,
      operator,
      businessId,
      senderName,
      contents: sentence(text, senderName),
      time: timeOn(day, index - SEEDS.findIndex((one) => one[0] === day)),
      // Some have already read what was published today.
      isRead: index >= UNREAD || (noticeType === 5 && person % 3 === 1),
    })),
  ),
)
const received = (world: World, { id }: Person) => messages(world).filter((one) => one.userId === id)
const unread = (list: Kept[]) => list.filter((one) => !one.isRead).length

/** Puts a message into people's lists, and lets them know at once. */
export function notify(
  world: World,
  userIds: string[],
  message: Pick<Kept, 'category' | 'noticeType' | 'businessId'> & { text: string; from?: string; operator?: number },
) {
  const { text, from = '', operator = 0, ...more } = message
  const about = { ...more, operator, senderName: from, contents: sentence(text, from), time: Date.now(), isRead: false }
  messages(world).unshift(...userIds.map((userId) => ({ ...about, id: crypto.randomUUID(), userId })))
  tell(world, 'updatebusinessdata', { businessType: 0, module: 'notice', eventId: crypto.randomUUID() }, userIds)
}

/** Who likes what, by the record that the messages tell of. */
const likes = records('likes', (world) => {
  const all = new Map<string, Set<string>>()
  SEEDS.forEach(([, category, , record, , from], index) => {
    const fans = world.people.filter((_, person) => (person + index) % (2 + (index % 8)) === 0)
    const found = all.get(record) ?? new Set(fans.map(({ id }) => id))
    const named = category === LIKES_OF_ME && world.people.find((one) => one.name === from)
    all.set(record, named ? found.add(named.id) : found)
  })
  return all
})
const likesOf = (world: World, { businessId }: Kept) => {
  const found = likes(world).get(businessId) ?? new Set<string>()
  likes(world).set(businessId, found)
  return found
}

function listed(world: World, me: Person, type: number) {
  const all = received(world, me)
  if (type !== LIKED) return all.filter((one) => one.category === type)
  return all.filter((one) => LIKEABLE.includes(Number(one.noticeType)) && likesOf(world, one).has(me.id))
}

function row(message: Kept, world: World, me: Person): Message {
  const { category, time, ...more } = message
  const sender = named(world, message.senderName)
  const liked = likesOf(world, message)
  const canLike = LIKEABLE.includes(Number(message.noticeType))
  return {
    ...more,
    isGood: liked.has(me.id),
    goodCount: liked.size,
    isShowBtn: canLike,
    displayPosition: canLike,
    addTime: textOf(time).slice(daysAgo(time) < 2 ? 11 : 5),
    senderHeadImg: sender ? portrait(sender) : '',
    senderId: sender?.id ?? '',
  }
}

const bulletins = records('bulletins', (world) =>
  BULLETIN_SEEDS.map(([action, score, truename], index): Bulletin => {
    const person = named(world, truename)
    const addTime = textOf(timeOn(index + 1, index))
    return {
      id: `bulletin-${index + 1}`,
      action,
      score,
      truename,
      userHeadImg: person ? portrait(person) : '',
      addTime,
    }
  }),
)

interface Publication {
  title: string
  contents: string
  /** A colleague, or another system of the company. */
  author: string
}
const publications = records('publications', (world) => {
  const file = { ownerId: named(world, '潘悦')?.id ?? '', recordId: 'publication-1' }
  const bytes = (text: string) => new TextEncoder().encode(text)
  const list = '时间,值班人\n上午,杜鹃\n下午,戴维\n夜间,夏天\n'
  const poster =
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 400" width="600" height="800"><path fill="#c8372d" d="M0 0h300v400H0z"/><text x="150" y="215" text-anchor="middle" font-family="sans-serif" font-size="48" fill="#fff">消防演练</text></svg>'
  storeFile(world, { ...file, id: 'duty-list', name: '值班表.csv', type: 'text/csv', bytes: bytes(list) })
  storeFile(world, { ...file, id: 'drill-poster', name: '演练海报.svg', type: 'image/svg+xml', bytes: bytes(poster) })
  const seeds = SEEDS.filter(([, , , record]) => TEXTS[record])
  return new Map<string, Publication>(
    seeds.map(([, , , id, title, author = '']) => [id, { title, contents: TEXTS[id] ?? '', author }]),
  )
})

function detail(world: World, me: Person, id: string): MessageDetail | undefined {
  const found = publications(world).get(id)
  const sent = messages(world).filter((one) => one.businessId === id)
  const author = named(world, found?.author)
  if (!found || (author !== me && !sent.some((one) => one.userId === me.id))) return
  const receivers = sent.flatMap(({ userId, isRead }) => {
    const person = world.people.find((one) => one.id === userId)
    return person ? { id: userId, name: person.name, headImg: portrait(person), isRead } : []
  })
  return {
    title: found.title,
    contents: found.contents,
    trueName: found.author,
    headImg: author ? portrait(author) : '',
    creatorId: author?.id ?? '',
    userIds: author ? JSON.stringify(receivers) : '',
    attachmentList: attachmentsOf(world, id, me).map((file) => ({ ...file, size: file.fileSizeStr })),
  }
}

const like =
  (good: boolean) =>
  ({ id }: { id: string }, { world, me }: { world: World; me: Person }) => {
    const message = received(world, me).find((one) => one.id === id)
    if (!message || !LIKEABLE.includes(Number(message.noticeType))) return refuse('该消息不能点赞')
    const { businessId, senderName } = message
    const sender = named(world, senderName)
    if (!good) likesOf(world, message).delete(me.id)
    else {
      likesOf(world, message).add(me.id)
      const thanks = { category: LIKES_OF_ME, noticeType: 12, businessId, text: '赞了您发布的消息', from: me.name }
      if (sender && sender !== me) notify(world, [sender.id], thanks)
    }
    return ok(null, good ? '点赞成功' : '已取消点赞')
  }

export default area({
  '/message/notice/getCount': (_, { world, me }) => ok(null, '', { url: `notice|${unread(received(world, me))}` }),
  '/message/notice/init': (_, { me }) => ok({ allowPublish: me.isManager }),
  '/message/notice/getNoticeType': (_, { world, me }) => {
    const [bulletin] = bulletins(world)
    const categories = Array.from({ length: 16 }, (_, index): MessageCategory => {
      const type = index + 1
      if (type === BULLETINS)
        return { type, count: 0, content: bulletin?.action ?? '', addTime: bulletin?.addTime ?? '' }
      const list = listed(world, me, type)
      const [latest] = list
      const count = type === LIKED ? 0 : unread(list)
      return { type, count, content: latest?.contents ?? '', addTime: latest ? textOf(latest.time) : '0001-01-01' }
    })
    return ok(categories.sort((one, other) => other.addTime.localeCompare(one.addTime)))
  },
  '/message/notice/getNoticeList': ({ type, page }: { type: string; page: string }, { world, me }) => {
    const all = listed(world, me, Number(type))
    const from = (Number(page) - 1) * 10
    const wanted = all.slice(from, from + 10)
    const of = (fits: (days: number) => boolean) =>
      wanted.filter((one) => fits(daysAgo(one.time))).map((one) => row(one, world, me))
    return ok({
      todayNotice: of((days) => days < 1),
      yesterdayNotice: of((days) => days === 1),
      earlierNotice: of((days) => days > 1),
      count: all.length,
    } satisfies MessageDays)
  },
  '/message/notice/read': ({ id }: { id: string }, { world, me }) => {
    const message = received(world, me).find((one) => one.id === id)
    if (!message) return refuse('消息不存在')
    message.isRead = true
    return ok()
  },
  '/message/notice/updateStatus': (_, { world, me }) => {
    for (const one of received(world, me)) one.isRead = true
    return ok(null, '已全部标记为已读')
  },
  '/message/notice/addGood': like(true),
  '/message/notice/cancelGood': like(false),
  '/message/notice/addGoodDetail': ({ id }: { id: string }, { world, me }) => {
    const message = received(world, me).find((one) => one.id === id)
    if (!message) return refuse('消息不存在')
    const liked = messages(world).find(
      (one) => one.businessId === message.businessId && one.category !== LIKES_OF_ME && one.userId === me.id,
    )
    const fans = world.people.filter((one) => likesOf(world, message).has(one.id))
    return ok({
      title: (liked ?? message).contents.replace(/<[^>]+>/g, ''),
      userList: fans.map((one) => ({ name: one.name, headImg: portrait(one) })),
    } satisfies LikeDetail)
  },
  '/message/notice/detail': ({ id }: { id: string }, { world, me }) => {
    const found = detail(world, me, id)
    return found ? ok(found) : refuse('消息不存在或您无权查看')
  },
  '/message/notice/send': (
    { title, userIds, contents, attachment }: Record<'title' | 'userIds' | 'contents' | 'attachment', string>,
    { world, me },
  ) => {
    if (!me.isManager) return refuse('您没有发布消息的权限')
    const id = crypto.randomUUID()
    publications(world).set(id, { title, contents: decodeURIComponent(contents), author: me.name })
    attach(world, id, JSON.parse(attachment))
    notify(world, JSON.parse(userIds), {
      category: 5,
      noticeType: 5,
      businessId: id,
      text: title.replaceAll('<', '&lt;'),
      from: me.name,
    })
    return ok(null, '发布成功')
  },
  '/score/apply/getNotifyList': (wanted: { offset: string; limit: string }, { world }) =>
    page(bulletins(world), wanted),
})
