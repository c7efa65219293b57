/** Cannons, by the numbers of their clips. The first three go by the bet. */
export const FortType = { LEVEL_1: 1, LEVEL_2: 2, LEVEL_3: 3, GAUSS: 4, LIGHTNING: 5 } as const;
export type FortTypeValue = (typeof FortType)[keyof typeof FortType];

/** A beam that opens, and then stays. */
export const FortState = { OPEN: 'Laser_open', WAIT: 'Laser_wait', CLOSE: 'Laser_close' } as const;

/** What the stake is of the bet. */
export const ExtraBetMode = { NONE: 1, LEVEL_1: 1.5, LEVEL_2: 3, LEVEL_3: 6 } as const;

export const ResourceType = { IMG: 'img' } as const;
export const FishingEvent = { TRANSFER_BACKGROUND: 'FishingEvent.transferBackground' } as const;
export const LightningCannonEvent = {
  SET_METER: 'LightningCannonEvent.setMeter',
  UPDATE_RATE: 'LightningCannonEvent.updateRate',
} as const;

/** The game's own news, beside the server's messages. */
export const GameEvent = {
  /** The player's bet, extra bet, mode of fire or weapon has changed. */
  CONTROLS: 'GameEvent.controls',
} as const;
