import type { DrawPlace, MeshDraw } from '../../../engine/index';
import type { Node } from '../node/node';
import type { Camera } from './camera';

/** What lies behind a clear draw is seen through it: such draws come last, the farthest first. */
export const OPAQUE = 0;
export const CLEAR = 1;

/** One draw among those of a camera. */
export interface SolidDraw extends MeshDraw, DrawPlace {
  /** The point that it is sorted by, and how far that is from the camera that looks just now. */
  readonly middle: ArrayLike<number>;
  distance: number;
}

/** The numbers of a draw whose vertices lie in the world already. */
export const IN_THE_WORLD: ReadonlyMap<string, Float32Array> = new Map([
  ['u_model', Float32Array.from([1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1])],
]);

/** A component that cameras see. */
export interface Solid {
  readonly node: Node;
  /** Once a picture, before any camera looks: nodes have moved. */
  follow(): void;
  /** Adds what a camera sees of it. */
  show(camera: Camera, draws: SolidDraw[]): void;
}

const solids = new Set<Solid>();

export const enterSpace = (solid: Solid): void => void solids.add(solid);
export const leaveSpace = (solid: Solid): void => void solids.delete(solid);
export const allSolids = (): Iterable<Solid> => solids;
