/*
 * Loads the tier lobby on demand, lays it over the hall and turns its events into hall actions. A
 * chosen card goes through enterTier, while going back closes the overlay unless the hall is busy.
 * The callbacks share the overlay's open state to tell whether they still matter.
 */
import type { SceneNode } from '../../../../engine/index';
import { resolvePymTier } from '../../pym/lobby/pym-tier-route';
import { onEscape } from '../escape';
import type { Hall } from '../hall';
import { roomsForProduct, type HallProduct } from '../hall-catalogue';
import { hallBankText } from '../HallBank';
import { enterTier } from './entry-checks';
import { lobbyPieces } from './lobby-pieces';
import { betCoins } from './tier-choice';

/** Opens the lobby of a second-family game. */
export async function openTierLobby(hall: Hall, product: HallProduct, waiting: SceneNode): Promise<void> {
  const { PymTierLobby } = await lobbyPieces.tierLobby();
  // The player may have left while the code loaded, and then no overlay may open.
  if (waiting.destroyed) return;
  const tiers = roomsForProduct(hall.data.rooms, product.id);
  const overlay = hall.open();
  // hall.close() names no overlay, so a late call must stop here once this one is shut.
  const leave = () => {
    if (overlay.isOpen) hall.close();
  };
  const back = () => {
    if (!hall.busy) leave();
  };
  const lobby = new PymTierLobby({
    parent: hall.root,
    sourceId: product.sourceId,
    nickname: hall.data.nickname,
    balanceText: hallBankText(hall.data),
    cards: tiers.map(({ id, room }) => ({
      tierId: id,
      powers: room ? betCoins(room) : [],
      available: room !== undefined,
    })),
    onSelect: (tierId) => {
      // A tier without a room gives undefined, which enterTier receives as it is.
      const shown = tiers.find(({ id }) => id === tierId)?.room;
      const isOpen = () => overlay.isOpen;
      return enterTier(hall, isOpen, shown, (room, rooms) => resolvePymTier(product.id, tierId, room, rooms));
    },
    onBack: back,
    onError: (error) => {
      if (!overlay.isOpen) return;
      leave();
      hall.options.fail(error);
    },
  });
  hall.options.expect?.(product.sourceId, () => overlay.isOpen);
  overlay.onClose(onEscape(back));
  overlay.onClose(() => lobby.dispose());
}
