import type { Product } from '../../config/products';

/** What the player's hand does otherwise from game to game. */
export interface HandRules {
  /** The cannon fires at a locked fish by itself; else the player holds the trigger. */
  readonly lockFires: boolean;
  /** When the locked fish has gone, the lock looks for the next one. */
  readonly lockGoesOn: boolean;
  /** With the lock on, a press beside all fish fires nothing. */
  readonly lockNeedsFish: boolean;
  /** A touch into the water lets go of the locked fish. */
  readonly missFrees: boolean;
  /** Automatic fire looks for its fish itself; else only with the lock on, and fires where the player pointed last. */
  readonly automaticSeeks: boolean;
  /** Between two fish the cannon rests for so long, from one look at the sea to the next. */
  readonly seeksEveryMs: number;
  /** Whatever stops fire leaves the lock on: it waits for another fish. */
  readonly lockStays: boolean;
}

const PYM: HandRules = {
  seeksEveryMs: 0,
  lockFires: true,
  lockGoesOn: true,
  lockNeedsFish: true,
  missFrees: true,
  automaticSeeks: false,
  lockStays: false,
};

const MARL: HandRules = {
  seeksEveryMs: 500,
  lockFires: true,
  lockGoesOn: false,
  lockNeedsFish: false,
  missFrees: false,
  automaticSeeks: true,
  lockStays: false,
};

// prettier-ignore
export const HAND_RULES: Readonly<Record<Product['sourceId'], HandRules>> = {
  7001: PYM,
  7003: PYM,
  7004: PYM,
  5001: MARL,
  5004: MARL,
  // It has no panel on which to choose fish.
  5005: { ...MARL, automaticSeeks: false },
  5009: MARL,
  14003: { lockFires: false, lockGoesOn: false, lockNeedsFish: false, missFrees: true, automaticSeeks: false, seeksEveryMs: 0, lockStays: true },
  38001: { lockFires: true, lockGoesOn: false, lockNeedsFish: true, missFrees: false, automaticSeeks: true, seeksEveryMs: 0, lockStays: true },
  38002: { lockFires: false, lockGoesOn: false, lockNeedsFish: false, missFrees: true, automaticSeeks: true, seeksEveryMs: 0, lockStays: true },
  38003: { lockFires: false, lockGoesOn: false, lockNeedsFish: false, missFrees: true, automaticSeeks: true, seeksEveryMs: 0, lockStays: true },
  21008: { lockFires: true, lockGoesOn: true, lockNeedsFish: false, missFrees: false, automaticSeeks: false, seeksEveryMs: 0, lockStays: false },
  7011: { lockFires: true, lockGoesOn: true, lockNeedsFish: true, missFrees: false, automaticSeeks: true, seeksEveryMs: 0, lockStays: false },
};
