import { codeOf } from '../../../src/primitives';
import { SOURCE_FINISH_GUARD_MS } from './SourceBonusFinishButton';

const MOST_FAILURES = 3;

/**
 * The player's tries to end one bonus game. Its prize is settled: where the authority fails to end it again and again, he
 * gets on all the same. Times are those of the game's own clock.
 */
export class FinishTries {
  readyAt: number;
  private failures = 0;

  constructor(openAt: number) {
    this.readyAt = openAt + SOURCE_FINISH_GUARD_MS;
  }

  get isOver(): boolean {
    return this.failures >= MOST_FAILURES;
  }

  /** Answers what the player is to read. */
  refused(error: unknown, now: number): unknown {
    if (codeOf(error) !== 'PYM_VIEW_FINISH_TOO_EARLY') {
      this.failures += 1;
      return error;
    }
    this.readyAt = now + SOURCE_FINISH_GUARD_MS;
    return '奖励正在结算，请稍后再点关闭。';
  }
}
