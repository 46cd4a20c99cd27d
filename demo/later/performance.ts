// Until performance reviews and interviews have an area of their own.
import { area } from '../answer'
import { sampleWork } from '../samples'

export default area(
  {},
  {
    pending: sampleWork(
      [79, 11, '员工面谈', '潘悦', '本周五 15:00', '去面谈', 'interview-1'],
      [90, 12, '绩效考核', '潘悦', '上季度绩效等待您自评', '去填写', 'performance-1'],
    ),
  },
)
