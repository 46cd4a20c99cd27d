type Fields = Record<string, unknown>

const PEOPLE = [
  ...['executor', 'creator', 'user', 'fromUser', 'sender', 'rewardPerson', 'issuePerson', 'executorObj', 'creatorObj'],
  ...['exeUserObj', 'creUser', 'checker', 'checkerObj', 'responserObj', 'superintendentObj'],
]
const OWN = ['id', 'userId', 'userID', 'employeeId', 'uid']
const FLAT = [
  ...['executorId', 'exeUserId', 'createUserId', 'creatorId', 'fromUserId', 'userId', 'userID', 'employeeId', 'uid'],
  'id',
]

const first = (record: Fields, keys: string[]) => keys.map((key) => record[key]).find(Boolean)

/** Returns the id of the person whom a record stands for: that of a task's executor, or a person's own. */
export function personId(user: unknown): unknown {
  if (!user || typeof user !== 'object') return user
  const record = user as Fields
  for (const key of PEOPLE) {
    const person = record[key]
    const id = person && typeof person === 'object' && first(person as Fields, OWN)
    if (id) return id
  }
  return first(record, FLAT)
}
