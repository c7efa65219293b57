/*
 * Keeps a list of running clips, each with its own start and end on the owner's clock. `play`
 * builds a clip hidden and adds it; `tick` then leaves it waiting, draws it at its age, or
 * disposes of it and drops it from the list.
 */
import type { SceneNode } from '../../../../engine/index';
import { FISHING_RECOVERED_MOTION } from '../../shared/effects/fishingRecoveredMotion';
import { clipSeconds } from '../../shared/effects/fishingRecoveredPlayer';
import type { RecoveredMotionLibrary } from '../../shared/records/motion';
import { RecoveredEffect } from '../clips/RecoveredEffect';

interface LiveEffect {
  readonly effect: RecoveredEffect;
  readonly eventId: string;
  readonly seat: number;
  readonly startAt: number;
  readonly endAt: number;
  started: boolean;
}

/** Plays clips once, each at a point of the field. It has no clock: `play` and `tick` share their owner's. */
export class FishingLiveEffects {
  /** The oldest first. */
  private effects: LiveEffect[] = [];

  constructor(
    private readonly parent: SceneNode,
    /** Hears of each clip when it first shows. */
    private readonly notify: (key: string, eventId: string, seat: number) => void = () => {},
  ) {}

  get size(): number {
    return this.effects.length;
  }

  /** Fails for a clip that the library lacks. */
  play(
    key: string,
    eventId: string,
    seat: number,
    x: number,
    y: number,
    now: number,
    delayMs = 0,
    rotation = 0,
    scale = 1,
    library: RecoveredMotionLibrary = FISHING_RECOVERED_MOTION,
    scaleY = scale,
  ): void {
    // Throws for an unknown key before anything is listed, so a failed call leaves no entry
    // behind.
    const effect = new RecoveredEffect(key, this.parent, library);
    effect.root.name = `fishing-live-${key}-${seat}-${eventId}`;
    // Placed once only: drawing poses the clip's nodes and switches the root's visibility, but
    // never moves the root.
    effect.root.at(x, y).scale(scale, scaleY).rotation = rotation;
    effect.root.visible = false;
    const startAt = now + delayMs;
    // A clip of 1 second at speed 2, played at 1000 with a delay of 200, runs from 1200 to 1700.
    const endAt = startAt + clipSeconds(library.effects[key]!) * 1000;
    this.effects.push({ effect, eventId, seat, startAt, endAt, started: false });
    // Shows a clip without delay at once, and brings the others up to the same time.
    this.tick(now);
  }

  tick(now: number): void {
    this.effects = this.effects.filter((live) => {
      const { effect, eventId, seat, startAt, endAt } = live;
      // Checked before the start, so a clip whose whole span falls between two ticks goes without
      // ever showing or notifying.
      if (now >= endAt) {
        effect.dispose();
        return false;
      }
      if (now < startAt) return true;
      if (!live.started) this.notify(effect.key, eventId, seat);
      live.started = true;
      effect.draw((now - startAt) / 1000);
      return true;
    });
  }

  clear(): void {
    for (const { effect } of this.effects) effect.dispose();
    this.effects = [];
  }
}
