import { roomEntryMoney } from '../../client/hall/HallAdmission';
import { CANNON_MISFIT, tooFewCoins } from '../../client/hall/texts';
import { hallWallet } from '../../client/keel/KeelCatalog';
import { frames } from '../../../engine/index';
import { isCancellation } from '../../client/SubgameAssets/waiting';
import { fail } from '../../src/primitives';
import type { HallRoom } from '../../src/records/hall';
import type { App } from '../app';
import type { NativeHall } from '../hall/NativeHall';
import { bringLatePictures } from '../kit/package/packages';
import { traceAdmission } from '../texts';
import { EntryLoading } from './EntryLoading';
import type { FetchNativeRoom } from './native-room';
import { playNative } from './play-native';
import { playPym } from './play-pym';

/** A phone needs all its strength for them, and the player sees nothing missing yet. */
const FIRST_FRAMES_MS = 1000;

/** Enters the chosen room after a last look at rooms and wallet. Second-family rooms need no preparer. */
export async function enterSelected(
  app: App,
  hall: NativeHall,
  chosen: HallRoom,
  fetchRoom?: FetchNativeRoom,
): Promise<void> {
  if (hall.selecting) return;
  hall.selecting = true;
  hall.tell('');
  const loading = new EntryLoading(app.root, chosen.keel?.sourceId ?? 0, chosen.name, fetchRoom ? 4 : 3);
  try {
    loading.tell('正在核对入场条件…');
    await loading.wait(hall.refresh());
    const room = admit(hall, chosen);
    loading.advance();
    if (fetchRoom) await playNative(app, hall, room, fetchRoom, loading);
    else await playPym(app, hall, room, loading);
    frames.after(hall.root, FIRST_FRAMES_MS, () => {
      // He may have left by then.
      if (!hall.root.visible) bringRest(app, room);
    });
  } catch (error) {
    hall.show(true);
    hall.selecting = false;
    if (!isCancellation(error)) hall.fail(error);
  } finally {
    loading.dispose();
  }
}

/** What the room has begun without. */
function bringRest({ session }: App, { keel }: HallRoom): void {
  if (!keel) return;
  void bringLatePictures(keel.sourceId, true);
  session.completeGame(keel.sourceId);
}

/** The room as it is published now. It must be the one that the player has chosen, and open to him. */
function admit({ rooms, wallet }: NativeHall, { productId, roomTypeId, releaseId }: HallRoom): HallRoom {
  const isChosen = (room: HallRoom) => room.productId === productId && room.roomTypeId === roomTypeId;
  const room = rooms.find(isChosen) ?? fail('ROOM_CLOSED');
  if (room.releaseId !== releaseId) throw new Error('场次配置已更新，请重新选择。');
  const player = hallWallet(wallet, rooms);
  const { enough, minimumText } = roomEntryMoney(player, room);
  traceAdmission('check-tier', productId, roomTypeId);
  if (!enough) throw new Error(`${tooFewCoins(minimumText)}。`);
  const { equipped, cannons } = player;
  const fits = room.cannonIds.includes(equipped) && cannons.some(({ id }) => room.cannonIds.includes(id));
  if (!fits) throw new Error(`${CANNON_MISFIT}。`);
  return room;
}
