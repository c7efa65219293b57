/*
 * Looks up an effect's movies in the pack's tables and plays each at one point until its time is
 * over. A movie whose rows are missing or whose art fails is passed over, and the others still
 * play.
 */
import type { Point } from '../../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import type { Show } from '../../staging/Shows';
import { captureRow } from '../rows';
import type { CatchStage } from './CatchStage';

const MOST = 128;
const USUAL_MS = 500;

/** The movies of an effect where a coin arrives. */
export class Flashes {
  readonly playing;

  constructor(private readonly stage: CatchStage) {
    this.playing = stage.shows<Show>(MOST);
  }

  /** `front`: above the money panels. */
  show(effectId: number, { x, y }: Point, start: number, front: boolean): void {
    const { stage, playing } = this;
    const { port, layers } = stage;
    const tables = port.data();
    for (const id of captureRow(tables, 'Effect', effectId)?.movieClipFXIDArray ?? []) {
      const fx = captureRow(tables, 'MovieClipFX', id);
      const clip = captureRow(tables, 'MovieClipData', fx?.movieClipDataID);
      // Once `playing` is full, a new movie is left out instead of ending one that runs.
      const movie = fx && clip && !playing.full ? stage.resource(() => port.movie(clip, false)) : undefined;
      if (!movie) continue;
      const scale = (fx!.scale || 1) * SOURCE_SCALE;
      (front ? layers.coinParent : layers.parent).add(movie.node).at(x, y);
      movie.node.scale((clip!.scaleX || 1) * scale, (clip!.scaleY || 1) * scale).input = 'off';
      // A movie that reports no duration would otherwise end on its first tick.
      const end = start + (movie.durationMs || USUAL_MS);
      playing.add({
        tick(now) {
          movie.tick((now - start) / 1000);
          return now < end;
        },
        dispose: () => movie.dispose(),
      });
    }
  }
}
