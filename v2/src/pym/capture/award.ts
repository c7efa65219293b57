/*
 * Works out what a capture shows beside its reward, from an award record of unknown shape. The
 * record is first checked against the capture itself, and a mismatch stops everything. After that
 * a rolling boss, a critical and a special split are each added to the payout if they apply, so an
 * empty payout is a normal result. None of them changes the reward: they only present or divide
 * the amount already given.
 */
import { creditUnits, sourceCredits } from '../../numeric/money';
import { isInteger, isRecord, requireValue, type Fields } from '../../primitives';
import type { AuthorityFish, UnitText } from '../../records/authority';
import type { PymPayout } from '../../records/pym-capture';
import type { SourcePackId } from '../../records/source-pack';
import { isBonusMultiplier } from '../bonus/plan';
import { PYM_RULES } from '../rules';
import { isPymPaid } from '../weapons';
import { pymSupportsSourceCritical } from './dispatch';
import { ROLLING_BOSSES } from './rolling-bosses';
import { isLantern, liveKind, makeSourceSpecialPresentation } from './special-split';
import { speciesKey } from './species';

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
  // This comes first because the critical multiple is used below only once the record is known to
  // agree with the capture.
  const { criticalMultiple } = checkAward(capture);
  const symbolId = fish.symbolId;
  const lantern = isLantern(sourceId, symbolId);
  const payout: AwardPayout = {};
  const boss = ROLLING_BOSSES.get(speciesKey(sourceId, symbolId));
  // The fields after the spread override those of the table's row. The boss's bonus repeats the
  // capture's full multiple and reward and is marked as already included, so it isn't a second
  // payment.
  if (boss) payout.bonus = [{ ...boss, hideFish: false, rewardAlreadyIncluded: true, multiple, reward }];
  const { hideOtherCriticals } = PYM_RULES[sourceId].captures;
  const shown = !hideOtherCriticals || pymSupportsSourceCritical(sourceId, symbolId, weaponType);
  // An interactive capture and a lantern show no critical here; for a lantern it goes into the
  // split as `upgrade` when the weapon is a paid one.
  if (criticalMultiple > 1 && !interactive && !lantern && shown) {
    // The reward already contains the critical, so the base is found by dividing: 3000 at ×3 shows
    // a base of 1000.
    payout.critical = { multiple: criticalMultiple, baseReward: reward / criticalMultiple };
  }
  // A firecracker or chain is split over its real victims, once they are known.
  if (!interactive && !liveKind(sourceId, symbolId)) {
    const upgrade = isPymPaid(sourceId, weaponType) && criticalMultiple > 1;
    // The split may yield nothing, in which case the payout has no special result. Its lantern
    // part is passed for lanterns only, with two equal weights and the shot's stake as the unit.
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
  // Source, symbol, weapon and stake must all match, which ties the record to this kind of shot
  // and fish. The stake is compared as text, in the form that creditUnits gives it.
  requireValue(
    award.contractVersion === 'pym-original-derived-v1' &&
      award.sourceId === sourceId &&
      isInteger(fish.symbolId, 0, 9999) &&
      award.symbolId === fish.symbolId &&
      award.weaponType === weaponType &&
      award.powerUnits === creditUnits(power),
    INVALID,
  );
  // The multiple times the stake must be exactly the reward, counted in BigInt so that large
  // products aren't rounded: 30 × 100 needs a reward of 3000 and `immediateUnits` of "3000".
  requireValue(
    isInteger(award.baseMultiple, 1) &&
      isBonusMultiplier(criticalMultiple) &&
      isInteger(multiple, 1) &&
      BigInt(multiple) * BigInt(power) === BigInt(reward) &&
      award.immediateUnits === String(reward) &&
      typeof award.survivesCapture === 'boolean',
    INVALID,
  );
  // The converted amounts are dropped; the call is there for its check of each of the four texts.
  for (const amount of amounts(award)) sourceCredits(amount);
  return { criticalMultiple };
}

const amounts = ({ immediateUnits, accumulatorUnits, totalOwnedUnits, costUnits }: Fields): unknown[] => [
  immediateUnits,
  accumulatorUnits,
  totalOwnedUnits,
  costUnits,
];
