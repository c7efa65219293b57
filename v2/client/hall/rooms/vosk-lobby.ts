import type { VoskSourceId } from '../../../src/vosk/products';
import { subgameUrl } from '../../SubgameAssets';
import { VOSK_LOBBY_SOURCES } from '../../vosk/lobby/sources';
import type { Hall } from '../hall';
import type { HallProduct } from '../hall-catalogue';
import { requireCannons, requireMoney } from './entry-checks';
import { isPublished, lobbyPieces } from './lobby-pieces';
import { openPageLayer } from './page-layer';

const OTHER_PLAYER = '大厅账号状态已变化';

/** Opens the lobby page of a first-family game. False where the game has none. */
export async function openVoskLobby(hall: Hall, { id, sourceId }: HallProduct): Promise<boolean> {
  const basePath = subgameUrl(sourceId, 'vosk/');
  const { pack } = VOSK_LOBBY_SOURCES[sourceId as VoskSourceId];
  if (!(await isPublished(`${basePath}${pack}/lobby.html`))) return false;
  const pieces = await lobbyPieces.vosk();
  const model = pieces.publishedVoskLobbyModel(sourceId, hall.data.rooms);
  if (!model.cards.some(({ status }) => status === 'available')) throw new Error('当前鱼场尚未配置可进入的场次');
  if (hall.root.destroyed) return true;

  const selection = new pieces.VoskLobbySelection(model, {
    refresh: async () => (await hall.refresh(OTHER_PLAYER)).rooms,
    animateSelection: (slot) => host.animateSelection(slot),
    enter: async ({ roomTypeId }) => {
      const room = hall.data.rooms.find((each) => each.productId === id && each.roomTypeId === roomTypeId);
      if (!room) throw new Error('当前鱼场已关闭');
      requireMoney(hall.data, room);
      requireCannons(hall.data, room);
      await hall.whileBusy(() => hall.options.enter(room));
    },
  });
  const { element, overlay } = openPageLayer(hall, 'vosk-original-lobby-host', '选择场次');
  const leave = (error?: unknown) => {
    if (!overlay.isOpen) return;
    hall.busy = false;
    hall.close();
    if (error !== undefined) hall.options.fail(error);
  };
  const choose = async (slot: number) => {
    try {
      // The hall is still there after an entry that the player called off.
      if (await selection.select(slot)) leave();
    } catch (error) {
      if (overlay.isOpen) host.reset();
      leave(error);
    }
  };
  const host = new pieces.VoskLobbyHost({
    container: element,
    model,
    basePath,
    onSelect: (slot) => void choose(slot),
    onBack: () => {
      if (selection.cancel()) leave();
    },
    onError: leave,
  });
  overlay.onClose(() => {
    selection.cancel();
    host.dispose();
  });
  // A page that can't start says so through `onError`.
  await host.ready.catch(() => {});
  return true;
}
