import type { ExtraBetMode } from '../../../src/mirror-corvo/extra-bets';
import type { CorvoNews } from '../../../src/mirror-corvo/messages';
import type { CorvoGaussGrant, CorvoLightningGrant } from '../../../src/mirror-corvo/room-state';
import { RecentMap } from '../../../src/projection/recent';
import { SeenEvents } from '../../../src/projection/seen-events';
import type { AuthorityPlayer, ServerMs } from '../../../src/records/authority';
import { KeelPresentationReceipts } from '../receipts';

/** One shot, as the game knows it. */
export interface CorvoShotRecord {
  readonly bulletID: string;
  /** The game's own type of it: "3" is a gauss shot, the others tell the extra bet. */
  readonly bulletType: string;
  /** The bet before the extra bet's multiple. */
  readonly totalBet: number;
  readonly stakeUnits: number;
  readonly extraBetMode: ExtraBetMode;
  /** Degrees. */
  readonly fortAngle: number;
  readonly lockFishID: string;
  /** The authority's number; 0 until it has one. */
  seq: number;
  /** When the authority has taken it, for the own player's shots. */
  takenAt?: ServerMs;
}

/** A cannon that a player has won, as the state lists it. */
export interface WonCannon {
  readonly sessionId: string;
  readonly gauss?: CorvoGaussGrant;
  readonly lightning?: CorvoLightningGrant;
  /** When a state last did. */
  readonly listedAt: ServerMs;
  /** The game has been told of its end, whatever the states go on to list. */
  readonly hasEnded?: boolean;
}

/** What the projection remembers of one stay in a room. */
export interface CorvoMemory {
  /** The session that was admitted. */
  readonly admission: string | undefined;
  /** The shots in flight, by `shotKey`. */
  readonly shots: Map<string, CorvoShotRecord>;
  readonly bulletOperations: KeelPresentationReceipts;
  /** Fish that the game was told of, but not how they went, and when they leave by themselves. */
  readonly fish: Map<string, ServerMs>;
  /** By grant. */
  cannons: ReadonlyMap<string, WonCannon>;
  /** What the last shot's answer said of the player's balance. */
  answered: Balance | undefined;
  /** Events and lightning phases that the game was told of. */
  readonly seen: SeenEvents;
  previousSeats: ReadonlyMap<number, AuthorityPlayer>;
}

/** What a player has, in points, and since when. */
export type Balance = Pick<CorvoNews['V2_FIRE_ACCEPTED'], 'userPoint' | 'timeStamp'>;

const MAX_SHOTS = 1024;
/** Many times what a pond holds. */
const MAX_FISH = 1024;

export const bySeat = (players: readonly AuthorityPlayer[]): ReadonlyMap<number, AuthorityPlayer> =>
  new Map(players.map((player) => [player.seat, player]));

export const emptyMemory = (admission?: string): CorvoMemory => ({
  admission,
  shots: new RecentMap(MAX_SHOTS),
  bulletOperations: new KeelPresentationReceipts('MIRROR_CORVO_BULLET_REUSED'),
  fish: new RecentMap(MAX_FISH),
  cannons: new Map(),
  answered: undefined,
  seen: new SeenEvents(),
  previousSeats: new Map(),
});
