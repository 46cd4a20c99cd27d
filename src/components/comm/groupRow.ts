/** For a row that can be tapped and holds buttons: were it a button itself, iPhones would read out none of those. */
export const GROUP_ROW = { role: 'group', tabindex: -1 }
