import { isInteger, isRecord, requireValue } from '../../primitives';
import { fnv1a } from '../../projection/hash';
import type { UnitText } from '../../records/authority';
import type { Mirror7011Point, Mirror7011Special } from '../records';
import { stageCount } from './kinds';

/** A fish that the hammer strikes for show; the room has no such fish. */
export interface Mirror7011HammerTarget {
  id: string;
  index: number;
  symbolId: number;
  position: Mirror7011Point;
  /** Degrees. */
  rotationY: number;
  reward: UnitText;
  odds: number;
  displayOnly: true;
}

export const HAMMER_CONTRACT = 'migration-preserve-total-fake-targets-v1';

/** Target i is struck once the first i + 1 of these have passed since the hammer fired, in milliseconds. */
export const MIRROR7011_HAMMER_DELAYS: readonly number[] = [100, 500, 400, 400, 300, 300, 200, 200, 100, 100];

const HEIGHT = 70;
/** It strikes the first kinds alone: by a special's id everybody draws the same ones, whichever come later. */
const FISH = 19;

export const mirror7011HammerCount = (critical: number): number => stageCount('hammer', critical);

const targetId = (specialId: string, index: number) => `display:${specialId}:${index}`;

/** Places the targets by the special's id, so that everybody sees the same ones. */
export function makeMirror7011HammerTargets(
  id: string,
  rewards: readonly UnitText[],
  power: number,
): Mirror7011HammerTarget[] {
  let seed = fnv1a(id);
  const draw = (below: number) => {
    seed = (Math.imul(seed, 1664525) + 1013904223) >>> 0;
    return seed % below;
  };
  return rewards.map((reward, index) => {
    const symbolId = draw(FISH);
    const x = 100 + (index % 5) * 180 + draw(41) - 20;
    const z = -360 + Math.floor(index / 5) * 430 + draw(101) - 50;
    return {
      id: targetId(id, index),
      index,
      symbolId,
      position: { x, y: HEIGHT, z },
      rotationY: draw(360),
      reward,
      odds: Number(reward) / power,
      displayOnly: true,
    };
  });
}

/** A hammer's targets, once they agree with its stages. */
export function mirror7011HammerTargets(special: Mirror7011Special): Mirror7011HammerTarget[] {
  const { id, stages, criticalMultiplier, sourceResult } = special;
  const { hammerContract, hammerTargets: targets, bagTargetIndex } = sourceResult;
  const count = mirror7011HammerCount(criticalMultiplier);
  const fits =
    hammerContract === HAMMER_CONTRACT &&
    Array.isArray(targets) &&
    targets.length === count &&
    stages.length === count &&
    isInteger(bagTargetIndex, 0, count - 1) &&
    targets.every((target, index) => isTarget(target, targetId(id, index), index, stages[index]!.reward)) &&
    holds(sourceResult.fishID, targets, 'symbolId') &&
    holds(sourceResult.fishWin, targets, 'reward') &&
    holds(sourceResult.fishOdds, targets, 'odds');
  requireValue(fits, 'MIRROR7011_HAMMER_CONTRACT');
  return targets as Mirror7011HammerTarget[];
}

function isTarget(target: unknown, id: string, index: number, reward: UnitText): target is Mirror7011HammerTarget {
  if (!isRecord(target) || !isRecord(target.position)) return false;
  const { x, y, z } = target.position;
  return (
    target.id === id &&
    target.index === index &&
    target.displayOnly === true &&
    target.reward === reward &&
    isInteger(target.symbolId, 0, FISH - 1) &&
    isWithin(target.odds, 0, Number.MAX_VALUE) &&
    isWithin(target.rotationY, 0, 360) &&
    target.rotationY !== 360 &&
    isWithin(x, 80, 840) &&
    y === HEIGHT &&
    isWithin(z, -410, 120)
  );
}

const isWithin = (value: unknown, low: number, high: number) =>
  typeof value === 'number' && value >= low && value <= high;

const holds = (list: unknown, targets: readonly Mirror7011HammerTarget[], field: keyof Mirror7011HammerTarget) =>
  Array.isArray(list) && list.length === targets.length && targets.every((target, i) => target[field] === list[i]);
