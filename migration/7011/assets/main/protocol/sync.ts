/*
 * What the server says of hits, and what the game asks of it. Whoever shows a hit reads it through these functions.
 */
import { fail, isRecord, requireValue, type Fields } from '../../../../../v2/src/primitives';
import { TableUtil, tables } from '../tables/TableProxy';
import type { Own } from './messages';
import type { BulletInfoProtocolData } from './requests';
import type {
  MagazineProtocolData,
  MechanismCode,
  MechanismResult,
  MechanismResults,
  SpecialFeatureCode,
  SpecialFeatureResult,
  SpecialFeatureResults,
} from './result-codes';

export type { MechanismResult, SpecialFeatureResult } from './result-codes';

/** What the server says of one hit. All amounts are thousandths of a credit. */
export interface SCSyncProtocolData extends Own {
  readonly playerId: number;
  readonly bulletId: number;
  /** What the player has after it. */
  readonly creditBalance: number;
  readonly ts: number;
  readonly historyId?: string;
  readonly targetSN: number;
  readonly spinRequest: {
    /** What the shot has cost. */
    readonly credit: number;
    /** Its `credit` is the bet alone. */
    readonly bulletInfo: BulletInfoProtocolData;
    /** What the hit has told of its target, as JSON. */
    readonly targetInfo: string;
  };
  /** Missing where the hit has failed. */
  readonly spinResult?: { readonly mechanismResult: MechanismResult };
  readonly extraData?: unknown;
}

/** An amount may come as its decimal text. */
const AMOUNTS = new Set([
  'totalWin',
  'awardWin',
  'grandWin',
  'winWithoutMultiplier',
  'fishWinsList',
  'fishWin',
  'totalWinRunningList',
  'eachWinRunningList',
]);

const amountsRead = (key: string, value: unknown): unknown => {
  // These are only shown.
  if (key === 'scratchedAwards' && Array.isArray(value)) return value.map(String);
  if (!AMOUNTS.has(key)) return value;
  return Array.isArray(value) ? value.map(Number) : typeof value === 'string' ? Number(value) : value;
};

/** The hits of one message. */
export function readSyncs(entity: string, ts: number, selfPlayerID: number | undefined): SCSyncProtocolData[] {
  const entries: unknown = JSON.parse(entity, amountsRead);
  requireValue(Array.isArray(entries), 'SYNC_ENTRIES');
  return entries.map((entry) => readSync(entry, ts, selfPlayerID));
}

function readSync(entry: unknown, ts: number, selfPlayerID: number | undefined): SCSyncProtocolData {
  const sync: Fields = isRecord(entry) ? entry : fail('SYNC_ENTRY');
  const { playerId, creditBalance, spinRequest, spinResult } = sync;
  requireValue(Number.isSafeInteger(playerId) && Number.isSafeInteger(creditBalance), 'SYNC_PLAYER');
  requireValue(isRecord(spinRequest) && isRecord(spinRequest.bulletInfo), 'SYNC_REQUEST');
  const result = isRecord(spinResult) ? spinResult.mechanismResult : undefined;
  const isResult = isRecord(result) && typeof result.mechanismType === 'string' && Number.isFinite(result.totalWin);
  requireValue(!spinResult || isResult, 'SYNC_RESULT');
  return { ts, ...sync, isSelf: playerId === selfPlayerID } as SCSyncProtocolData;
}

const resultOf = (sync: SCSyncProtocolData) => sync.spinResult?.mechanismResult;

/** The codes of all that a hit brings: its mechanism's, then those of its special features. */
export function getMathType(sync: SCSyncProtocolData): string[] {
  const result = resultOf(sync);
  if (!result) return [];
  return [result.mechanismType, ...(result.specialFeatureResults ?? []).map((feature) => feature.specialFeatureType)];
}

/** What a hit brings under a code; nothing where it doesn't. */
export function getMechanismResultByName<Code extends string>(
  sync: SCSyncProtocolData,
  code: Code,
): (Code extends MechanismCode ? MechanismResults[Code] : MechanismResult) | undefined {
  const result = resultOf(sync);
  return result?.mechanismType === code ? (result as never) : undefined;
}

export function getSpecialFeatureResultByName<Code extends string>(
  sync: SCSyncProtocolData,
  code: Code,
): (Code extends SpecialFeatureCode ? SpecialFeatureResults[Code] : SpecialFeatureResult) | undefined {
  const features = resultOf(sync)?.specialFeatureResults ?? [];
  return features.find(({ specialFeatureType }) => specialFeatureType === code) as never;
}

export interface TargetInfo {
  readonly targetType: string;
  readonly targetId: number;
  readonly targetSN: number;
}

export const getTargetInfo = (sync: SCSyncProtocolData): TargetInfo =>
  JSON.parse(sync.spinRequest.targetInfo) as TargetInfo;
export const getTargetId = (sync: SCSyncProtocolData): number => getTargetInfo(sync).targetId;
export const getTargetSN = (sync: SCSyncProtocolData): number => getTargetInfo(sync).targetSN;

/** The bullet's type by the name that its info has. */
export function bulletTypeOf(name: string): number | undefined {
  return tables().bulletTypeTableDataArray.find((row) => row.enumName === name || row.name === name)?.id;
}

/** -1 for one that the game doesn't know. */
export const getBulletType = (sync: SCSyncProtocolData): number =>
  bulletTypeOf(sync.spinRequest.bulletInfo.bulletType) ?? -1;

/** Bullets that the hit has given the player. */
export const getAddMagazineEntityArray = (sync: SCSyncProtocolData): readonly MagazineProtocolData[] =>
  resultOf(sync)?.addMagazineBag?.magazines ?? [];
export const isAwardMagazine = (sync: SCSyncProtocolData): boolean => getAddMagazineEntityArray(sync).length > 0;

/** What pays a hit of this bullet on this target: its win and its odds. */
function masterResult(sync: SCSyncProtocolData): { readonly win: number; readonly odds: number } {
  const nothing = { win: 0, odds: 0 };
  if (!sync.spinResult) return nothing;
  const row = tables().getMasterTotalWinTableData(getTargetId(sync)) as unknown as Readonly<Record<string, string>>;
  const code = row?.[`bulletType${getBulletType(sync)}`];
  if (!code || TableUtil.isNull(code)) return nothing;
  const mechanism = getMechanismResultByName(sync, code);
  if (mechanism) return { win: mechanism.totalWin, odds: mechanism.oddsList?.[0] ?? 0 };
  const feature = getSpecialFeatureResultByName(sync, code) as
    | (SpecialFeatureResult & { readonly oddsList?: readonly number[] })
    | undefined;
  if (!feature) return nothing;
  const odds = feature.oddsList?.[0] ?? feature.totalWin / sync.spinRequest.bulletInfo.credit;
  return { win: feature.totalWin, odds };
}

/** What the hit's presentations show. With 0 there is nothing to show. */
export const getMasterTotalWin = (sync: SCSyncProtocolData): number => masterResult(sync).win;
export const getMasterHitOdds = (sync: SCSyncProtocolData): number => masterResult(sync).odds;
