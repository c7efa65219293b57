/** What lies over a room, from the lowest to the topmost. Rooms keep below. */
export const LAYER = { status: 500, retry: 501, rules: 900, cover: 1000, silence: 1001 } as const;
