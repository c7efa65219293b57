import type {
  CorvoBossNews,
  CorvoGaussNews,
  CorvoLightningGrant,
  CorvoLightningNews,
  CorvoLightningState,
  CorvoScenePresentation,
  CorvoScopeNews,
} from '../../../src/mirror-corvo/room-state';
import type { CorvoMotion } from '../../../src/mirror-corvo/world/pose';
import type { ServerMs } from '../../../src/records/authority';

/*
 * What the projection tells the room, in the game's own names. Amounts are numbers of money units.
 */

export interface WorldFish {
  readonly id: string;
  readonly symbolId: number;
  readonly pathId: number;
  readonly bornAt: ServerMs;
  readonly expiresAt: ServerMs;
  readonly generation?: number;
  readonly controllerId?: string;
  readonly motion?: CorvoMotion;
}

export interface WorldBody {
  readonly at: ServerMs;
  readonly sourceId: number;
  readonly geometryVersion: string;
  readonly fish: readonly WorldFish[];
  readonly presentation?: CorvoScenePresentation;
}

export interface SeatRow {
  readonly userPoint: number;
  /** Which of the room's bets; the first where none is given. */
  readonly betIndex?: number;
}

export interface FireRow {
  readonly location: number;
  readonly bulletID: string;
  /** "3" is a gauss shot, "4" the lightning's beam; the others tell the extra bet. */
  readonly bulletType: string;
  /** The bet without the extra bet's multiple. */
  readonly totalBet: number;
  /** Degrees. */
  readonly fortAngle: number;
  readonly lockFishID?: string;
  /** As text, or what that says. */
  readonly extension?: unknown;
  readonly firedAt?: ServerMs | undefined;
  readonly expiresAt?: ServerMs;
}

export interface BulletEnd {
  readonly timeStamp: ServerMs;
  readonly location: number;
  readonly bulletID: string;
  readonly userPoint: number;
  readonly refund?: boolean;
  readonly continueGauss?: boolean;
}

/** What somebody has won, with all that the room needs to show it. */
export interface SyncRow {
  readonly location: number;
  readonly userPoint: number;
  readonly bulletType: string;
  readonly winPoint: number;
  readonly fishID?: string;
  readonly extension: SyncExtension;
}

export interface SyncExtension {
  readonly extraOdds?: number;
  readonly evoOdds?: number;
  readonly fishListInfos?: readonly ScopeVictim[];
  readonly v2Gauss?: GaussNews;
  readonly v2Lightning?: CorvoLightningNews;
  readonly v2ScopeSpecial?: CorvoScopeNews;
  readonly v2Boss?: CorvoBossNews;
}

/** A payout may come in two rows: what a fish brought, and the rest. */
export type GaussNews = CorvoGaussNews & { readonly presentationPart?: 'hit' | 'unmatched' };

export interface ScopeVictim {
  readonly fishID: string;
  readonly fishType: number;
  readonly winPoint: number;
  readonly stage?: number;
}

export interface LightningRow extends CorvoLightningState {
  readonly location: number;
  readonly grant?: CorvoLightningGrant;
}
