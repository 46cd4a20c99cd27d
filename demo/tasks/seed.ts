// The tasks that the company has at hand: one for every state and part in it, held by the first user, and some more.
import type { CheckItemRecord } from '../../src/api/checkItem'
import { departmentIdOf, idOf } from '../company'
import { HOUR, inDays } from '../time'
import { Status, TaskType } from './codes'
import { customFields } from './fields'
import { type Part, STATES, type StateName } from './states'
import { newTask, type Step, type Task } from './task'

/**
 * The first user, whom `cellOf` puts into the part that a cell names.
 */
const ME = '陈志远'
/**
 * Who plays each part unless a row puts somebody else there. Approver and author are the same
 * person here, but they are separate keys, so replacing one leaves the other.
 */
const CAST: Record<Part, string> = {
  creator: '王建国',
  executor: '李思涵',
  checker: '赵敏',
  approver: '林晓雯',
  author: '林晓雯',
  receiver: '张伟',
  askedChecker: '高翔',
}

/**
 * By kind of step: the part that speaks, what they say, and the value they ask for. Values are
 * texts, as `APPLY` in the moves expects them. The entry for `exeCheckItems` has no value because
 * the wanted names lie in the items. The deadline from `inDays(6)` is worked out once, when this
 * module loads. The type demands an entry for every kind of step.
 */
const REASONS: Record<Step['kind'], [by: Part, reason: string, value?: string]> = {
  refuse: ['executor', '本周已排满两个紧急需求，建议交给后端组处理。'],
  noPass: ['author', '预算明细缺少第二家供应商的报价，请补充后再提交。'],
  hang: ['executor', '等待客户提供接口文档，预计下周三才能继续。'],
  hangFiringApply: ['executor', '客户已提供接口文档，可以继续开发。'],
  cancelTask: ['creator', '客户取消了本次活动，任务不再需要。'],
  complete: ['executor', '已按要求完成，与相关同事核对过，请审核。'],
  overrule: ['checker', '第二项的数据与报表不一致，请核对后重新提交。'],
  taskComplain: ['executor', '数据口径以财务部三月的通知为准，附上通知原文。'],
  changeToIng: ['creator', '客户追加了两个场景，需要在原方案上补充。'],
  exeScore: ['executor', '新增了两个联调接口，工作量比预估多一半。', '18'],
  exeClosingTime: ['executor', '依赖的测试环境周五才能就绪。', inDays(6)],
  exeCheckItems: ['executor', ''],
  exeIndicator: ['executor', '接口方延期，存在风险。', '1'],
}
/** What has been asked or said in these states. */
const STEPS: Partial<Record<StateName, Step['kind']>> = {
  refused: 'refuse',
  changeAsked: 'exeScore',
  hangAsked: 'hang',
  cancelAsked: 'cancelTask',
  restartAsked: 'hangFiringApply',
  inReview: 'complete',
  failedReview: 'overrule',
  appealed: 'taskComplain',
  redoAsked: 'changeToIng',
}

/** `items` names the check items: with a tick those that are done, with a question mark those to be changed. */
type More = Partial<Task> & { items?: string; kind?: Step['kind'] }
/**
 * State and part together make the task's id, so a second cell with the same pair needs an id of
 * its own or a kind that differs from the usual one.
 */
type Cell = [state: StateName, part: Part, title: string, more?: More]
/**
 * The position of a row sets the age and, unless it is given, the deadline of its task. A row put
 * in between shifts both for all that follow, those of `OTHERS` included.
 */
