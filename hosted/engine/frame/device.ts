const agent = globalThis.navigator?.userAgent ?? '';

/** What the game runs on. */
export const device = {
  isMobile: /Android|iPhone|iPad|iPod|Mobile/i.test(agent),
  isAndroid: /Android/i.test(agent),
  // Newer tablets call themselves desktop machines.
  isIOS: /iPhone|iPad|iPod/i.test(agent) || (/Macintosh/.test(agent) && globalThis.navigator?.maxTouchPoints > 1),
  isSafari: /Safari/i.test(agent) && !/Chrome|Chromium|Android/i.test(agent),
  /** There is no other place yet: shells show a page, too. */
  isBrowser: true,
  /** All browsers that can run the client read it. */
  webp: true,
  physics: false,
};
