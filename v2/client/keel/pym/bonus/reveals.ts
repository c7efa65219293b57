/*
 * Builds the bonus games that the client shows by itself and opens them in the bonus store of the
 * shared memory. A capture first gets a plan that depends on the game of its fish, and without a
 * plan nothing is opened; a collected pot goes straight to the bowl. Both paths add the owner,
 * reward and time, and take their id from the same serial in memory.
 */
import { HUNDREDTH } from '../../../../src/numeric/money';
import { OWN_SYMBOLS } from '../../../../src/projection/fish-row';
import { bonusOf } from '../../../../src/pym/bonus/bonus-fish';
import { makeLuckyDrawPresentation } from '../../../../src/pym/bonus/lucky-draw';
import { makeRoulettePlan } from '../../../../src/pym/bonus/roulette';
import { makeTorvanePlan, type TorvaneCode } from '../../../../src/pym/bonus/torvane';
import { makeTreasureBowlPlan } from '../../../../src/pym/bonus/treasure-bowl';
import { isPymPaid } from '../../../../src/pym/weapons';
import type { AuthorityPlayer, ServerMs } from '../../../../src/records/authority';
import type { SourceBonusState } from '../../../../src/records/pym-bonus';
import type { KnownFish } from '../fish';
import { nextSerial, type PymMemory } from '../memory';

type Owner = Pick<AuthorityPlayer, 'sessionId' | 'seat'>;
type Plan = Pick<SourceBonusState, 'packId' | 'code' | 'treasure' | 'roulette' | 'torvane' | 'luckyDraw'>;

export interface RevealedCapture {
  fish: KnownFish;
  owner: Owner;
  reward: number;
  multiple: number;
  at: ServerMs;
  eventSeq?: number;
  /** The shot's stake and bullet type. */
  power?: number;
  weaponType: number;
}

/**
 * A game starts before its first step, which is stage 0.
 */
const opening = { stage: -1, revision: 1, done: false } as const;

/** Opens the bonus game of a capture that the authority leaves to the client to show; nothing for other captures. */
export function openReveal(memory: PymMemory, capture: RevealedCapture): SourceBonusState | undefined {
  const plan = planOf(memory, capture);
  if (!plan) return undefined;
  const { fish, owner, reward, multiple, at } = capture;
  const reveal: SourceBonusState = {
    id: `reveal_${nextSerial(memory)}`,
    ...plan,
    sessionId: owner.sessionId,
    seat: owner.seat,
    fishId: fish.row.id,
    reward,
    multiple,
    ...opening,
    at: Math.floor(at),
  };
  return memory.bonuses.open(reveal);
}

/** Opens the treasure bowl of a collected pot. */
export function openCollection(memory: PymMemory, owner: Owner, reward: number, at: ServerMs): SourceBonusState {
  // No fish was caught here, so a fixed word stands in for the fish id. The multiple is measured
  // against the first power of the selection: a reward of 1000 at a power of 10 gives 100.
  return memory.bonuses.open({
    id: `accumulator_reveal_${nextSerial(memory)}`,
    ...bowl(reward),
    sessionId: owner.sessionId,
    seat: owner.seat,
    fishId: 'accumulator',
    reward,
    multiple: reward / memory.selected.powers[0]!,
    ...opening,
    at: Math.floor(at),
  });
}

/**
 * Captures and collected pots share this plan, so a bowl has the same pack and code whichever way
 * it was won.
 */
const bowl = (reward: number): Plan => ({
  packId: 7003,
  code: 'SF_37',
  treasure: makeTreasureBowlPlan(reward, 'full', undefined, HUNDREDTH),
});

function planOf({ sourceId, selected }: PymMemory, capture: RevealedCapture): Plan | undefined {
  const { fish, reward, power, eventSeq, weaponType } = capture;
  const { row, symbol } = fish;
  const game = bonusOf(sourceId, symbol);
  if (game === 'torvane') {
    // The weapon decides between the two codes, and the plan is made for the same code that the
    // state will carry.
    const code: TorvaneCode = isPymPaid(7004, weaponType) ? 'SF_18' : 'SF_05';
    return { packId: 7004, code, torvane: makeTorvanePlan(reward, code, power) };
  }
  // The bowl has no symbol of its own in the pack: the authority shows it as the first of the lucky fish.
  if (game === 'luckyDraw' && symbol === 100 && row.symbolId >= OWN_SYMBOLS) return bowl(reward);
  if (game === 'roulette') {
    // An event number of 0 is still used as the tag; only a missing one falls back to the row id.
    const tag = String(eventSeq ?? row.id);
    // Without a known stake, the first power of the selection takes its place.
    const roulette = makeRoulettePlan(reward, power ?? selected.powers[0]!, [reward], tag);
    return { packId: 7003, code: 'SF_34', roulette };
  }
  // This has to follow the bowl's test above, which takes some captures of the same game.
  if (game === 'luckyDraw') {
    return { packId: 7003, code: 'SF_38', luckyDraw: makeLuckyDrawPresentation(reward) };
  }
  return undefined;
}
