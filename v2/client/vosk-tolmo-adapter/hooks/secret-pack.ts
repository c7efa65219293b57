/*
 * Tells the authority which crab the player picks and, when a bonus starts with a pick already
 * made, shows that pick after a delay. startBonus checks the scores before the game sees them,
 * lets the game set itself up, and then has resume schedule the earlier pick. The delayed step
 * checks that the same bonus is still running.
 */
import { requireValue } from '../../../src/primitives';
import { finite } from '../../../src/vosk/bridge';
import type { ModuleHook } from '../../vosk-page/module-hook';
import type { EngineComponent, EngineNode } from '../../vosk-page/game-engine';
import type { HookedRoom } from './HookedRoom';

/** The player picks one of five crabs. */
interface SecretPackManager extends EngineComponent {
  readonly crabBtnArr: readonly EngineNode[];
  readonly scoreArr: readonly unknown[];
  ifClickFlag: boolean;
  btnEnd(crab: EngineNode): unknown;
}

/** Leaves the crabs time to appear before a pick that was made before is shown again. */
const RESUME_SECONDS = 5;

export const secretPackHook = (room: HookedRoom): ModuleHook => ({
  module: `${room.spec.prefix}SecretPackManager`,
  has: 'btnEnd',
  present: {
    btnEnd: (own) =>
      function (this: SecretPackManager, crab: EngineNode) {
        const index = this.crabBtnArr.indexOf(crab);
        // Something that is not one of the crabs is not told to the authority, but the game still
        // gets the call.
        if (index >= 0) room.controller?.queueAction('choose', 'Secret', index);
        return own.call(this, crab);
      },
    startBonus: (own) =>
      function (this: SecretPackManager, scores: readonly number[], win: number, ...rest: unknown[]) {
        requireScores(this, scores, win);
        const result = own.call(this, scores, win, ...rest);
        resume(room, this);
        return result;
      },
  },
});

function requireScores({ scoreArr, crabBtnArr }: SecretPackManager, scores: readonly number[], win: number): void {
  const isPack =
    Array.isArray(scores) &&
    scores.length === scoreArr.length &&
    scores.length === crabBtnArr.length &&
    scores.filter((score) => score === win).length === 1;
  requireValue(isPack, 'VOSK_SECRET_SCORE_CONTRACT');
  for (const score of scores) finite(score);
}

function resume(room: HookedRoom, pack: SecretPackManager): void {
  const current = () => room.controller?.currentFeature('Secret');
  const feature = current();
  // Without an earlier pick the index becomes -1, which finds no crab, and nothing is scheduled.
  const crab = feature && pack.crabBtnArr[feature.selected[0] ?? -1];
  if (!crab) return;
  pack.scheduleOnce(() => {
    // The feature is asked for again, since the bonus may have ended or been replaced during the
    // wait. In both cases the ids differ and the old pick is dropped.
    if (current()?.eventId !== feature.eventId) return;
    pack.ifClickFlag = true;
    pack.btnEnd(crab);
  }, RESUME_SECONDS);
}
