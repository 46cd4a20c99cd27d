/** The identifier that means none, all, or the root, as the field has it. */
export const guid = '00000000-0000-0000-0000-000000000000'
