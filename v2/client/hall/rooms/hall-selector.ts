/*
 * Lets the player pick a hall on a hosted page that covers the canvas. The rooms read before are
 * checked and turned into cards; a choice reads them anew, compares, and only then enters. Closing
 * the overlay ends the host and the key listeners, so every way out goes through hall.close().
 */
import type { SceneNode } from '../../../../engine/index';
import { DomainError } from '../../../src/primitives';
import { offerCancel } from '../../hosts/offer-cancel';
import { registry, subgameUrl } from '../../SubgameAssets';
import { onEscape, onEscapeInPage } from '../escape';
import type { Hall } from '../hall';
import { roomsForProduct, type HallProduct } from '../hall-catalogue';
import { currentRoom, requireMoney } from './entry-checks';
import { awaited, lobbyPieces } from './lobby-pieces';
import { openPageLayer } from './page-layer';
import { openTiers } from './tier-choice';
import { HALL_NAMES, PLAYER_CHANGED, tiersNotPublished } from '../texts';

/** Opens the fifth family's page of halls. It stays open when an entry fails. */
export async function openHallSelector(hall: Hall, product: HallProduct, waiting: SceneNode): Promise<void> {
  // One tier without a room bound to this source stops the opening before any page is made.
  const shown = roomsForProduct(hall.data.rooms, product.id).map(({ room }) => {
    if (room?.mirror7011?.sourceId !== product.sourceId) throw new Error(tiersNotPublished(product.name));
    return room;
  });
  const folder = subgameUrl(product.sourceId, `migration/${product.sourceId}/`);
  // Where the package has no such page, the hall's plain tiers take over.
  if (!registry.holds(`${folder}selector.html`)) return openTiers(hall, product);
  const pieces = await awaited(waiting, lobbyPieces.hallSelector());
  // The player went back while the code was fetched.
  if (!pieces) return;

  const { element, overlay } = openPageLayer(hall, 'mirror7011-lobby-host', product.name);
  // For faults of the page itself: it closes, unlike after a failed entry.
  const fail = (error: unknown) => {
    if (!overlay.isOpen) return;
    hall.close();
    hall.options.fail(error);
  };
  const choose = async (roomTypeId: string) => {
    if (hall.busy || !overlay.isOpen) return;
    try {
      await hall.whileBusy(async () => {
        const { rooms } = await hall.refresh(PLAYER_CHANGED);
        // The page can close during the refresh, and then nothing may be entered.
        if (!overlay.isOpen) return;
        // Throws if the room was published anew since the cards were made.
        const room = currentRoom(
          shown.find((each) => each.roomTypeId === roomTypeId)!,
          rooms,
        );
        requireMoney(hall.data, room);
        await hall.options.enter(room);
      });
    } catch (error) {
      if (overlay.isOpen) hall.options.fail(error);
    }
    // Still here: the entry failed or was called off, and the player may choose again.
    if (overlay.isOpen) host.unlock();
  };
  // Ignored during an entry, which would otherwise go on without its page.
  const back = () => {
    if (!hall.busy && overlay.isOpen) hall.close();
  };
  // The callbacks use host only after this assignment. A room without a name takes the one at its
  // index.
  const host = new pieces.Mirror7011SelectorHost(
    element,
    {
      cards: shown.map(({ roomTypeId, name, powers, currency }, index) => ({
        roomTypeId,
        name: name || HALL_NAMES[index]!,
        betCredits: [...powers],
        amountScale: currency?.goldUnitsPerCoin ?? 1000,
      })),
      onSelect: (roomTypeId) => void choose(roomTypeId),
      onBack: back,
      onError: (code) => fail(new DomainError(code)),
    },
    folder,
  );
  overlay.onClose(() => host.dispose());
  overlay.onClose(onEscape(back));
  onEscapeInPage(host, back);
  offerCancel(element, host.ready, back);
  // Once the overlay is closed, fail ignores a late rejection.
  await host.ready.catch(fail);
}
