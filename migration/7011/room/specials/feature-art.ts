/*
 * Gathers the art for the rewards of the firecracker and the hammer: coins and score for each, and
 * a bag with its figure and font only for a critical win.
 */
import type { M7011CoinStyle, M7011ScoreStyle } from '../../../../v2/src/mirror7011/art';
import { loadAsset } from '../../page/engine/assets';
import { cc } from '../../page/engine/cc';
import type { FeatureArt } from '../rewards/FeatureReward';
import type { SpecialPlay } from './SpecialPlay';

/** Loads what a reward is shown with. What is missing is left out. */
export async function loadFeatureArt(
  play: SpecialPlay,
  theme: FeatureArt['theme'],
  styles: readonly M7011CoinStyle[],
  score: M7011ScoreStyle | undefined,
): Promise<FeatureArt> {
  const { art, reports } = play.host.parts;
  const name = theme === 'Fire' ? 'FIRECRACKER' : 'HAMMER';
  const isCritical = play.value.criticalMultiplier > 1;
  const font = play.self ? 'Battle_WinMedal_FNT' : 'Battle_CreditWin_Other_FNT';
  // An ordinary win gets the empty list, so all three names are undefined and nothing is loaded.
  // For a critical one the three load side by side, each with a report code that carries the
  // feature's name.
  const [bag, bagFigure, multiplierFont] = isCritical
    ? await Promise.all([
        art.special('CriticalHit', `MIRROR7011_${name}_BAG_ART`),
        reports.optional(`MIRROR7011_${name}_BAG_SPINE`, () =>
          loadAsset(art.table.criticalSpine!, cc.sp!.SkeletonData),
        ),
        reports.optional(`MIRROR7011_${name}_BAG_FONT`, () => art.font(font)),
      ])
    : [];
  return { theme, styles, coin: art.coin, score: art.scoreFor(play.self, score), bag, bagFigure, multiplierFont };
}
