import type { VoskSourceArt } from '../package/VoskSourceArt';
import { readPictureFont, type PictureFont } from '../../../kit/picture/picture-font';
import type { ClipArt } from '../../../kit/picture/clip-art';
import { loadPrefabVisual } from '../../../kit/prefab/prefab-visual';
import { PANEL_ROWS } from './effect-rows';

export interface RouletteArt {
  /** The wheel at another player's cannon. */
  readonly peer: ClipArt;
  /** How the rings turn. */
  readonly motion: ClipArt;
  /** Of the outer ring, the inner ring and the score. */
  readonly fonts: readonly PictureFont[];
}

const FONTS = ['8eqp9uv0tANqK+2FRe7tUf', '1cdGZX+cJEtapja6PCsIus', 'ab3QBxp+1DibapRdh4KRpj'];

/** What the room needs to play the wheel, beside the panel itself. */
export function readRoulette(source: VoskSourceArt): Promise<RouletteArt | undefined> {
  const [prefab] = PANEL_ROWS[source.sourceId]!.Roulette!;
  const read = async () => {
    const [peer, motion, ...fonts] = await Promise.all([
      loadPrefabVisual(source, prefab, { motion: 'unCustomRouleteBonus', loop: false, centerRoot: true }),
      source.clip('animation/bonus/Roulete/rouleteBonus'),
      ...FONTS.map((id) => readPictureFont(source, id)),
    ]);
    return { peer, motion, fonts };
  };
  return source.optional(prefab, read());
}
