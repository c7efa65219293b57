/*
 * Checks a hall room field by field and builds the frozen copy that a lobby shows. copyRoom tests
 * the optional vosk part first, then the common fields, the currency and the keel binding, and
 * puts the result together only when all have passed. A failed check throws with its own code, so
 * a caller gets a whole room or none. Nothing is kept between calls.
 */
import { isInteger, isText, requireValue } from '../../../src/primitives';
import type { HallRoom } from '../../../src/records/hall';
import { validateBinding } from '../../keel/KeelCatalog';

/** A hall room as a lobby shows it: checked, and never to change. */
export type VoskLobbyRoom = Readonly<
  Pick<HallRoom, 'productId' | 'roomTypeId' | 'name' | 'minimumCoins' | 'maxPlayers' | 'powers' | 'cannonIds'> &
    Partial<Pick<HallRoom, 'currency' | 'keel' | 'sceneId' | 'releaseId' | 'vosk'>>
>;

type VoskFields = NonNullable<HallRoom['vosk']>;

/** The ratio that each room with an exchange changes at. */
const EXCHANGE_RATIOS: Readonly<Record<string, string>> = {
  'fishing_11 vosk_1': '1:5',
  'fishing_11 vosk_2': '2:1',
  'fishing_11 vosk_3': '4:1',
  'fishing_03 vosk_1': '1:5',
  'fishing_03 vosk_2': '1:1',
};

/**
 * Takes '0' and '100', but not '007', '1.5' or an empty text.
 */
const WHOLE_COINS = /^(?:0|[1-9][0-9]*)$/;
/**
 * Up to four decimals may follow: '0.1' and '12.3450' pass, '1.' and '0.12345' do not.
 */
const COINS = /^(?:0|[1-9][0-9]*)(?:\.[0-9]{1,4})?$/;
/**
 * Typed as unknown so that `includes` accepts whatever type the room's record gives.
 */
const SCALES: readonly unknown[] = [1000, 10000];

export function copyRoom(room: HallRoom): VoskLobbyRoom {
  const { productId, roomTypeId, name, minimumCoins, maxPlayers, powers, cannonIds, currency, keel, vosk } = room;
  // A room without `vosk` yields two undefined parts here, and both checks below are skipped.
  const { lobby, wdExchange } = (vosk ?? {}) as Partial<VoskFields>;
  if (wdExchange) requireExchange(room, wdExchange);
  if (lobby) requireLobby(lobby);
  requireValue(isText(name), 'VOSK_LOBBY_ROOM_NAME');
  // Only a room with a keel may ask for parts of a coin: '0.5' passes with one and is refused
  // without.
  requireValue(
    typeof minimumCoins === 'string' && (keel ? COINS : WHOLE_COINS).test(minimumCoins),
    'VOSK_LOBBY_MINIMUM',
  );
  requireValue(isInteger(maxPlayers, 1), 'VOSK_LOBBY_PLAYERS');
  const arePowers = Array.isArray(powers) && powers.length > 0 && powers.every((power) => isInteger(power, 1));
  requireValue(arePowers, 'VOSK_LOBBY_POWERS');
  const areCannons = Array.isArray(cannonIds) && cannonIds.length > 0 && cannonIds.every((id) => isText(id));
  requireValue(areCannons, 'VOSK_LOBBY_CANNONS');
  // A keel needs a currency, but a currency may come without a keel.
  requireValue(!keel || currency, 'VOSK_LOBBY_CURRENCY_REQUIRED');
  const isCurrency = !currency || (currency.kind === 'pym-credit' && SCALES.includes(currency.goldUnitsPerCoin));
  requireValue(isCurrency, 'VOSK_LOBBY_CURRENCY');
  const sceneId = room.sceneId ?? '';
  const binding = keel && validateBinding({ ...room, sceneId });
  // Freezing reaches one level only, so each inner object and list is copied and frozen by itself;
  // the copies also leave the caller's room changeable. The conditional spreads leave a key out
  // altogether where the room lacks that part.
  return Object.freeze({
    productId,
    roomTypeId,
    name,
    minimumCoins,
    ...(currency && { currency: Object.freeze({ ...currency }) }),
    ...(binding && { keel: Object.freeze({ ...binding }), sceneId }),
    ...(room.releaseId !== undefined && { releaseId: room.releaseId }),
    maxPlayers,
    powers: Object.freeze([...powers]) as number[],
    cannonIds: Object.freeze([...cannonIds]) as string[],
    ...(lobby && { vosk: copyLobby(lobby, wdExchange) }),
  });
}

function copyLobby(
  { sourceSlot, displayName, stakeScale, provenance }: VoskFields['lobby'],
  exchange: VoskFields['wdExchange'],
): VoskFields {
  return Object.freeze({
    lobby: Object.freeze({ sourceSlot, displayName, stakeScale, provenance }),
    ...(exchange && { wdExchange: Object.freeze({ schema: exchange.schema, ratio: exchange.ratio }) }),
  });
}

function requireExchange(
  { productId, roomTypeId }: HallRoom,
  { schema, ratio }: NonNullable<VoskFields['wdExchange']>,
): void {
  // For 'fishing_11 vosk_2' only '2:1' passes. An unlisted pair finds undefined in the table, so
  // without the test of `ratio` a missing ratio would match it.
  const isKnown = schema === 1 && ratio !== undefined && EXCHANGE_RATIOS[`${productId} ${roomTypeId}`] === ratio;
  requireValue(isKnown, 'VOSK_LOBBY_EXCHANGE_SCOPE');
}

function requireLobby({ sourceSlot, stakeScale, displayName, provenance }: VoskFields['lobby']): void {
  requireValue(isInteger(sourceSlot), 'VOSK_LOBBY_SLOT');
  requireValue(isInteger(stakeScale, 1), 'VOSK_LOBBY_STAKE_SCALE');
  requireValue(isText(displayName, 100), 'VOSK_LOBBY_DISPLAY_NAME');
  requireValue(provenance === 'candidate-test-not-original-server', 'VOSK_LOBBY_PROVENANCE');
}
