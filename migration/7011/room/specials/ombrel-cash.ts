/*
 * Recognises one special case, a critical by symbol 100 with a multiplier of 1 and a reward above
 * zero, and pays it as coins that fly to the owner's gun. It hands the shared capture-cash
 * presentation its art, sounds and positions, then derives the end of the play from the time that
 * presentation reports.
 */
import type { Mirror7011Special } from '../../../../v2/src/mirror7011/records';
import { presentMirror7011CaptureCash } from '../rewards/capture-cash';
import type { SpecialPlay } from './SpecialPlay';

/** The boss pays in passing: coins fly from him. */
export const isOmbrelCash = ({ symbolId, kind, criticalMultiplier, totalReward }: Mirror7011Special): boolean =>
  symbolId === 100 && kind === 'critical' && criticalMultiplier === 1 && Number(totalReward) > 0;

export function playOmbrelCash(play: SpecialPlay): void {
  const { value, act, self, host } = play;
  const { art, screen, stage, guns, audio, format, model } = host.parts;
  // Without an ombrelScene in the table there are no coin styles and the score style is undefined.
  const { coins = [], score } = art.table.ombrelScene ?? {};
  const seconds = presentMirror7011CaptureCash({
    act,
    scores: screen.rewards,
    coins: stage.coins,
    coinPrefab: art.coin,
    score: art.scoreFor(self, score),
    coinStyles: coins,
    odds: Number(value.sourceResult.totalOdds),
    amount: format(value.totalReward),
    self,
    pointOf: screen.pointOf,
    // Where he is by then, if he is still there.
    start: () => {
      // Looked up when the coins start, not now. The generation is compared as well, since another
      // fish may hold the same id by then; in that case play.position is used.
      const fish = model.fish.get(value.sourceFishId);
      return fish?.generation === value.sourceGeneration ? fish.position : play.position;
    },
    fort: () => guns.fortAt(value.ownerSeat).worldPosition,
    sound: audio.play,
    arrived: () => play.finishIn(100),
  });
  // Seconds become milliseconds with 150 to spare, so 2 seconds give 2150.
  play.finishIn(seconds * 1000 + 150);
}
