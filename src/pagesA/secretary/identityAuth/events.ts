declare module '@/platform/events' {
  interface AppEvents {
    /** An authorisation was added or changed on a page of its own. */
    'secretary-identityAuth-edit': undefined
  }
}

export {}
