/** The picture on all of the figure's displays: 20 × 10, its left half red, its right half blue. */
const WIDTH = 20;
const HEIGHT = 10;

/** Stored once upright, and once a quarter turn clockwise: what was left lies on top. */
export const FIGURE_ATLAS = {
  regions: {
    name: 'Figure',
    SubTexture: [
      { name: 'upright', x: 0, y: 0, width: WIDTH, height: HEIGHT },
      { name: 'turned', x: 30, y: 0, width: HEIGHT, height: WIDTH, rotated: true },
    ],
  },
  async image(): Promise<ArrayBuffer> {
    const canvas = document.createElement('canvas');
    canvas.width = 40;
    canvas.height = 20;
    const pen = canvas.getContext('2d')!;
    const fill = (color: string, x: number, y: number) => {
      pen.fillStyle = color;
      pen.fillRect(x, y, 10, 10);
    };
    fill('#ff0000', 0, 0);
    fill('#0000ff', 10, 0);
    fill('#ff0000', 30, 0);
    fill('#0000ff', 30, 10);
    const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve));
    return blob!.arrayBuffer();
  },
};

const corners = [-10, -5, 10, -5, 10, 5, -10, 5];
const mesh = (path: string) => ({
  type: 'mesh',
  name: `${path} mesh`,
  path,
  width: WIDTH,
  height: HEIGHT,
  vertices: corners,
  uvs: [0, 0, 1, 0, 1, 1, 0, 1],
  triangles: [0, 1, 2, 0, 2, 3],
});
/** Every corner hangs on the arm alone. */
const skinned = {
  ...mesh('upright'),
  name: 'skinned',
  weights: corners.flatMap((_, i) => (i % 2 ? [] : [1, 1, 1])),
  slotPose: [1, 0, 0, 1, 0, 0],
  bonePose: [1, 1, 0, 0, 1, 0, 0],
};

const skin = {
  name: '',
  slot: [
    { name: 'hand', display: [{ name: 'upright' }, { name: 'turned' }, mesh('upright'), mesh('turned'), skinned] },
  ],
};
const waving = [
  { duration: 24, tweenEasing: 0 },
  { duration: 0, x: 24 },
];

/**
 * A skeleton file with one figure under each name. "swim" is its first animation and stands still, as do the others;
 * in "wave" the arm moves from 0 to 24 in a second.
 */
export const figureFile = (names: readonly string[], standing: Iterable<string> = []) => ({
  name: 'Figure',
  version: '5.5',
  compatibleVersion: '5.5',
  frameRate: 24,
  armature: names.map((name) => ({
    name,
    type: 'Armature',
    frameRate: 24,
    bone: [{ name: 'root' }, { name: 'arm', parent: 'root' }],
    slot: [{ name: 'hand', parent: 'arm' }],
    skin: [skin],
    animation: [
      ...[...new Set(['swim', ...standing])].map((animation) => ({ name: animation, duration: 24 })),
      {
        name: 'wave',
        duration: 24,
        playTimes: 0,
        bone: [{ name: 'arm', translateFrame: waving }],
        frame: [{ duration: 12 }, { duration: 12, events: [{ name: 'Hello', event: 'sound' }] }],
      },
    ],
  })),
});
