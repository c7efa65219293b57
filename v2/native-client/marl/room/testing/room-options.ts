import { SceneNode } from '../../../../../engine/index';
import type { MarlTable as FakeTable } from '../../../../client/keel/marl/testing/MarlTable';
import type { Fields } from '../../../../src/primitives';
import { readRoomCommand } from '../../../../src/records/commands/room';
import type { NativeRoomOptions } from '../../../room/native-room';

interface Heard {
  /** What the room asks for, as "service/command"; what it throws refuses the request. */
  readonly asked?: (command: string, body: Fields) => void;
  /** What the app is told. */
  readonly told?: (words: string) => void;
}

/** Lets a room of the app play at a table whose authority is a test. */
export function roomOptions(table: FakeTable, root = new SceneNode('root'), { asked, told }: Heard = {}) {
  const { gateway, scope } = table;
  gateway.scope = undefined;
  gateway.join = async () => ({ ...(gateway.scope = scope) });
  gateway.leave = async () => {
    gateway.scope = undefined;
    return {};
  };
  const request = async (_: string, request: Fields) => {
    asked?.(`${String(request.service)}/${String(request.cmd)}`, request.body as Fields);
    return table.adapter.request(readRoomCommand('room.mirrorMarl.request', request));
  };
  const options = {
    root,
    gateway: Object.assign(gateway, { request }),
    room: gateway.selected,
    closed: (reason: string) => told?.(`closed ${reason}`),
    status: (words: string) => told?.(words),
    openRules: () => {},
  };
  return options as unknown as NativeRoomOptions;
}
