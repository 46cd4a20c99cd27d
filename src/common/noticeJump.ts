export function noticeJump() {}
