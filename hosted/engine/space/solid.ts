import type { MeshDraw } from '../../../engine/index';
import type { Node } from '../node/node';
import type { Camera } from './camera';

/** One draw among those of a camera. */
export interface SolidDraw extends MeshDraw {
  /** What lies behind is seen through it: such draws come last, the farthest first. */
  readonly isClear: boolean;
  /** The point that it is sorted by, and how far that is from the camera that looks just now. */
  readonly middle: ArrayLike<number>;
  distance: number;
}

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
