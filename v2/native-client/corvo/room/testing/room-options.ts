/*
 * Makes the options with which a test opens a room: a small gateway passes the room's requests on
 * to the projection, and the listeners hear what is asked and told. The scope follows the replies,
 * as it is set by joining and cleared by leaving.
 */
import { SceneNode } from '../../../../../engine/index';
import type { KeelCorvoAdapter } from '../../../../client/keel/corvo';
import type { FakeGateway } from '../../../../client/keel/testing/FakeGateway';
import type { FakeRoom } from '../../../../client/keel/testing/FakeRoom';
import type { MirrorCorvoRequest } from '../../../../src/mirror-corvo/records';
import type { AuthorityRoomState } from '../../../../src/records/authority';
import type { NativeRoomOptions } from '../../../room/native-room';

interface Heard {
  readonly root?: SceneNode;
  /** What the room asks for. */
  readonly asked?: (request: MirrorCorvoRequest) => void;
  /** What the app is told. */
  readonly told?: (words: string) => void;
}

/** Lets a room of the app play behind its true projection. Whoever calls keeps the gateway's `room` up to date. */
export function roomOptions(
  { scope }: FakeRoom,
  keel: FakeGateway,
  projection: KeelCorvoAdapter,
  { root = new SceneNode('root'), asked, told }: Heard = {},
) {
  const gateway = {
    scope: undefined as FakeRoom['scope'] | undefined,
    connection: { ready: true },
    room: keel.room,
    // The listener hears a request before it is answered, so refused ones are heard too. If the
    // projection rejects, the scope stays as it was and the room gets the error. A reply that asks
    // to leave is looked at last, so it wins even over a join.
    request: async (_: string, request: MirrorCorvoRequest) => {
      asked?.(request);
      const reply = await projection.request(request as never);
      if (request.command === 'EV_GS_JOIN_FISHING') gateway.scope = scope;
      if (reply.leaveRequested) gateway.scope = undefined;
      return reply;
    },
  };
  const options = {
    root,
    gateway,
    room: keel.selected,
    closed: (reason: string) => told?.(`closed ${reason}`),
    status: (words: string) => told?.(words),
    openRules: () => {},
  };
  return options as unknown as NativeRoomOptions & { readonly gateway: { room: AuthorityRoomState | undefined } };
}
