import type { Fields } from '../../primitives';
import type { ServerMs } from '../../records/authority';
import type { Mirror7011Point, Mirror7011Special } from '../records';
import { HAMMER_CONTRACT, makeMirror7011HammerTargets } from './hammer';
import { isDraw, isRoulette, SPECIAL_KINDS, stageCount, type Mirror7011SpecialKind } from './kinds';
import { stageResult, type ShownStages } from './stage-result';
import { evenStages } from './stages';
import { BOSS } from './symbols';

/** How long an ended special is shown. */
export const SPECIAL_SHOWN_MS = 10_000;
/** How long a stage waits for the player's choice. */
export const SPECIAL_CHOICE_MS = 15_000;
/** What the authority has taken for a player who didn't choose is heard so much later at the most. */
const SPECIAL_ANSWER_MS = 3000;

/** From then on nobody shows a special any more. */
export const specialGoneAt = ({ phase, expiresAt }: Pick<Mirror7011Special, 'phase' | 'expiresAt'>): ServerMs =>
  expiresAt + (phase === 'ended' ? SPECIAL_SHOWN_MS : SPECIAL_ANSWER_MS);

/** What opened a special, and what it pays. */
export interface SpecialOpening {
  id: string;
  roomId: string;
  epoch: number;
  seat: number;
  fishId: string;
  generation: number;
  symbolId: number;
  at: ServerMs;
  power: number;
  position: Mirror7011Point;
  total: bigint;
  kind: Mirror7011SpecialKind;
  critical: number;
}

/** Spreads a total that is paid already over the stages of a bonus game. */
export function makeMirror7011Special(
  opening: SpecialOpening,
  { choiceTimeoutMs }: { choiceTimeoutMs: number },
): Mirror7011Special {
  const { id, roomId, epoch, at, kind, critical, power } = opening;
  const { featureId, options, defaultChoice } = SPECIAL_KINDS[kind];
  const rewards = evenStages(Number(opening.total), stageCount(kind, critical));
  const waits = options > 0;
  return {
    schema: 'mirror7011-special-v1',
    adaptation: 'migration-preserve-total-v1',
    id,
    roomId,
    epoch,
    sourceId: 7011,
    ownerSeat: opening.seat,
    sourceFishId: opening.fishId,
    sourceGeneration: opening.generation,
    symbolId: opening.symbolId,
    featureId,
    kind,
    at,
    expiresAt: at + (waits ? choiceTimeoutMs : SPECIAL_SHOWN_MS),
    totalReward: String(opening.total),
    rewardTiming: 'included',
    criticalMultiplier: critical,
    phase: waits ? 'choice' : 'ended',
    revision: 0,
    stage: waits ? 0 : rewards.length,
    stages: rewards.map((reward, index) => ({ index, reward, options, defaultChoice })),
    sourceResult: {
      position: { ...opening.position },
      flag: true,
      specialFeatureType: featureId,
      totalWin: String(opening.total),
      multiplier: critical,
      multiplierFlag: critical > 1,
      ...resultOf(opening, { rewards, stops: rewards.map(() => defaultChoice), power }),
    },
  };
}

const noJackpot = () => ({ grandFlag: false, grandWin: '0', jackpotFieldNum: ['0', '0', '0'] });

/** The fields of one kind, by the hosted game's own names. */
function resultOf(opening: SpecialOpening, stages: ShownStages): Fields {
  const { kind, power, symbolId } = opening;
  const totalOdds = Number(opening.total) / power;
  if (isDraw(kind)) {
    const redEnvelopeList = Array<number>(5).fill(totalOdds);
    return { awardType: 0, redEnvelopeList, ...stageResult(kind, stages), ...noJackpot(), totalOdds };
  }
  if (isRoulette(kind)) {
    return { awardType: 1, ...stageResult(kind, stages), reelChangePosition: [], ...noJackpot(), totalOdds };
  }
  if (kind === 'scratch') return scratchResult(opening);
  if (kind === 'hammer') return hammerResult(opening, stages);
  if (kind === 'critical') return symbolId === BOSS ? { totalOdds } : {};
  return stageResult(kind, stages);
}

/** The total lies under the three winning fields of the card. */
function scratchResult({ total, critical, symbolId }: SpecialOpening): Fields {
  const awardIndex = [0, 3, 6];
  return {
    cardType: critical > 1 ? 3 : symbolId === BOSS ? 2 : 1,
    scratchedAwards: Array.from({ length: 8 }, (_, field) => (awardIndex.includes(field) ? String(total) : '0')),
    awardIndex,
    winWithoutMultiplier: String(Math.floor(Number(total) / critical)),
  };
}

function hammerResult({ id, critical }: SpecialOpening, { rewards, power }: ShownStages): Fields {
  const targets = makeMirror7011HammerTargets(id, rewards, power);
  return {
    showType: critical > 1 ? 2 : 1,
    hammerContract: HAMMER_CONTRACT,
    hammerTargets: targets,
    bagTargetIndex: Math.floor(targets.length / 2),
    fishID: targets.map(({ symbolId }) => symbolId),
    fishOdds: targets.map(({ odds }) => odds),
    fishWin: [...rewards],
  };
}
