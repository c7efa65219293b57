import { creditUnits, sourceCredits } from '../../numeric/money';
import { isInteger, isRecord, requireValue, type Fields } from '../../primitives';
import type { AuthorityFish, UnitText } from '../../records/authority';
import type { PymDragonBonus, PymPayout } from '../../records/pym-capture';
import type { SourcePackId } from '../../records/source-pack';
import { isBonusMultiplier } from '../bonus/plan';
import { isPymPaid } from '../weapons';
import { pymSupportsSourceCritical } from './dispatch';
import { makeSourceSpecialPresentation } from './special-split';

const INVALID = 'KEEL_PYM_AWARD_BINDING';

/** The authority's own account of a capture. */
export interface PymAwardContract {
  contractVersion: 'pym-original-derived-v1';
  sourceId: SourcePackId;
  symbolId: number;
  weaponType: number;
  powerUnits: UnitText;
  /** The multiple before the critical. */
  baseMultiple: number;
  criticalMultiple: 1 | 3 | 7 | 10;
  /** What the capture credited. */
  immediateUnits: UnitText;
  accumulatorUnits: UnitText;
  totalOwnedUnits: UnitText;
  costUnits: UnitText;
  survivesCapture: boolean;
}

export interface AwardedCapture {
  award: unknown;
  sourceId: SourcePackId;
  fish: Pick<AuthorityFish, 'id' | 'symbolId'>;
  reward: number;
  /** The capture's whole multiple. */
  multiple: number;
  /** The shot's stake. */
  power: number;
  weaponType: number;
  ownerId: string;
  shotSeq: number;
  eventId: string;
  /** The player steps through this capture's bonus himself. */
  interactive: boolean;
}

export type AwardPayout = Pick<PymPayout, 'bonus' | 'critical' | 'sourceSpecialResult'>;

/** What a capture with an award record shows beside its reward. */
export function projectKeelPymAward(capture: AwardedCapture): AwardPayout {
  const { sourceId, fish, reward, multiple, power, weaponType, interactive } = capture;
  const { criticalMultiple } = checkAward(capture);
  const symbolId = fish.symbolId;
  const lantern = sourceId === 7004 && symbolId === 104;
  const payout: AwardPayout = {};
  if (sourceId === 7001 && symbolId >= 100 && symbolId <= 102) {
    payout.bonus = [dragonBonus(symbolId - 99, multiple, reward)];
  }
  const shown = sourceId !== 7001 || pymSupportsSourceCritical(sourceId, symbolId, weaponType);
  if (criticalMultiple > 1 && !interactive && !lantern && shown) {
    payout.critical = { multiple: criticalMultiple, baseReward: reward / criticalMultiple };
  }
  // A firecracker or chain of 7003 is split over its real victims, once they are known.
  const live = sourceId === 7003 && symbolId >= 105 && symbolId <= 107;
  if (!interactive && !live) {
    const upgrade = isPymPaid(sourceId, weaponType) && criticalMultiple > 1;
    const split = makeSourceSpecialPresentation(
      {
        sourceId,
        symbolId,
        sessionId: capture.ownerId,
        seq: capture.shotSeq,
        fishId: fish.id,
        totalReward: reward,
        ...(lantern && { lantern: { upgrade, weights: [1, 1], stakeUnit: power } }),
      },
      capture.eventId,
    );
    if (split) payout.sourceSpecialResult = split;
  }
  return payout;
}

function checkAward(capture: AwardedCapture): Pick<PymAwardContract, 'criticalMultiple'> {
  const { award, sourceId, fish, reward, multiple, power, weaponType } = capture;
  requireValue(isRecord(award), INVALID);
  const { criticalMultiple } = award;
  requireValue(
    award.contractVersion === 'pym-original-derived-v1' &&
      award.sourceId === sourceId &&
      isInteger(fish.symbolId, 0, 9999) &&
      award.symbolId === fish.symbolId &&
      award.weaponType === weaponType &&
      award.powerUnits === creditUnits(power),
    INVALID,
  );
  requireValue(
    isInteger(award.baseMultiple, 1) &&
      isBonusMultiplier(criticalMultiple) &&
      isInteger(multiple, 1) &&
      BigInt(multiple) * BigInt(power) === BigInt(reward) &&
      award.immediateUnits === String(reward) &&
      typeof award.survivesCapture === 'boolean',
    INVALID,
  );
  for (const amount of amounts(award)) sourceCredits(amount);
  return { criticalMultiple };
}

const amounts = ({ immediateUnits, accumulatorUnits, totalOwnedUnits, costUnits }: Fields): unknown[] => [
  immediateUnits,
  accumulatorUnits,
  totalOwnedUnits,
  costUnits,
];

const BOSSES = [
  { code: 'SF_07', name: '龍珠' },
  { code: 'SF_08', name: '寶船' },
  { code: 'SF_09', name: '深淵霸主' },
];

function dragonBonus(id: number, multiple: number, reward: number): PymDragonBonus {
  return { id, ...BOSSES[id - 1]!, hideFish: false, rewardAlreadyIncluded: true, multiple, reward };
}
