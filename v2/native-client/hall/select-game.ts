import { beginStay } from '../../../files/stay';
import { onEscape } from '../../client/hall/escape';
import { NOT_PUBLISHED } from '../../client/hall/texts';
import { lobbyPieces } from '../../client/hall/rooms/lobby-pieces';
import { betCoins } from '../../client/hall/rooms/tier-choice';
import { fetchProjection } from '../../client/keel/gateway/projections';
import { cancellation, isCancellation, waitForSubgame } from '../../client/SubgameAssets/waiting';
import { coins } from '../../src/numeric/money';
import { codeOf, isInteger } from '../../src/primitives';
import { familyOf } from '../../src/primitives/sources';
import type { PymTierLobby } from '../../client/pym/lobby/PymTierLobby';
import type { HallRoom, TierId } from '../../src/records/hall';
import type { App } from '../app';
import { BUILD } from '../build';
import { bringFirstPictures, bringLatePictures } from '../kit/package/packages';
import { showNativeDownload } from '../loading/NativeDownload';
import { enterSelected } from '../room/enter-room';
import { preparerOf, type FetchNativeRoom } from '../room/native-room';
import { expectPymRoom } from '../room/pym-battle';
import { friendly, traceAdmission } from '../texts';
import { openNativeTierSelector } from '../tiers/NativeTierSelector';
import { LOADING_SCENE } from '../tiers/texts';
import { tierSceneOf } from '../tiers/tier-scenes';
import type { NativeHall } from './NativeHall';
import { IN_BROWSER_ALONE, NO_ROOMS, READING_ROOMS, SOME_GAME } from './texts';

/** Whether the app has what shows the game's rooms. */
export const canShow = (sourceId: number): boolean =>
  familyOf(sourceId) === 'pym' || preparerOf(sourceId) !== undefined;

/** Takes the player from a pressed game to its tiers: its package is on the device then. */
export async function selectGame(app: App, hall: NativeHall, productId: string, sourceId: number): Promise<void> {
  if (!isInteger(sourceId, 1)) return hall.tell(NOT_PUBLISHED);
  hall.selecting = true;
  beginStay(sourceId);
  hall.tell(READING_ROOMS);
  const cover = coverHall(app, hall, productId, sourceId);
  const isForBrowsers = app.session.isForBrowsers(sourceId);
  try {
    await cover.wait(hall.refresh());
    const rooms = hall.rooms.filter((room) => room.productId === productId);
    if (rooms.length === 0) return hall.tell(NO_ROOMS);
    traceAdmission('catalog', productId, rooms.map(({ roomTypeId }) => roomTypeId).join(','));
    // Before its package is fetched for nothing.
    if (!canShow(sourceId)) return hall.tell(friendly('FEATURE_NOT_AVAILABLE'));
    if (await cover.wait(isForBrowsers)) return hall.tell(IN_BROWSER_ALONE);
    const prepare = preparerOf(sourceId);
    hall.tell('');
    const ready = app.session.prepareGame(sourceId, (received, total) => cover.download?.progress(received, total));
    // The app's own part comes at the same time. Whoever needs it asks again.
    (tierSceneOf(sourceId) ?? lobbyPieces.tierLobby)().catch(() => {});
    await cover.wait(ready);
    traceAdmission('resources-ready', productId, String(sourceId));
    if (prepare) return openTiers(app, hall, sourceId, rooms, prepare);
    cover.download?.setStatus(LOADING_SCENE);
    const { PymTierLobby, preparePymTierLobbyAssets } = await cover.wait(lobbyPieces.tierLobby());
    await cover.wait(preparePymTierLobbyAssets(sourceId));
    openPymLobby(app, hall, sourceId, rooms, PymTierLobby);
  } catch (error) {
    if (isCancellation(error) || codeOf(error) === 'TIDEWYN_NATIVE_DOWNLOAD_CANCELLED') hall.tell('');
    else hall.fail(error);
  } finally {
    cover.download?.dispose();
    hall.selecting = false;
    if (hall.isIdle) turnBack(hall);
  }
}

/** The longest that a shell may take to call a download off. */
const CALL_OFF_MS = 5000;

/** Covers the hall until the game's tiers can be seen. Until then the player can turn back. */
function coverHall({ session }: App, hall: NativeHall, productId: string, sourceId: number) {
  const leaving = new AbortController();
  const cancel = async () => {
    const leave = () => leaving.abort(cancellation());
    // The shell calls off a package that is on its way, and says when it has. One that never does keeps nobody waiting.
    setTimeout(leave, CALL_OFF_MS);
    if (!(await session.cancelGameDownload(sourceId))) leave();
    return true;
  };
  const name = hall.rooms.find((room) => room.productId === productId)?.productName || SOME_GAME;
  return {
    download: BUILD.embeddedSubgames ? undefined : showNativeDownload(hall.root, sourceId, name, cancel),
    wait: <Result>(work: Promise<Result>) => waitForSubgame(work, leaving.signal),
  };
}

function openTiers(
  app: App,
  hall: NativeHall,
  sourceId: number,
  rooms: readonly HallRoom[],
  fetchRoom: FetchNativeRoom,
): void {
  const selector = openNativeTierSelector({
    parent: hall.root,
    sourceId,
    rooms,
    player: hall.wallet,
    onBack: () => turnBack(hall),
    onShown: () => expectNativeRoom(sourceId, rooms[0]!, fetchRoom),
    onSelect(room) {
      hall.close();
      void enterSelected(app, hall, room, fetchRoom);
    },
    onError: (error) => hall.fail(error),
  });
  hall.open(selector);
}

function turnBack(hall: NativeHall): void {
  hall.close();
  // The game's scene may have had music of its own.
  hall.show(true);
}

/** Asks for what the first shot needs while the player still chooses. The entry tells of what doesn't come. */
function expectNativeRoom(sourceId: number, room: HallRoom, fetchRoom: FetchNativeRoom): void {
  const ahead = [
    bringLatePictures(sourceId, false),
    fetchRoom().then((prepare) => prepare(room)),
    fetchProjection(sourceId),
    bringFirstPictures(sourceId),
  ];
  for (const each of ahead) each.catch(() => {});
}

/** Its art is there. */
function openPymLobby(
  app: App,
  hall: NativeHall,
  sourceId: number,
  rooms: readonly HallRoom[],
  Lobby: typeof PymTierLobby,
): void {
  const back = () => turnBack(hall);
  const lobby = new Lobby({
    parent: hall.root,
    sourceId,
    nickname: hall.wallet.nickname,
    balanceText: coins(hall.wallet.balanceUnits),
    cards: rooms.map((room) => ({
      tierId: room.roomTypeId as TierId,
      available: true,
      powers: betCoins(room),
    })),
    onBack: back,
    onError(error) {
      back();
      hall.fail(error);
    },
    onSelect(tierId) {
      const room = rooms.find(({ roomTypeId }) => roomTypeId === tierId);
      if (!room) return;
      hall.close();
      void enterSelected(app, hall, room);
    },
  });
  let isOpen = true;
  expectPymRoom(sourceId, () => isOpen);
  const off = onEscape(back);
  hall.open({
    dispose() {
      isOpen = false;
      off();
      lobby.dispose();
    },
  });
}
