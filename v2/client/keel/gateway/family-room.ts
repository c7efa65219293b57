import { fail, type Fields } from '../../../src/primitives';
import type { AuthorityRoomState } from '../../../src/records/authority';
import type { RoomPacket } from '../../../src/records/room-packet';
import type { ProjectionGateway } from './projection-port';
import { sameRoom } from '../scope';

type Answer = (body: Fields) => Promise<unknown>;

/** The reply to a command of a third- or fourth-family page. */
export interface NativeReply {
  messages: unknown[];
  leaveRequested?: boolean;
  [field: string]: unknown;
}

/** What the gateway asks of a family's projection, the same for all five. */
export interface FamilyRoom {
  /** The local room methods that the family answers; the gateway has checked their scope. */
  readonly methods: Readonly<Record<string, Answer>>;
  /** The pages of this family speak commands of their own. */
  readonly native?: { readonly prefix: NativePrefix; request(body: Fields): Promise<NativeReply> };
  /** What the family adds to the reply of "room.enter". */
  admission?(state: AuthorityRoomState): Fields;
  /** The family's reply to "room.snapshot", in place of the common one. */
  snapshot?(state: AuthorityRoomState): unknown;
  /** The packets for the installed state; `pushed` is the event that brought it. */
  receive(state: AuthorityRoomState, pushed: AuthorityRoomState): readonly RoomPacket[];
}

export type NativePrefix = 'corvo' | 'marl';

export interface PymProjection {
  fire: Answer;
  feature: Answer;
  collect: Answer;
  snapshot(state: AuthorityRoomState): unknown;
  receive(state: AuthorityRoomState): readonly RoomPacket[];
}

export interface M7011Projection {
  fire: Answer;
  feature: Answer;
  snapshot(state: AuthorityRoomState): unknown;
  receive(state: AuthorityRoomState): readonly RoomPacket[];
}

export interface VoskProjection {
  init(state: AuthorityRoomState): unknown;
  fire: Answer;
  equip: Answer;
  action: Answer;
  inventory: Answer;
  prop: Answer;
  /** The packets that actions have queued. */
  presentation(): readonly RoomPacket[];
  receive(state: AuthorityRoomState): readonly RoomPacket[];
}

export interface NativeProjection {
  request(body: Fields): Promise<NativeReply>;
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
  const inSameRoom = async (answer: Promise<unknown>) => {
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

export function nativeRoom(prefix: NativePrefix, projection: NativeProjection, gateway: ProjectionGateway): FamilyRoom {
  const event = prefix === 'corvo' ? 'mirrorCorvo' : 'mirrorMarl';
  return {
    methods: {},
    native: { prefix, request: (body) => projection.request(body) },
    receive(state, { roomId, epoch, at }) {
      const messages = projection.receive(state);
      return [{ event, body: { roomId, epoch, at, messages }, scope: gateway.scope }];
    },
  };
}
