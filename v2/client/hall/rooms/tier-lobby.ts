import type { SceneNode } from '../../../../engine/index';
import { familyOf } from '../../../src/primitives';
import type { Hall } from '../hall';
import { roomsForProduct, type HallProduct } from '../hall-catalogue';
import { hallBankText } from '../HallBank';
import { enterTier } from './entry-checks';
import { lobbyPieces } from './lobby-pieces';
import { betCoins, openTiers } from './tier-choice';

/** Opens a second-family game's own lobby; every other game has plain tiers. */
export async function openTierLobby(hall: Hall, product: HallProduct, waiting: SceneNode): Promise<void> {
  const pieces = familyOf(product.sourceId) === 'pym' ? await lobbyPieces.tierLobby() : undefined;
  if (waiting.destroyed) return;
  if (!pieces) return openTiers(hall, product);

  const tiers = roomsForProduct(hall.data.rooms, product.id);
  const overlay = hall.open();
  const lobby = new pieces.PymTierLobby({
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
      const shown = tiers.find(({ id }) => id === tierId)?.room;
      return enterTier(
        hall,
        () => overlay.isOpen,
        shown,
        (room, rooms) => pieces.resolvePymTier(product.id, tierId, room, rooms),
      );
    },
    onBack: () => {
      if (!hall.busy && overlay.isOpen) hall.close();
    },
    onError: (error) => {
      if (!overlay.isOpen) return;
      hall.close();
      hall.options.fail(error);
    },
  });
  overlay.onClose(() => lobby.dispose());
}
