import type { SceneNode } from '../../../../../engine/index';
import type { FakeSea } from '../../../../client/keel/m7011/testing/FakeSea';
import type { NativeRoom, NativeRoomOptions } from '../../../room/native-room';
import { prepareM7011Room } from '../index';

/** Lets a player into a room of the app behind its true projection; the authority is a fake sea. */
export async function enterSea(
  { room: table, gateway, adapter }: FakeSea,
  root: SceneNode,
): Promise<{
  readonly room: NativeRoom;
  /** What the app has heard. */
  readonly told: readonly string[];
  /** The room hears of the authority's present state. */
  follow(): void;
}> {
  const { scope } = table;
  gateway.scope = undefined;
  const request = async (method: string) => {
    if (method !== 'room.enter') return {};
    gateway.scope = scope;
    return { ...scope, mirror7011: adapter.snapshot(table.next(0)) };
  };
  const told: string[] = [];
  const options = {
    root,
    gateway: Object.assign(gateway, { request }),
    room: gateway.selected,
    closed: (reason: string) => void told.push(`closed ${reason}`),
    status: (words: string) => void told.push(words),
    openRules: () => {},
  };
  const create = await prepareM7011Room(gateway.selected);
  const room = create(options as unknown as NativeRoomOptions);
  await room.enter();
  return {
    room,
    told,
    follow: () => {
      gateway.room = table.next(0);
      room.receive({ event: 'source.clock', body: { at: table.at, paused: false }, scope });
      for (const packet of adapter.receive(gateway.room)) room.receive(packet);
    },
  };
}
