export function lockPortrait() {}
