/*
 * Loads the battle and the art before it opens a connection, then swaps the hall for the room.
 * While the player is entering, words go to the loading screen; afterwards they go to the status
 * line. A failure is handled by who has the player at that moment: the hall, the battle, or
 * neither, and only then is the connection ended here and the error thrown on.
 */
import { hallWallet } from '../../client/keel/KeelCatalog';
import type { KeelGameGateway } from '../../client/keel/KeelGameGateway';
import { calls } from '../../client/main';
import { LOADING } from '../../client/main/texts';
import type { HallRoom } from '../../src/records/hall';
import type { App } from '../app';
import type { NativeHall } from '../hall/NativeHall';
import type { EntryLoading } from './EntryLoading';
import { UNSETTLED } from './play-native';
import { expectPymRoom, loadPymBattle } from './pym-battle';
import { STATUS_Y, StatusLine } from './StatusLine';

/** Takes the player into a room of the second family, which the web client's battle shows. */
export async function playPym(app: App, hall: NativeHall, room: HallRoom, loading: EntryLoading): Promise<void> {
  const { root, session } = app;
  loading.tell(LOADING);
  const battle = await loading.wait(loadPymBattle());
  const { sourceId } = room.keel!;
  // Not awaited: it runs beside the loading of the pack and swallows its own errors, so it can't
  // stop the entry.
  expectPymRoom(sourceId, loading.isWanted);
  await loading.wait(calls.loadPymPack(sourceId, loading.told));
  loading.commit();
  const line = new StatusLine(root, STATUS_Y.pym);
  let isEntering = true;
  let hasReturned = false;
  let gateway: KeelGameGateway | undefined;

  const returnToHall = async (words: string): Promise<void> => {
    // The close comes first. If the room doesn't let go, this throws while `hasReturned` is still
    // false and the status line still stands.
    await session.close();
    hasReturned = true;
    line.remove();
    await hall.welcomeBack(words);
  };
  try {
    loading.tell('正在连接鱼场…');
    gateway = await session.open(battle.receiveNativeBattlePacket, battle.nativeBattleDisconnected, line.tellSilence);
    loading.advance();
    hall.show(false);
    const status = (words: string) => {
      // Empty words reach the status line, but never the loading screen.
      if (!isEntering) line.tell(words);
      else if (words) loading.tell(words);
    };
    const host = { root, gateway, status, returnToHall };
    await battle.enterNativePym(host, hallWallet(hall.wallet, hall.rooms), room);
    isEntering = false;
    loading.advance();
  } catch (error) {
    isEntering = false;
    // The battle may have called `returnToHall` before the entry failed. The hall is then up
    // already, and there is nothing left to close or to report.
    if (hasReturned) return;
    // The player has his seat: he leaves it from the battle.
    if (battle.nativeBattleOwnsRoom()) return line.tell(UNSETTLED);
    try {
      await session.close();
    } catch {
      // Nothing else would let him out. The server settles the room when the line ends.
      gateway?.connection.close();
    }
    line.remove();
    throw error;
  }
}
