import { FishMemory } from '../../../src/projection/fish-memory';
import { RecentMap } from '../../../src/projection/recent';
import { SeenEvents } from '../../../src/projection/seen-events';
import { SourceBonusSessions } from '../../../src/pym/bonus/SourceBonusSessions';
import type { UnitText } from '../../../src/records/authority';
import type { CatalogGame, HallRoom } from '../../../src/records/hall';
import type { PymMode } from '../../../src/records/pym';
import type { SourcePackId } from '../../../src/records/source-pack';
import { RepeatableOperations } from '../features/RepeatableOperations';
import { NewsFaults } from '../gateway/NewsFaults';
import type { ProjectionGateway } from '../gateway/projection-port';
import { describeFish, type KnownFish } from './fish';
import { KeelPymFeatureStates } from './bonus/KeelPymFeatureStates';
import { KeelPymViewStates } from './bonus/KeelPymViewStates';
import type { PymRoomEvent } from './room-state';

/** What a shot staked and cost. */
export interface Wager {
  baseBetUnits: UnitText;
  costUnits: UnitText;
}

/** All that the projection of one entered room remembers; nothing outlives the room. */
export interface PymMemory {
  readonly sourceId: SourcePackId;
  readonly selected: HallRoom;
  readonly game: CatalogGame;
  readonly faults: NewsFaults;
  readonly collections: RepeatableOperations;
  readonly fish: FishMemory<KnownFish>;
  /** The launch events of the shots in flight, by `shotKey`. */
  readonly shots: Map<string, PymRoomEvent>;
  readonly wagers: Map<string, Wager>;
  /** Width of the player's view at each of his own shots in flight. */
  readonly viewportWidths: Map<string, number>;
  /** Stake and mode of each session's last launch. */
  readonly loadouts: Map<string, { power: number; mode: PymMode }>;
  readonly seen: SeenEvents;
  readonly bonuses: SourceBonusSessions;
  readonly features: KeelPymFeatureStates;
  readonly views: KeelPymViewStates;
  /** Numbers the local bonuses and the impacts. */
  serial: number;
}

const MAX_SHOTS = 1024;
/** They come and go as long as the room is played. */
const MAX_PLAYERS = 256;

export function emptyMemory(sourceId: SourcePackId, gateway: ProjectionGateway): PymMemory {
  const { selected, game } = gateway;
  const { specialVisuals } = game.presentation;
  const faults = new NewsFaults(gateway);
  return {
    sourceId,
    selected,
    game,
    faults,
    collections: new RepeatableOperations(gateway),
    fish: new FishMemory((row, before) => describeFish(sourceId, specialVisuals, row, before)),
    shots: new RecentMap(MAX_SHOTS),
    wagers: new RecentMap(MAX_SHOTS),
    viewportWidths: new RecentMap(MAX_SHOTS),
    loadouts: new RecentMap(MAX_PLAYERS),
    seen: new SeenEvents(),
    bonuses: new SourceBonusSessions(),
    features: new KeelPymFeatureStates(faults),
    views: new KeelPymViewStates(faults),
    serial: 0,
  };
}

export function nextSerial(memory: PymMemory): number {
  memory.serial += 1;
  return memory.serial;
}

export function forgetShot(memory: PymMemory, key: string): void {
  memory.shots.delete(key);
  memory.wagers.delete(key);
  memory.viewportWidths.delete(key);
}
