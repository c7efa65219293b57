import type { ExchangeMode } from '../renderer/PelkoDriver';
import type { PelkoRoom } from './PelkoRoom';

/** Shows the bank and what the player has, where the room has an exchange. */
export function showExchange(
  { exchange, members, ownSeat, driver }: PelkoRoom,
  mode: ExchangeMode,
  pendingPoints?: string,
): void {
  if (exchange) driver.wdExchange(exchange.viewWith(members.get(ownSeat)?.balance), mode, pendingPoints);
}
