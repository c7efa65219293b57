import type { Vector3 } from './paths';

/** A box of a fish's body in model units: centre, rotation as a unit quaternion, and full extent. */
export type CorvoBodyBox = readonly [
  cx: number,
  cy: number,
  cz: number,
  qx: number,
  qy: number,
  qz: number,
  qw: number,
  sx: number,
  sy: number,
  sz: number,
];

/** A body box ready to be measured against: its rotation leads from the model into the box. */
export interface CorvoBox {
  readonly centre: Vector3;
  readonly rotation: Vector3 & { w: number };
  readonly halfExtents: Vector3;
}

/** Fish whose bodies one box would fit badly. All others have the box of their symbol row. */
// prettier-ignore
export const CORVO_BODY_BOXES: Readonly<Record<number, readonly CorvoBodyBox[]>> = {
  15: [
    [0, 6, 8, 0, 0, 0, 1, 62, 58, 96],
    [0, 10, -64, 0, 0, 0, 1, 26, 30, 52],
    [-29.332, 40.584, -51.109, -0.1524661471, -0.2561448566, -0.4882267473, 0.8202307783, 46.94, 6.986, 23.569],
    [29.332, 40.584, -51.109, -0.1524661471, 0.2561448566, 0.4882267473, 0.8202307783, 46.94, 6.986, 23.569],
    [0, 4, 22, 0, 0, 0, 1, 148, 8, 40],
  ],
  16: [
    [0, -5.011, -7, 0, 0, 0, 1, 46.184, 28.628, 77],
    [0, 2.032, -15, 0, 0, 0, 1, 80, 4.485, 20],
    [0, 13.431, -7, 0, 0, 0, 1, 16.488, 8.955, 13],
  ],
  17: [
    [0, -20, 20, 0, 0, 0, 1, 66, 60, 92],
    [0, -14, -36, 0, 0, 0, 1, 34, 34, 30],
    [0, 16, 12, 0, 0, 0, 1, 14, 26, 44],
    [0, -26, 24, 0, 0, 0, 1, 148, 10, 34],
  ],
  203: [
    [0, -7.849, 0, 0, 0, 0, 1, 58.645, 26.112, 50],
    [0, 14, 0, 0, 0, 0, 1, 40, 18, 40],
    [-40, -4, 0, 0, 0, 0, 1, 20, 14, 34],
    [40, -4, 0, 0, 0, 0, 1, 20, 14, 34],
    [0, -24, 0, 0, 0, 0, 1, 30, 10, 30],
  ],
};

export const readBox = ([cx, cy, cz, qx, qy, qz, qw, sx, sy, sz]: CorvoBodyBox): CorvoBox => ({
  centre: { x: cx, y: cy, z: cz },
  rotation: { x: -qx, y: -qy, z: -qz, w: qw },
  halfExtents: { x: sx / 2, y: sy / 2, z: sz / 2 },
});
