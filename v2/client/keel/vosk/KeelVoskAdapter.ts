/*
 * Connects the game pages of one room selection with the authority. The constructor checks the
 * product and its world, then builds one memory that nearly every call works on. Room states enter
 * through receive and leave as packets; commands are checked against the scope and the memory
 * before a helper sends them on. Shots and budget steps also pass through receipts, which are
 * keyed so that a repeated command can be recognised.
 */
import { fail, requireValue } from '../../../src/primitives';
import type { AuthorityFeatureGrant, AuthorityRoomState } from '../../../src/records/authority';
import type { RoomCommand, RoomReply } from '../../../src/records/commands/room';
import type { AuthorityReply, FireReply } from '../../../src/records/room-packet';
import { isVoskSource } from '../../../src/vosk/products';
import { isPropType } from '../../../src/vosk/props';
import type { VoskAuthorityPacket, VoskBridgeInit } from '../../../src/vosk/records';
import { weaponNumber } from '../../../src/vosk/weapons';
import { voskWorldStamp } from '../../../src/vosk/world-stamp';
import { canonical } from '../features/canonical';
import type { ProjectionGateway } from '../gateway/projection-port';
import { KeelFireReceipts, KeelPresentationReceipts } from '../receipts';
import { stepBudget } from './budgets/steps';
import { Envelopes } from './envelopes';
import { entryRecord } from './init';
import { chooseLevel, emptyMemory, publicSession, type VoskMemory } from './memory';
import { packetsOf, prime } from './receive';
import { inventoryList, itemBombStart, itemUse } from './requests/backpack';
import { fireShot, requestedLevel } from './requests/fire';
import type { VoskRoomState } from './room-state';
import { roomSettings } from './settings';
import { isOwnWorld } from '../own-world';

const MOST_STEPS = 512;

/**
 * The projection of the first family: room states in, envelopes for the game pages and the native room out; shots,
 * feature steps, items and props in, authority operations out. It decides nothing, and lives as long as the room's
 * selection.
 */
export class KeelVoskAdapter {
  private readonly memory: VoskMemory;
  private readonly shots = new KeelFireReceipts();
  /** A step that comes again, because its answer got lost, must not fire a second time. */
  private readonly steps = new KeelPresentationReceipts('OPERATION_REUSED', MOST_STEPS);

  constructor(private readonly gateway: ProjectionGateway) {
    const { selected, game, room } = gateway;
    const sourceId = selected.keel?.sourceId;
    // Comes before the memory is built, so a product of another family or a differing world stops
    // the adapter from existing at all.
    requireValue(isVoskSource(sourceId) && isOwnWorld(game, 'vosk', voskWorldStamp()), 'KEEL_VOSK_GEOMETRY_MISMATCH');
    this.memory = emptyMemory(sourceId, gateway, roomSettings(sourceId, selected, game));
    // The gateway may already hold a state when the adapter is made.
    if (room) prime(this.memory, room as VoskRoomState);
  }

  /** The record that a presentation starts from. */
  init(room: AuthorityRoomState = this.room): VoskBridgeInit {
    // Without an argument this needs a current room and fails with NOT_IN_ROOM otherwise.
    return entryRecord(this.memory, room as VoskRoomState);
  }

  async equip(command: RoomCommand<'room.equip'>): Promise<{ cannonId: string; power: 1 }> {
    const level = requestedLevel(this.memory, command);
    const { sessionId } = this.gateway.scope ?? fail('NOT_IN_ROOM');
    // A bomb from the backpack takes no cannon.
    const holds = (row: AuthorityFeatureGrant) => row.sessionId === sessionId && row.type !== 'vosk-item-bomb';
    // Only the first matching grant of the player's own session is looked at; the grants of others
    // don't hold his cannon.
    const grant = this.gateway.room?.features.find(holds);
    // While such a grant is open, the one level that may be chosen is that of its locked weapon.
    // This must pass before chooseLevel changes the memory.
    requireValue(!grant || grant.lockedWeapon === weaponNumber(level), 'FREE_BET_LOCKED');
    chooseLevel(this.memory, sessionId, level);
    return { cannonId: String(level), power: 1 };
  }

  async fire(command: RoomCommand<'room.fire'>): Promise<FireReply> {
    // The sequence is the key and the canonical text says what was asked under it, so a repeat can
    // be told from another shot with the same number.
    return this.shots.execute(command.seq, canonical(command), () => fireShot(this.memory, command));
  }

  async inventory(body: RoomCommand<'room.vosk.inventory'>): Promise<RoomReply<'room.vosk.inventory'>> {
    switch (body.op) {
      case 'list':
        return inventoryList(this.memory);
      case 'use':
        return itemUse(this.memory, body);
      case 'bomb-start':
        return itemBombStart(this.memory, body);
      default:
        // Reached when a page sends an operation that the type doesn't know.
        return fail('VOSK_INVENTORY_REQUEST');
    }
  }

  async prop({ propType, sequence }: RoomCommand<'room.vosk.prop'>): Promise<AuthorityReply> {
    // Props belong to this one source; a command for any other is refused before the scope is
    // looked at.
    requireValue(this.memory.sourceId === 38003, 'VOSK_PROP_SCOPE');
    requireValue(this.gateway.scope, 'NOT_IN_ROOM');
    requireValue(isPropType(propType), 'VOSK_PROP_REQUEST');
    // The id is made from the page's sequence, so the same request gets the same id again:
    // sequence 7 gives vosk_prop_7.
    return this.memory.uses.send({ kind: 'vosk-prop', prop: propType, operationId: `vosk_prop_${sequence}` });
  }

  /** One step of the player in a feature of his own. */
  async action(command: RoomCommand<'room.vosk.action'>): Promise<unknown> {
    const { memory, gateway, room } = this;
    const { sessionId } = gateway.scope ?? fail('NOT_IN_ROOM');
    const { eventId, stage, op } = command;
    // The event id decides who handles the step: stages first, then budgets, and reveals take
    // whatever neither of them knows.
    if (memory.stages.owns(eventId)) return memory.stages.action(command);
    const budget = memory.budgets.byEventId(eventId);
    if (!budget) return memory.reveals.action(publicSession(memory, room, sessionId), command, room.at);
    // Budgets of all players in the room are kept, so finding one doesn't yet mean that it belongs
    // to this player.
    requireValue(budget.keelSession === sessionId, 'VOSK_FEATURE_SCOPE');
    // The stage is part of the key. A step that is offered again under a new stage number
    // therefore counts as a new one, while a resend of the old stage meets its own receipt.
    return this.steps.execute(`${eventId}:${stage}:${op}`, canonical(command), () =>
      stepBudget(memory.budgets, gateway, budget, command),
    );
  }

  receive(room: AuthorityRoomState): VoskAuthorityPacket[] {
    return packetsOf(this.memory, room as VoskRoomState);
  }

  /** What the features have queued since the last state. */
  presentation(room: AuthorityRoomState = this.room, includeNative = true): VoskAuthorityPacket[] {
    // Takes in no new state: it only wraps what is already queued in the memory.
    const out = new Envelopes(this.memory, room as VoskRoomState);
    out.features(includeNative);
    return out.packets;
  }

  private get room(): VoskRoomState {
    // Read from the gateway at each use, so a command sees the latest state and not the one from
    // construction.
    return (this.gateway.room ?? fail('NOT_IN_ROOM')) as VoskRoomState;
  }
}
