/** For a row that can be tapped and holds buttons. If it were a button, iPhones wouldn't read out those inside. */
export const GROUP_ROW = { role: 'group', tabindex: -1 }
