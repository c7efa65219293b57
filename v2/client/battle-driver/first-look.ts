import type { FishingCaptureAnimation } from '../../../client/src/fishing/captures/FishingCaptureAnimation';
import type { RecoveredMotionLibrary } from '../../../client/src/shared/records/motion';
import type { SceneNode } from '../../../engine/index';
import { fishingPath } from '../../src/combat/fishing-paths';
import type { Point } from '../../src/records/geometry';
import type { ViewFish } from '../../src/records/view-fish';
import type { FishPose, FishVisual } from '../battle-base/fish';
import type { FlightPath } from '../battle-base/flight';
import { restoredCannons } from '../battle/CannonArt';
import { fishArt } from '../main/fish-art';
import type { ShotVisual } from './shots/shot-actor';

/** What draws the first generation's rooms. None of the second family's needs it: it comes with the first such room. */
export const FIRST_LOOK: FirstLook = {};

export async function loadFirstPieces(): Promise<void> {
  const { firstLook, firstCannons } = await import('../first-look');
  Object.assign(FIRST_LOOK, firstLook);
  Object.assign(restoredCannons, firstCannons);
}

export interface FirstLook {
  /** To load before the first such room, and what readies their textures. */
  readonly assets?: readonly string[];
  warm?(): void;
  /** Throws for a species that has no clip. */
  createModeFishActor?(species: string, parent: SceneNode): { draw(seconds: number): void; dispose(): void };
  modeFishDuration?(species: string): number;
  paintFishingFish?(node: SceneNode, species: string, url: string, art: object): void;
  fishCollisionPose2?(species: string, place: FishPlace): (FishPose & { rotationDeg?: number }) | undefined;
  recoveredProjectile?(weaponId: number, origin: Point, angle: number, timing: ShotTiming): ShotVisual | undefined;
  scratchProjectile?(start: Point, end: Point, muzzle: Point): ShotVisual;
  /** The net of a cannon, where it has one, and the library that its clip is in. */
  net?(weaponId: number): { effect: string; scale?: number } | undefined;
  readonly nets?: RecoveredMotionLibrary;
  captures?(parent: SceneNode): FishingCaptureAnimation;
}

interface FishPlace extends Point {
  next: Point;
  pathStart?: Point;
  pathEnd?: Point;
  scale?: number;
  timeSeconds: number;
}

export interface ShotTiming {
  phase?: string;
  flightMs: number;
  holdMs: number;
  retractMs: number;
  branchId: string;
  flight: FlightPath;
}

const FRAME_SECONDS = 0.14;
const SHORTEST_CLIP = 0.1;

/** A first-generation fish: its clip, or else the pictures of its catalogue in turn. Nothing for an unknown species. */
export function firstFish(species: string, node: SceneNode): FishVisual | undefined {
  const art = fishArt().get(species);
  if (!art) return undefined;
  const { createModeFishActor, modeFishDuration, paintFishingFish } = FIRST_LOOK;
  try {
    const actor = createModeFishActor?.(species, node);
    const length = Math.max(SHORTEST_CLIP, modeFishDuration?.(species) ?? 0);
    if (actor) return { draw: (seconds) => actor.draw(seconds % length), dispose: () => actor.dispose() };
  } catch {
    // Most species have no clip.
  }
  const { frames } = art;
  const draw = (seconds: number) =>
    paintFishingFish?.(node, species, frames[Math.floor(seconds / FRAME_SECONDS) % frames.length]!, art);
  return { draw, dispose: () => {} };
}

export function firstPose({ species, pathKey, visualScale }: ViewFish, at: Point, next: Point, age: number): FishPose {
  const points = fishingPath(pathKey)?.points;
  const place = { ...at, next, pathStart: points?.[0], pathEnd: points?.at(-1), scale: visualScale, timeSeconds: age };
  const { rotationDeg, ...pose } = FIRST_LOOK.fishCollisionPose2?.(species, place) ?? {};
  return rotationDeg === undefined ? pose : { ...pose, rotation: rotationDeg };
}
