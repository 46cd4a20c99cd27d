/** How the state of an application looks: passed stands out, what ended against it warns. */
export const badgeOf = (status: number) => (status < 0 ? 'danger' : status === 1 ? 'success' : 'primary')
