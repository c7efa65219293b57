import type { AuthorityFish, ServerMs } from '../records/authority';
import type {
  CorvoBossNews,
  CorvoGaussNews,
  CorvoLightningGrant,
  CorvoLightningNews,
  CorvoLightningState,
  CorvoScenePresentation,
  CorvoScopeNews,
  CorvoWager,
} from './room-state';
import type { CorvoMotion } from './world/pose';

/*
 * What a room's game is told, in the game's own names: the projection writes it, the app and the page read it. Amounts
 * are numbers of money units.
 */

/** Types of the won weapons' shots. All others tell the extra bet. */
export const GAUSS_BULLET = '3';
export const LIGHTNING_BULLET = '4';
/** A fish that doesn't exist: a hit on it asks for the lightning cannon, and tells that it is won. */
export const LIGHTNING_FISH = '204';
/** Stands for the fish where a gauss award came without one. */
export const NO_FISH = 'gauss-unused';

/** The body of each command that everybody in a room may get. */
export interface CorvoNews {
  EV_SG_OTHERS_LOGIN: SeatRow & { readonly location: number };
  EV_SG_OTHERS_LOGOUT: { readonly location: number };
  EV_SG_FIRE: { readonly entity: readonly FireRow[] };
  EV_SG_SYNC: { readonly entity: readonly SyncRow[] };
  V2_WORLD: WorldBody;
  V2_REMOVE: { readonly ids: readonly string[] };
  V2_BULLET_END: BulletEnd;
  V2_FIRE_ACCEPTED: { readonly bulletID: string; readonly userPoint: number; readonly timeStamp: ServerMs };
  V2_FIRE_REJECTED: {
    readonly bulletID: string;
    readonly bulletType: string;
    readonly error: string;
    readonly userPoint: number;
    readonly timeStamp: ServerMs;
  };
  V2_LIGHTNING_METER: LightningMeter;
  V2_LIGHTNING_STATE: { readonly weapons: readonly LightningRow[] };
  V2_GAUSS_STATE: { readonly weapons: readonly GaussRow[] };
}

/** The answer to a player who takes his seat. */
export interface JoinedRoom {
  readonly location: number;
  readonly seatInfo: Readonly<Record<string, SeatRow>>;
  /** The background to begin with. */
  readonly turnID: number;
}

export interface SeatRow {
  readonly userPoint: number;
  readonly nickName: string;
  readonly accountId: string;
  /** Which of the room's bets. */
  readonly betIndex: number;
  readonly bulletType: string;
}

export interface WorldFish extends AuthorityFish {
  readonly motion?: CorvoMotion;
}

export interface WorldBody {
  readonly at: ServerMs;
  readonly sourceId: number;
  readonly geometryVersion: string;
  readonly fish: readonly WorldFish[];
  readonly presentation?: CorvoScenePresentation;
}

export interface FireRow {
  readonly location: number;
  readonly bulletID: string;
  readonly bulletType: string;
  /** The bet without the extra bet's multiple. */
  readonly totalBet: number;
  /** Degrees. */
  readonly fortAngle: number;
  readonly lockFishID: string;
  /** A `FireExtension` as JSON. */
  readonly extension: string;
}

export interface FireExtension {
  /** Shots that a gauss cannon has left. */
  readonly freeCount?: number;
  readonly isExtraBet: boolean;
  /** The type of the shot that the bet would have without the won weapon. */
  readonly extraBetBulletType: string;
}

export interface BulletEnd {
  readonly timeStamp: ServerMs;
  readonly location: number;
  readonly bulletID: string;
  readonly userPoint: number;
  readonly refund: boolean;
  readonly continueGauss?: boolean;
}

/** What somebody has won, with all that is needed to show it. */
export interface SyncRow {
  readonly location: number;
  readonly userPoint: number;
  readonly timeStamp: ServerMs;
  readonly bulletType: string;
  readonly winPoint: number;
  readonly fishID?: string;
  readonly extension: SyncExtension;
}

export interface SyncExtension extends CorvoLightningState, SyncHit, Partial<SyncWeapon>, SyncPrize {}

export interface SyncHit {
  /** What a special fish took with it, itself first. */
  readonly fishListInfos: readonly FishWin[];
  /** Multiplies the win; 0 or 1 where nothing does. */
  readonly extraOdds: number;
  readonly evoOdds: number;
  /** Free shots that are won: how many, and 0. */
  readonly addExtraBullet: readonly number[];
  readonly enableLightningBullet: boolean;
  readonly rate: number;
}

export interface FishWin {
  readonly fishID: string;
  readonly fishType: number;
  readonly winPoint: number;
  readonly stage?: number;
}

/** The won weapon that hit. */
export interface SyncWeapon {
  readonly freeBulletBet: number;
  readonly extraBetBulletType: string;
  readonly reportOdds: number;
  readonly disableGaussFish: boolean;
  readonly v2Gauss?: GaussNews;
  readonly v2Lightning?: CorvoLightningNews;
}

export interface SyncPrize {
  readonly v2ScopeSpecial?: ScopeNews;
  readonly v2Boss?: CorvoBossNews;
}

export interface GaussNews extends CorvoGaussNews {
  readonly captured: boolean;
  readonly removeFish: boolean;
  /** A payout may come in two rows: what a fish brought, and the rest. */
  readonly presentationPart?: 'hit' | 'unmatched';
}

/** The parts travel as `fishListInfos`. */
export type ScopeNews = Omit<CorvoScopeNews, 'parts' | 'extraOdds'>;

export interface LightningMeter extends Pick<CorvoLightningState, 'bonusCumulativeRate' | 'bonusRateBase'> {
  readonly location: number;
  readonly rejected: boolean;
  readonly active: boolean;
}

export interface LightningRow extends CorvoLightningState {
  readonly location: number;
  readonly grant?: CorvoLightningGrant;
}

/** A grant that was there before the player came in. */
export interface GaussRow extends CorvoWager {
  readonly location: number;
  readonly contract: string;
  readonly grantId: string;
  readonly totalBudget: string;
  readonly budgetRemaining: string;
  readonly freeCount: number;
}
