import { fishingPosition, type SceneRules } from '../../../src/combat/domain';
import type { ServerMs } from '../../../src/records/authority';
import type { Point } from '../../../src/records/geometry';
import type { BattleFish } from '../../battle-base/fish';

/** A pose tells where its fish will be so much later. */
const AHEAD_MS = 30;
/** How far from its time a pose is good for: one that comes early says where its fish was, and a late one lets it swim on. */
const REACH_MS = 100;

export interface FishPlace extends Point {
  /** Its way from one pose to the next: the same until the server tells of the fish again. */
  readonly dx: number;
  readonly dy: number;
}

/** Where a fish is between two poses; nothing before the first. */
export function fishPlace(fish: BattleFish, rules: SceneRules, server: ServerMs): FishPlace | undefined {
  const { data, poseAt } = fish;
  const base = data.position;
  if (!base) return undefined;
  const ahead = fish.next ?? data.next ?? fishingPosition(data, rules, poseAt + AHEAD_MS);
  const dx = ahead.x - base.x;
  const dy = ahead.y - base.y;
  const share = Math.min(REACH_MS, Math.max(-REACH_MS, server - poseAt)) / AHEAD_MS;
  return { x: base.x + dx * share, y: base.y + dy * share, dx, dy };
}
