import type { Point, SceneNode } from '../../../../../engine/index';
import type { VoskFishClips } from '../../art/fish/fish-clips';
import { clamp } from '../../art/stage';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import type { VoskBossLifecycle } from '../../../../src/vosk/room-state';
import type { BrannFish } from './brann-fish';
import { wendBossPose } from './boss-course';

/** A fish on the screen. Times are those of the device's steady clock; points are the pond's. */
export interface VoskFishActor {
  readonly key: string;
  readonly node: SceneNode;
  /** What the authority says of it now, and since when. */
  source: VoskSceneFish;
  position: Point;
  at: number;
  /** It moves from there to its new position for so many ms. */
  from: Point;
  delay: number;
  /** It stays where it is, and so does its way. */
  frozen: boolean;
  /** Milliseconds after `at` before it is seen. */
  snapshotDelay: number;
  /** How its kind looks at its size. */
  looks: VoskFishClips;
  /** How long it had swum when it was last drawn: its clip never runs back. */
  renderAge: number;
  /** How far its picture was turned when it was last drawn. Degrees, anticlockwise. */
  turned: number | undefined;
  drawnAt: number;
  /** Game 38001 alone. */
  readonly brann?: BrannFish;
  /** Set for the boss of game 38002. */
  wendBoss: VoskBossLifecycle | undefined;

  /** It was hit. */
  hitAt?: number | undefined;
  /** It has grown. */
  growthAt?: number;
  /** It goes away then, and no shot can be locked on it any more. */
  retiredAt?: number;
  /** It swims off. */
  retreat?: Retreat;
  /** A capture holds it there. */
  chainPosition?: Point;

  /** Light around the fish, and the burst when it grows: made when they are first needed. */
  aura?: SceneNode;
  growthFx?: SceneNode;
}

export interface Retreat {
  readonly at: number;
  readonly duration: number;
  readonly from: Point;
  readonly to: Point;
  readonly fades?: true;
}

/** Where a fish is shown. Callers that ask often hand in the point to be rewritten. */
export function actorPosition(actor: VoskFishActor, now: number, place: Point = { x: 0, y: 0 }): Point {
  const { chainPosition, retreat, from, position, at, delay } = actor;
  if (chainPosition) return between(chainPosition, chainPosition, 0, place);
  if (retreat) return between(retreat.from, retreat.to, (now - retreat.at) / retreat.duration, place);
  const boss = wendBossPose(actor, now);
  if (boss) return between(boss, boss, 0, place);
  return between(from, position, (now - at) / delay, place);
}

function between(from: Point, to: Point, share: number, place: Point): Point {
  const way = clamp(share, 0, 1);
  place.x = from.x + (to.x - from.x) * way;
  place.y = from.y + (to.y - from.y) * way;
  return place;
}

/** Whether it can be seen, and is not on its way out. */
export const isAround = ({ node, retiredAt }: VoskFishActor): boolean => node.visible && retiredAt === undefined;
