import { sha256 } from '../../primitives/sha256';
import type { Point } from '../../records/geometry';
import type { MarlBounds, MirrorMarlWorldDescriptor } from '../records';
import { WORLD_VERSIONS, type MarlSourceId } from '../sources';
import { BOUNDS } from './bounds';
import { openRoutes, tanabataTour } from './paths';
import type { MarlPath } from './route';
import { MUZZLE_LENGTH, SAMPLING_SEGMENTS, WORLD_TERMS } from './terms';

/** The file "world-contract.json" of a game's package: all that client and authority must agree on to the last digit. */
export interface MirrorMarlWorldCatalog extends MirrorMarlWorldDescriptor {
  bounds: MarlBounds;
  pathSamplingSegments: number;
  cannon: { muzzleLength: number; seats: Point[] };
  bullet: { lockReflect: false; lockExitPadding: number };
  sourceSha256: string;
  paths: MarlPath[];
}

/** Cannon bases by seat: bottom left, bottom right, top left, top right. */
export const CANNON_SEATS: readonly Readonly<Point>[] = [
  { x: 361, y: 30 },
  { x: 919, y: 30 },
  { x: 361, y: 690 },
  { x: 919, y: 690 },
];

interface World {
  /** 5009 keeps to bare curves. */
  leads: boolean;
  festival: boolean;
}

const WORLDS: Record<MarlSourceId, World> = {
  5001: { leads: true, festival: false },
  5004: { leads: true, festival: true },
  5005: { leads: true, festival: true },
  5009: { leads: false, festival: false },
};

const made = new Map<MarlSourceId, MirrorMarlWorldCatalog>();

/** The one source of a game's world: catalogue, authority and package all take it from here. */
export function marlWorld(sourceId: MarlSourceId): MirrorMarlWorldCatalog {
  const known = made.get(sourceId) ?? makeWorld(sourceId);
  made.set(sourceId, known);
  return known;
}

/** What the catalogue publishes of it. */
export function marlWorldDescriptor(sourceId: MarlSourceId): MirrorMarlWorldDescriptor {
  const descriptor: Partial<MirrorMarlWorldCatalog> = { ...marlWorld(sourceId) };
  delete descriptor.paths;
  return descriptor as MirrorMarlWorldDescriptor;
}

function makeWorld(sourceId: MarlSourceId): MirrorMarlWorldCatalog {
  const { leads, festival } = WORLDS[sourceId];
  const { paths: count, lockExitPadding } = WORLD_TERMS[sourceId];
  const tour = festival ? tanabataTour() : [];
  const paths = [...openRoutes(count - tour.length, leads), ...tour];
  const frame = {
    schema: 'mirror-marl-world-v1',
    sourceId,
    version: WORLD_VERSIONS[sourceId],
    coordinate: 'x-right-y-up',
    bounds: { ...BOUNDS },
    pathSamplingSegments: SAMPLING_SEGMENTS,
    cannon: { muzzleLength: MUZZLE_LENGTH, seats: CANNON_SEATS.map((seat) => ({ ...seat })) },
    bullet: { lockReflect: false, lockExitPadding },
  } as const;
  const pathCatalogHash = sha256(JSON.stringify(paths));
  return { ...frame, pathCatalogHash, sourceSha256: sha256(JSON.stringify([frame, pathCatalogHash])), paths };
}
