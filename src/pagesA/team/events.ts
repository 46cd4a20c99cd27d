declare module '@/platform/events' {
  interface AppEvents {
    /**
     * Departments or members have changed. -1: the department that is open in the tree itself, or it is gone. 'member':
     * one member alone, so that the others who are chosen stay chosen.
     */
    refreshTree: -1 | 'member' | undefined
  }
}

export {}
