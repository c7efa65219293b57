/*
 * Turns each net that `packNets` lists into a figure, sizes it and wraps it as timed art, which
 * starts at once unless it has a delay.
 */
import { dragonSourceFigure } from '../art';
import { enlarge } from './enlarge';
import { packNets } from './pack-cannon';
import { PYM_NATIVE_WORLD_SCALE, pymNativeCannonSpec, type PymCannonState } from './PymNativeCannonRules';
import { timedArt, type TimedArt } from './timed-art';

export type PymNet = TimedArt;

/** The nets that an ordinary cannon casts where its shot hits. */
export const pymNativeNets = (pack: number, state: PymCannonState, scale = PYM_NATIVE_WORLD_SCALE): PymNet[] =>
  packNets(pymNativeCannonSpec(pack, state)).map(({ db, animation, delayMs, scale: own }) => {
    const figure = dragonSourceFigure(db, animation);
    // Both scales multiply: an own scale of 0.5 halves that net alone.
    enlarge(figure.node, scale * own);
    return timedArt(figure, delayMs);
  });
