// Real Excel files, for the import's template and for what is exported.
import writeExcelFile from 'write-excel-file/node'
import { nameOf } from '../people'
import type { World } from '../world'
import type { StoredBatch } from './batches'
import { linesOf, totalsOf } from './pay'

type Cell = string | number | null
const TYPE = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'

/**
 * Every download goes through here: a bold first row from `head`, then the rows. Each row must
 * have its cells in the order of `head`, as nothing here checks that they fit. The file name is
 * percent-encoded because it contains Chinese characters.
 */
export async function excelFile(name: string, head: string[], rows: Cell[][]) {
  const heading = head.map((value) => ({ value, fontWeight: 'bold' as const }))
  const bytes = await writeExcelFile([heading, ...rows], { columns: head.map(() => ({ width: 16 })) }).toBuffer()
  return new Response(new Uint8Array(bytes), {
    headers: {
      'content-type': TYPE,
      'content-disposition': `attachment; filename*=UTF-8''${encodeURIComponent(name)}.xlsx`,
    },
  })
}

const accountOf = ({ people }: World, id: string) => people.find((one) => one.id === id)?.account.phone ?? ''
/**
 * The first two cells of each row in both files; they belong under 账号 and 姓名 and have to change
 * together with those.
 */
const who = (world: World, userId: string) => [accountOf(world, userId), nameOf(world, userId)]

/** The employees of the batch, with a column for each item that is typed. */
export function templateOf(world: World, { year, month, items, records }: StoredBatch) {
  const typed = items.filter(({ itemType }) => itemType === 3)
  // The code stands beside the name in the heading, as in 基本工资（Basic）.
  const head = ['账号', '姓名', ...typed.map(({ code, name }) => `${name}（${code}）`)]
  // What has been typed so far is filled in, a 0 included; the rest are empty cells.
  const rows = records.map((one) => [...who(world, one.userId), ...typed.map(({ code }) => one.typed[code] ?? null)])
  return excelFile(`工资导入模板-${year}-${month}`, head, rows)
}

export function exportOf(world: World, { year, month, items, records }: StoredBatch) {
  const head = ['账号', '姓名', ...items.map(({ name }) => name), '应发', '代扣', '实发']
  const rows = records.map((one) => {
    const lines = linesOf(items, one)
    const totals = totalsOf(lines)
    // `linesOf` keeps the order of the items, which is also that of the headings. An item not yet
    // typed leaves its cell empty, though the totals count it as 0.
    const amounts = lines.map(({ amount }) => amount ?? null)
    return [...who(world, one.userId), ...amounts, totals.totalEarnings, totals.totalDeduction, totals.totalActual]
  })
  return excelFile(`工资批次-${year}-${month}`, head, rows)
}
