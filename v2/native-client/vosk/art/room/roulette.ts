import { orGap } from '../../../kit/package/or-gap';
import type { VoskSourceArt } from '../package/VoskSourceArt';
import { readVoskBitmapFont, type VoskBitmapFont } from '../../../kit/picture/bitmap-font';
import type { VoskClip } from '../../../kit/picture/clip-art';
import { loadVoskPrefabVisual } from '../prefab/prefab-visual';
import { PANEL_ROWS } from './effect-rows';

export interface RouletteArt {
  /** The wheel at another player's cannon. */
  readonly peer: VoskClip;
  /** How the rings turn. */
  readonly motion: VoskClip;
  /** Of the outer ring, the inner ring and the score. */
  readonly fonts: readonly VoskBitmapFont[];
}

const FONTS = ['8eqp9uv0tANqK+2FRe7tUf', '1cdGZX+cJEtapja6PCsIus', 'ab3QBxp+1DibapRdh4KRpj'];

/** What the room needs to play the wheel, beside the panel itself. */
export function readRoulette(source: VoskSourceArt, gaps: string[]): Promise<RouletteArt | undefined> {
  const [prefab] = PANEL_ROWS[source.sourceId]!.Roulette!;
  const read = async () => {
    const [peer, motion, ...fonts] = await Promise.all([
      loadVoskPrefabVisual(source, prefab, { motion: 'unCustomRouleteBonus', loop: false, centerRoot: true }),
      source.clip('animation/bonus/Roulete/rouleteBonus'),
      ...FONTS.map((id) => readVoskBitmapFont(source, id)),
    ]);
    return { peer, motion, fonts };
  };
  return orGap(gaps, prefab, read());
}