const CELLS: Cell[] = [
  ['toSend', 'creator', '整理下周经营例会的议题清单', { items: '收集各部门议题 排出先后顺序' }],
  ['inApproval', 'creator', '采购研发中心测试用平板电脑', { score: 8 }],
  ['inApproval', 'approver', '华东区渠道伙伴答谢会预算'],
  ['inApproval', 'author', '更换三楼会议室投影设备', { kind: 'noPass' }],
  ['toConfirm', 'creator', '更新官网的产品参数与下载资料', { items: '核对参数表 替换下载文件 通知客服' }],
  ['toConfirm', 'executor', '审阅年度战略合作协议', { priority: 5, score: 20, items: '付款条款 违约责任 保密条款' }],
  ['refused', 'creator', '为售后系统增加批量导出功能'],
  ['refused', 'executor', '参加行业协会的标准讨论会'],
  ['relayed', 'creator', '统计各项目的云服务器使用率'],
  ['relayed', 'executor', '准备高新企业复审的研发材料', { score: 15 }],
  ['relayed', 'receiver', '接待广州客户参观智能仓储展厅'],
  [
    'toStart',
    'creator',
    '二期试点仓库的设备安装',
    { planId: 'project-1', groupId: 'project-1-group-2', type: TaskType.project },
  ],
  ['toStart', 'executor', '向董事会汇报一季度经营数据', { items: '汇总收入 汇总成本 准备演示稿' }],
  ['paused', 'creator', '制作新品发布会的宣传短片'],
  ['paused', 'executor', '走访三家重点客户并记录需求', { progress: 0.4 }],
  [
    'running',
    'creator',
    '订单接口改造与压力测试',
    { score: 30, progress: 0.5, priority: 4, items: '梳理现有接口√ 改造下单接口√ 改造退单接口 完成压力测试' },
  ],
  [
    'running',
    'executor',
    '制定下半年的人才引进计划',
    {
      score: 25,
      progress: 0.33,
      priority: 4,
      items: '确认各部门编制√ 拟定岗位画像 选择招聘渠道',
      workingHoursData: { estimated: 16, unit: 1 },
      fields: customFields(),
      targetId: 'target-1',
      keyResultIds: ['target-1-key-1', 'target-1-key-2'],
    },
  ],
  ['running', 'askedChecker', '重写设备告警的推送规则', { progress: 0.2 }],
  ['changeAsked', 'creator', '开发移动端离线缓存功能', { score: 12, progress: 0.6 }],
  [
    'changeAsked',
    'executor',
    '撰写智慧园区项目的投标方案',
    { score: 12, progress: 0.25, workingHoursData: { estimated: 40, unit: 1 } },
  ],
  ['changeAsked', 'creator', '迁移客户服务部的知识库', { kind: 'exeClosingTime', progress: 0.3 }],
  ['changeAsked', 'executor', '与银行商定新一年的授信额度', { kind: 'exeClosingTime', progress: 0.7 }],
  ['changeAsked', 'creator', '比选新办公区的装修供应商', { kind: 'exeCheckItems', items: '核对报价？ 实地考察' }],
  ['changeAsked', 'creator', '对接华成仪表的数据接口', { kind: 'exeIndicator', progress: 0.4 }],
  ['hangAsked', 'creator', '对接市政平台的燃气报警数据', { progress: 0.45 }],
  ['hangAsked', 'executor', '与高校共建联合实验室', { progress: 0.1 }],
  ['cancelAsked', 'creator', '筹备五月的客户开放日', { progress: 0.2 }],
  ['cancelAsked', 'executor', '编写海外市场的准入分析', { progress: 0.35 }],
  ['suspended', 'creator', '升级仓库门禁的人脸识别终端'],
  ['suspended', 'executor', '评估收购外包测试团队的可行性'],
  ['restartAsked', 'creator', '上线供应商自助对账功能'],
  ['restartAsked', 'executor', '修订公司的差旅管理制度'],
  ['inReview', 'creator', '完成一季度固定资产盘点', { progress: 1 }],
  [
    'inReview',
    'checker',
    '优化泵房巡检的二维码点位',
    {
      progress: 1,
      score: 16,
      fields: customFields(true),
      targetId: 'target-1',
      keyResultIds: ['target-1-key-1'],
      items: '现场勘察√ 重贴二维码√',
    },
  ],
  ['inReview', 'checker', '每周抽查客服通话录音', { id: 'task-inReview-checker-process', progress: 1, checkerType: 1 }],
  ['failedReview', 'executor', '整理近三年的专利清单', { progress: 1, noPassCount: 1, items: '发明专利√ 实用新型√' }],
  [
    'failedReview',
    'checker',
    '编写燃气报警器的安装手册',
    { progress: 1, noPassCount: 2, items: '安装步骤√ 常见问题√' },
  ],
  ['appealed', 'executor', '核对一季度各部门的预算执行', { progress: 1, noPassCount: 1 }],
  ['appealed', 'checker', '拍摄展厅导览视频', { progress: 1, noPassCount: 1 }],
  ['finished', 'creator', '完成消防设施年度检测', { progress: 1, score: 10 }],
  ['redoAsked', 'creator', '设计会员积分商城的首页', { progress: 1 }],
  ['redoAsked', 'executor', '确定年会的场地与主持人', { progress: 1 }],
]

