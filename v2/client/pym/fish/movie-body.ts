/*
 * Makes a fish body of a movie, with a clock of its own that the first draw sets, later draws
 * advance and hits may move.
 */
import type { SourcePackSymbol } from '../../../src/records/source-pack';
import type { PymMovieActor } from '../art/actors';
import { namesAnimation, type FishBody } from './fish-body';

const FRAME_RATE = 30;

/** Plays a movie by the fish's age. Time passes more slowly for a frozen fish, and never backwards. */
export function movieBody(movie: PymMovieActor, { art, sourceSymbol: row }: SourcePackSymbol): FishBody {
  const frameRate = (art.type === 'movieclip' && art.config.frameRate) || FRAME_RATE;
  let clock: number | undefined;
  let before = 0;
  return {
    draw({ seconds }, frozen) {
      const pace = frozen ? row.frzPlaySpeed / frameRate : 1;
      // At a `frzPlaySpeed` of 15 and 30 frames per second, 0.2 seconds spent frozen move the
      // clock by 0.1. An age below the last one adds 0.
      clock = clock === undefined ? seconds : clock + Math.max(0, seconds - before) * pace;
      before = seconds;
      movie.tick(clock);
    },
    shake() {
      clock = movie.shiftHitFrame(row.moveLabelName, row.hitShakeDenominator || 2) ?? clock;
    },
    die: (label) => ({ exact: namesAnimation(label) && movie.playLabel(label) }),
    tickDeath: (ms) => movie.tick(ms / 1000),
    dispose: () => movie.dispose(),
  };
}
