/*
 * Registers the hall's constructors, assets and texts with the session core, which can then open
 * the hall through the bound calls.
 */
import { bindCalls } from '../main/calls';
import { CashbackClaimFlow } from './cashback/CashbackClaimFlow';
import { HALL_ASSETS } from './hall-assets';
import { hallBankText } from './HallBank';
import { latestHallSnapshot } from './HallWalletSnapshot';
import { Hall } from './hall';

/** Binds the hall for the session core. */
export function bindPart(): void {
  bindCalls({
    hallAssets: () => HALL_ASSETS,
    // A cashback that isn't a CashbackClaimFlow is dropped: spreading false adds no property.
    openHall: ({ cashback, ...options }) =>
      new Hall({ ...options, ...(cashback instanceof CashbackClaimFlow && { cashback }) }),
    makeCashbackFlow: (options) => new CashbackClaimFlow(options),
    latestHallSnapshot,
    hallBankText,
  });
}
