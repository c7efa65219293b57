import { picture, visibleBox, type Box, type Canvas } from '../../kit';
import { pictures, type PictureRow, type Row } from '../bundle/rows';
import { swimFrames } from './fish-rows';

/** How large a fish may stand on a card. */
export const PORTRAIT = [184, 116] as const;
export const portraitOf = (symbolId: number): string => `texture/auto/fish_${symbolId}`;

/** Fish for the cards of a list: each as large as a card lets it be. */
export const portraits = (symbolIds: readonly number[], fish: readonly Row[]): PictureRow[] =>
  symbolIds.flatMap((symbolId) => {
    const pose = swimFrames(`Fish_${symbolId}`)[2]!;
    const row = fish.find((entry): entry is PictureRow => 'draw' in entry && entry.path === pose);
    if (!row) throw new Error(`There is no picture ${pose}.`);
    return pictures('texture/auto', { [`fish_${symbolId}`]: () => fitted(row.draw()) }, 'texture/auto/fish');
  });

function fitted(fish: Canvas): Canvas {
  const [w, h] = PORTRAIT;
  const seen: Box = visibleBox(fish) ?? { x: 0, y: 0, w: fish.width, h: fish.height };
  const scale = Math.min(w / seen.w, h / seen.h);
  const size = { w: seen.w * scale, h: seen.h * scale };
  return picture(w, h, (pen) =>
    pen.drawImage(fish, seen.x, seen.y, seen.w, seen.h, (w - size.w) / 2, (h - size.h) / 2, size.w, size.h),
  );
}
