import { text } from '../../../../client/src/ui/Theme';
import type { SceneNode } from '../../../../engine/index';
import { beginStay } from '../../../../files/stay';
import { familyOf } from '../../../src/primitives/sources';
import type { HallRoom } from '../../../src/records/hall';
import type { VoskSourceId } from '../../../src/vosk/products';
import { bringLobby, isCancellation, prepareSubgame, subgameUrl, type LoadingHandle } from '../../SubgameAssets';
import { VOSK_LOBBY_SOURCES } from '../../vosk/lobby/sources';
import type { Hall } from '../hall';
import { HALL_PRODUCTS, singleRoomForProduct, type HallProduct } from '../hall-catalogue';
import { DIALOG_INK } from '../skin';
import { behindPicture } from './behind-picture';
import { requireCannons, requireMoney } from './entry-checks';
import { expectFiles, lobbyFiles } from './expect-files';
import { openHallSelector } from './hall-selector';
import { awaited, lobbyPieces } from './lobby-pieces';
import { previewProduct } from './preview';
import { openTierLobby } from './tier-lobby';
import { openTiers } from './tier-choice';
import { openVoskLobby } from './vosk-lobby';
import { NOT_PUBLISHED, noSingleRoom, READING_ROOM, READING_TIERS } from '../texts';

/** Takes the player from a pressed product to one of its rooms, in the way that its family asks for. */
export async function loadRooms(hall: Hall, productId: string): Promise<void> {
  const product = HALL_PRODUCTS.find(({ id }) => id === productId);
  if (!product || hall.busy || hall.root.destroyed) return;
  beginStay(product.sourceId);
  try {
    if (!(await prepareGame(hall, product.sourceId))) return hall.close();
    // The second family's lobby does so itself.
    if (familyOf(product.sourceId) !== 'pym') hall.options.expect?.(product.sourceId, () => hall.isChoosing);
    await chooseRoom(hall, product);
  } catch (error) {
    hall.close();
    hall.options.fail(error);
  }
}

/** Verifies the game's release behind a dialog that the player can cancel. False when that ended the choice. */
async function prepareGame(hall: Hall, sourceId: number): Promise<boolean> {
  const prepare = async (load: LoadingHandle) => {
    const verified = prepareSubgame(sourceId, load.signal);
    if (familyOf(sourceId) === 'pym') {
      await verified;
      await (await lobbyPieces.tierLobby()).preparePymTierLobbyAssets(sourceId);
    } else {
      // The client's own side comes along: each part that is asked for later costs a journey.
      const parts = [fetchLobby(sourceId), hall.options.roomFiles?.(sourceId)];
      await Promise.all([verified, bringLobby(sourceId, load), ...parts]);
    }
  };
  try {
    await behindPicture(hall, sourceId, (load) => Promise.all([prepare(load), load.ready]));
    return true;
  } catch (error) {
    if (isCancellation(error)) return false;
    throw error;
  }
}

/** The client's own side of a hosted game's lobby. */
async function fetchLobby(sourceId: number): Promise<void> {
  const family = familyOf(sourceId);
  if (family === 'vosk') await lobbyPieces.vosk();
  if (family === 'm7011') await lobbyPieces.hallSelector();
}

async function chooseRoom(hall: Hall, product: HallProduct): Promise<void> {
  if (product.entryMode === 'preview') return previewProduct(hall, product);
  if (product.entryMode === 'single') return chooseSingleRoom(hall, product);
  const layer = await readRooms(hall, READING_TIERS);
  if (!layer) return;
  switch (product.entryMode) {
    case 'mirrorMarl':
    case 'mirrorCorvo':
      return enterFromDialog(hall, firstRoom(hall.data.rooms, product));
    case 'mirror7011':
      return openHallSelector(hall, product, layer);
    default:
      return familyOf(product.sourceId) === 'pym' ? openTierLobby(hall, product, layer) : openTiers(hall, product);
  }
}

/** The third and fourth family let the player choose inside the game. Rooms from before tiers have types of their own. */
function firstRoom(rooms: readonly HallRoom[], { id, sourceId }: HallProduct): HallRoom {
  const own = rooms.filter((room) => {
    return room.productId === id && (room.mirrorMarl ?? room.mirrorCorvo)?.sourceId === sourceId;
  });
  const type = sourceId === 5004 ? 'marl_05' : 'normal';
  const room = own.find(({ keel }) => keel) ?? own.find(({ roomTypeId }) => roomTypeId === type);
  if (!room) throw new Error(NOT_PUBLISHED);
  return room;
}

/** Back in the hall after an entry that the player called off, the dialog has nothing more to say. */
async function enterFromDialog(hall: Hall, room: HallRoom): Promise<void> {
  await hall.whileBusy(() => hall.options.enter(room));
  hall.close();
}

/** The first family has a lobby page. The query parameter "voskLobby=0" goes past it. */
async function chooseSingleRoom(hall: Hall, product: HallProduct): Promise<void> {
  const { pack } = VOSK_LOBBY_SOURCES[product.sourceId as VoskSourceId];
  expectFiles(lobbyFiles(subgameUrl(product.sourceId, `vosk/${pack}/`)));
  const layer = await readRooms(hall, READING_ROOM);
  if (!layer) return;
  if (new URLSearchParams(location.search).get('voskLobby') !== '0') {
    if (!(await openVoskLobby(hall, product, layer))) openTiers(hall, product);
    return;
  }
  const room = singleRoomForProduct(hall.data.rooms, product.id);
  if (!room) throw new Error(noSingleRoom(product.name));
  requireMoney(hall.data, room);
  requireCannons(hall.data, room);
  await enterFromDialog(hall, room);
}

/** Reads the rooms anew behind a dialog. Nothing when the player has gone back meanwhile. */
async function readRooms(hall: Hall, { title, line }: typeof READING_ROOM): Promise<SceneNode | undefined> {
  const layer = hall.dialog(title);
  text(layer, line, 340, 300, 26, DIALOG_INK).restyle({ align: 'center' });
  return (await awaited(layer, hall.refresh())) && layer;
}
