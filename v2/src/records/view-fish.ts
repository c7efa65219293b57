import type { ServerMs } from './authority';
import type { Point } from './geometry';

/** What freezes have done to a fish: the earlier ones added up, and the last one. */
export interface FishFrost {
  /** Path time that the earlier freezes have cost, in milliseconds. */
  priorDelay: number;
  startedAt: ServerMs;
  until: ServerMs;
  /** Share of its speed that the fish keeps while frozen, 0 to 1. */
  speedFactor: number;
}

/** A fish's place among those that were born together. Strategy 5 is a ring; `index` counts from 1. */
export interface FishFormation {
  strategy: number;
  total: number;
  index: number;
}

/** A straight way out of the scene that overrules the fish's path. */
export interface SceneEscape {
  startedAt: ServerMs;
  endsAt: ServerMs;
  from: Point;
  to: Point;
}

/** All that the shared geometry needs to tell where a fish is. */
export interface FishCourse {
  /** "dragon7003_10" for the second family, a catalogue key for others. */
  species: string;
  pathKey: string;
  bornAt: ServerMs;
  expiresAt?: ServerMs;
  /** Fixed travel time in milliseconds; 0 means not fixed. */
  travelMs?: number;
  /** Lane of a fish whose path nobody knows. */
  slot?: number;
  offsetX?: number;
  offsetY?: number;
  visualScale?: number;
  dragonFormation?: FishFormation;
  dragonFrost?: FishFrost;
  sceneEscapeV1?: SceneEscape;
}

/** A fish as snapshots and spawn packets deliver it to the battle view. */
export interface ViewFish extends FishCourse {
  id: string;
  generation?: number;
  position?: Point;
  /** Where it will be 30 ms after `position`. */
  next?: Point;
  [familyField: string]: unknown;
}
