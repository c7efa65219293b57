import type { Product } from '../../config/products';
import type { SourceOf } from '../primitives/sources';

type Game = Product['sourceId'];
type BattleGame = SourceOf<'pym'>;

/** What the player's hand does otherwise from game to game. `README.md` shows it at a glance. */
export interface HandRules {
  /** The cannon fires at a locked fish by itself; else the player holds the trigger. */
  readonly lockFires: boolean;
  /** When the locked fish has gone, the lock looks for the next one; else the player chooses it. */
  readonly lockGoesOn: boolean;
  /** When the locked fish has gone and no other takes its place, the press ends with it. */
  readonly lossEndsPress: boolean;
  /** The lock lets go of a fish that the authority refuses; else it comes back to it, unless it finds another one. */
  readonly refusalFrees: boolean;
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

/** What most games have not. */
const PLAIN: HandRules = {
  lockFires: false,
  lockGoesOn: false,
  lossEndsPress: false,
  refusalFrees: false,
  lockNeedsFish: false,
  missFrees: false,
  automaticSeeks: false,
  seeksEveryMs: 0,
  lockStays: false,
};

/** 7001, 7003 and 7004, in browser and app. */
export const BATTLE_HAND: HandRules = {
  ...PLAIN,
  lockFires: true,
  lockGoesOn: true,
  refusalFrees: true,
  lockNeedsFish: true,
  missFrees: true,
};

/** Rooms that the app draws itself. */
export interface AppHandRules extends HandRules {
  /** What another bet ends: "fire" is the press, automatic fire, and the lock as far as it doesn't stay. */
  readonly betEnds: 'fire' | 'press' | 'nothing';
}

/** Whether automatic fire seeks is up to the cannon: that takes the panel on which fish are chosen. */
const MARL: AppHandRules = { ...PLAIN, lockFires: true, seeksEveryMs: 500, betEnds: 'fire' };

/** The game's own page and its room in the app do the same. */
const ABYSS: HandRules = { ...PLAIN, lockFires: true, lockGoesOn: true, lockNeedsFish: true, automaticSeeks: true };

// prettier-ignore
export const APP_HANDS: Readonly<Record<Exclude<Game, BattleGame>, AppHandRules>> = {
  5001: MARL,
  5004: MARL,
  5005: MARL,
  5009: MARL,
  14003: { ...PLAIN, missFrees: true, refusalFrees: true, lockStays: true, betEnds: 'fire' },
  38001: { ...PLAIN, lockFires: true, lockNeedsFish: true, refusalFrees: true, automaticSeeks: true, lockStays: true, betEnds: 'press' },
  38002: { ...PLAIN, missFrees: true, refusalFrees: true, automaticSeeks: true, lockStays: true, betEnds: 'fire' },
  38003: { ...PLAIN, missFrees: true, refusalFrees: true, automaticSeeks: true, lockStays: true, betEnds: 'fire' },
  21008: { ...PLAIN, lockFires: true, lossEndsPress: true, refusalFrees: true, betEnds: 'nothing' },
  7011: { ...ABYSS, betEnds: 'nothing' },
};

/** The pages that games have in the browser. The first family's have no panel on which to choose fish, but in 38003. */
// prettier-ignore
export const PAGE_HANDS: Readonly<Record<Exclude<Game, BattleGame | SourceOf<'marl'>>, HandRules>> = {
  14003: { ...PLAIN, lockFires: true, lockNeedsFish: true, missFrees: true, refusalFrees: true, lockStays: true },
  38001: { ...PLAIN, lockFires: true, lockNeedsFish: true, refusalFrees: true, lockStays: true },
  38002: { ...PLAIN, lockFires: true, lockNeedsFish: true, missFrees: true, refusalFrees: true, lockStays: true },
  38003: { ...PLAIN, missFrees: true, automaticSeeks: true, lockStays: true },
  21008: { ...PLAIN, lockFires: true, lockGoesOn: true },
  7011: ABYSS,
};
