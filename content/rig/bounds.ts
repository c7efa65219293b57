/*
 * Cuts the empty borders off a rig's pictures and measures the box around the rig at rest.
 * `trimmed` returns a new rig and leaves the given one alone; `boundsOf` takes each part's first
 * picture through the resting matrix of its bone.
 */
import { picture, visibleBox } from '../kit';
import { jointMatrices } from './posed';
import { artsOf, boneOf, type Art, type Rig } from './rig';

/**
 * Parts that share a picture get the very same cut back, which lets the exporter store it once.
 */
const cuts = new WeakMap<Art, Art>();

function trim(art: Art): Art {
  const known = cuts.get(art);
  if (known) return known;
  const { detail } = art;
  // A picture with nothing visible keeps a single pixel.
  const box = visibleBox(art.image) ?? { x: 0, y: 0, w: 1, h: 1 };
  const image = picture(box.w, box.h, (pen) => pen.drawImage(art.image, -box.x, -box.y));
  // The box is in pixels and the place in units: a border of 10 pixels at a detail of 2 moves the
  // picture by 5, so it stays where it was.
  const place = { x: art.x + box.x / detail, y: art.y + box.y / detail, w: box.w / detail, h: box.h / detail };
  const cut = { image, detail, ...place };
  cuts.set(art, cut);
  return cut;
}

/** The same rig without empty borders around its pictures. */
export const trimmed = (rig: Rig): Rig => ({
  ...rig,
  parts: rig.parts.map((part) => {
    const worn = artsOf(part).map(([name, art]) => [name, trim(art)] as const);
    return worn.length > 0 ? { ...part, art: Object.fromEntries(worn) } : part;
  }),
});

/** The box around a resting rig, without its lights. */
export function boundsOf(rig: Rig): { x: number; y: number; width: number; height: number } {
  const rest = jointMatrices(rig);
  const corners = rig.parts.flatMap((part) => {
    const first = artsOf(part)[0]?.[1];
    if (!first || part.add) return [];
    const [a, b, c, d, tx, ty] = rest.get(boneOf(part))!;
    return [
      [first.x, first.y],
      [first.x + first.w, first.y],
      [first.x, first.y + first.h],
      [first.x + first.w, first.y + first.h],
    ].map(([x, y]) => [a * x! + c * y! + tx, b * x! + d * y! + ty] as const);
  });
  // Without corners the minimum would be infinite.
  if (corners.length === 0) return { x: 0, y: 0, width: 0, height: 0 };
  const [xs, ys] = [corners.map(([x]) => x), corners.map(([, y]) => y)];
  const [x, y] = [Math.min(...xs), Math.min(...ys)];
  return {
    x: Math.round(x),
    y: Math.round(y),
    width: Math.round(Math.max(...xs) - x),
    height: Math.round(Math.max(...ys) - y),
  };
}
