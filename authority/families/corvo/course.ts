import { corvoSymbol } from '../../../v2/src/mirror-corvo/source';
import { axesAlong } from '../../../v2/src/mirror-corvo/world/axes';
import { mirrorCorvoWorld, type MirrorCorvoWorldContract } from '../../../v2/src/mirror-corvo/world/contract';
import { mirrorCorvoPose, type CorvoMotion, type CorvoWorldPath } from '../../../v2/src/mirror-corvo/world/pose';
import type { AuthorityFish, ServerMs } from '../../../v2/src/records/authority';
import type { Point } from '../../../v2/src/records/geometry';
import { weighted } from '../../random';
import type { Fish, Room, Species } from '../../rooms/room';
import { seenAt, toField } from './plane';

export interface CorvoFish extends Fish {
  /** The game names the fish by it. */
  readonly controllerId: string;
  readonly motion: CorvoMotion;
}

const pathsOf = new WeakMap<MirrorCorvoWorldContract, ReadonlyMap<number, CorvoWorldPath>>();

function pathOf(id: number): CorvoWorldPath {
  const world = mirrorCorvoWorld();
  const paths = pathsOf.get(world) ?? new Map(world.paths.map((path) => [path.id, path]));
  pathsOf.set(world, paths);
  return paths.get(id)!;
}

/** Fish that players can aim at swim slower than the game would have them by itself. */
const PACE = 0.6;
const SLOWEST = 0.6;

/** Seconds of a path in one second. */
export const paceOf = (symbolId: number): number => Math.max(SLOWEST, PACE * (corvoSymbol(symbolId)?.speed ?? 1));

/** Paths of a real package take times of their own. */
export const travelMs = (symbolId: number, pathId: number): number =>
  (pathOf(pathId).points.at(-1)!.elapsed / paceOf(symbolId)) * 1000;

/** Whether a path runs straight up somewhere: fish turn over there, and those that swim beside it would change sides. */
export function turnsOver(pathId: number): boolean {
  // The first entry belongs to no piece of the path.
  const [, ...axes] = pathOf(pathId).axes!;
  const ups = axes.map(({ forward }) => axesAlong(forward).up);
  return ups.some(({ x, y, z }, i) => {
    const before = ups[Math.max(0, i - 1)]!;
    return Math.hypot(x - before.x, y - before.y, z - before.z) > 1;
  });
}

/**
 * At one depth bodies would cut through each other: small fish swim before large ones, and bosses behind them all. `share`, from
 * 0 to 1, gives each shoal a depth of its own.
 */
export function layerOf({ kind, shoal }: Species, share: number): number {
  if (kind === 'boss') return -0.8;
  const [, most] = shoal;
  return most > 1 ? 0.35 + 0.35 * share : 0.2 * share;
}

export const straightOn = (species: Species): CorvoMotion => ({
  speed: paceOf(species.symbolId),
  reverse: false,
  mirror: false,
  invert: false,
  zLayer: layerOf(species, 0),
  rowOffset: 0,
});

export function placeOf(fish: Fish, now: ServerMs): Point {
  const { bornAt, species, pathId, motion } = fish as CorvoFish;
  const swimmer = { bornAt, symbolId: species.symbolId, pathId, motion };
  return toField(seenAt(mirrorCorvoPose(swimmer, pathOf(pathId), now, motion.speed).position));
}

export function fishRow(fish: Fish): AuthorityFish {
  const { id, controllerId, species, pathId, bornAt, expiresAt, generation, motion } = fish as CorvoFish;
  return { id, controllerId, symbolId: species.symbolId, pathId, bornAt, expiresAt, generation, motion };
}

/** Puts a fish into the room. The game takes it only by this form of id. */
export function release(
  room: Room,
  species: Species,
  pathId: number,
  bornAt: ServerMs,
  motion = straightOn(species),
): CorvoFish {
  const generation = ++room.lastFish;
  const controllerId = `f${generation}`;
  const ms = travelMs(species.symbolId, pathId);
  const fish: CorvoFish = {
    id: `${controllerId}-1`,
    controllerId,
    generation,
    species,
    multiple: weighted(room.random, species.prizes).multiple,
    pathId,
    motion,
    bornAt,
    travelMs: ms,
    expiresAt: Math.ceil(bornAt + ms),
    freezeSpans: [],
    place: { x: 0, y: 0 },
  };
  fish.place = placeOf(fish, room.now);
  room.fish.set(fish.id, fish);
  return fish;
}
