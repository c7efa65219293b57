import { picture, visibleBox, type Box, type Canvas } from '../../kit';
import { pictures, type PictureRow, type Row } from '../bundle/rows';
import { swimFrames } from './fish-rows';
import { JELLIES } from './swimmer';

/** How large a fish may stand on a card. */
export const PORTRAIT = [184, 116] as const;
export const portraitOf = (symbolId: number): string => `texture/auto/fish_${symbolId}`;

interface Kind {
  readonly symbolId: number;
  readonly name: string;
}

/** Fish for the cards of a list: each as large as a card lets it be. */
export const portraits = (kinds: readonly Kind[], fish: readonly Row[]): PictureRow[] =>
  kinds.flatMap(({ symbolId, name }) => {
    const draw = poseOf(symbolId, fish);
    return portrait(symbolId, () => fitted(JELLIES.has(name) ? upright(draw()) : draw()));
  });

export const portrait = (symbolId: number, draw: () => Canvas): PictureRow[] =>
  pictures('texture/auto', { [`fish_${symbolId}`]: draw }, 'texture/auto/fish');

/** Draws a fish in the middle of its stroke. */
export function poseOf(symbolId: number, fish: readonly Row[]): () => Canvas {
  const pose = swimFrames(`Fish_${symbolId}`)[2]!;
  const row = fish.find((entry): entry is PictureRow => 'draw' in entry && entry.path === pose);
  if (!row) throw new Error(`There is no picture ${pose}.`);
  return row.draw;
}

/** Jellyfish lie on their side in their pictures, for they swim bell first. */
const upright = (fish: Canvas): Canvas =>
  picture(fish.height, fish.width, (pen) => {
    pen.rotate(Math.PI / 2);
    pen.drawImage(fish, 0, -fish.height);
  });

/** Small fish are enlarged by the card: their pictures have no more pixels than there are to see. */
function fitted(fish: Canvas): Canvas {
  const seen: Box = visibleBox(fish) ?? { x: 0, y: 0, w: fish.width, h: fish.height };
  const [w, h] = PORTRAIT;
  const scale = Math.min(w / seen.w, h / seen.h);
  const detail = Math.min(1, 1 / scale);
  return picture(w * detail, h * detail, (pen) => {
    pen.scale(detail, detail);
    pen.translate(w / 2, h / 2);
    pen.scale(scale, scale);
    pen.drawImage(fish, seen.x, seen.y, seen.w, seen.h, -seen.w / 2, -seen.h / 2, seen.w, seen.h);
  });
}
