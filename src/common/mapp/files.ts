export const upload = () => {}
