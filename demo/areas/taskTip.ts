// Marks what is new about a task as read. The comments themselves note who has loaded them.
import { area, ok } from '../answer'

export default area({ '/message/notice/tipRead': () => ok() })
