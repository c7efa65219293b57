/*
 * Shows a game's lobby page over the hall and connects its slots to room entry. A chosen slot runs
 * through choose to selection.select, whose enter callback finds the room, checks money and
 * cannons, and enters while the hall is busy. Closing the overlay, by whichever path, cancels the
 * selection and disposes the host.
 */
import type { SceneNode } from '../../../../engine/index';
import type { VoskSourceId } from '../../../src/vosk/products';
import { report } from '../../battle-base/attempt';
import { offerCancel } from '../../hosts/offer-cancel';
import { registry, subgameUrl } from '../../SubgameAssets';
import { VOSK_LOBBY_SOURCES } from '../../vosk/lobby/sources';
import { onEscape, onEscapeInPage } from '../escape';
import type { Hall } from '../hall';
import type { HallProduct } from '../hall-catalogue';
import { requireCannons, requireMoney } from './entry-checks';
import { expectFiles } from './expect-files';
import { awaited, lobbyPieces } from './lobby-pieces';
import { openPageLayer } from './page-layer';
import { CHOOSE_TIER, NO_ROOMS, PLAYER_CHANGED, ROOM_CLOSED } from '../texts';

/**
 * Opens the lobby page of a first-family game, unless the player goes back meanwhile. False where the game has none, or one
 * that doesn't start.
 */
export async function openVoskLobby(hall: Hall, { id, sourceId }: HallProduct, waiting: SceneNode): Promise<boolean> {
  const basePath = subgameUrl(sourceId, 'vosk/');
  const { pack } = VOSK_LOBBY_SOURCES[sourceId as VoskSourceId];
  if (!registry.holds(`${basePath}${pack}/lobby.html`)) return false;
  const pieces = await awaited(waiting, lobbyPieces.vosk());
  // Nothing comes back when the wait was given up; true tells the caller that the matter is
  // settled.
  if (!pieces) return true;
  const model = pieces.publishedVoskLobbyModel(sourceId, hall.data.rooms);
  if (!model.cards.some(({ status }) => status === 'available')) throw new Error(NO_ROOMS);

  const selection = new pieces.VoskLobbySelection(model, {
    refresh: async () => (await hall.refresh(PLAYER_CHANGED)).rooms,
    // host is declared further down, so it may be read only when a selection runs, not while this
    // object is being built.
    animateSelection: (slot) => host.animateSelection(slot),
    enter: async ({ roomTypeId }) => {
      // Looks in the hall's data at the moment of entry, not in the model made at opening, so a
      // room that has gone from it since is refused.
      const room = hall.data.rooms.find((each) => each.productId === id && each.roomTypeId === roomTypeId);
      if (!room) throw new Error(ROOM_CLOSED);
      requireMoney(hall.data, room);
      requireCannons(hall.data, room);
      await hall.whileBusy(() => hall.options.enter(room));
    },
  });
  // Splits failures between two handlers: until this is true, onError stays quiet and the catch
  // around host.ready deals with them, so none is handled twice.
  let hasStarted = false;
  const { element, overlay } = openPageLayer(hall, 'vosk-original-lobby-host', CHOOSE_TIER);
  const leave = (error?: unknown) => {
    if (!overlay.isOpen) return;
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
  const back = () => {
    // Where cancel() returns false, the lobby stays open.
    if (selection.cancel()) leave();
  };
  const host = new pieces.VoskLobbyHost({
    container: element,
    model,
    basePath,
    onSelect: (slot) => void choose(slot),
    onBack: back,
    // The room's, while the player chooses, and the client's own part for it.
    onFiles: (files) => expectFiles(Promise.resolve(hall.options.roomFiles?.(sourceId)).then(() => files)),
    onError: (error) => hasStarted && leave(error),
  });
  overlay.onClose(() => {
    selection.cancel();
    host.dispose();
  });
  overlay.onClose(onEscape(back));
  onEscapeInPage(host, back);
  offerCancel(element, host.ready, back);
  try {
    await host.ready;
    hasStarted = true;
  } catch (error) {
    // An overlay closed during the start is no failure of the page, so the result is still true.
    // With the overlay open, the error is reported and the result is false.
    if (!overlay.isOpen) return true;
    report(error);
    hall.close();
  }
  return hasStarted;
}
