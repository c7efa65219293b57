import { PLAIN_CATCH } from '../features/captures/Captures';
import { WHOLE_AMOUNTS } from '../features/roulette/wheel-texts';
import { NEAREST } from '../room/aim/lock-rules';
import { PlainAutoFire } from '../room/events/PlainAutoFire';
import type { VoskGame } from './VoskGame';

/** Game 38003. Its rooms can't be opened yet: `README.md` says what is missing. */
export const pelko: VoskGame = {
  isWide: false,
  turnsPond: true,

  fishOrder: () => 0,
  blendsFish: false,
  hasUprightFish: false,
  guidesBoss: false,

  shotMs: () => 0,
  weaponsGoRound: false,
  lockRules: () => NEAREST,
  autoFire: (room) => new PlainAutoFire(room),

  hearsOthers: { shots: true, wins: true },
  catches: PLAIN_CATCH,
  coins: { bigFrom: Infinity, alwaysCounts: true },
  ghostShadowsBelow: 0,
  bombsGoOff: false,
  wheelAmounts: WHOLE_AMOUNTS,

  hasBackpack: false,
  chest: { art: 'brann', y: 820, left: 180, right: 1740 },
  firstBarGrade: 1,
};
