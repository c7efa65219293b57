import { isInteger, requireValue } from '../../../src/primitives';
import { shotCosts } from '../../../src/vosk/weapons';
import type { VoskLobbyCard } from '../../vosk/lobby/model';

/** Digits after the point, by money units a coin. */
const DECIMALS: Readonly<Record<number, number>> = { 1000: 3, 10000: 4 };

/** What the cheapest and the dearest shot of a room cost, in coins. Rooms from before the published tiers have none to show. */
export function keelLobbyStake({ room }: VoskLobbyCard): string | undefined {
  if (!room?.keel) return undefined;
  const { currency, powers } = room;
  const scale = currency?.goldUnitsPerCoin ?? 0;
  const decimals = DECIMALS[scale];
  requireValue(currency?.kind === 'pym-credit' && decimals !== undefined, 'VOSK_LOBBY_CURRENCY');
  requireValue(powers.length > 0 && powers.every((power) => isInteger(power, 1)), 'VOSK_LOBBY_POWERS');
  const costs = shotCosts(room.productId, powers);
  const [lowest, highest] = [costs[0]!, costs.at(-1)!].map((units) => {
    const rest = String(units % scale)
      .padStart(decimals, '0')
      .replace(/0+$/, '');
    return `${Math.floor(units / scale)}${rest && `.${rest}`}`;
  });
  return lowest === highest ? lowest : `${lowest}-${highest}`;
}
