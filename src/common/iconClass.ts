export const menuIconClass = (icon: string) => icon
