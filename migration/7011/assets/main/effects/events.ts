/*
 * What the battle can be asked to show: the notifications of each kind, and the records that their `PLAY` takes. Amounts are
 * thousandths of a credit, odds are wins divided by the bet.
 */
import { catalogue, type EventName } from '../framework/mvc';
import type { SCSyncProtocolData } from '../protocol/sync';

const COMMON = {
  /** With the record of what is to be shown. */
  PLAY: 'Play',
  STOP_ALL: 'StopAll',
  /** Both with the node that shows it. */
  ON_PLAY_START: 'onPlayStart',
  ON_PLAY_DONE: 'onPlayDone',
  /** [nodes that rest, nodes in use] */
  ON_UPDATE_MAP_DONE: 'onUpdateMapDone',
} as const;

const SWITCH = { ENABLE: 'Enable', DISABLE: 'Disable' } as const;

export type PresentationEvents = Readonly<Record<keyof typeof COMMON, EventName>> &
  Readonly<Partial<Record<keyof typeof SWITCH, EventName>>>;

/** The names that all kinds have, and what one has besides. */
export const presentationEvents = <
  const Name extends string,
  const More extends Readonly<Record<string, string>> = Record<never, never>,
>(
  name: Name,
  more = {} as More,
) => catalogue(name, { ...COMMON, ...more });

export const CoinEvent = presentationEvents('CoinEvent');
export const Coin3DEvent = presentationEvents('Coin3DEvent', {
  CONT_PLAY: 'ContPlay',
  /** All coins of a hit fly. */
  BATCH_COMPLETE: 'BatchComplete',
  /** With the record of a coin that has reached the cannon, and of the last one of its hit. */
  ON_COLLECT_DONE: 'onCollectDone',
  ON_ALL_COLLECT_DONE: 'onAllCollectDone',
});
export const ScoreEvent = presentationEvents('ScoreEvent');
export const MedalEvent = presentationEvents('MedalEvent', { ON_UPDATE_POINT_MAP_DONE: 'onUpdatePointMapDone' });
export const CriticalEvent = presentationEvents('CriticalEvent', {
  /** Both with the record: it has come to its end point; its sum has been shown. */
  ON_MOVE_DONE: 'onMoveDone',
  ON_SHOW_DONE: 'onShowDone',
});
export const EffectEvent = presentationEvents('EffectEvent', SWITCH);
export const Effect3DEvent = presentationEvents('Effect3DEvent');
export const PerformanceEvent = presentationEvents('PerformanceEvent');
export const Performance3DEvent = presentationEvents('Performance3DEvent', SWITCH);
export const BillboardEvent = presentationEvents('BillboardEvent');
export const SceneBillboardEvent = presentationEvents('SceneBillboardEvent');
export const BroadcastEvent = presentationEvents('BroadcastEvent', { CHECK_AND_PLAY: 'CheckAndPlay' });
export const BonusEvent = presentationEvents('BonusEvent');
export const Bonus3DEvent = presentationEvents('Bonus3DEvent', { CONT_PLAY: 'ContPlay' });

/** Darkens the battle as long as somebody wants it: every show of it is followed by one hide. */
export const PerformanceMaskEvent = catalogue('PerformanceMaskEvent', { SHOW: 'Show', HIDE: 'Hide' });

/** In the world. Flat presentations show it where it is seen. */
export interface Place {
  readonly x: number;
  readonly y: number;
  readonly z: number;
}

/** What one presentation shows. */
export interface PlayRecord {
  /** The row of the kind's table. */
  readonly tableEntityID: number;
  readonly playerId?: number;
}

interface Won extends PlayRecord {
  readonly playerId: number;
  readonly isSelf: boolean;
}

// ── Coins ────────────────────────────────────────────────────────────────────────────────────────────────────────────

export interface CoinData extends Won {
  readonly beginPoint: Place;
  readonly endPoint: Place;
  /** 1 to `count`. */
  readonly index: number;
  readonly count: number;
  readonly syncData?: SCSyncProtocolData;
  readonly config?: unknown;
  readonly extra?: unknown;
}

/** An entry of the coins' selection. Seconds and sea units. */
export interface Coin3DConfig {
  /** The coins are spread by the command that is called so, followed by "FXCoin3DCommand". */
  readonly strategy: string;
  readonly id: number;
  readonly count: number;
  readonly elapsedTime: number;
  /** They belong to the treasure bowls. */
  readonly isJuBaoPen?: boolean;
  /** "0~10": what a hit has to pay. */
  readonly odds?: string;
  readonly height?: number;
  readonly distance?: number;
  readonly targetCategory?: 'single' | 'group';
  readonly staggerDelayMin?: number;
  readonly staggerDelayMax?: number;
  readonly flingTime?: number;
  readonly landStop?: number;
  readonly recycleTime?: number;
}

