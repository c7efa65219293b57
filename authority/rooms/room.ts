import type {
  AuthorityFish,
  AuthorityProjectile,
  AuthorityRoomEvent,
  AuthorityRoomState,
  ServerMs,
} from '../../v2/src/records/authority';
import type { Point } from '../../v2/src/records/geometry';
import type { Fields } from '../../v2/src/primitives';
import type { Purse } from '../accounts/purse';
import type { Random } from '../random';
import type { Flight } from './flight';
import type { FeatureRequests } from './requests';

/** One kind of fish: what it pays and how it comes. */
export interface Species {
  readonly symbolId: number;
  /** What clients are told in its place; they draw the fish as `symbolId`. */
  readonly ownSymbolId?: number;
  readonly kind: string;
  readonly name?: string;
  /** A fish is born with one of these multiples; the catalogue publishes them. */
  readonly prizes: readonly { readonly multiple: number; readonly weight: number }[];
  /** How often a shoal of it comes, beside the others. */
  readonly weight: number;
  /** The fewest and the most fish of a shoal. */
  readonly shoal: readonly [fewest: number, most: number];
  /** Body radius in world units. */
  readonly radius: number;
  readonly paths: readonly number[];
  /** Its shoals may come as a ring instead, which spreads over the field by the length of one of these paths. */
  readonly ringPaths?: readonly number[];
  /** At most one such fish is in a room. */
  readonly alone?: boolean;
  /** Of a season's guest: whether it comes at that time. */
  comes?(now: ServerMs): boolean;
  /** The feature that its capture brings up, by the name that the development setting knows. */
  readonly shows?: string;
}

export interface Fish {
  readonly id: string;
  /** The number in its id; never used twice in a room. */
  readonly generation: number;
  readonly species: Species;
  readonly multiple: number;
  readonly pathId: number;
  /** Its place beside the path, in a game whose shoals swim side by side. */
  readonly offsetX?: number;
  readonly offsetY?: number;
  /** Its place among those that were born with it as a ring, counted from 1. */
  readonly ring?: { readonly total: number; readonly index: number };
  readonly bornAt: ServerMs;
  /** Time from one end of its path to the other. */
  readonly travelMs: number;
  expiresAt: ServerMs;
  freezeSpans: [from: ServerMs, to: ServerMs][];
  /** A tide carries it along since then. */
  rushedSince?: ServerMs;
  /** Where it was at the room's last step. */
  place: Point;
}

export interface Player {
  readonly userId: string;
  readonly displayId: string;
  readonly nickname: string;
}

export interface Seat {
  readonly player: Player;
  readonly sessionId: string;
  readonly number: number;
  readonly purse: Purse;
  lastSeq: number;
  /** When its cannon has cooled down. */
  readyAt: ServerMs;
  /** How wide a piece of the sea his screen shows, as far as the fish tell that he has locked. */
  view: number;
  /** Its shots are settled; it stays listed until everybody has seen that. */
  goneAt?: ServerMs;
}

/** A shot as the player asks for it. */
export interface FireOrder {
  readonly seq: number;
  /** The bet in units. */
  readonly power: number;
  readonly aim: Point;
  readonly mode: 'normal' | 'auto' | 'lock';
  readonly weapon?: number | string | undefined;
  readonly targetFishId?: string | undefined;
  readonly targetGeneration?: number | undefined;
  /** The third family's stake factor. */
  readonly corvoExtraBetMode?: number | undefined;
}

/** What a shot is fired with. */
export interface Weapon {
  readonly type: number;
  /** What a prize's multiple counts. */
  readonly power: number;
  /** Taken when the shot is fired; 0 for a free round. */
  readonly cost: number;
  /** What a hit may win is measured by this: the cost, or a free round's power. */
  readonly stake: number;
  readonly intervalMs: number;
  /** World units per second. */
  readonly speed: number;
  /** Set for a free round. */
  readonly grantId?: string;
  /** It goes on after a hit, and touches each fish once. Only free rounds do. */
  readonly piercing?: boolean;
  /** It is at its locked target at once. */
  readonly winks?: boolean;
  /** Fields of one family's launch and projectile records. */
  readonly launch?: Fields;
}

