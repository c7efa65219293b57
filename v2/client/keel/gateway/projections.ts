import { fail } from '../../../src/primitives';
import { familyOf, type Family } from '../../../src/primitives/sources';
import type { RoomPacket } from '../../../src/records/room-packet';
import { fetchOnce } from '../fetch-once';
import { m7011Room, nativeRoom, pymRoom, voskRoom, type FamilyRoom } from './family-room';
import type { ProjectionGateway } from './projection-port';

type Context = [gateway: ProjectionGateway, deliver: (packet: RoomPacket) => void];

/** Makes a fresh projection. It may refuse the game record with a code of its own. */
export type ProjectRoom = (...context: Context) => FamilyRoom;

const fetchFamily = <Module>(
  fetch: () => Promise<Module>,
  project: (module: Module, ...context: Context) => FamilyRoom,
) =>
  fetchOnce(
    fetch,
    (module): ProjectRoom =>
      (...context) =>
        project(module, ...context),
  );

/** A player sees the rooms of a family or two: each projection is fetched with the first room that needs it. */
const FAMILIES: Readonly<Record<Family, () => Promise<ProjectRoom>>> = {
  pym: fetchFamily(
    () => import('../pym'),
    ({ KeelPymAdapter }, gateway) => pymRoom(new KeelPymAdapter(gateway)),
  ),
  corvo: fetchFamily(
    () => import('../corvo'),
    ({ KeelCorvoAdapter }, gateway) => nativeRoom('room.mirrorCorvo.request', new KeelCorvoAdapter(gateway), gateway),
  ),
  marl: fetchFamily(
    () => import('../marl'),
    ({ KeelMarlAdapter }, gateway) => nativeRoom('room.mirrorMarl.request', new KeelMarlAdapter(gateway), gateway),
  ),
  m7011: fetchFamily(
    () => import('../m7011'),
    ({ Keel7011Adapter }, gateway) => m7011Room(new Keel7011Adapter(gateway)),
  ),
  vosk: fetchFamily(
    () => import('../vosk'),
    ({ KeelVoskAdapter }, gateway, deliver) => voskRoom(new KeelVoskAdapter(gateway), gateway, deliver),
  ),
};

/** The projection of a source's family. */
export async function fetchProjection(sourceId: number): Promise<ProjectRoom> {
  const family = familyOf(sourceId) ?? fail('KEEL_SOURCE_ADAPTER_PENDING');
  return FAMILIES[family]();
}
