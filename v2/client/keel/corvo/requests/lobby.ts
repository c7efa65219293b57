/*
 * Answers the game before it has a room. Login checks the geometry version and then adds the
 * lobby's messages to its own, so one reply brings both. The lobby lists the tiers with their bets
 * and the player's balance, with time 0 while there is no room.
 */
import { CORVO_SOURCE_ID, corvoGeometryVersion } from '../../../../src/mirror-corvo/geometry';
import type { MirrorCorvoReply } from '../../../../src/mirror-corvo/records';
import { sourceCredits } from '../../../../src/numeric/money';
import { fail, requireValue, type Fields } from '../../../../src/primitives';
import { tiersOf } from '../../../../src/primitives/tiers';
import type { CatalogGame } from '../../../../src/records/hall';
import type { CorvoProjection } from '../projection';

export function login(projection: CorvoProjection, { geometryVersion }: Fields): MirrorCorvoReply {
  requireValue(geometryVersion === corvoGeometryVersion, 'MIRROR_CORVO_GEOMETRY_MISMATCH');
  return { messages: [{ kind: 'login', body: {} }, ...lobby(projection).messages] };
}

/** The tiers with their bets. Nobody has to be in a room for it. */
export function lobby({ gateway }: CorvoProjection): MirrorCorvoReply {
  const { game, identity, room, selected } = gateway;
  const body = {
    roomInfo: Object.fromEntries(tiersOf(CORVO_SOURCE_ID).map((tierId, index) => [index, tierInfo(game, tierId)])),
    userPoint: sourceCredits(gateway.walletUnits()),
    timeStamp: room?.at ?? 0,
    nickName: identity.nickname,
    defaultBet: selected.powers[0]!,
    gameVersion: 'A',
  };
  return {
    messages: [
      { kind: 'extension', command: 'LobbyInfo', body: { testMode: false } },
      { kind: 'extension', command: 'EV_SG_LOBBY_INFO', body },
    ],
  };
}

function tierInfo({ tiers }: CatalogGame, tierId: string): Fields {
  // One missing tier fails the whole lobby answer, not just its own entry.
  const { betUnits, enabled } = tiers.find(({ id }) => id === tierId) ?? fail('MIRROR_CORVO_CATALOG_TIERS');
  const betValues = betUnits.map(sourceCredits);
  // The first bet is compared with 0, each later one with the bet before: 1, 5, 10 passes, while
  // 5, 5 or a leading 0 fails.
  const isRising = betValues.every((bet, index) => bet > (betValues[index - 1] ?? 0));
  // An empty list passes the test above, so the length is tested too. The strict rise is what
  // makes the first bet the minimum and the last the maximum.
  requireValue(betValues.length > 0 && isRising, 'MIRROR_CORVO_CATALOG_TIERS');
  return { minBet: betValues[0], maxBet: betValues.at(-1), betValues, enabled };
}
