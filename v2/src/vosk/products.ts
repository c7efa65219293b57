/** The first family's games and the products that players know them by. */
export const VOSK_PRODUCTS = Object.freeze({
  14003: 'fishing_07',
  38001: 'fishing_00',
  38002: 'fishing_11',
  38003: 'fishing_03',
});

export type VoskSourceId = keyof typeof VOSK_PRODUCTS;

export const isVoskSource = (value: unknown): value is VoskSourceId =>
  typeof value === 'number' && Object.hasOwn(VOSK_PRODUCTS, value);
