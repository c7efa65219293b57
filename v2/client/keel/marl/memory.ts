import type { MirrorMarlReply } from '../../../src/mirror-marl/records';
import { FishMemory } from '../../../src/projection/fish-memory';
import { RecentMap } from '../../../src/projection/recent';
import { SeenEvents } from '../../../src/projection/seen-events';
import type { AuthorityFeatureGrant, ServerMs } from '../../../src/records/authority';
import type { AuthorityReply } from '../../../src/records/room-packet';
import type { ListedGrants } from '../gateway/listed-grants';
import { KeelPresentationReceipts } from '../receipts';

/** One shot, as the games know it. */
export interface MarlShotRecord {
  /** Display id of whoever fired it. */
  readonly uid: string;
  readonly bulletid: string;
  /** The bet. */
  readonly multi: number;
  /** Degrees. */
  readonly angel: number;
  /** Number of the locked fish, or "0". */
  readonly fishid: string;
  /** The authority's number; 0 until it has one. */
  seq: number;
}

/** The older beam that a shot has won: a weapon, or a laser where the game has one. */
export interface MarlBeamGrant {
  readonly id: string;
  readonly shot: MarlShotRecord;
  expiresAt: ServerMs;
  active: boolean;
  /** Room time of the last aim. */
  lastAt: ServerMs;
  /** How many awards were shown. */
  stage: number;
  angle?: number;
}

/** What the projection remembers of one stay in a room. */
export interface MarlMemory {
  /** The session that was admitted. */
  readonly admission: string | undefined;
  /** The bet that the own player has chosen. */
  selected: number | undefined;
  /** The shots in flight, by `shotKey`. */
  readonly shots: Map<string, MarlShotRecord>;
  readonly bullets: KeelPresentationReceipts;
  readonly knownFish: FishMemory;
  /** The fish that the game was told of and that are still there. */
  announced: Set<string>;
  readonly seen: SeenEvents;
  /** Who sits where, by user id. */
  readonly seats: Map<number, string>;
  /** The older beams, by session. */
  readonly grants: Map<string, MarlBeamGrant>;
  readonly listedGrants: ListedGrants<AuthorityFeatureGrant>;
  /** What was ended because the room listed it no more. It may only have been left out for a while. */
  readonly givenUp: Map<string, true>;
  /** Weapon uses by grant; a second request gets the first one's reply until the last award. */
  readonly weaponRequests: Map<string, Promise<MirrorMarlReply>>;
  /** Bullets that won a wheel, by grant. */
  readonly wheelTokens: Map<string, string>;
  /** Wheels that are paid, or will be without being asked again. */
  readonly wheelAcknowledged: Map<string, true>;
  readonly wheelCompleting: Map<string, Promise<MirrorMarlReply>>;
  /** Touches on the own festival fish, and the bullets that they came with. */
  readonly ownedRequests: Map<string, Promise<AuthorityReply>>;
  readonly ownedTokens: Map<string, string>;
  ownedStateSignature: string | undefined;
}

const MAX_SHOTS = 1024;
const MAX_GRANTS = 4096;

export const emptyMemory = (admission?: string): MarlMemory => ({
  admission,
  selected: undefined,
  shots: new RecentMap(MAX_SHOTS),
  bullets: new KeelPresentationReceipts('SEQ_REUSED'),
  knownFish: new FishMemory((row) => row),
  announced: new Set(),
  seen: new SeenEvents(),
  seats: new Map(),
  grants: new Map(),
  listedGrants: new Map(),
  givenUp: new RecentMap(MAX_GRANTS),
  weaponRequests: new Map(),
  wheelTokens: new Map(),
  wheelAcknowledged: new RecentMap(MAX_GRANTS),
  wheelCompleting: new Map(),
  ownedRequests: new Map(),
  ownedTokens: new Map(),
  ownedStateSignature: undefined,
});
