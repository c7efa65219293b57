/*
 * Shows a movie at a pressed place, changes it from the touch label to the hold label after a
 * while, and fades it out once released. Press, release and tick have to share one clock. The
 * owner calls `dispose` when `tick` returns false, as the mark doesn't remove itself.
 */
import type { Point, SceneNode } from '../../../../engine/index';
import { packRow } from '../../../src/pym/capture/dispatch';
import type { PymMovieClipRecord } from '../../../src/records/pym-art';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import { dragonData, dragonMovie, type PymMovieActor } from '../art';
import type { GroundLook } from '../games/PymGame';
import { FADE_MS } from './LockReticle';

/** Marks the place that the player presses. */
export class GroundMark {
  private holdsSince: number | undefined;
  private releasedAt: number | undefined;

  private constructor(
    private readonly movie: PymMovieActor,
    private readonly look: GroundLook,
    private readonly pressedAt: number,
  ) {}

  /** Nothing for a pack that has no such picture. */
  static press(layer: SceneNode, at: Point, now: number, look: GroundLook): GroundMark | undefined {
    const row = packRow(dragonData(), 'MovieClipData', look.movie) as unknown as PymMovieClipRecord | undefined;
    const movie = row && dragonMovie(row, false);
    // A movie without the touch label is disposed of here, because no mark exists yet to do it.
    if (!movie?.playLabel(look.touch)) {
      movie?.dispose();
      return undefined;
    }
    movie.node.input = 'off';
    movie.node.scale(SOURCE_SCALE);
    layer.add(movie.node);
    const mark = new GroundMark(movie, look, now);
    mark.move(at);
    return mark;
  }

  get fading(): boolean {
    return this.releasedAt !== undefined;
  }

  move({ x, y }: Point): void {
    this.movie.node.at(x, y);
  }

  release(now: number): void {
    // Only the first release counts, so a repeated call can't restart the fade.
    this.releasedAt ??= now;
  }

  /** False once it is gone. */
  tick(now: number): boolean {
    const { movie, look, pressedAt, releasedAt } = this;
    const progress = releasedAt === undefined ? 0 : (now - releasedAt) / FADE_MS;
    if (progress >= 1) return false;
    // The upper bound matters when `now` lies before the release, where the progress is negative.
    movie.node.alpha = Math.min(1, 1 - progress);
    const seconds = Math.max(0, now - pressedAt) / 1000;
    if (this.holdsSince === undefined && seconds >= look.holdAfter) {
      this.holdsSince = seconds;
      movie.playLabel(look.hold);
    }
    // The hold label runs from its own zero: held since 0.5 s, a tick at 0.7 s plays it at 0.2 s.
    movie.tick(seconds - (this.holdsSince ?? 0));
    return true;
  }

  dispose(): void {
    this.movie.dispose();
  }
}
