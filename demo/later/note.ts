// Until notes and the disk have an area of their own.
import { area } from '../answer'
import { sampleCheckItems, sampleMessages } from '../samples'

export default area(sampleCheckItems('/note/note', 'checkItems', ['check-note', '周末采购', '打印纸 硒鼓']), {
  messages: sampleMessages(
    [3.2, 'note', 'note-1', '与您共享了便签「客户拜访要点」', '林晓雯'],
    [4.1, 'notePackage', 'note-bag-1', '邀请您加入便签包「产品灵感」', '谢雨欣'],
    [8.2, 'note', 'note-2', '在便签「展会物料清单」中提到了您', '宋佳'],
  ),
})
