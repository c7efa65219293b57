import type { M7011CoinSurface } from './coin-surface';
import type { M7011DepthSurface } from './depth-surface';
import type { M7011OriginalSurface } from './original-surface';
import type { M7011WaveSurface } from './wave-surface';

/** What a package's material comes to here. Parts of one material share the very objects. */
export interface M7011MeshMaterial {
  /** The picture's file. */
  readonly image: string;
  /** Missing where the depth pass can't draw the material. */
  readonly surface?: M7011DepthSurface;
  readonly coinSurface?: M7011CoinSurface;
  readonly originalSurface?: M7011OriginalSurface;
  readonly blend?: 'add';
  /** How far the picture's coordinates run in a second. */
  readonly scroll?: readonly [number, number];
  /** How often the picture repeats, and from where: across, down, left, top. */
  readonly tiling?: readonly number[];
  readonly useVertexColors?: boolean;
  readonly wave?: M7011WaveSurface;
}
