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
