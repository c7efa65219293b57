import type { ListedClip, ListedNode } from '../../../v2/src/packages/write';
import { fromEuler } from '../../../v2/src/packages/model/space/vector';

/** What a body does over a clip: how far it turns as a whole, and how its spine bends, in degrees. */
export interface Stroke {
  readonly seconds: number;
  /** How far each joint bends to either side. */
  readonly bend: number;
  /** Times that the body swings in the clip. */
  readonly beats?: number;
  /** How much of it shows as up and down. */
  readonly lift?: number;
  /** Turns about its own length, upright and across, at a share of the clip; and where it is meanwhile. */
  readonly whole?: (share: number) => {
    roll?: number;
    yaw?: number;
    pitch?: number;
    y?: number;
    z?: number;
    size?: number;
  };
}

const ROOT = 'body';
const REST = { quat: [0, 0, 0, 1], scale: [1, 1, 1] } as const;
const SAMPLE = 30;
const KEYS_A_BEAT = 8;

const nameOf = (joint: number) => `spine${joint}`;
const pathOf = (joint: number) => `${ROOT}/${Array.from({ length: joint + 1 }, (_, i) => nameOf(i)).join('/')}`;

/** Places of the joints from head to tail. */
export const spineOf = (length: number, [, z]: readonly [number, number], joints = 6): number[] =>
  Array.from({ length: joints }, (_, i) => z + length * (0.28 - (i / (joints - 1)) * 0.66));

const moved = (z: number) => [1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, -z, 1];

/** One mesh on a spine. Further nodes hang on the first joint. */
export function spineNodes(
  joints: readonly number[],
  onHead: readonly Omit<ListedNode, 'path' | 'children'>[] = [],
): ListedNode[] {
  const [first] = joints as [number];
  const extra = onHead.map((node, i) => ({
    ...node,
    path: `${pathOf(0)}/${node.name}`,
    children: [],
    at: joints.length + 2 + i,
  }));
  return [
    { name: ROOT, path: ROOT, position: [0, 0, 0], ...REST, children: [1, joints.length + 1] },
    ...joints.map((z, i): ListedNode => ({
      name: nameOf(i),
      path: pathOf(i),
      position: [0, 0, i === 0 ? first : z - joints[i - 1]!],
      ...REST,
      children: [...(i + 1 < joints.length ? [i + 2] : []), ...(i === 0 ? extra.map(({ at }) => at) : [])],
      uniqueBindPose: moved(z),
    })),
    { name: 'flanks', path: `${ROOT}/flanks`, position: [0, 0, 0], ...REST, children: [], mesh: 0 },
    ...extra.map(({ at: _at, ...node }): ListedNode => node),
  ];
}

export function swimClip(
  joints: readonly number[],
  { seconds, bend, beats = 1, lift = 0.22, whole }: Stroke,
): ListedClip {
  const count = beats * KEYS_A_BEAT * (whole ? 2 : 1);
  const keys = <Row>(value: (share: number) => Row) => Array.from({ length: count + 1 }, (_, i) => value(i / count));
  const turn = (x: number, y: number, z: number) => fromEuler({ x, y, z });
  const spine = joints.map((_, i) => {
    // The head steers against the tail, which swings furthest.
    const reach = bend * (i === 0 ? -0.5 : 0.35 + (0.9 * i) / (joints.length - 1));
    const quat = keys((share) => {
      const wave = Math.sin(2 * Math.PI * (share * beats - i * 0.13));
      return [share * seconds, ...turn(reach * lift * wave, reach * wave, 0)];
    });
    return [pathOf(i), { quat }] as const;
  });
  const body = whole && {
    quat: keys((share) => {
      const { roll = 0, yaw = 0, pitch = 0 } = whole(share);
      return [share * seconds, ...turn(pitch, yaw, roll)];
    }),
    position: keys((share) => [share * seconds, 0, whole(share).y ?? 0, whole(share).z ?? 0]),
    scale: keys((share) => [share * seconds, ...Array.from({ length: 3 }, () => whole(share).size ?? 1)]),
  };
  return { duration: seconds, sample: SAMPLE, tracks: { ...(body && { [ROOT]: body }), ...Object.fromEntries(spine) } };
}