export interface Coin3DExtraData {
  readonly config: Coin3DConfig;
  readonly syncData: SCSyncProtocolData;
  readonly targetSN?: number;
  readonly startOffset?: Place;
  /** Degrees. */
  readonly angleOffset?: number;
}

export interface Coin3DData extends Won {
  readonly beginPoint: Place;
  readonly endPoint: Place;
  /** 1 to `count`. */
  readonly index: number;
  readonly count: number;
  readonly config: Coin3DConfig;
  readonly extra: Coin3DExtraData;
  readonly playSound: boolean;
  /** The coins of its hit that are still on their way. */
  readonly group?: { left: number };
}

/** Asks the "…FXCoin3DCommand" commands for all coins of a hit. */
export interface CoinBurst extends Won {
  readonly ts: number;
  readonly elapsedTime: number;
  readonly point: Place;
  readonly extra: Coin3DExtraData;
  readonly playFirstSound?: boolean;
}

// ── Amounts ──────────────────────────────────────────────────────────────────────────────────────────────────────────

/** An entry of the scores' selection. */
export interface GoldScoreConfig {
  readonly strategy: string;
  readonly id: number;
  /** It may show odds, where the player wants to see them. */
  readonly oddsChange?: boolean;
  readonly elapsedTime: number;
  readonly recycleTime?: number;
  readonly distance: number;
  readonly heightSingle?: number;
  readonly heightMulti?: number;
  readonly scaleSingle?: number;
  readonly animation?: string;
}

/** Asks the "…FXScoreCommand" commands for the scores of a hit, one for each element of its lists. */
export interface GoldFishScoreData extends Won {
  readonly extra: SCSyncProtocolData;
  readonly oddsList: readonly number[];
  readonly fishWinsList: readonly number[];
  readonly ts: number;
  readonly targetSN?: number;
  readonly bet: number;
  readonly point: Place;
  readonly endPoint?: Place;
  readonly distance: number;
  readonly elapsedTime: number;
  readonly config: GoldScoreConfig;
}

/** Asks for one score. */
export interface SingleScoreData extends Won {
  readonly extra: unknown;
  readonly ts: number;
  readonly odds?: number;
  readonly winCent: number;
  readonly bet: number;
  readonly point: Place;
  readonly distance: number;
  readonly elapsedTime: number;
  readonly config: GoldScoreConfig;
}

export interface ScoreExtraData {
  readonly syncData?: SCSyncProtocolData;
  readonly config?: GoldScoreConfig;
  readonly distance?: number;
  readonly refPoint?: Place;
  /** From 0. */
  readonly index?: number;
  readonly count?: number;
  /** Credits are shown, not odds. */
  readonly isCredit?: boolean;
  readonly offsetX?: number;
  readonly offsetY?: number;
  readonly targetSN?: number;
  readonly endPoint?: Place;
  /** Whatever else its sender keeps with it. */
  readonly extra?: unknown;
}

export interface ScoreData extends Won {
  readonly extra: ScoreExtraData;
  readonly bet: number;
  readonly odds?: number;
  readonly winCent: number;
  readonly ts: number;
  readonly point: Place;
  readonly elapsedTime: number;
}

export interface MedalFXData extends Won {
  readonly seatId: number;
  readonly winCent: number;
  readonly odds: number;
  /** The lucky bag's multiplier. */
  readonly criticalOdds?: number;
  readonly scSync: SCSyncProtocolData;
  readonly extra?: unknown;
}

export interface CriticalData extends Won {
  readonly extra: SCSyncProtocolData;
  readonly point: Place;
  readonly endPos?: Place;
  readonly totalWin: number;
  readonly multiplier: number;
  readonly oddsList?: readonly number[];
  readonly targetSN: number;
  readonly isCredit?: boolean;
}

// ── Shows ────────────────────────────────────────────────────────────────────────────────────────────────────────────

export interface EffectData extends PlayRecord {
  readonly isSelf: boolean;
  readonly point: Place;
  /** Degrees. */
  readonly rotation?: number;
  readonly elapsedTime?: number;
  readonly extra?: unknown;
}

export interface Effect3DData extends PlayRecord {
  readonly position: Place;
  /** Degrees around each axis. */
  readonly angle?: Place;
  readonly elapsedTime?: number;
  readonly self?: boolean;
  readonly scale?: number;
  readonly extra?: unknown;
}

/** Of both kinds of performances. */
export interface PerformanceData extends PlayRecord {
  readonly playerId: number;
  readonly syncData: SCSyncProtocolData;
  readonly config: { readonly id: number };
  readonly extra?: unknown;
}

/** Of both kinds of billboards. */
export interface BillboardData extends PlayRecord {
  /** [the sea that follows, the turn], where the waves announce something. */
  readonly extra?: readonly [nextBackground: number, turn: number];
}

export interface BroadcastData extends PlayRecord {
  readonly playerName: string;
  readonly winCent: number;
  /** Those below are missing where a jackpot is won. */
  readonly symbolID?: number;
  readonly multiplier?: number;
  readonly elapsedTime?: number;
}
