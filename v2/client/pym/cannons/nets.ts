import { dragonSourceFigure } from '../art';
import { enlarge } from './enlarge';
import { PYM_NATIVE_WORLD_SCALE, pymNativeCannonSpec, type PymCannonState } from './PymNativeCannonRules';
import { timedArt, type TimedArt } from './timed-art';

export type PymNet = TimedArt;

/** The nets that an ordinary cannon casts where its shot hits. */
export const pymNativeNets = (pack: number, state: PymCannonState, scale = PYM_NATIVE_WORLD_SCALE): PymNet[] =>
  pymNativeCannonSpec(pack, state).net.map(({ db, fx, delayMs }) => {
    const figure = dragonSourceFigure(db, fx.animationName);
    enlarge(figure.node, scale * fx.scale);
    return timedArt(figure, delayMs);
  });
