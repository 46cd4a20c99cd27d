import { expect, test } from 'vitest'
import { fakeService } from '../../tests/service'
import { getDepPersonList, getTreeList } from './department'

const company = { id: 1, name: '公司', type: 0, children: [] }

test.each([
  ['a list', [company], [company]],
  ['one department', company, [company]],
  ['nothing', null, []],
])('departments are a list, also where the service answers %s', async (_, data, departments) => {
  const answer = { statusCode: 100, data }
  fakeService({ '/enterprise/department/tree': answer, '/user/department/treeList': answer })
  expect((await getDepPersonList()).data).toEqual(departments)
  expect((await getTreeList({ type: 17, includeEmployee: false, bizId: 1 })).data).toEqual(departments)
})
