import type { SceneNode } from '../../../../../engine/index';
import type { VoskFishActor } from './FishActor';
import type { FishPose } from './poses';

/** What only the fish of game 38001 have: their clips go by a clock of their own, which a hit sets back. */
export interface BrannFish {
  /** What the authority has said of late, in order of time. */
  readonly poses: FishPose[];
  /** Their swimming began then. */
  swimAt?: number;
  /** It begins anew at these times. */
  readonly restarts: number[];
  /** A great catch turns round and round, from this angle on. */
  spin?: { readonly startedAt: number; readonly angle: number };
  puffer?: Puffer;
}

/** The fish that grows. It shows an older size for as long as a clip of that size plays. */
export interface Puffer {
  swimLevel: number;
  hitLevel?: number | undefined;
  /** What it is worth changes. */
  rate?: { readonly from: number; readonly to: number; readonly at: number };
  rateLabel?: SceneNode;
  shownRate?: string;
}

export const PUFFER = 31;
const SPIN_MS = 330;
/** The toad and the bottle only flinch. */
const FLINCHING: readonly number[] = [25, 30];
export const FLINCH_MS = 200;
/** Purses: their clips don't wait for a hit to end. */
const isPurse = (type: number) => type >= 27 && type <= 29;

/** Toad, purses, bottle and puffer have theirs where their prefabs lay it. */
export const movesShadow = (type: number): boolean => type !== 25 && type < 27;

export const flinches = ({ brann, source }: VoskFishActor): boolean =>
  brann !== undefined && FLINCHING.includes(source.vosk.fishType);

/** Lets the swim clips that have come due begin. What hurt the fish before is over then. */
export function restartSwim(actor: VoskFishActor, { restarts, puffer }: BrannFish, now: number): void {
  while (restarts.length > 0 && restarts[0]! <= now) {
    const at = restarts.shift()!;
    actor.brann!.swimAt = at;
    if (puffer) puffer.swimLevel = actor.source.vosk.level;
    if (actor.hitAt !== undefined && actor.hitAt <= at) endHit(actor, puffer);
  }
}

export function endHit(actor: VoskFishActor, puffer: Puffer | undefined): void {
  actor.hitAt = undefined;
  if (puffer) puffer.hitLevel = undefined;
}

/** How long the swim clip has been playing. */
export function swimAge(actor: VoskFishActor, brann: BrannFish, now: number, hitEnd: number): number {
  brann.swimAt ??= now;
  const from = isPurse(actor.source.vosk.fishType) ? brann.swimAt : Math.max(brann.swimAt, hitEnd);
  return Math.max(0, now - from);
}

/** Degrees, clockwise on the screen. */
export const spinAngle = ({ startedAt, angle }: NonNullable<BrannFish['spin']>, now: number): number =>
  angle - (180 * (now - startedAt)) / SPIN_MS;
