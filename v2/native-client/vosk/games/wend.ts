/*
 * Holds the rules of game 38002, where the weapon's level sets the pace of fire and the room's art
 * decides which automatic fire is built.
 */
import { isRangeLevel } from '../../../src/vosk/weapons';
import { WendAutoFire } from '../features/auto/WendAutoFire';
import { showBigWin } from '../features/awards/big-win';
import { WEND_CATCH } from '../features/captures/wend-catch';
import { nearest } from '../room/aim/lock-rules';
import { seatControls } from '../room/controls/game-controls';
import { PlainAutoFire } from '../room/events/PlainAutoFire';
import type { VoskGame } from './VoskGame';

/** Game 38002. */
export const wend: VoskGame = {
  isWide: false,
  turnsPond: false,
  controls: seatControls,

  blendsFish: false,
  uprightFish: [],
  guidesBoss: true,

  // Levels that count as range weapons wait 1000 ms between shots, the others 105, whatever speed
  // is chosen.
  shotMs: (level) => (isRangeLevel(38002, level) ? 1000 : 105),
  weaponsGoRound: false,
  lockRules: () => nearest(38002),
  // Without settings in the art, the plain automatic fire stands in.
  autoFire(room) {
    const { wendAutoSettings } = room.art;
    return wendAutoSettings ? new WendAutoFire(room, wendAutoSettings) : new PlainAutoFire(room);
  },

  hearsOthers: { shots: true, wins: false },
  catches: () => WEND_CATCH,
  coins: { big: { rate: 40, celebrate: showBigWin } },

  hasBackpack: true,
  firstBarGrade: 1,
};
