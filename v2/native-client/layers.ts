/** What lies over a room, from the lowest to the topmost. Rooms keep below. A cover says itself that the line is silent. */
export const LAYER = { status: 500, retry: 501, rules: 900, silence: 999, cover: 1000 } as const;
