// The glyphs of the app's icon font, each with its names in earlier fonts, without the "icon-" or "fa-" in front.
const NAMES = `
plus guanbi1 jiahao jiahao1 jiahao2, plus-circle, minus jianhao shanchu2, minus-circle, close chahaozhuanhuan guanbi,
close-circle weiwanc, check duiconverted, check-circle yiwancheng, edit bianji bianji2 wenbenbianji xiugai xiugai1,
delete shanchu, search search sousuo sousuo1, filter shaixuan shaixuan1, more gengduo1 gengduo2 gengduomore12,
more-vertical sangedian, refresh shuaxin, sync shunxuxunhuanwenzhang, copy caozuo_fuzhi fuzhi,
download jieshou2 xiazai, upload, share gongxiangtubiaozhuangtaileicaozuolei56, export, import, save baocunweimoban,
undo chehui, redo, transfer gongzuozhuanjiao zhuanjiao zhuanyi, move, link, unlink guanlianduankai, sort paixu,
sort-asc, sort-desc paixu-you paixu-you-copy, fullscreen quanping-, fullscreen-exit,
setting cogs moshi-copy shezhi shezhi1 shezhi2 shezhi3 shezhi4 shezhi5, help bangzhuzhongxin, info,
warning iconset0211, lock lock xiugaimima, unlock, eye xianshi, eye-off, drag btn, play, pause zanting1, stop,
send fasong2 lab-feiji shanch, reply, forward fangqizhuanfa zhuanfa2 31zhuanfa, scan, qrcode two-dimensional-code,
tag biaoqian biaoqian1 guanjianci, star cloud-start xingbiao, heart xin xin1, thumb-up nice, thumb-down,
history caozuojilu, bell, mic, camera, keyboard, stamp, logout, smiley, rename, heart-fill, star-fill, thumb-up-fill,
thumb-down-fill, arrow-left, arrow-right, arrow-up, arrow-down down down-transform, chevron-left, chevron-right,
chevron-up z045, chevron-down, chevrons-left, chevrons-right, layer-up shangyiyiceng, back-top huidingbu,
menu caidan1 caidan2, home gongzuotai1 zhuye, tree goujianshu, list, grid,
task chuangjianzuoye renwu renwu1 renwu12 renwu2 renwu21 renwu5, automation, task-execute zhixingrenwu,
task-history lishirenwu, task-manage renwuguanli, task-statistics renwutongji, check-item, project xiangmu,
project-plan guihuaxiangmu, target mubiao1, milestone lichengbei lichengbei1, note bianqian,
report baobiao huibao huibao1, report-statistics huibaotongji, work-dynamic gongzuodongtai, plan jihgh jihua jihua2,
progress jindu jinzhan, inspect inspect_01 jiancha,
points jifen jifen-weidian jifen2 jifen2-copy jifen3 jifen4 jifen5 wodegongxian,
points-standard biaozhungongxian jifenbiaozhun, points-order icon_order jifendingdanguanli, exchange duihuan huhuan,
medal jiangzhang1 paihangbang, trophy jiangbei, podium paihang paihangbang1, performance jixiaoguanli,
performance-statistics jixiaotongji, salary yunfei, welfare fuli iconfontzhizuobiaozhun023140,
contribute gongxian gongxianshenqing, contribute-base jichugongxian, level dengji, appraisal, review shenhe,
re-review zhongxinpingshen, attendance, leave qingjia, handover lizhijiaojie,
interview a-shiyongqiyuangongmiantanjilubiaodiyigeyue, deadline p-cut-time, priority YLTC_youxianji,
frequency pinshuaijiance, status-run yunhangzhuangtai, statistics shuju1 tongji tongji1 tongji11 tongji3,
analysis lujing shangsheng shudouzhesidonghuirongziguihuaicon, dashboard, board dingtouhuodongkanban kanban kanban-,
data-center, calendar rili, time bd_shijian, clock clock, timer, worktime-setting gongshishezhi,
add-time zengjiashichang, reminder cuiban tixing, goal-align, withdraw tixian, user e60213 gerenzhongxin people,
users duoren, team tuandui, department bumen1 bumen2, company company gongsi, org zuzhijiagou,
role jiaoseguanli jiaoseguanli1, position zhiwei, initiator faqiren, executor iconfontzhixingren renwuzhixingren,
supervisor kaoheren, customer-pending daichuli daichulikehu, avatar touxiang, staff-record renshidangan,
service xiaomishu, file wenjian, folder wenjianjia1, file-text, file-word, file-excel biaoge, file-ppt, file-pdf,
file-image, file-audio, file-archive, attach fujian fujian1, cloud gerenwangpan qiyewangpan, cloud-upload,
bag a-zu4355 bao, collaborate xiezuogongxiang, album, message tongzhixiaoxi, notice bullhorn gonggaotongzhi, chat,
feedback fankuijianyi jianyi, ai wuguan, ai-chat AIzhuli, ai-model damoxing, ai-server AIfuwuqipeizhi, ai-employee,
phone, email youxiang, wechat weixin weixin1, dingtalk dingding, wecom qiyeweixin, qq QQ, guide baoxianzhushouicon11,
volume, open-platform kaifangpingtai lifangtilitiduomiantifangkuai, api yuanshuzihua, connector, erp ERPxitong,
crm CRMxitong, oa OA, finance caiwu caiwuxitong, finance-customer ERP_kehucaiwuxinxi,
plm PLMchanpinquanshengmingzhouqiguanli, mes juxing9, cnc shukong, yonyou yongyouchangjietong, feishu feishuguanli,
douyin doudianzhanwei, device-monitor, face-recognition icon-rukourenlianshibie, fingerprint zhiwendaka,
security anquan baozhang-copy, plugin gongjuguanli, app-manage guanli, server-rack, database,
gateway ruanwangguan-shebeijiankong, lock-screen, verified, fire-alarm huojingbaojing,
heat-detector xianxingganwenhuozaitanceqi, maintenance xiuligong, meter jiliangbiaoju, social-security shebaogong,
equipment weixiushenqing, transport yunshuzhongwuliu-xianxing, ship icon-ship, warehouse 24px1, coin jinbi,
trend-down yichangjiaoyi, monitor, mobile shouji, download-app, align-left, align-center, align-right, align-justify,
bold, italic, underline, strikethrough, font-size, circle, ordered-list`

