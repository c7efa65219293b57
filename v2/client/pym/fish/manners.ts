import type { SceneNode } from '../../../../engine/index';
import { originalPymFrozen } from '../../../src/numeric/pym-weapons';
import type { SourceSymbolRow } from '../../../src/records/source-pack';
import type { PymFigure } from '../art/figure';
import type { FishManner } from './fish-body';

const STONE_ALPHA = 0.5;
/** This fish of 7001 shows the weapon that it brings, which grows with the player's own. */
const UPGRADE = 201;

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

export const swimLabel7001 = ({ id, moveLabelName }: SourceSymbolRow, level = 1): string =>
  id === UPGRADE ? `${moveLabelName}_LV${level}` : moveLabelName;

/** Weapon fish of 7001 turn to stone for weapons that can't hit them. */
export function weaponManner7001(figure: PymFigure, symbol: SourceSymbolRow): FishManner {
  let shown = '';
  let level = 1;
  return {
    draw({ weapon }) {
      if (weapon <= 2) level = weapon + 1;
      const locked = originalPymFrozen(7001, symbol.id, weapon);
      const label = locked ? symbol.stoneLabelName : swimLabel7001(symbol, level);
      if (label === shown) return;
      shown = label;
      figure.play(label, { rounds: locked ? 1 : 0 });
    },
  };
}

/** Weapon fish of 7003 do as well, and show half transparent meanwhile. */
export function weaponManner7003(figure: PymFigure, symbol: SourceSymbolRow, parent: SceneNode): FishManner {
  let swim = swimManner(figure, symbol.moveLabelName);
  let stone = false;
  return {
    draw(moment) {
      const frozen = originalPymFrozen(7003, symbol.id, moment.weapon);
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
