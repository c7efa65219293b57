import type { ExchangeMode } from '../renderer/PelkoDriver';
import type { PelkoRoom } from './PelkoRoom';

/** Shows the bank and what the player has, where the room has an exchange. */
export function showExchange(
  { exchange, members, ownSeat, driver }: PelkoRoom,
  mode: ExchangeMode,
  pendingPoints?: string,
): void {
  if (!exchange) return;
  const { view } = exchange;
  driver.wdExchange({ ...view, credit: members.get(ownSeat)?.balance ?? view.credit }, mode, pendingPoints);
}
