import { pymWorldStamp } from '../../../src/combat/world-stamps';
import { SOURCE_PACKS } from '../../../src/numeric/source-packs';
import { fail, requireValue } from '../../../src/primitives';
import type { SourceBonusRequest } from '../../../src/pym/bonus/SourceBonusSessions';
import { PYM_RULES } from '../../../src/pym/rules';
import type { AuthorityRoomState } from '../../../src/records/authority';
import type { CatalogGame } from '../../../src/records/hall';
import type { PymCollection, PymEntrySnapshot, PymRoomPacket } from '../../../src/records/pym';
import { without } from '../../../src/records/commands/fields';
import type { RoomCommand } from '../../../src/records/commands/room';
import type { FireReply } from '../../../src/records/room-packet';
import type { SourcePackId } from '../../../src/records/source-pack';
import type { ProjectionGateway } from '../gateway/projection-port';
import { canonical } from '../features/canonical';
import { KeelFireReceipts, KeelPresentationReceipts } from '../receipts';
import { collectionNumber, collectPot } from './bonus/collect';
import { fireShot } from './shots/fire';
import { emptyMemory, type PymMemory } from './memory';
import { packetsOf } from './receive';
import type { PymRoomState } from './room-state';
import { entrySnapshot } from './snapshot';
import { requireRoom, requireScope, stepFeature } from './bonus/steps';

/**
 * The projection of the second family: room states in, packets for the battle view out; shots, bonus steps and
 * collections in, authority operations out. It decides nothing, and lives as long as the room's selection.
 */
export class KeelPymAdapter {
  private readonly memory: PymMemory;
  private readonly shots = new KeelFireReceipts();
  /** A collection that failed may be sent again: only its repetition can tell whether it was paid. */
  private readonly collections = new KeelPresentationReceipts('SEQ_REUSED');

  constructor(private readonly gateway: ProjectionGateway) {
    const { selected, game } = gateway;
    const sourceId = selected.keel?.sourceId;
    requireValue(sourceId !== undefined && SOURCE_PACKS.has(sourceId), 'KEEL_SOURCE_MISMATCH');
    requireValue(isOwnWorld(game, sourceId), 'KEEL_PYM_GEOMETRY_MISMATCH');
    this.memory = emptyMemory(sourceId as SourcePackId, gateway);
  }

  /** The reply to "room.snapshot". */
  snapshot(state: AuthorityRoomState = requireRoom(this.gateway)): PymEntrySnapshot {
    return entrySnapshot(this.memory, state as PymRoomState);
  }

  async fire(shot: RoomCommand<'room.fire'>): Promise<FireReply> {
    // The player may have turned his phone since.
    const signature = canonical(without(shot, 'pymViewportWidth'));
    return this.shots.execute(shot.seq, signature, () => fireShot(this.memory, this.gateway, shot));
  }

  feature(step: SourceBonusRequest): Promise<unknown> {
    return stepFeature(this.memory, this.gateway, step);
  }

  /** Collects the player's pot. */
  async collect({ operationId }: RoomCommand<'room.accumulator'>): Promise<PymCollection> {
    const { memory, gateway } = this;
    requireValue(PYM_RULES[memory.sourceId].hasPot, 'SOURCE_ACCUMULATOR_DISABLED');
    const scope = requireScope(gateway);
    const { userId } = gateway.identity;
    const owner = gateway.room?.players.find((player) => player.userId === userId) ?? fail('NOT_IN_ROOM');
    const number = collectionNumber(operationId);
    return this.collections.execute(String(number), JSON.stringify([scope, operationId]), () =>
      collectPot(memory, gateway, scope, owner, operationId),
    );
  }

  receive(state: AuthorityRoomState): PymRoomPacket[] {
    return packetsOf(this.memory, state as PymRoomState, this.gateway.scope);
  }
}

/** A room is playable only when the authority moves its fish on the very paths that this client draws. */
function isOwnWorld({ presentation }: CatalogGame, sourceId: number): boolean {
  const { version, sha256 } = pymWorldStamp();
  const { family, world } = presentation;
  return family === 'pym' && world?.sourceId === sourceId && world.version === version && world.sha256 === sha256;
}
