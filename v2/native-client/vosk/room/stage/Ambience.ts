/*
 * Drives the emitters by a clock of its own, which adds up the time between ticks, so that they go
 * on smoothly after a pause.
 */
import type { SceneNode } from '../../../../../engine/index';
import { effectNode } from '../../art/effects/room-effect';
import { createVoskWendEmitter, type VoskWendParticleSpec } from '../../art';

const LONGEST_STEP_MS = 100;

/** Bubbles that rise behind the fish all the time. They rest with the room. */
export class Ambience {
  private readonly emitters: readonly ((ms: number) => void)[];
  private last: number | undefined;
  private elapsed = 0;

  constructor(layer: SceneNode, specs: readonly VoskWendParticleSpec[] = []) {
    this.emitters = specs.map((spec) => createVoskWendEmitter(effectNode(layer), spec));
  }

  tick(now: number): void {
    // The first tick adds 0, a gap of 5000 ms adds 100, and a clock that steps back adds nothing.
    this.elapsed += Math.min(LONGEST_STEP_MS, Math.max(0, now - (this.last ?? now)));
    this.last = now;
    for (const draw of this.emitters) draw(this.elapsed);
  }
}
