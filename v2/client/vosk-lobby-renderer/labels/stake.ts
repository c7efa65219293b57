import { AMOUNT_SCALE, decimalText } from '../../../src/numeric/money';
import { isInteger, requireValue } from '../../../src/primitives';
import { shotCosts } from '../../../src/vosk/weapons';
import type { VoskLobbyCard } from '../../vosk/lobby/model';

/** What the cheapest and the dearest shot of a room cost, in coins. Rooms from before the published tiers have none to show. */
export function keelLobbyStake({ room }: VoskLobbyCard): string | undefined {
  if (!room?.keel) return undefined;
  const { currency, powers } = room;
  const scale = currency?.goldUnitsPerCoin ?? 0;
  const isKnown = scale === 1000 || scale === AMOUNT_SCALE;
  requireValue(currency?.kind === 'pym-credit' && isKnown, 'VOSK_LOBBY_CURRENCY');
  requireValue(powers.length > 0 && powers.every((power) => isInteger(power, 1)), 'VOSK_LOBBY_POWERS');
  const costs = shotCosts(room.productId, powers);
  const [lowest, highest] = [costs[0]!, costs.at(-1)!].map((units) => decimalText(units, scale));
  return lowest === highest ? lowest : `${lowest}-${highest}`;
}
