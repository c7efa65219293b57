import { AMOUNT_SCALE } from '../../../src/numeric/money';
import { fail } from '../../../src/primitives';
import { FishMemory } from '../../../src/projection/fish-memory';
import { RecentMap } from '../../../src/projection/recent';
import { SeenEvents } from '../../../src/projection/seen-events';
import type { AuthorityFish, ServerMs } from '../../../src/records/authority';
import type { VoskSourceId } from '../../../src/vosk/products';
import type { VoskSceneProjectile, VoskSettings } from '../../../src/vosk/records';
import { VOSK_WEAPONS } from '../../../src/vosk/weapons';
import { RepeatableOperations } from '../features/RepeatableOperations';
import type { ListedGrants } from '../gateway/listed-grants';
import { NewsFaults } from '../gateway/NewsFaults';
import type { ProjectionGateway } from '../gateway/projection-port';
import { KeelVoskBudgets } from './budgets/KeelVoskBudgets';
import type { FeatureHost } from './feature-host';
import { KeelVoskReveals } from './reveals/KeelVoskReveals';
import type { VoskGrant, VoskRoomState } from './room-state';
import { KeelVoskStages } from './stages/KeelVoskStages';

/** All that the projection of one entered room remembers; nothing outlives the room. */
export interface VoskMemory {
  readonly sourceId: VoskSourceId;
  readonly gateway: ProjectionGateway;
  /** What the player uses: props and things of his backpack. */
  readonly uses: RepeatableOperations;
  readonly settings: VoskSettings;
  readonly faults: NewsFaults;
  /** Time of the first state that was seen. Shots that ended before it are no news. */
  baselineAt: ServerMs | undefined;
  /** Numbers the envelopes. */
  revision: number;
  readonly seen: SeenEvents;
  readonly fish: FishMemory<AuthorityFish>;
  /** The ids of those that the last scene has shown. */
  shownFish: ReadonlySet<string>;
  /** The shots in flight as they were launched, by `shotKey`. */
  readonly shots: Map<string, VoskSceneProjectile>;
  /** Those that the last state listed, or that should have ended since. */
  listed: Set<string>;
  /** The presentation's own numbers of the player's shots, by `shotKey`. */
  readonly aliases: Map<string, number>;
  /** Each session's cannon; changed by `firedWith` and `chooseLevel` alone. */
  readonly loadouts: Map<string, number>;
  /** The gateway's numbers of the player's newest shot, and of the newest one from before he last chose his cannon, if he has. */
  newestShot: number;
  shotBeforeChoice: number | undefined;
  /** Staged features that came with a capture. */
  readonly bombGrants: Map<string, VoskGrant>;
  readonly listedGrants: ListedGrants<VoskGrant>;
  /** The bombs from the backpacks that no longer wait, and whether each is over. The room may list them for a moment more. */
  readonly thrownBombs: Map<string, boolean>;
  /** The player's last shot that the authority took. */
  lastOwnShot: number;
  readonly publicIds: Map<string, string>;
  publicSerial: number;
  readonly reveals: KeelVoskReveals;
  readonly budgets: KeelVoskBudgets;
  readonly stages: KeelVoskStages;
}

/** Of some the end is never told. */
const MOST_SHOTS = 1024;
const MOST_ALIASES = 512;
const MOST_BOMBS = 128;

export const firstLevel = ({ sourceId }: Pick<VoskMemory, 'sourceId'>) => VOSK_WEAPONS[sourceId].firstLevel;

export const levelOf = (memory: VoskMemory, sessionId: string): number =>
  memory.loadouts.get(sessionId) ?? firstLevel(memory);

export function chooseLevel(memory: VoskMemory, sessionId: string, level: number): void {
  memory.loadouts.set(sessionId, level);
  memory.shotBeforeChoice = memory.newestShot;
}