/**
 * Blanks separate the names, so a name cannot contain one. Ids count from 1 in the order of the
 * text: the fourth item of `check-task` is `check-task-item-4`, which a row of `OTHERS` refers to,
 * so changing that order would tie its task to another item. Without names the list is empty.
 */
const listed = (taskId: string, names = ''): CheckItemRecord[] =>
  names
    .split(' ')
    .filter(Boolean)
    .map((text, index) => {
      // Takes off one mark at the end. The question mark is the full-width one; an ASCII one would
      // stay in the name.
      const name = text.replace(/[√？]$/, '')
      // 核对报价？ keeps the name 核对报价 and asks for 核对报价并留存记录. Without the mark this is false, and
      // spreading false adds no fields.
      const asked = text.endsWith('？') && { isChange: true, changeType: 6, newName: `${name}并留存记录` }
      return { id: `${taskId}-item-${index + 1}`, name, isFinish: text.endsWith('√'), ...asked }
    })

/**
 * The speaker is given as a part and looked up in the cast of this very task. Where the first user
 * is the executor, the executor's request is therefore theirs.
 */
function stepOf(kind: Step['kind'], cast: Record<Part, string>, items: CheckItemRecord[]): Step {
  const [by, reason, value] = REASONS[kind]
  // Only an overrule objects to items, and to the first one alone. For a task without items the
  // slice is empty, and so is the list in the step.
  const failed = kind === 'overrule' ? items.slice(0, 1) : []
  // The id is new at each call, unlike the fixed ids of the tasks. Five hours ago is later than
  // the creation of even the newest sample, which is seven hours old.
  return {
    id: crypto.randomUUID(),
    kind,
    byId: idOf(cast[by]),
    time: Date.now() - 5 * 3600000,
    reason,
    reasonType: kind === 'exeScore' ? '工作量变化' : kind === 'exeClosingTime' ? '等待他人' : '',
    value,
    checkItems: failed.map(({ id = '' }) => ({ id, reason: '缺少签字页，请补齐。' })),
  }
}

/**
 * Days from today, dealt out in turn by position: task 0 has 3 days left, task 5 with -1 is
 * overdue, and task 8 begins again with 3.
 */
const DEADLINES = [3, 1, 0, 5, 8, -1, 2, 13]
/** The states after the executor's work. */
const ENDED = [Status.inReview, Status.finished, Status.failedReview, Status.appealed, Status.redoAsked]

/**
 * Both tables end here. `items` and `kind` are shorthand and are turned into check items and a
 * step; the rest of `more` is spread last, so a row's own `closingTime`, even an empty one,
 * replaces the derived one.
 */
function taskOf(at: number, names: Record<Part, string>, title: string, status: number, more: More = {}): Task {
  // The numbered id serves the rows of `OTHERS` that give none, since `cellOf` passes an id of its
  // own.
  const { id = `task-more-${at}`, items, kind, ...rest } = more
  // Each position is seven hours older than the one before: position 0 was created 7 hours ago,
  // position 9 was created 70 hours ago. This puts the latest first without sorting. A completion
  // six hours after the creation still lies at least one hour back.
  const time = Date.now() - (at + 1) * 7 * 3600000
  // Made before the step, because an overrule points to the ids of these items.
  const checkItems = listed(id, items)
  return newTask({
    id,
    title,
    status,
    creatorId: idOf(names.creator),
    executorId: idOf(names.executor),
    checkerId: idOf(names.checker),
    checkItems,
    step: kind && stepOf(kind, names, checkItems),
    closingTime: inDays(DEADLINES[at % DEADLINES.length]!),
    createdAt: time,
    changedAt: time,
    receivedAt: time + 50 * 60000,
    completedAt: ENDED.includes(status) ? time + 6 * 3600000 : 0,
    ...structuredClone(rest), // each world changes its own
  })
}

