/** What the game asks of its page: the page around it puts its own functions in these places. */
export const util = {
  general: {
    isLocalTesting: (): boolean => false,
    loginWithDemo(): void {},
    getCookie: (): string | null => null,
    setCookie(): void {},
    exit(): void {},
  },
  analytic: { analyze(): void {} },
};
