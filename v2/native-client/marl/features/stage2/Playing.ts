import type { ServerMs } from '../../../../src/records/authority';
import type { MarlStage2Visual } from './visual';

const LONGEST_STEP = 120;

/** Moves a feature on by the room's time. A frame that stalls slows it down, so that nothing of it is missed. */
export class Playing {
  lastAt: ServerMs | undefined;

  constructor(readonly visual: MarlStage2Visual) {}

  /** True once it is over. */
  draw(at: ServerMs): boolean {
    const step = Math.min(LONGEST_STEP, Math.max(0, at - (this.lastAt ?? at)));
    this.lastAt = at;
    return this.visual.draw(step / 1000);
  }
}