/** The player fires. Once he has chosen a cannon, a page that fires another one hasn't seen his choice yet. */
export function firesWith(memory: VoskMemory, sessionId: string, shotSeq: number, level: number): void {
  memory.newestShot = shotSeq;
  const hasChosen = memory.shotBeforeChoice !== undefined;
  if (hasChosen && level !== levelOf(memory, sessionId)) memory.shotBeforeChoice = shotSeq;
}

/**
 * A shot shows its owner's cannon. The player's own may have left before he chose the one that he has now, and a free one is
 * fired with the cannon that it is for: he goes on with his own.
 */
export function firedWith(
  memory: VoskMemory,
  sessionId: string,
  shotSeq: number,
  { weaponLevel, free }: Pick<VoskSceneProjectile, 'weaponLevel' | 'free'>,
): void {
  const { gateway, shotBeforeChoice = 0 } = memory;
  const isOwn = sessionId === gateway.scope?.sessionId;
  if (!isOwn || (!free && shotSeq > shotBeforeChoice)) memory.loadouts.set(sessionId, weaponLevel);
}

/** What a shot of a level costs, in units; not a number for a level that the game doesn't have. */
export function costUnits({ settings }: Pick<VoskMemory, 'settings'>, level: number): number {
  const weapon = settings.weapons.find((row) => row.level === level);
  return Math.round((weapon?.cost ?? Number.NaN) * AMOUNT_SCALE);
}

/** The id that presentations know a player's session by; the authority's own stays here. */
export function publicSession(memory: VoskMemory, { players }: VoskRoomState, sessionId: string): string {
  const known = memory.publicIds.get(sessionId);
  if (known) return known;
  const player = players.find((row) => row.sessionId === sessionId) ?? fail('KEEL_VOSK_SESSION_UNBOUND');
  memory.publicSerial += 1;
  const id = `renderer_${player.seat}_${memory.publicSerial}`;
  memory.publicIds.set(sessionId, id);
  return id;
}

export function emptyMemory(sourceId: VoskSourceId, gateway: ProjectionGateway, settings: VoskSettings): VoskMemory {
  const faults = new NewsFaults(gateway);
  const host: FeatureHost = {
    sourceId,
    faults,
    firstLevel: firstLevel({ sourceId }),
    publicSession: (room, sessionId) => publicSession(memory, room, sessionId),
    costUnits: (level) => costUnits({ settings }, level),
  };
  const memory: VoskMemory = {
    sourceId,
    gateway,
    uses: new RepeatableOperations(gateway),
    settings,
    faults,
    baselineAt: undefined,
    revision: 0,
    seen: new SeenEvents(),
    fish: new FishMemory((row) => row),
    shownFish: new Set(),
    shots: new RecentMap(MOST_SHOTS),
    listed: new Set(),
    aliases: new RecentMap(MOST_ALIASES),
    loadouts: new Map(),
    newestShot: 0,
    shotBeforeChoice: undefined,
    bombGrants: new RecentMap(MOST_BOMBS),
    listedGrants: new Map(),
    thrownBombs: new RecentMap(MOST_BOMBS),
    lastOwnShot: 0,
    publicIds: new Map(),
    publicSerial: 0,
    reveals: new KeelVoskReveals(sourceId),
    budgets: new KeelVoskBudgets(host),
    stages: new KeelVoskStages(host, gateway),
  };
  return memory;
}

/** Ends everything that belongs to players who aren't in the room any more. */
export function forgetDeparted(memory: VoskMemory, { players }: VoskRoomState): void {
  for (const [sessionId, publicId] of memory.publicIds) {
    if (players.some((player) => player.sessionId === sessionId)) continue;
    for (const owner of [memory.reveals, memory.budgets, memory.stages]) owner.forget(publicId);
    memory.publicIds.delete(sessionId);
    memory.loadouts.delete(sessionId);
    for (const key of memory.shots.keys()) if (key.startsWith(`${sessionId}:`)) memory.shots.delete(key);
  }
}
