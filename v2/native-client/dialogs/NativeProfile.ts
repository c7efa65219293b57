import { hostStorage } from '../../../client/src/platform/RuntimeHost';
import { ActionButton } from '../../../client/src/ui/Theme';
import type { SceneNode } from '../../../engine/index';
import type { CashbackClaimReceipt, CashbackClaimRequest, CashbackSummary } from '../../client/keel/cashback';
import { hallWallet, type PlayerWallet } from '../../client/keel/KeelCatalog';
import { CashbackClaimFlow } from '../../client/hall/cashback/CashbackClaimFlow';
import { dialogBoard } from '../../client/hall/dialog-frame';
import { onEscape } from '../../client/hall/escape';
import { openProfile } from '../../client/hall/profile';
import { BACK_TO_HALL, PROFILE } from '../../client/hall/texts';
import { coins } from '../../src/numeric/money';
import { requireValue } from '../../src/primitives';

export interface ProfileActions {
  read(): Promise<CashbackSummary>;
  claim(request: CashbackClaimRequest): Promise<CashbackClaimReceipt>;
  refreshWallet(): Promise<PlayerWallet>;
  inHall(): boolean;
  /** The player wants to go back: the owner disposes of the dialog. */
  onClose(): void;
}

export interface Dialog {
  dispose(): void;
}

/** Shows who the player is and what he owns, and lets him claim his cashback. */
export function openNativeProfile(
  parent: SceneNode,
  wallet: PlayerWallet,
  actions: ProfileActions,
): Dialog & { readonly busy: boolean } {
  const layer = dialogBoard(parent, PROFILE);
  async function refreshWallet(): Promise<void> {
    const current = await actions.refreshWallet();
    requireValue(current.userId === wallet.userId, 'AUTH_REQUIRED');
    if (!layer.destroyed) profile.showBalance(coins(current.balanceUnits));
  }
  const flow = new CashbackClaimFlow({
    userId: wallet.userId,
    // Reached at each use: where it is forbidden the flow says so.
    storage: {
      getItem: (key) => hostStorage().getItem(key),
      setItem: (key, value) => hostStorage().setItem(key, value),
      removeItem: (key) => hostStorage().removeItem(key),
    },
    read() {
      // Coins also come and go elsewhere. The balance that shows stays when it can't be read.
      refreshWallet().catch(() => {});
      return actions.read();
    },
    claim: actions.claim,
    inHall: () => !layer.destroyed && actions.inHall(),
    refreshWallet,
  });
  // A claim that is on its way is seen to its end.
  const close = () => {
    if (!flow.busy && !layer.destroyed) actions.onClose();
  };
  const back = new ActionButton(layer, BACK_TO_HALL, 1032, 77, 113, close, false, 48);
  layer.on('destroyed', onEscape(close));
  const profile = openProfile(layer, hallWallet(wallet, []), flow);
  const unsubscribe = flow.subscribe(() => {
    if (!layer.destroyed) back.setEnabled(!flow.busy);
  });
  return {
    get busy() {
      return flow.busy;
    },
    dispose() {
      unsubscribe();
      profile.dispose();
      layer.destroy();
    },
  };
}
