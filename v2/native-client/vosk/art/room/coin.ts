import type { VoskSourceArt } from '../package/VoskSourceArt';
import type { VoskClip } from '../../../kit/picture/clip-art';
import { sequence } from '../../../kit/picture/sequence';

const TURNS = /(?:^|\/)ani_(?:coin1|gold[12])_\d+$/i;
const FPS = 15;

/** A coin that turns; nothing where the package has no such pictures. */
export async function readCoin(source: VoskSourceArt): Promise<VoskClip | undefined> {
  const pictures = source.matching('cc.SpriteFrame', TURNS);
  return pictures.length ? sequence(source, pictures, FPS) : undefined;
}
