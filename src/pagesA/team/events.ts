declare module '@/platform/events' {
  interface AppEvents {
    /** The department that is open in the tree has been changed, or is gone. */
    departmentChanged: undefined
  }
}

export {}
