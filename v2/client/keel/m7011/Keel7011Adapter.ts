import type { Mirror7011BattleSnapshot } from '../../../src/mirror7011/records';
import type {
  Mirror7011SpecialCommand,
  Mirror7011SpecialReply,
} from '../../../src/mirror7011/specials/Mirror7011SpecialSessions';
import { mirror7011WorldStamp } from '../../../src/mirror7011/world/stamp';
import { requireValue } from '../../../src/primitives';
import type { AuthorityRoomState } from '../../../src/records/authority';
import type { RoomCommand } from '../../../src/records/commands/room';
import type { FireReply } from '../../../src/records/room-packet';
import { canonical } from '../features/canonical';
import type { ProjectionGateway } from '../gateway/projection-port';
import { KeelFireReceipts } from '../receipts';
import { entrySnapshot, packetsOf, type M7011Packet } from './events/receive';
import { fireShot } from './fire';
import { emptyMemory, type M7011Memory } from './memory';
import type { M7011RoomState } from './room-state';
import { stepSpecial } from './steps/step';
import { isOwnWorld } from '../own-world';

/**
 * The projection of the fifth family: room states in, battle events and snapshots out; shots and choices in, authority
 * operations out. It decides nothing, and lives as long as the room's selection.
 */
export class Keel7011Adapter {
  private readonly memory: M7011Memory;
  private readonly shots = new KeelFireReceipts();

  constructor(private readonly gateway: ProjectionGateway) {
    const { selected, game } = gateway;
    const fits = selected.keel?.sourceId === 7011 && isOwnWorld(game, 'm7011', mirror7011WorldStamp());
    requireValue(fits, 'KEEL_7011_GEOMETRY_MISMATCH');
    this.memory = emptyMemory(gateway);
  }

  /** The reply to "room.snapshot", and a part of the one to "room.enter". */
  snapshot(state: AuthorityRoomState): Mirror7011BattleSnapshot {
    return entrySnapshot(this.memory, state as M7011RoomState);
  }

  async fire(shot: RoomCommand<'room.fire'>): Promise<FireReply> {
    return this.shots.execute(shot.seq, canonical(shot), () => fireShot(this.memory, this.gateway, shot));
  }

  async feature(command: Mirror7011SpecialCommand): Promise<Mirror7011SpecialReply> {
    return stepSpecial(this.memory, this.gateway, command);
  }

  receive(state: AuthorityRoomState): M7011Packet[] {
    return packetsOf(this.memory, state as M7011RoomState, this.gateway.scope);
  }
}
