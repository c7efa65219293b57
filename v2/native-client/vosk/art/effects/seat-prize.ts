import type { SceneNode } from '../../../../../engine/index';
import type { VoskSourceArt } from '../package/VoskSourceArt';
import { drawPictureText, readPictureFont, type PictureFont } from '../../../kit/picture/picture-font';
import type { ClipArt } from '../../../kit/picture/clip-art';
import { findNode } from '../../../kit/prefab/find-node';
import { PoseLayer } from '../../../kit/prefab/PoseLayer';
import { loadPrefabVisual } from '../../../kit/prefab/prefab-visual';
import { restPoseOf } from '../../../kit/prefab/values';

/** The large coin that bursts at a seat which has won much, and the amount on it. */
export interface VoskSeatPrizeArt {
  readonly clip: ClipArt;
  /** Where the amount is on it. */
  readonly label: PoseLayer;
  readonly own?: PictureFont;
  readonly peer?: PictureFont;
  readonly textSize: number;
}

const COIN = 'prefab/coin/BigCoin';
const TEXT_SIZES: Readonly<Record<number, number>> = { 14003: 72 };
const TEXT_SIZE = 90;

export async function prepareVoskSeatPrize(source: VoskSourceArt): Promise<VoskSeatPrizeArt> {
  const [prefab, clip, motion] = await Promise.all([
    source.prefab(COIN),
    loadPrefabVisual(source, COIN, { motion: 'bigcoin', loop: false, centerRoot: true }),
    source.clip('animation/bonus/Roulete/bigcoin'),
  ]);
  const links = prefab.dependencies.filter(({ field }) => field === '_font');
  // Without a font the room writes the amount itself.
  const fonts = links.map(({ uuid }) => source.optional('big coin font', readPictureFont(source, uuid)));
  const [own, peer] = await Promise.all(fonts);
  const textSize = TEXT_SIZES[source.sourceId] ?? TEXT_SIZE;
  const label = new PoseLayer(undefined, restPoseOf(prefab, findNode(prefab, 'Label') ?? {}));
  label.drive({ ...clip, loop: false }, motion.channels?.get('Label') ?? []);
  return { clip, label, own, peer, textSize };
}

/** False, and nothing drawn, where the amount can't be written in the game's letters. */
export const drawVoskPrizeAmount = (node: SceneNode, art: VoskSeatPrizeArt, text: string, own: boolean): boolean =>
  drawPictureText(node, own ? art.own : art.peer, text, art.textSize);

/** Puts the amount where it is at that age of the coin. */
export function poseVoskPrizeAmount(node: SceneNode, { label }: VoskSeatPrizeArt, elapsedMs: number): void {
  const { matrix, alpha } = label.at(elapsedMs, elapsedMs);
  node.setMatrix(matrix);
  node.alpha = alpha;
}
