import { fail, requireValue } from '../../../src/primitives';
import type { HallRoom } from '../../../src/records/hall';
import { isVoskSource } from '../../../src/vosk/products';
import type { NativeRoomOptions } from '../../room/native-room';
import { Room } from '../../room/Room';
import { VoskRoomArt } from '../art/room/VoskRoomArt';
import { VoskNativeRoom } from './VoskNativeRoom';

export interface PreparedVoskRoom {
  /** Pieces of the game's art that couldn't be loaded. The room does without them. */
  readonly gaps: readonly string[];
  create(options: NativeRoomOptions): Room;
}

/** Loads what a room of the first family shows. */
export async function prepareVoskNativeRoom(room: HallRoom): Promise<PreparedVoskRoom> {
  const sourceId = room.keel?.sourceId;
  const art = await VoskRoomArt.open(isVoskSource(sourceId) ? sourceId : fail('VOSK_NATIVE_SOURCE'));
  return {
    gaps: art.gaps,
    create(options) {
      const { productId, roomTypeId } = options.room;
      requireValue(productId === room.productId && roomTypeId === room.roomTypeId, 'VOSK_NATIVE_TEMPLATE');
      return new Room(options, (shared) => new VoskNativeRoom(shared, art));
    },
  };
}