export interface Shot {
  readonly id: string;
  readonly seat: Seat;
  readonly order: FireOrder;
  readonly weapon: Weapon;
  readonly launchedAt: ServerMs;
  flight: Flight;
  place: Point;
  direction: Point;
  /** The fish that it follows. */
  target: Fish | undefined;
  readonly touched: Set<string>;
}

export interface Hit {
  readonly shot: Shot;
  readonly fish: Fish;
  readonly at: ServerMs;
  readonly place: Point;
}

/** What a capture would bring. The chance to win it is set so that it returns what the game publishes. */
export interface Prize {
  /** Everybody who is caught with it, the fish that was hit first. */
  readonly parts: readonly { readonly fish: Fish; readonly units: number }[];
  readonly multiple: number;
  /** What it is worth in units when that isn't the parts' sum: free rounds, say. */
  readonly worth?: number;
  /** It has more to show first, so `AUTHORITY_SHOW` doesn't let this hit catch it. */
  readonly grows?: boolean;
  /** Called when it is won; gives the event's further fields. */
  win?(): Fields;
}

/** A bonus game or special weapon of one room. It keeps its own state and is asked at each turn of play. */
export interface Feature {
  /** A weapon that takes the cannon's place. */
  arm?(seat: Seat, order: FireOrder): Weapon | undefined;
  launched?(shot: Shot): void;
  prize?(hit: Hit): Prize | undefined;
  /** A shot has touched a fish, or ended without a hit. Gives further fields of the event that tells it. */
  after?(shot: Shot, hit: Hit | undefined): Fields | undefined;
  step?(now: ServerMs): void;
  /** Fields of the room's state, as the viewer may see it. */
  state?(viewer: Seat): Partial<AuthorityRoomState>;
  /** The event stays, however old: newcomers learn from it what they find in the room. */
  keeps?(event: AuthorityRoomEvent): boolean;
  /** Player requests by their kind. */
  readonly requests?: FeatureRequests;
  /** What `leave` would pay him now, once his shots have come back. The books hold it until then. */
  owes?(seat: Seat): number;
  /** The player leaves: settle what is his. */
  leave?(seat: Seat, now: ServerMs): void;
}

/** A game's differences. Everything else is the same in all rooms. */
export interface GameRules {
  readonly sourceId: number;
  readonly seats: number;
  /** Of the ordinary cannon. */
  readonly shotIntervalMs: number;
  readonly pushEveryMs: number;
  /** How many fish the room keeps up. */
  readonly crowd: number;
  /** Fish of a shoal swim side by side, and `placeOf` heeds their offsets. Elsewhere they swim in a file. */
  readonly abreast?: boolean;
  readonly species: readonly Species[];
  /** How wide a piece of the sea the widest screen shows, if that is more than the field. */
  readonly widestView?: number;
  /** The published return, as a share of the stakes. */
  readonly returnShare: number;
  /** The part of it that features pay out beside the prizes. */
  readonly setAside: number;
  travelMs(species: Species, pathId: number): number;
  placeOf(fish: Fish, now: ServerMs): Point;
  canHit(fish: Fish, weapon: Weapon): boolean;
  /** The bet is one of the room's. */
  arm(order: FireOrder, room: Room): Weapon;
  /** Refusal for a locked fish that is gone. */
  readonly targetGone: string;
  fishRow(fish: Fish, now: ServerMs): AuthorityFish;
  projectileRow(shot: Shot, now: ServerMs): AuthorityProjectile;
  readonly features: readonly ((room: Room) => Feature)[];
}

export interface Room {
  readonly id: string;
  readonly epoch: number;
  readonly rules: GameRules;
  readonly bets: readonly number[];
  readonly random: Random;
  /** For development: the feature that comes up at once. */
  readonly show: string | undefined;
  readonly seats: Seat[];
  readonly fish: Map<string, Fish>;
  /** Fish that are won already, and swim on until it is seen how. Nobody can hit them any more. */
  readonly prey: Set<Fish>;
  /** When a player may last have seen a fish, also of those that have just gone. */
  readonly seen: Map<string, ServerMs>;
  readonly shots: Set<Shot>;
  readonly events: AuthorityRoomEvent[];
  readonly features: Feature[];
  tick: number;
  now: ServerMs;
  paused: boolean;
  lastFish: number;
  lastShot: number;
  lastEvent: number;
  nextShoalAt: ServerMs;
}
