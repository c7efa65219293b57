import { dragonSourceFigure } from '../art';
import { enlarge } from '../cannons/enlarge';
import { PYM_NATIVE_WORLD_SCALE } from '../cannons/PymNativeCannonRules';
import { timedArt, type TimedArt } from '../cannons/timed-art';
import { pymWeaponEffectRows } from './PymWeaponPresentation';

/** How players see what others' shots do. */
const OTHERS_ALPHA = 0.5;

/** What a special shot shows where it hits, or where it ends. */
export function pymWeaponEffects(pack: number, type: number, ending: boolean, own: boolean): TimedArt[] {
  const rows = pymWeaponEffectRows(pack, type, ending).filter(({ fx }) => own || fx.isShowByOther);
  return rows.map(({ db, fx, delay }) => {
    const figure = dragonSourceFigure(db, fx.animationName);
    enlarge(figure.node, PYM_NATIVE_WORLD_SCALE * fx.scale);
    if (!own && fx.isAlphaByOther) figure.node.alpha = OTHERS_ALPHA;
    return timedArt(figure, delay);
  });
}