function cellOf([state, part, title, more]: Cell, at: number): Task {
  // Replaces one part of the cast and leaves the shared `CAST` untouched, so the next cell starts
  // from the same people.
  const names = { ...CAST, [part]: ME }
  const kind = more?.kind ?? STEPS[state]
  // Marks a cell that names its own kind in a state that has a usual one. The cell for a new
  // deadline becomes `task-changeAsked-creator-exeClosingTime` and does not clash with
  // `task-changeAsked-creator`. The refused approval gets no ending, as `inApproval` has no usual
  // step.
  const other = more?.kind && STEPS[state] ? `-${more.kind}` : ''
  // Conditions that do not hold spread false and add nothing. In the author's cell the first user
  // is also the approver, so that the refusal and the approval belong to the same person. `more`
  // comes last, which lets a cell set its own id, as the one with `checkerType` does.
  return taskOf(at, names, title, STATES[state].status, {
    id: `task-${state}-${part}${other}`,
    kind,
    ...(state === 'toSend' && { sendTime: inDays(1, '08:30') }),
    ...(state === 'inApproval' && { approverId: idOf(part === 'author' ? ME : names.approver) }),
    ...(state === 'relayed' && {
      relay: { toId: idOf(names.receiver), status: Status.toConfirm, time: Date.now() - HOUR },
    }),
    ...(part === 'askedChecker' && { askedCheckerId: idOf(ME) }),
    ...more,
  })
}

const CONTENT = `<p>登录页改为<b>手机号优先</b>，密码登录放在第二屏。</p>
<ol><li>联调短信验证码与图形验证；</li><li>检查弱网下的提示；</li><li>通知客服更新帮助文档。</li></ol>
<table><tr><th>环境</th><th>地址</th></tr><tr><td>测试</td><td>test.demo.localhost</td></tr></table>`

/**
 * Creator and executor are names, which `taskOf` turns into ids. The one row with an empty
 * executor names a department instead.
 */
type Other = [title: string, creator: string, executor: string, status: number, more?: More]
/**
 * Rows refer to each other by id: `task-2` waits for `task-running-more`, which waits for
 * `task-1`, and both `check-task` and `task-1` are parents of another row. Renaming an id means
 * changing these references too.
 */
