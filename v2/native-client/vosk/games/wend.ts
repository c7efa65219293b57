import { isRangeLevel } from '../../../src/vosk/weapons';
import { WendAutoFire } from '../features/auto/WendAutoFire';
import { PLAIN_CATCH } from '../features/captures/Captures';
import { WHOLE_AMOUNTS } from '../features/roulette/wheel-texts';
import { NEAREST } from '../room/aim/lock-rules';
import { PlainAutoFire } from '../room/events/PlainAutoFire';
import type { VoskGame } from './VoskGame';

/** Game 38002. */
export const wend: VoskGame = {
  isWide: false,
  turnsPond: false,

  fishOrder: () => 0,
  blendsFish: false,
  uprightFish: [],
  guidesBoss: true,

  shotMs: (level) => (isRangeLevel(38002, level) ? 1000 : 105),
  weaponsGoRound: false,
  lockRules: () => NEAREST,
  autoFire(room) {
    const { wendAutoSettings } = room.art;
    return wendAutoSettings ? new WendAutoFire(room, wendAutoSettings) : new PlainAutoFire(room);
  },

  hearsOthers: { shots: true, wins: false },
  catches: () => PLAIN_CATCH,
  coins: { bigFrom: 40 },
  ghostShadowsBelow: 0,
  bombsGoOff: false,
  wheelAmounts: WHOLE_AMOUNTS,

  hasBackpack: true,
  chest: { art: 'brann', y: 820, left: 180, right: 1740 },
  firstBarGrade: 1,
};
