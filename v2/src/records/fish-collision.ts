import type { Point } from './geometry';

/**
 * The body of a first-generation fish as its authored prefab describes it. Positions run right and down; the root's own
 * position stands for nothing, since the fish's place on its path replaces it.
 */
export interface FishCollisionPrefab {
  /** Number of the prefab, at least 1. */
  countType: number;
  sourcePrefab: string;
  /** Draw box, in design pixels. */
  drawWidth: number;
  drawHeight: number;
  /** Shares of the draw box; `anchorY` counts from its bottom edge. */
  anchorX: number;
  anchorY: number;
  /** False when the picture sits inside its untrimmed frame. */
  trimmed: boolean;
  renderFrame?: { name: string };
  /** Root first. */
  nodes: readonly FishCollisionNode[];
  colliders: readonly FishCollider[];
  animations: readonly FishAnimation[];
  /** Takes part in no collision. */
  excluded: boolean;
}

export interface FishCollisionNode extends Point {
  name: string;
  /** Index of the parent, -1 for the root. */
  parent: number;
  scaleX: number;
  scaleY: number;
}

export type FishCollider = { node: number; enabled: boolean; offset: Point } & (
  | { kind: 'circle'; radius: number }
  | { kind: 'box'; width: number; height: number }
  | { kind: 'polygon'; points: readonly Point[] }
);

export interface FishAnimation {
  node: number;
  defaultClip?: string;
  firstClip?: string;
  clips: Readonly<Record<string, FishClip>>;
}

export interface FishClip {
  /** Seconds. */
  duration: number;
  speed: number;
  tracks: readonly { node: number; props: Readonly<Record<string, readonly FishKeyframe[]>> }[];
}

export interface FishKeyframe {
  frame: number;
  value: number;
}

/** Ties a fish key to a prefab and says how the fish is shown. */
export interface FishCollisionAlias {
  /** 0 names a group without a body of its own. */
  countType: number;
  /** The fish's default scale. */
  sharpScale: number;
  /** Mirrors the fish when it swims to the right: 1 horizontally, 2 vertically, 0 never. */
  turn: 0 | 1 | 2;
  /** 0 keeps the fish upright. */
  checkToward: 0 | 1;
  clipName?: string;
  renderFrame?: { name: string };
  /** Fish hung on this one, each with [x, y upward, scale]. */
  pendantKeys?: readonly string[];
  pendantParams?: readonly (readonly [x: number, y: number, scale: number])[];
}

export type FishCollisionProfile = FishCollisionPrefab & FishCollisionAlias & { key: string };
