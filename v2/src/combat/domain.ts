import combatFish from '../../config/combat-fish.json';
import fish from '../../config/first-generation-fish.json';
import { dragonSymbol } from '../numeric/source-packs';
import type { ServerMs } from '../records/authority';
import type { Point } from '../records/geometry';
import type { FishCourse, SceneEscape } from '../records/view-fish';
import { dragonDuration, dragonPosition, DRAGON_SPEED } from './dragon-geometry';
import { fishingPath } from './fishing-paths';
import { isTorvaneScreenFish } from './TorvaneScreenGeometry';

export { fishingCannonPosition as cannonPosition } from './fishingGeometry';

export interface SceneRules {
  /** 35 lets every fish swim at its own speed. */
  speed: number;
}

/** World units per second at scene speed 35. */
export interface FishDefinition {
  speed: number;
}

export const FISH_DEFINITIONS: ReadonlyMap<string, FishDefinition> = new Map(
  [...fish, ...combatFish].map(({ key, speed }) => [key, { speed }]),
);

/** What the first generation knows of a species; nothing for the second family's. */
export const fishDefinition = (fish: Pick<FishCourse, 'species'>): FishDefinition | undefined =>
  FISH_DEFINITIONS.get(fish.species);

const UNKNOWN_TRAVEL_MS = 40_000;

/** A fish's travel time in milliseconds. */
export function fishDuration(fish: FishCourse, { speed }: SceneRules): number {
  if (dragonSymbol(fish.species)) return dragonDuration(fish, speed);
  if (fish.travelMs) return fish.travelMs;
  const path = fishingPath(fish.pathKey);
  const definition = fishDefinition(fish);
  if (!path || !definition) return UNKNOWN_TRAVEL_MS;
  return Math.ceil(path.length / ((definition.speed * speed) / DRAGON_SPEED)) * 1000;
}

/** A fish's world point at a server time. */
export function fishingPosition(fish: FishCourse, rules: SceneRules, now: ServerMs): Point {
  if (isTorvaneScreenFish(fish.species)) return dragonPosition(fish, rules.speed, now);
  if (fish.sceneEscapeV1 && isEscape(fish.sceneEscapeV1)) return escapePoint(fish.sceneEscapeV1, now);
  if (dragonSymbol(fish.species)) return dragonPosition(fish, rules.speed, now - frozenFor(fish, now));
  const path = fishingPath(fish.pathKey);
  if (!path) return lanePoint(fish, rules, now);
  const share = (now - fish.bornAt) / fishDuration(fish, rules);
  // Just short of the end, so that there is always a next point to swim to.
  const point = splinePoint(path.points, Math.min(0.999999, Math.max(0, share)));
  return { x: point.x + (fish.offsetX ?? 0), y: point.y + (fish.offsetY ?? 0) };
}

const isEscape = ({ startedAt, endsAt, from, to }: SceneEscape) =>
  [startedAt, endsAt, from?.x, from?.y, to?.x, to?.y].every(Number.isFinite) && endsAt > startedAt;

function escapePoint({ startedAt, endsAt, from, to }: SceneEscape, now: ServerMs): Point {
  const share = Math.min(1, Math.max(0, (now - startedAt) / (endsAt - startedAt)));
  return { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
}

function frozenFor({ dragonFrost: frost }: FishCourse, now: ServerMs): number {
  if (!frost) return 0;
  const passed = Math.max(0, Math.min(now - frost.startedAt, frost.until - frost.startedAt));
  return frost.priorDelay + passed * (1 - frost.speedFactor);
}

/** Four bobbing lanes: even slots swim to the right, odd ones to the left. */
function lanePoint({ bornAt, slot = 0 }: FishCourse, { speed }: SceneRules, now: ServerMs): Point {
  const age = now - bornAt;
  const travel = ((age / 1000) * speed + slot * 139) % 1120;
  return {
    x: slot % 2 ? 1200 - travel : 80 + travel,
    y: 145 + (slot % 4) * 108 + Math.sin(age / 1500 + slot) * 23,
  };
}

/** The Catmull-Rom curve through the points; every span takes an equal share of the time. */
function splinePoint(points: readonly Point[], t: number): Point {
  const last = points.length - 1;
  const span = Math.floor(t * last);
  const u = t * last - span;
  const [a, b, c, d] = [span - 1, span, span + 1, span + 2].map((i) => points[Math.min(last, Math.max(0, i))]!);
  const along = (axis: 'x' | 'y') => {
    const [p, q, r, s] = [a![axis], b![axis], c![axis], d![axis]];
    return 0.5 * (2 * q + (r - p) * u + (2 * p - 5 * q + 4 * r - s) * u ** 2 + (3 * q - p - 3 * r + s) * u ** 3);
  };
  return { x: along('x'), y: along('y') };
}
