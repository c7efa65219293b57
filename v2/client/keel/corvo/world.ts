/*
 * Turns a room state into what the game is told of it: one world message with the fish and scene,
 * and a table of seats. The seat rows take name, id and balance from the player, while bet index
 * and bullet type are fixed values.
 */
import { CORVO_SOURCE_ID, corvoGeometryVersion } from '../../../src/mirror-corvo/geometry';
import type { SeatRow } from '../../../src/mirror-corvo/messages';
import type { MirrorCorvoMessage } from '../../../src/mirror-corvo/records';
import { GAUSS_CONTRACT, type CorvoRoomState } from '../../../src/mirror-corvo/room-state';
import { sourceCredits } from '../../../src/numeric/money';
import { requireValue } from '../../../src/primitives';
import type { AuthorityPlayer } from '../../../src/records/authority';
import { publicMessage } from './projection';

/** The fish and the scene, as the authority tells of them. */
export function world({ at, fish, corvoPresentation: presentation }: CorvoRoomState): MirrorCorvoMessage {
  // An absent presentation or version counts as the known contract; only a different version is
  // refused, before the message is built.
  const { gaussRulesVersion = GAUSS_CONTRACT } = presentation ?? {};
  requireValue(gaussRulesVersion === GAUSS_CONTRACT, 'MIRROR_CORVO_GAUSS_STATE');
  return publicMessage('V2_WORLD', {
    at,
    fish,
    sourceId: CORVO_SOURCE_ID,
    geometryVersion: corvoGeometryVersion,
    ...(presentation && { presentation }),
  });
}

/** What the game knows of a player. */
export const seatEntry = ({ balanceUnits, nickname, displayId }: AuthorityPlayer): SeatRow => ({
  userPoint: sourceCredits(balanceUnits),
  nickName: nickname,
  accountId: displayId,
  betIndex: 0,
  bulletType: '1',
});

/**
 * Keyed by seat, so of two players with one seat the later would remain.
 */
export const seats = ({ players }: CorvoRoomState): Record<string, SeatRow> =>
  Object.fromEntries(players.map((player) => [player.seat, seatEntry(player)]));
