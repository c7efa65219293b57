/*
 * Writes the player's details into a dialog layer and hands back two functions: one to show a new
 * balance, one to end the cashback panel. The caller must call dispose when the dialog goes;
 * without a cashback it does nothing.
 */
import { text } from '../../../client/src/ui/Theme';
import { SceneNode } from '../../../engine/index';
import type { HallWallet } from '../../src/records/hall';
import type { CashbackClaimFlow } from './cashback/CashbackClaimFlow';
import { CashbackPanel } from './cashback/CashbackPanel';
import { hallBankText } from './HallBank';
import { DIALOG_INK, originalButton } from './skin';
import { playerId, purse } from './texts';

/**
 * Moves the whole cashback section down, as the panel places its parts from its own origin.
 */
const CASHBACK_TOP = 84;

/** Fills a dialog with the player's name, id and balance, and with the cashback where there is any. */
export function openProfile(layer: SceneNode, wallet: HallWallet, cashback?: CashbackClaimFlow) {
  // An empty displayId gives way to userId.
  const { nickname, displayId, userId } = wallet;
  text(layer, nickname, 150, 153, 32, DIALOG_INK, 490).restyle({ bold: true });
  text(layer, playerId(displayId || userId), 150, 202, 22, DIALOG_INK, 490);
  const balance = text(layer, '', 650, 174, 30, DIALOG_INK, 490).restyle({ align: 'right', bold: true });
  const showBalance = (coins: string) => void (balance.text = purse(coins));
  showBalance(hallBankText(wallet));

  const section = cashback && layer.add(new SceneNode('cashback')).at(0, CASHBACK_TOP);
  const panel = section && new CashbackPanel(section, cashback, originalButton);
  return { showBalance, dispose: () => panel?.dispose() };
}
