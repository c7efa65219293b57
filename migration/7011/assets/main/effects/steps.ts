/*
 * Firecracker and lightning pay in steps, and may end with a lucky bag. Their shows call these at the moment of each step.
 */
import { LockPointSymbolComponent } from '../battle/attack/lock-points';
import type { SymbolComponent } from '../battle/targets/SymbolComponent';
import { notify, type CommandName } from '../framework/mvc';
import type { SpecialFeatureResults } from '../protocol/result-codes';
import { getSpecialFeatureResultByName, getTargetId, type SCSyncProtocolData } from '../protocol/sync';
import { ScoreTableEnum, SymbolTableEnum } from '../tables/records';
import { tables } from '../tables/TableProxy';
import { NumberUtil } from '../util/numbers';
import { burstCoins } from './coins';
import { playCriticals } from './criticals';
import type { Coin3DConfig, GoldFishScoreData, GoldScoreConfig, Place } from './events';
import { playMedals } from './medals';
import { entriesOf, isInRange } from './selections';

type StepFeature = 'SF_51' | 'SF_52';
type Steps = SpecialFeatureResults[StepFeature];

/**
 * A result that is missing counts as no kill, and then playCoins throws no coins.
 */
const isKilled = (sync: SCSyncProtocolData) => (sync.spinResult?.mechanismResult.hitResult?.killCount ?? 0) > 0;

function playCoins(sync: SCSyncProtocolData, entries: readonly Coin3DConfig[], point: Place): void {
  if (isKilled(sync)) for (const entry of entries) burstCoins(sync, entry, point);
}

/** Coins of one landing of the firecracker; `jump` counts from 0. */
export function playFirecrackerCoins(feature: Steps, sync: SCSyncProtocolData, point: Place, jump: number): void {
  const entries = entriesOf<Coin3DConfig>(tables().getCoin3DSetTableData(SymbolTableEnum.Symbol103)?.SF_51);
  // Each landing has its own odds: with fishOdds [5, 20], jump 1 gives 20. A jump past the end, or
  // a feature without the list, counts as 0.
  const odds = feature.fishOdds?.[jump] ?? 0;
  // Only entries whose range of odds fits this landing are played; an entry without a range is
  // tested as '0'.
  playCoins(
    sync,
    entries.filter((entry) => isInRange(entry.odds ?? '0', odds)),
    point,
  );
}

/** Coins of one target that the lightning has struck. */
export function playLightingCoins(feature: Steps, sync: SCSyncProtocolData, dead: SymbolComponent | undefined): void {
  // Not each step feature has fishID, hence the check with in. The first id alone selects the row
  // of coins, whichever target is passed as dead.
  const [first] = ('fishID' in feature && feature.fishID) || [];
  if (!dead || first === undefined) return;
  const cell = tables().getCoin3DSetTableData(first)?.SF_52;
  playCoins(sync, entriesOf(cell), dead.node.worldPosition.clone());
}

interface StepWins {
  readonly fishOdds: readonly number[];
  readonly fishWin: readonly number[];
}

/**
 * Sends one notification for each entry in the score cell. The entries share the place, the bet
 * and the full lists of odds and wins, and differ in config with its distance and elapsed time.
 */
function playScores(
  command: CommandName,
  sync: SCSyncProtocolData,
  { fishOdds, fishWin }: StepWins,
  score: { readonly cell: string | undefined; readonly tableEntityID: number; readonly point: Place },
): void {
  const { ts, isSelf, playerId, targetSN, spinRequest } = sync;
  const { cell, tableEntityID, point } = score;
  for (const config of entriesOf<GoldScoreConfig>(cell))
    notify(command, {
      tableEntityID,
      ts,
      isSelf,
      playerId,
      oddsList: fishOdds,
      fishWinsList: fishWin,
      bet: spinRequest.bulletInfo.credit,
      point,
      distance: config.distance,
      elapsedTime: config.elapsedTime,
      extra: sync,
      config,
      targetSN,
    } satisfies GoldFishScoreData);
}

/**
 * Always uses the row of Symbol103, the same symbol that playFirecrackerCoins looks up. The point
 * is copied into a new object, so later changes to the caller's one don't reach the score.
 */
export const playFirecrackerScore = (sync: SCSyncProtocolData, { x, y, z }: Place, wins: StepWins): void =>
  playScores('FireFXScoreCommand', sync, wins, {
    cell: tables().getScoreSetTableData(SymbolTableEnum.Symbol103)?.SF_51,
    tableEntityID: ScoreTableEnum.FirecrackerScore,
    point: { x, y, z },
  });

export function playLightingScore(sync: SCSyncProtocolData, dead: SymbolComponent | undefined, wins: StepWins): void {
  // Without a target or its lock point component there is no place for the score, and nothing is
  // shown. The clone keeps the score's point apart from the component's own.
  const point = dead?.getComponent(LockPointSymbolComponent)?.getLockPoint().clone();
  if (!dead || !point) return;
  // The row follows the symbol of the struck target itself, whereas playLightingCoins goes by the
  // first fishID.
  const cell = tables().getScoreSetTableData(dead.getSymbolTableData().id)?.SF_52;
  playScores('LightingCrabFXScoreCommand', sync, wins, { cell, tableEntityID: ScoreTableEnum.LightingFloat, point });
}

/** The lucky bag of a critical result: the sum, and by how much it is multiplied. */
export function playFubag(sync: SCSyncProtocolData, point: Place, feature: Steps, type: StepFeature): void {
  // A feature without a multiplier shows its sum as multiplied by 1.
  const { totalWin, multiplier = 1 } = feature;
  playCriticals(sync, tables().getCriticalSetTableData(getTargetId(sync))?.[type], { point, totalWin, multiplier });
}

/** The medals for all that the hit has brought. */
export function playFubagMedal(sync: SCSyncProtocolData, type: StepFeature): void {
  const winCent = sync.spinResult?.mechanismResult.totalWin ?? 0;
  // The odds are the win in relation to the bet: a win of 500 at a credit of 10 makes 50. A credit
  // of 0 is replaced by 1 so that it never becomes the divisor.
  const odds = NumberUtil.division(winCent, sync.spinRequest.bulletInfo.credit || 1);
  // Stays undefined when the sync has no result for this feature, and is passed on like that.
  const criticalOdds = getSpecialFeatureResultByName(sync, type)?.multiplier;
  playMedals(sync, tables().getMedalSetTableData(getTargetId(sync))?.[type], { winCent, odds, criticalOdds });
}
