/*
 * Checks which setters WalletHandle calls for a message with the user's information.
 */
import { expect, test, vi } from 'vitest';
import { WalletHandle } from './Wallet';

test.each([
  { info: { availableBalance: '12.5' }, balance: ['12.5'], completed: [] },
  { info: { availableBalance: '' }, balance: [], completed: [] },
  { info: { availableBalance: '12.5', amountTransferCompleted: true }, balance: [], completed: [true] },
])('news of a transfer leaves the balance as it was: $info', ({ info, balance, completed }) => {
  const wallet = { setAvailableBalance: vi.fn(), setAmountTransferCompleted: vi.fn(), checkAndShowWallet: vi.fn() };
  new WalletHandle(wallet).onSetScUserInfoDone(info as never);
  // Flattening joins the arguments of all calls, so an empty list means that the setter wasn't
  // called. The third row has a balance, yet only the transfer is passed on.
  expect(wallet.setAvailableBalance.mock.calls.flat()).toEqual(balance);
  expect(wallet.setAmountTransferCompleted.mock.calls.flat()).toEqual(completed);
  expect(wallet.checkAndShowWallet).toHaveBeenCalledOnce();
});
