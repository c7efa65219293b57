import type { SceneNode } from '../../../../engine';

/** The short dip of a cannon into its seat when its bet changes. */
export const CANNON_CHANGE_CLIP = {
  name: 'weapon_change',
  durationMs: 1000 / 3,
  sample: 60,
  speed: 1,
  /** Seconds, and the authored height, which counts upwards. */
  y: [
    { at: 0, value: -20 },
    { at: 1 / 6, value: -177 },
    { at: 1 / 3, value: -20 },
  ],
  rotation: 0,
} as const;

/** How far below its rest the cannon is, so many milliseconds into the change. */
export function cannonChangeOffset(elapsedMs: number): number {
  const { durationMs, y: keys } = CANNON_CHANGE_CLIP;
  const seconds = Math.min(Math.max(Number.isFinite(elapsedMs) ? elapsedMs : 0, 0), durationMs) / 1000;
  const after = keys.findIndex(({ at }, index) => index > 0 && seconds <= at);
  const [from, to] = [keys[after - 1], keys[after]];
  if (!from || !to) return 0;
  const height = from.value + ((to.value - from.value) * (seconds - from.at)) / (to.at - from.at);
  return Math.max(0, keys[0].value - height);
}

/** Plays the dip on the node that carries a cannon. It has no clock: `start` and `tick` share their owner's. */
export class FishingCannonChange {
  private readonly baseY: number;
  private running: { startAt: number; finish: (() => void) | undefined } | undefined;
  private elapsed = 0;

  constructor(private readonly rig: Pick<SceneNode, 'y' | 'destroyed'>) {
    this.baseY = rig.y;
  }

  get active(): boolean {
    return this.running !== undefined;
  }

  get elapsedMs(): number {
    return this.elapsed;
  }

  get offsetY(): number {
    return this.rig.y - this.baseY;
  }

  /** False while a change runs: that one goes on. */
  start(now: number, onComplete?: () => void): boolean {
    if (this.running || this.rig.destroyed || !Number.isFinite(now)) return false;
    this.running = { startAt: now, finish: onComplete };
    this.elapsed = 0;
    this.rig.y = this.baseY;
    return true;
  }

  tick(now: number): void {
    if (!this.running) return;
    if (this.rig.destroyed) return this.cancel();
    if (!Number.isFinite(now)) return;
    const { startAt, finish } = this.running;
    const { durationMs } = CANNON_CHANGE_CLIP;
    // Whatever its owner's clock does, the dip isn't played backwards.
    this.elapsed = Math.max(this.elapsed, Math.min(durationMs, now - startAt));
    this.rig.y = this.baseY + cannonChangeOffset(this.elapsed);
    if (this.elapsed < durationMs) return;
    this.running = undefined;
    finish?.();
  }

  /** Ends a change at once and tells nobody. */
  cancel(): void {
    this.running = undefined;
    this.elapsed = 0;
    if (!this.rig.destroyed) this.rig.y = this.baseY;
  }
}
