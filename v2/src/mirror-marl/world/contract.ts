import { sha256 } from '../../primitives/sha256';
import type { Point } from '../../records/geometry';
import type { MarlBounds, MirrorMarlWorldDescriptor } from '../records';
import { WORLD_VERSIONS, type MarlSourceId } from '../sources';
import { MARL_TRAITS } from '../traits';
import { BOUNDS } from './bounds';
import { openRoutes, tanabataTour } from './paths';
import type { MarlPath } from './route';
import { MUZZLE_LENGTH, SAMPLING_SEGMENTS, WORLD_TERMS } from './terms';
import { validateMirrorMarlWorldCatalog } from './validate';

/** The file "world-contract.json" of a game's package: all that client and authority must agree on to the last digit. */
export interface MirrorMarlWorldCatalog extends MirrorMarlWorldDescriptor {
  bounds: MarlBounds;
  pathSamplingSegments: number;
  cannon: { muzzleLength: number; seats: Point[] };
  bullet: { lockReflect: false; lockExitPadding: number };
  sourceSha256: string;
  paths: MarlPath[];
}

interface World {
  /** 5009 keeps to bare curves. */
  leads: boolean;
  /** From the sea's sides to the cannons, which stand between the buttons that change their bets. */
  cannons: number;
}

const WORLDS: Record<MarlSourceId, World> = {
  5001: { leads: true, cannons: 122 },
  5004: { leads: true, cannons: 144 },
  5005: { leads: true, cannons: 143 },
  5009: { leads: false, cannons: 122 },
};

/** Cannon bases by seat: bottom left, bottom right, top left, top right. */
export const cannonSeats = (sourceId: MarlSourceId): Point[] => marlWorld(sourceId).cannon.seats;

function ownSeats(sourceId: MarlSourceId): Point[] {
  const { cannons: left } = WORLDS[sourceId];
  const right = 1280 - left;
  return [
    { x: left, y: 38 },
    { x: right, y: 38 },
    { x: left, y: 682 },
    { x: right, y: 682 },
  ];
}

const made = new Map<MarlSourceId, MirrorMarlWorldCatalog>();

/** The one source of a game's world: catalogue, authority and our own packages all take it from here. */
export function marlWorld(sourceId: MarlSourceId): MirrorMarlWorldCatalog {
  const known = made.get(sourceId) ?? makeWorld(sourceId);
  made.set(sourceId, known);
  return known;
}

/** Takes the world of a package that isn't ours in the place of our own: its clients know no other. */
export function adoptMarlWorld(world: unknown): void {
  validateMirrorMarlWorldCatalog(world);
  made.set(world.sourceId, world);
}

/** What the catalogue publishes of it. */
export function marlWorldDescriptor(sourceId: MarlSourceId): MirrorMarlWorldDescriptor {
  const descriptor: Partial<MirrorMarlWorldCatalog> = { ...marlWorld(sourceId) };
  delete descriptor.paths;
  return descriptor as MirrorMarlWorldDescriptor;
}

function makeWorld(sourceId: MarlSourceId): MirrorMarlWorldCatalog {
  const { leads } = WORLDS[sourceId];
  const { paths: count, lockExitPadding } = WORLD_TERMS[sourceId];
  const tour = MARL_TRAITS[sourceId].festival ? tanabataTour() : [];
  const paths = [...openRoutes(count - tour.length, leads), ...tour];
  const frame = {
    schema: 'mirror-marl-world-v1',
    sourceId,
    version: WORLD_VERSIONS[sourceId],
    coordinate: 'x-right-y-up',
    bounds: { ...BOUNDS },
    pathSamplingSegments: SAMPLING_SEGMENTS,
    cannon: { muzzleLength: MUZZLE_LENGTH, seats: ownSeats(sourceId) },
    bullet: { lockReflect: false, lockExitPadding },
  } as const;
  const pathCatalogHash = sha256(JSON.stringify(paths));
  return { ...frame, pathCatalogHash, sourceSha256: sha256(JSON.stringify([frame, pathCatalogHash])), paths };
}