/**
 * A set keeps the order of insertion, so the glyphs stand here as they do in `NAMES`. The tests
 * rely on that order.
 */
export const glyphs = new Set<string>()
/**
 * Leads from an earlier name to its glyph, as from `renwu` to `task`. A glyph's own name is a key
 * only where `NAMES` repeats it: `icon-search` is found because of "search search", while
 * `icon-upload` finds nothing.
 */
const earlierNames = new Map<string, string>()
// Commas separate the entries and single spaces the names within one. The first name is the glyph,
// the rest are its earlier names. `trim` removes the line breaks and the space after a comma,
// which would otherwise become part of the glyph's name.
for (const entry of NAMES.split(',')) {
  const [glyph = '', ...earlier] = entry.trim().split(' ')
  glyphs.add(glyph)
  // If two entries listed the same earlier name, the later entry would win without any error.
  for (const name of earlier) earlierNames.set(name, glyph)
}

/**
 * Other names that are matched as the whole text, without a prefix: `leaderboard` becomes
 * `podium`, but `icon-leaderboard` isn't found here. Each value must be a glyph, since it isn't
 * looked up a second time.
 */
export const aliases = new Map([
  ['leaderboard', 'podium'],
  ['bullet-list', 'list'],
])

/**
 * Menu codes whose glyph is fixed in the app, whatever icon comes with them. The codes must match
 * exactly, capitals included. `menuIconClass` doesn't check the values against `glyphs`, so a
 * misspelt one would yield a class without a glyph; a test guards against that.
 */
export const menus = new Map([
  ['Work_ReportChart', 'report-statistics'],
  ['Work_Welfare', 'welfare'],
  ['Work_Disk', 'cloud'],
  ['Work_Target', 'target'],
  ['Work_WorkingHours', 'timer'],
  ['Work_ScoreQuotas', 'meter'],
  ['Work_EquipmentInspection', 'inspect'],
  ['Work_Achievement', 'trophy'],
  ['Fixora_withdrawalManage', 'withdraw'],
  ['Fixora_financialRecord', 'history'],
  ['Fixora_settings', 'setting'],
  ['VornelDigital_settings', 'setting'],
])

/**
 * Tries the whole text as a glyph or alias first, then the first prefixed name in it. Returns
 * undefined if neither is known. Upper and lower case count as different, so `Task` isn't `task`.
 */
function glyphOf(icon: string) {
  const name = aliases.get(icon) ?? icon
  if (glyphs.has(name)) return name
  // The name must stand at the start or after a blank, so "iconfont icon-renwu" gives
  // `icon-renwu`. Only the first such name counts: if it is unknown, a known one after it isn't
  // tried.
  const token = /(?:^|\s)((?:icon|fa)-[\w-]+)/.exec(icon)?.[1]
  if (!token) return
  // The two lookups differ in which prefix they remove. `icon-renwu` is found by the first, as
  // `renwu`. `fa-bullhorn` is found by the second, as `bullhorn`. The second also tries an `icon-`
  // name in full, which `icon-ship` needs because `NAMES` lists it with its prefix.
  return earlierNames.get(token.replace(/^icon-/, '')) ?? earlierNames.get(token.replace(/^fa-/, ''))
}

/**
 * The CSS classes for an icon that the service names, from whichever font. Empty if the app's font has no such glyph.
 */
export function menuIconClass(icon?: unknown, menuCode?: string | null) {
  // Null and undefined become an empty text, and a number such as 7 becomes "7", which names no
  // glyph.
  const text = String(icon ?? '').trim()
  const ofMenu = menus.get(menuCode ?? '')
  // Comes after the menu lookup, so that a known menu wins even over a ready class. The text isn't
  // checked against `glyphs`: `qvi qvi-unheard-of` is returned as it is.
  if (!ofMenu && text.includes('qvi')) return text // the service has sent a class of the app's font
  // With `Work_Disk` and `icon-renwu` the result is `cloud`; with an unknown menu it is `task`,
  // from the icon.
  const glyph = ofMenu ?? glyphOf(text)
  return glyph ? `qvi qvi-${glyph}` : ''
}

/**
 * The same for a button of a record, whose icon may be from another font. Its class is then returned unchanged, and the
 * other font is loaded.
 */
export function buttonIconClass(icon?: unknown) {
  // No menu code is passed, so the icon alone decides.
  const known = menuIconClass(icon)
  const given = String(icon ?? '').trim()
  // Only an icon without a glyph here needs the other font: `fa fa-bullhorn` becomes `qvi
  // qvi-notice` and loads nothing, while `fa fa-check` starts the import. Nobody waits for it, so
  // the class is returned before the styles arrive. Without the `catch`, a failed load would be an
  // unhandled rejection.
  if (!known && /\bfa-/.test(given)) import('virtual:foreignIcons.css').catch(() => {}) // the button still has its text
  return known || given
}
