const START = 1_700_000_000_000;

/** The time by which the authority and whoever waits count. `Date` is the player's device, whose clock may be set. */
export const trueTime = (): number => START + Math.floor(performance.now());
