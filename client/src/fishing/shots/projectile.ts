import { SceneNode } from '../../../../engine/index';
import type { FlightPath, ProjectileSample } from '../../room/FishingProjectilePath';

/** What the authority tells of a shot's time and kind. All times in milliseconds. */
export interface ProjectileTiming {
  /** Cannon 15: "approach", then "split". */
  readonly phase?: string;
  readonly flightMs?: number;
  /** How long a tongue stays out, and how long it takes to draw back. */
  readonly holdMs?: number;
  readonly retractMs?: number;
  /** Bears the mark of a special shot, such as ":laser:". */
  readonly branchId?: string;
  readonly flight?: FlightPath;
}

export interface ProjectileAnimation {
  /** `age` in milliseconds since the shot's start; `at` is where it is then. */
  tick(age: number, at: ProjectileSample): void;
  dispose(): void;
}

export interface ProjectileVisual {
  /** The owner adds, places, shows and destroys it. */
  readonly node: SceneNode;
  /** The clip that it shows. */
  readonly key: string;
  readonly animation: ProjectileAnimation;
}

export function projectileNode(): SceneNode {
  const node = new SceneNode('projectile');
  node.input = 'off';
  return node;
}
