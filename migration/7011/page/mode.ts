/** Whether the page's guard has done its work, and named this very page. Without it nothing may start. */
export const isGuardedAs = (mode: string): boolean =>
  (globalThis as { MIRROR7011_PACKAGE?: { readonly mode: string } }).MIRROR7011_PACKAGE?.mode === mode;
