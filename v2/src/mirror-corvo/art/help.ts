const digits = (number: number, count: number) => String(number).padStart(count, '0');

/** Pages of each tab of the help book. */
export const CORVO_HELP_PAGES: readonly number[] = [7, 5, 2, 3, 6];

/** "img" 1 to 12 are background, line and tabs; "nu" 0 to 10 the digits and the slash; "btn" 1 closes, 2 turns a page. */
export const CORVO_HELP_PARTS = { img: [1, 12], nu: [0, 10], btn: [1, 2] } as const;

export const corvoHelpPart = (kind: keyof typeof CORVO_HELP_PARTS, number: number): string =>
  `page_${kind}_${digits(number, 3)}.png`;

export const corvoHelpPage = (tab: number, page: number): string => `page_${digits(tab, 2)}_${digits(page, 2)}.png`;
