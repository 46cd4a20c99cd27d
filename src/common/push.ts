export function installPushListeners() {}
