import { codeOf, requireValue, type Fields } from '../../../src/primitives';
import type { PelkoRoom } from './PelkoRoom';
import { showExchange } from './show-exchange';

/** Takes news of the player's bank, or the answer to his exchange. False when they are out of date. */
export function takeExchange(room: PelkoRoom, message: Fields): boolean {
  const { exchange, driver } = room;
  requireValue(exchange, 'WD_EXCHANGE_SCOPE');
  const outcome = exchange.receive(message);
  if (!outcome) return false;
  const { pendingPoints } = exchange;
  if (outcome === 'news') showExchange(room, pendingPoints === undefined ? 'sync' : 'credit');
  if (outcome === 'complete') showExchange(room, 'complete', pendingPoints);
  if (outcome === 'refused') {
    showExchange(room, 'error', pendingPoints);
    driver.intentError(String(message.code));
  }
  return true;
}

/** The game asks for the balance when the player has too little left for a shot. */
export function openExchange(room: PelkoRoom): boolean {
  showExchange(room, 'open', room.exchange?.pendingPoints);
  return room.exchange !== undefined;
}

/** Changes coins into points. True when the request went out. */
export function requestExchange(room: PelkoRoom, { p }: Fields): boolean {
  const { exchange, driver } = room;
  if (!exchange) return false;
  try {
    const request = exchange.begin(String(p));
    if (!request) return false;
    showExchange(room, 'pending', request.points);
    room.emit({ type: 'vosk.intent.exchange', ...request });
    return true;
  } catch (error) {
    showExchange(room, 'error', exchange.pendingPoints);
    driver.intentError(codeOf(error, 'WD_EXCHANGE_POINTS'));
    return false;
  }
}

/** The client has never asked for the exchange, and won't answer it. */
export function withdrawExchange(room: PelkoRoom): void {
  if (room.exchange?.withdraw()) showExchange(room, 'error');
}
