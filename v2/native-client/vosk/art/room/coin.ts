import type { VoskSourceArt } from '../package/VoskSourceArt';
import { type ClipArt, sequence } from '../../../kit/picture/clip-art';

const TURNS = /(?:^|\/)ani_(?:coin1|gold[12])_\d+$/i;
const FPS = 15;

/** A coin that turns; nothing where the package has no such pictures. */
export async function readCoin(source: VoskSourceArt): Promise<ClipArt | undefined> {
  const pictures = source.matching('cc.SpriteFrame', TURNS);
  return pictures.length ? source.optional('coin', sequence(source, pictures, FPS)) : undefined;
}
