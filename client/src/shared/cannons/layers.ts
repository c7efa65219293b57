import { lookId } from '../build/lookId';
import type { CannonImageNode } from '../records/catalogue';

/** What sets a layer apart from a visible picture on its own middle. */
export interface LayerParts {
  at?: readonly [x: number, y: number];
  anchor?: readonly [ax: number, ay: number];
  scale?: readonly [sx: number, sy: number];
  alpha?: number;
  hidden?: boolean;
}

type Layer = (
  image: string | undefined,
  size: readonly [width: number, height: number],
  parts?: LayerParts,
  children?: readonly CannonImageNode[],
) => CannonImageNode;

const layer = (
  [width, height]: readonly [number, number],
  parts: LayerParts,
  children: readonly CannonImageNode[],
): CannonImageNode => {
  const { at: [x, y] = [0, 0], anchor: [ax, ay] = [0.5, 0.5], scale: [sx, sy] = [1, 1], alpha = 1, hidden } = parts;
  return { x, y, rotation: 0, sx, sy, width, height, ax, ay, alpha, active: !hidden, children };
};

/** Layers whose pictures lie in one folder. */
export const layersOf =
  (folder: string): Layer =>
  (image, size, parts = {}, children = []) => ({
    ...layer(size, parts, children),
    ...(image !== undefined && { image: `${folder}/${image}.png` }),
  });

/** The same for the cannons that also name their pictures' atlas frames. */
export const framedLayersOf =
  (folder: string): Layer =>
  (image, size, parts = {}, children = []) => ({
    ...layer(size, parts, children),
    image: image === undefined ? null : `${folder}/${image}.png`,
    frame: image === undefined ? null : lookId(`cannon/${image}`),
    trimmed: true,
  });

/** The cannon turns about this point of its lowest layer. */
export const PIVOT: LayerParts = { anchor: [0.5, 0.9] };

/** A layer and its mirror image on the other side of the barrel. */
export const pair = (make: (side: 1 | -1) => CannonImageNode): readonly CannonImageNode[] => [make(-1), make(1)];
