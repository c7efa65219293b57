/*
 * Holds the rules of game 14003 as one constant. Its shot times and fish order are looked up in
 * the two tables here, and its automatic fire is built anew for each call.
 */
import { celebrateAtSeat } from '../features/awards/seat-prize';
import { PLAIN_CATCH } from '../features/captures/Captures';
import { SHORT_AMOUNTS } from '../features/roulette/wheel-texts';
import { nearest } from '../room/aim/lock-rules';
import { seatControls } from '../room/controls/game-controls';
import { PlainAutoFire } from '../room/events/PlainAutoFire';
import type { VoskGame } from './VoskGame';

/**
 * The keys are the shot speeds. The times aren't a plain division: 500 over 4 would be 125, not
 * 105.
 */
const SHOT_MS = { 1: 500, 2: 250, 4: 105 };
// prettier-ignore
const FISH_ORDER = [0, 1, 7, 8, 9, 10, 11, 1, 12, 13, 14, 15, 16, 17, 18, 19, 22, 2, 3, 4, 5, 6, 20, 21, 23, 24, 25, 26, 27, 28, 29, 31];

/** Game 14003. */
export const quill: VoskGame = {
  isWide: false,
  turnsPond: false,
  changesSea: true,
  controls: seatControls,

  // The level plays no part. Type 2 gives 7, and a type beyond the table's last, 31, gives 0.
  fishOrder: (type) => FISH_ORDER[type] ?? 0,
  blendsFish: false,
  uprightFish: [25, 27, 28, 29, 30],
  guidesBoss: false,

  // The weapon's level is ignored; a new speed needs its own entry in the table.
  shotMs: (_, speed) => SHOT_MS[speed],
  weaponsGoRound: false,
  cannonOffsets: {
    barrel: [-88.56, -86.58, -88.58, -90.52, -100.8, -108.8],
    cap: [-20, -10, -6, -6, -6, -6],
  },
  lockRules: () => nearest(14003),
  autoFire: (room) => new PlainAutoFire(room),

  hearsOthers: { shots: true, wins: false },
  catches: () => PLAIN_CATCH,
  coins: { big: { rate: 20, celebrate: celebrateAtSeat }, hidesSpecial: true },
  bonus: { ghostShadowsBelow: 0, bombsGoOff: false, wheelAmounts: SHORT_AMOUNTS },

  hasBackpack: false,
  chest: { art: 'quill', left: 170, right: 1750, bottom: 910, top: 150 },
};
