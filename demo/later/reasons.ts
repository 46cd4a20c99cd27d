// What the forms with a reason have sent for records to come: tests look here.
import { area, rows } from '../answer'
import { reasons } from '../samples'

export default area({ '/demo/reasons': (_, { world }) => rows(reasons(world)) })
