import { familyOf, fail, type Family } from '../../src/primitives';
import type { RoomPacket } from '../../src/records/room-packet';
import { KeelCorvoAdapter } from './corvo';
import { m7011Room, nativeRoom, pymRoom, voskRoom, type FamilyRoom } from './gateway/family-room';
import { Keel7011Adapter } from './m7011';
import { KeelMarlAdapter } from './marl';
import type { ProjectionGateway } from './projection-port';
import { KeelPymAdapter } from './pym';
import { KeelVoskAdapter } from './vosk';

type MakeRoom = (gateway: ProjectionGateway, deliver: (packet: RoomPacket) => void) => FamilyRoom;

/** The projections that exist, by family. The others are refused until they do. */
const FAMILY_ROOMS: Partial<Record<Family, MakeRoom>> = {
  pym: (gateway) => pymRoom(new KeelPymAdapter(gateway)),
  corvo: (gateway) => nativeRoom('corvo', new KeelCorvoAdapter(gateway), gateway),
  marl: (gateway) => nativeRoom('marl', new KeelMarlAdapter(gateway), gateway),
  m7011: (gateway) => m7011Room(new Keel7011Adapter(gateway)),
  vosk: (gateway, deliver) => voskRoom(new KeelVoskAdapter(gateway), gateway, deliver),
};

/** A fresh projection for the source's family. It may refuse the game record with a code of its own. */
export const projectSource = (sourceId: number, ...context: Parameters<MakeRoom>): FamilyRoom => {
  const family = familyOf(sourceId);
  const make = family && FAMILY_ROOMS[family];
  return make ? make(...context) : fail('KEEL_SOURCE_ADAPTER_PENDING');
};
