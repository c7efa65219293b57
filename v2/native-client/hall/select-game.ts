import { onEscape } from '../../client/hall/escape';
import { NOT_PUBLISHED } from '../../client/hall/texts';
import { lobbyPieces } from '../../client/hall/rooms/lobby-pieces';
import { betCoins } from '../../client/hall/rooms/tier-choice';
import { coins } from '../../src/numeric/money';
import { codeOf, isInteger } from '../../src/primitives';
import { familyOf } from '../../src/primitives/sources';
import type { HallRoom, TierId } from '../../src/records/hall';
import type { App } from '../app';
import { BUILD } from '../build';
import { bringLatePictures, choosePackage } from '../kit/package/packages';
import { showNativeDownload, type NativeDownload } from '../loading/NativeDownload';
import { enterSelected } from '../room/enter-room';
import { preparerOf, type PrepareNativeRoom } from '../room/native-room';
import { expectPymRoom } from '../room/pym-battle';
import { friendly, traceAdmission } from '../texts';
import { openNativeTierSelector } from '../tiers/NativeTierSelector';
import type { NativeHall } from './NativeHall';
import { NO_ROOMS, READING_ROOMS, SOME_GAME } from './texts';

/** Whether the app has what shows the game's rooms. */
export const canShow = (sourceId: number): boolean =>
  familyOf(sourceId) === 'pym' || preparerOf(sourceId) !== undefined;

/** Takes the player from a pressed game to its tiers: its package is on the device then. */
export async function selectGame(app: App, hall: NativeHall, productId: string, sourceId: number): Promise<void> {
  if (!isInteger(sourceId, 1)) return hall.tell(NOT_PUBLISHED);
  hall.selecting = true;
  const cover: { download?: NativeDownload } = {};
  try {
    hall.tell(READING_ROOMS);
    await hall.refresh();
    const rooms = hall.rooms.filter((room) => room.productId === productId);
    if (rooms.length === 0) return hall.tell(NO_ROOMS);
    traceAdmission('catalog', productId, rooms.map(({ roomTypeId }) => roomTypeId).join(','));
    // Before its package is fetched for nothing.
    if (!canShow(sourceId)) return hall.tell(friendly('FEATURE_NOT_AVAILABLE'));
    const prepare = preparerOf(sourceId);
    hall.tell('');
    await preparePackage(app, hall, sourceId, rooms[0]!.productName || SOME_GAME, cover);
    traceAdmission('resources-ready', productId, String(sourceId));
    if (prepare) openTiers(app, hall, sourceId, rooms, prepare);
    else await openPymLobby(app, hall, sourceId, rooms);
  } catch (error) {
    if (codeOf(error) === 'TIDEWYN_NATIVE_DOWNLOAD_CANCELLED') hall.tell('');
    else hall.fail(error);
  } finally {
    cover.download?.dispose();
    hall.selecting = false;
  }
}

async function preparePackage(
  { session }: App,
  hall: NativeHall,
  sourceId: number,
  name: string,
  cover: { download?: NativeDownload },
): Promise<void> {
  if (!BUILD.embeddedSubgames) {
    cover.download = showNativeDownload(hall.root, sourceId, name, () => session.cancelGameDownload(sourceId));
  }
  await session.prepareGame(sourceId, (received, total) => cover.download?.progress(received, total));
}

function openTiers(
  app: App,
  hall: NativeHall,
  sourceId: number,
  rooms: readonly HallRoom[],
  prepare: PrepareNativeRoom,
): void {
  choosePackage(sourceId);
  const selector = openNativeTierSelector({
    parent: hall.root,
    sourceId,
    rooms,
    player: hall.wallet,
    onBack() {
      hall.close();
      // The game's scene may have had music of its own.
      hall.show(true);
    },
    onShown: () => void expectNativeRoom(sourceId, rooms[0]!, prepare),
    onSelect(room) {
      hall.close();
      void enterSelected(app, hall, room, prepare);
    },
    onError: (error) => hall.fail(error),
  });
  hall.open(selector);
}

/** Reads what the first shot needs while the player still chooses. The entry reads what is missing then. */
async function expectNativeRoom(sourceId: number, room: HallRoom, prepare: PrepareNativeRoom): Promise<void> {
  try {
    await bringLatePictures(sourceId, false);
    await prepare(room);
  } catch {
    // The entry tells of it.
  }
}

async function openPymLobby(app: App, hall: NativeHall, sourceId: number, rooms: readonly HallRoom[]): Promise<void> {
  const { PymTierLobby } = await lobbyPieces.tierLobby();
  const close = () => hall.close();
  const lobby = new PymTierLobby({
    parent: hall.root,
    sourceId,
    nickname: hall.wallet.nickname,
    balanceText: coins(hall.wallet.balanceUnits),
    cards: rooms.map((room) => ({
      tierId: room.roomTypeId as TierId,
      available: true,
      powers: betCoins(room),
    })),
    onBack: close,
    onError(error) {
      close();
      hall.fail(error);
    },
    onSelect(tierId) {
      const room = rooms.find(({ roomTypeId }) => roomTypeId === tierId);
      if (!room) return;
      close();
      void enterSelected(app, hall, room);
    },
  });
  let isOpen = true;
  expectPymRoom(sourceId, () => isOpen);
  const off = onEscape(close);
  hall.open({
    dispose() {
      isOpen = false;
      off();
      lobby.dispose();
    },
  });
}