const OTHERS: Other[] = [
  [
    '登录流程改版联调',
    '王建国',
    ME,
    Status.running,
    {
      id: 'task-1',
      content: CONTENT,
      score: 20,
      progress: 0.5,
      priority: 5,
      isLandmark: true,
      ccIds: ['李思涵', '张伟'].map(idOf),
      items: '短信验证码√ 图形验证√ 弱网提示 帮助文档',
      workingHoursData: { estimated: 24, unit: 1 },
      followers: [idOf(ME)],
    },
  ],
  [
    '整理新品发布会的现场照片',
    '董明哲',
    '张伟',
    Status.inReview,
    { id: 'task-2', progress: 1, checkerId: idOf(ME), preIds: ['task-running-more'] },
  ],
  ['支付页回归测试', '高翔', ME, Status.failedReview, { id: 'task-3', progress: 1, noPassCount: 1, kind: 'overrule' }],
  [
    '筹备季度经营会',
    ME,
    ME,
    Status.running,
    {
      id: 'check-task',
      kind: 'exeCheckItems',
      items:
        '确认各会议室的投影和音响 布置签到台，准备胸卡和资料袋√ 联系场地方确认停车位？ 打印议程 核对参会名单，把临时增加的外部嘉宾和他们的随行人员一并登记，并通知前台准备访客证 采购茶歇 通知各部门负责人',
    },
  ],
  ['打印会议议程', ME, '李思涵', Status.toConfirm, { parentId: 'check-task', parentItemId: 'check-task-item-4' }],
  [
    '测试环境的账号与权限梳理',
    '王建国',
    ME,
    Status.running,
    {
      id: 'task-running-more',
      more: [
        'cancelTask',
        'confirm',
        'CreConfirmRebut',
        'examToIng',
        'creCancelTaskToIng',
        'exeCancelTaskToIng',
        'pre-task',
        'post-task',
      ],
      preIds: ['task-1'],
    },
  ],
  [
    '登录页短信验证码接口',
    ME,
    '孙立军',
    Status.running,
    { parentId: 'task-1', progress: 0.75, score: 8, type: TaskType.project },
  ],
  [
    '为重点客户制作年度服务报告',
    '许晴',
    '邓超',
    Status.running,
    { ccIds: [idOf(ME)], progress: 0.29, confidenceIndicator: 1 },
  ],
  [
    '消防通道整改',
    '汪洋',
    '田野',
    Status.running,
    { ccIds: [idOf(ME)], confidenceIndicator: 2, closingTime: inDays(-3) },
  ],
  ['统计各部门的办公用品需求', ME, '', Status.running, { departmentId: departmentIdOf('人力行政部'), progress: 0.1 }],
  [
    '客户投诉：收货地址无法修改',
    ME,
    '卢俊',
    Status.running,
    { apiKeyName: '客服工单系统', priority: 5, closingTime: inDays(0, '23:30') },
  ],
  ['每日核对库存差异', ME, '范思哲', Status.running, { type: TaskType.automated, progress: 0.5 }],
  ['翻译海外客户的安装手册', '曹颖', ME, Status.running, { type: TaskType.reward, score: 120, isFloat: true }],
  [
    '智慧园区二期需求评审',
    '王建国',
    '谢雨欣',
    Status.inReview,
    { type: TaskType.project, planId: 'project-1', groupId: 'project-1-group-1', ccIds: [idOf(ME)] },
  ],
  [
    '与华东、华南、华北三个大区的负责人逐一确认下半年的渠道政策、返利比例以及新老产品切换的时间安排',
    ME,
    '沈悦',
    Status.toConfirm,
    { priority: 4, score: 1000000 },
  ],
  ['给实习生准备欢迎礼包', ME, '杜鹃', Status.running, { closingTime: '', priority: 1, completeAttachment: true }],
  [
    '更新员工手册',
    '潘悦',
    ME,
    Status.finished,
    { progress: 1, score: 6, score1: 7.2, judgement: '条理清楚，**附录**很实用。' },
  ],
  [
    '检查全公司的软件授权',
    ME,
    '胡文博',
    Status.finished,
    { progress: 1, score: 9, score1: 9, judgement: '按时完成。' },
  ],
  ['租用展会展位', ME, '袁野', Status.finished, { progress: 1, score: 5, score1: 4 }],
  ['签订快递服务合同', '任我行', ME, Status.finished, { progress: 1, score: 3, score1: 3 }],
]

function otherOf([title, creator, executor, status, more]: Other, at: number) {
  // Positions go on where the cells end, so ages and deadlines continue instead of starting again.
  // Parts that the row does not name stay with `CAST`.
  return taskOf(CELLS.length + at, { ...CAST, creator, executor }, title, status, more)
}

/** Latest first. Texts and times are as they would be today. */
export function seed(): Task[] {
  // The cells must come first, since the positions given to the other rows assume it.
  const all = [...CELLS.map(cellOf), ...OTHERS.map(otherOf)]
  // The ids of the items that were split off into tasks; tasks without such an item drop out.
  const split = all.map((one) => one.parentItemId).filter(Boolean)
  // Sets the link from the parent's side as well: the task that names `check-task-item-4` makes
  // that item `isDecompose`. This waits until all tasks are made, because parent and child are
  // separate rows.
  for (const item of all.flatMap((one) => one.checkItems)) if (split.includes(item.id!)) item.isDecompose = true
  return all
}
