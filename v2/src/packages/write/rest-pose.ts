/*
 * Walks the nodes below a root, parents before children, and collects a path and an inverse matrix
 * for each. Every step multiplies the matrix handed down by the node's own pose, so a bind leads
 * from the root's space into the bone's. Both lists grow together, and an index means the same
 * bone in each.
 */
import { transform } from '../model/space/transform';
import { multiply, trs, type Matrix4 } from '../model/space/matrix';
import { KINDS } from '../kinds';
import { Packed, type AssetObject, type Data } from './values';

/** What a mesh with joints needs besides: the bones below a node, and the way into each as they stand. */
export interface RestPose {
  readonly joints: readonly string[];
  readonly binds: readonly Data[];
}

export function restPose(root: AssetObject): RestPose {
  const joints: string[] = [];
  const binds: Data[] = [];
  const visit = (node: AssetObject, path: string, above: Matrix4 | undefined) => {
    const own = poseMatrix(node);
    const matrix = above ? multiply(above, own) : own;
    joints.push(path);
    binds.push([KINDS.matrix, ...inverted(matrix)]);
    for (const child of bonesOf(node)) visit(child, `${path}/${nameOf(child)}`, matrix);
  };
  // With no matrix from above, the root's own pose and name stay out of the results.
  for (const child of bonesOf(root)) visit(child, nameOf(child), undefined);
  return { joints, binds };
}

const bonesOf = ({ fields }: AssetObject) => (fields._children ?? []) as AssetObject[];
const nameOf = ({ fields }: AssetObject) => String(fields._name);

function poseMatrix({ fields }: AssetObject): Matrix4 {
  // transform gets plain number lists, so packed vectors are unwrapped first, their kind number
  // included.
  const stored = Object.entries(fields).map(([name, value]) => [name, value instanceof Packed ? value.numbers : value]);
  const { p, q, s } = transform(Object.fromEntries(stored) as Record<string, unknown>);
  return trs({ position: [p.x, p.y, p.z], rotation: [...q], scale: [s.x, s.y, s.z] });
}

/** The way back of a matrix that scales, turns and moves. */
function inverted(m: Matrix4): number[] {
  const at = (row: number, column: number) => m[column * 4 + row]!;
  // Taking the next two rows and columns in a circle gives each cofactor its sign, so none is
  // flipped by hand.
  const cofactor = (row: number, column: number) => {
    const [a, b] = [(row + 1) % 3, (row + 2) % 3];
    const [c, d] = [(column + 1) % 3, (column + 2) % 3];
    return at(a, c) * at(b, d) - at(a, d) * at(b, c);
  };
  // The determinant, by the first row. It must not be 0, so each axis needs a scale other than 0.
  const size = at(0, 0) * cofactor(0, 0) + at(0, 1) * cofactor(0, 1) + at(0, 2) * cofactor(0, 2);
  const out = Array.from({ length: 16 }, () => 0);
  for (let row = 0; row < 3; row++) {
    for (let column = 0; column < 3; column++) out[column * 4 + row] = cofactor(column, row) / size;
    // The move is undone after the turn and scale, so it needs this row's finished numbers: with x
    // scaled by 2 and moved by 6, out[0] is 0.5 and out[12] is -3.
    out[12 + row] = -[0, 1, 2].reduce((sum, i) => sum + out[i * 4 + row]! * at(i, 3), 0);
  }
  out[15] = 1;
  return out;
}
