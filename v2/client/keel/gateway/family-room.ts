import type { Mirror7011BattleSnapshot } from '../../../src/mirror7011/records';
import { fail } from '../../../src/primitives';
import type { AuthorityRoomState } from '../../../src/records/authority';
import type { RoomAdmission, RoomCommand, RoomCommandName, RoomReply } from '../../../src/records/commands/room';
import type { RoomPacket } from '../../../src/records/room-packet';
import type { VoskBridgeInit } from '../../../src/vosk/records';
import type { ProjectionGateway } from './projection-port';
import { sameRoom } from '../scope';

type Answer<Name extends RoomCommandName> = (body: RoomCommand<Name>) => Promise<RoomReply<Name>>;

/** What the gateway asks of a family's projection, the same for all five. */
export interface FamilyRoom {
  /** The room commands that the family answers; the gateway has checked their scope. */
  readonly methods: { readonly [Name in RoomCommandName]?: Answer<Name> };
  /** What the family adds to the reply of "room.enter". */
  admission?(state: AuthorityRoomState): Pick<RoomAdmission, 'vosk' | 'mirror7011'>;
  /** The family's reply to "room.snapshot", in place of the common one. */
  snapshot?(state: AuthorityRoomState): unknown;
  /** The packets for the installed state; `pushed` is the event that brought it. */
  receive(state: AuthorityRoomState, pushed: AuthorityRoomState): readonly RoomPacket[];
}

/** They carry a command of the game's own, in families whose pages speak such. */
export type NativeMethod = 'room.mirrorCorvo.request' | 'room.mirrorMarl.request';
/** What such a command says of its sender. */
export type NativeSender = Pick<RoomCommand<NativeMethod>, 'templateId' | 'operationId'>;

export interface PymProjection {
  fire: Answer<'room.fire'>;
  feature: Answer<'room.feature'>;
  collect: Answer<'room.accumulator'>;
  snapshot(state: AuthorityRoomState): unknown;
  receive(state: AuthorityRoomState): readonly RoomPacket[];
}

export interface M7011Projection {
  fire: Answer<'room.fire'>;
  feature: Answer<'room.mirror7011.special'>;
  snapshot(state: AuthorityRoomState): Mirror7011BattleSnapshot;
  receive(state: AuthorityRoomState): readonly RoomPacket[];
}

export interface VoskProjection {
  init(state: AuthorityRoomState): VoskBridgeInit;
  fire: Answer<'room.fire'>;
  equip: Answer<'room.equip'>;
  action: Answer<'room.vosk.action'>;
  inventory: Answer<'room.vosk.inventory'>;
  prop: Answer<'room.vosk.prop'>;
  /** The packets that actions have queued. */
  presentation(): readonly RoomPacket[];
  receive(state: AuthorityRoomState): readonly RoomPacket[];
}

export interface NativeProjection<Name extends NativeMethod> {
  request: Answer<Name>;
  receive(state: AuthorityRoomState): unknown[];
}

export function pymRoom(pym: PymProjection): FamilyRoom {
  return {
    methods: {
      'room.fire': (body) => pym.fire(body),
      'room.feature': (body) => pym.feature(body),
      'room.accumulator': (body) => pym.collect(body),
    },
    // The reply says nothing more, but a fish that is caught before the next state must be known by then.
    admission(state) {
      pym.snapshot(state);
      return {};
    },
    snapshot: (state) => pym.snapshot(state),
    receive: (state) => pym.receive(state),
  };
}

export function m7011Room(m7011: M7011Projection): FamilyRoom {
  return {
    methods: {
      'room.fire': (body) => m7011.fire(body),
      'room.mirror7011.special': (body) => m7011.feature(body),
    },
    admission: (state) => ({ mirror7011: m7011.snapshot(state) }),
    snapshot: (state) => m7011.snapshot(state),
    receive: (state) => m7011.receive(state),
  };
}

export function voskRoom(
  vosk: VoskProjection,
  gateway: ProjectionGateway,
  deliver: (packet: RoomPacket) => void,
): FamilyRoom {
  /** The answer belongs to the room that was asked: it may have been left meanwhile. */
  const inSameRoom = async <Reply>(answer: Promise<Reply>): Promise<Reply> => {
    const { scope } = gateway;
    const result = await answer;
    return sameRoom(scope, gateway.scope) ? result : fail('STALE_ROUTE');
  };
  return {
    methods: {
      'room.fire': (body) => vosk.fire(body),
      'room.equip': (body) => vosk.equip(body),
      'room.vosk.inventory': (body) => inSameRoom(vosk.inventory(body)),
      'room.vosk.prop': (body) => inSameRoom(vosk.prop(body)),
      async 'room.vosk.action'(body) {
        const result = await vosk.action(body);
        for (const packet of vosk.presentation()) deliver(packet);
        return result;
      },
    },
    admission: (state) => ({ vosk: vosk.init(state) }),
    receive: (state) => vosk.receive(state),
  };
}

export function nativeRoom<Name extends NativeMethod>(
  method: Name,
  projection: NativeProjection<Name>,
  gateway: ProjectionGateway,
): FamilyRoom {
  const event = method === 'room.mirrorCorvo.request' ? 'mirrorCorvo' : 'mirrorMarl';
  return {
    methods: { [method]: (body: RoomCommand<Name>) => projection.request(body) },
    receive(state, { roomId, epoch, at }) {
      const messages = projection.receive(state);
      return [{ event, body: { roomId, epoch, at, messages }, scope: gateway.scope }];
    },
  };
}
