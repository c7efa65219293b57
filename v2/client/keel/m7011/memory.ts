import { Mirror7011SpecialSessions } from '../../../src/mirror7011/specials/Mirror7011SpecialSessions';
import { SPECIAL_CHOICE_MS } from '../../../src/mirror7011/specials/make-special';
import { FishMemory } from '../../../src/projection/fish-memory';
import { RecentMap } from '../../../src/projection/recent';
import { SeenEvents } from '../../../src/projection/seen-events';
import type { CatalogGame, HallRoom } from '../../../src/records/hall';
import { NewsFaults } from '../gateway/NewsFaults';
import type { ProjectionGateway } from '../gateway/projection-port';
import { describeFish, type KnownFish } from './room/fish';
import { nativeRuleVersion, type M7011RuleVersion } from './rules';
import type { NativeClaims } from './room/source-states';
import type { NativeSpecial } from './specials/native-specials';
import type { NativeReply } from './steps/replies';

/** All that the projection of one entered room remembers; nothing outlives the room. */
export interface M7011Memory {
  readonly selected: HallRoom;
  readonly game: CatalogGame;
  readonly faults: NewsFaults;
  readonly ruleVersion: M7011RuleVersion | undefined;
  readonly fish: FishMemory<KnownFish>;
  readonly seen: SeenEvents;
  /** Stakes of the shots in flight, by `shotKey`. */
  readonly shotPowers: Map<string, number>;
  /** Stake of each session's last shot. */
  readonly loadouts: Map<string, number>;
  /** Bonus games that the client has opened itself. */
  readonly specials: Mirror7011SpecialSessions;
  /** Bonus games that the authority has opened, by id. */
  readonly nativeSpecials: Map<string, NativeSpecial>;
  readonly nativeReplies: Map<string, NativeReply>;
  readonly claims: NativeClaims;
  /** Numbers the events and the client's own bonus games. */
  serial: number;
}

const MOST_SHOTS = 1024;
/** They come and go as long as the room is played. */
const MOST_PLAYERS = 256;
const MOST_REPLIES = 4096;

export function emptyMemory(gateway: ProjectionGateway): M7011Memory {
  const { selected, game } = gateway;
  const { specialVisuals } = game.presentation;
  return {
    selected,
    game,
    faults: new NewsFaults(gateway),
    ruleVersion: nativeRuleVersion(game),
    fish: new FishMemory((row, before) => describeFish(specialVisuals, row, before)),
    seen: new SeenEvents(),
    shotPowers: new RecentMap(MOST_SHOTS),
    loadouts: new RecentMap(MOST_PLAYERS),
    specials: new Mirror7011SpecialSessions(SPECIAL_CHOICE_MS),
    nativeSpecials: new Map(),
    nativeReplies: new RecentMap(MOST_REPLIES),
    claims: { scope: '', byId: new RecentMap(MOST_REPLIES) },
    serial: 0,
  };
}

export function nextSerial(memory: M7011Memory): number {
  memory.serial += 1;
  return memory.serial;
}
