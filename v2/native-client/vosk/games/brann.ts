/*
 * Holds the rules of game 38001 as one constant. Plain values are read as they stand, while lock
 * and automatic fire are functions that build a new object at each call, so no state of a room is
 * kept here.
 */
import { BrannAutoFire } from '../features/auto/BrannAutoFire';
import { celebrateAtSeat } from '../features/awards/seat-prize';
import { BRANN_CATCH } from '../features/captures/brann-catch';
import { WHOLE_AMOUNTS } from '../features/roulette/wheel-texts';
import { BrannLock } from '../room/aim/brann-lock';
import { brannControls } from '../room/controls/game-controls';
import { PUFFER } from '../room/fish/brann-fish';
import type { VoskGame } from './VoskGame';

// prettier-ignore
const FISH_ORDER = [0, 0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 1, 2, 3, 3, 3, 17, 17, 24, 27, 26, 27, 27, 27, 27, 28];
/** Grown up, the puffer makes room for others. */
const GROWN_PUFFER = 27;

/** Game 38001. */
export const brann: VoskGame = {
  isWide: true,
  turnsPond: false,
  controls: brannControls,

  // A puffer above level 1 takes 27 in place of its entry in the table. Other fish go by type
  // alone, so type 2 gives 1, and a type beyond the table gives 0.
  fishOrder: (type, level) => (type === PUFFER && level > 1 ? GROWN_PUFFER : (FISH_ORDER[type] ?? 0)),
  blendsFish: true,
  uprightFish: [25, 27, 28, 29, 30],
  guidesBoss: false,

  shotMs: () => 125,
  weaponsGoRound: true,
  lockRules: (hand) => new BrannLock(hand),
  autoFire: (room) => new BrannAutoFire(room),

  hearsOthers: { shots: false, wins: true },
  // One shared style serves all rooms, so it must not hold anything of a single room.
  catches: () => BRANN_CATCH,
  coins: { big: { rate: 20, delayMs: 1333, celebrate: celebrateAtSeat }, hidesSpecial: true },
  bonus: { ghostShadowsBelow: 24, bombsGoOff: true, wheelAmounts: WHOLE_AMOUNTS },

  hasBackpack: true,
  chest: { art: 'brann', left: 180, right: 1740, bottom: 965, top: 290 },
  firstBarGrade: 2,
};
