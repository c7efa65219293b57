import { prefersStillness } from '../../../../../client/src/platform/prefers-stillness';
import type { SceneNode } from '../../../../../engine/index';
import { STAGE } from '../../art/stage';

const PULSE_MS = 60;
const PULSES = 4;
const SMALLEST = 0.99;
const LARGEST = 1.03;

/** How large the stage is so many ms after a blow. */
export function shakeScale(age: number): number {
  if (age >= PULSE_MS * PULSES) return 1;
  const phase = (age % PULSE_MS) / (PULSE_MS / 2);
  const from = age < PULSE_MS ? 1 : SMALLEST;
  return phase < 1 ? from + (LARGEST - from) * phase : LARGEST - (LARGEST - SMALLEST) * (phase - 1);
}

/** Makes the pond swell and shrink a few times under a heavy blow. Controls stand still. */
export class Shake {
  private startedAt: number | undefined;

  constructor(private readonly layers: readonly SceneNode[]) {}

  start(now: number): void {
    if (!prefersStillness()) this.startedAt = now;
  }

  tick(now: number): void {
    if (this.startedAt === undefined) return;
    const scale = shakeScale(now - this.startedAt);
    for (const layer of this.layers) {
      layer.scale(scale).at(((1 - scale) * STAGE.width) / 2, ((1 - scale) * STAGE.height) / 2);
    }
    if (now - this.startedAt >= PULSE_MS * PULSES) this.startedAt = undefined;
  }
}
