import { multiplyInto, type Matrix4 } from '../../../v2/src/packages/model/space/matrix';
import type { Placement } from '../node/placement';

interface Kept {
  picture: number;
  readonly matrix: Matrix4;
}

/** Apart from the nodes: flat ones need none, and there may be thousands of them. */
const known = new WeakMap<Placement, Kept>();
const own: Matrix4 = new Float64Array(16);
let picture = 0;

/** The next picture begins: nodes may have moved since the last one. */
export const beginPicture = (): void => void picture++;

/** From a node's space to the world's, as it was when it was first asked for in this picture. Nobody may change it. */
export function worldMatrix(node: Placement): Matrix4 {
  let kept = known.get(node);
  if (!kept) known.set(node, (kept = { picture: -1, matrix: new Float64Array(16) }));
  if (kept.picture === picture) return kept.matrix;
  kept.picture = picture;
  if (!node.parent) return node.matrixInto(kept.matrix);
  const above = worldMatrix(node.parent);
  return multiplyInto(above, node.matrixInto(own), kept.matrix);
}
