import type { SceneNode } from '../../../../engine/index';
import { originalPymFrozen } from '../../../src/numeric/pym-weapons';
import type { SourceSymbolRow } from '../../../src/records/source-pack';
import type { PymFigure } from '../art/figure';
import type { FishManner } from './fish-body';

const STONE_ALPHA = 0.5;

/** Plays what the pose names. Fish of one kind that have come at different times don't swim in step. */
export function swimManner(figure: PymFigure, usual: string): FishManner {
  let shown = '';
  return {
    draw({ pose: { animation = usual }, seconds }) {
      if (animation === shown) return;
      shown = animation;
      figure.play(animation, { from: seconds * figure.pace });
    },
  };
}

/** The fish that grows shows the weapon that it brings, which follows the player's own. */
export const swimLabel = ({ id, moveLabelName }: SourceSymbolRow, growing: number | undefined, level = 1): string =>
  id === growing ? `${moveLabelName}_LV${level}` : moveLabelName;

/** A weapon fish turns to stone for weapons that can't hit it. */
export function weaponManner(
  figure: PymFigure,
  pack: number,
  symbol: SourceSymbolRow,
  growing: number | undefined,
): FishManner {
  let shown = '';
  let level = 1;
  return {
    draw({ weapon }) {
      if (weapon <= 2) level = weapon + 1;
      const locked = originalPymFrozen(pack, symbol.id, weapon);
      const label = locked ? symbol.stoneLabelName : swimLabel(symbol, growing, level);
      if (label === shown) return;
      shown = label;
      figure.play(label, { rounds: locked ? 1 : 0 });
    },
  };
}

/** One that shows half transparent meanwhile. */
export function fadingWeaponManner(
  figure: PymFigure,
  pack: number,
  symbol: SourceSymbolRow,
  parent: SceneNode,
): FishManner {
  let swim = swimManner(figure, symbol.moveLabelName);
  let stone = false;
  return {
    draw(moment) {
      const frozen = originalPymFrozen(pack, symbol.id, moment.weapon);
      if (frozen !== stone) {
        stone = frozen;
        parent.alpha = stone ? STONE_ALPHA : 1;
        if (stone) figure.play(symbol.stoneLabelName, { rounds: 1 });
        else swim = swimManner(figure, symbol.moveLabelName);
      }
      if (!stone) swim.draw(moment);
    },
  };
}
