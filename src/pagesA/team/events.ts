declare module '@/platform/events' {
  interface AppEvents {
    /** Departments or members have changed. -1: the department that is open in the tree itself, or it is gone. */
    refreshTree: -1 | undefined
  }
}

export {}
