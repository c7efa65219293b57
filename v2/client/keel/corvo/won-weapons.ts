/*
 * Builds the two messages that show which players hold lightning or gauss weapons in a room. Both
 * cover just the given players, by default all in the room, and their rows are made through the
 * projection's faults. Making a lightning row also marks events of a live grant as seen in memory,
 * so a call here changes what counts as news later.
 */
import { lightning, lightningKey, liveLightningGrant } from '../../../src/mirror-corvo/lightning';
import type { LightningRow } from '../../../src/mirror-corvo/messages';
import type { MirrorCorvoMessage } from '../../../src/mirror-corvo/records';
import type { CorvoLightningState, CorvoRoomState } from '../../../src/mirror-corvo/room-state';
import type { AuthorityPlayer } from '../../../src/records/authority';
import { gaussGrants, gaussState } from './gauss';
import type { CorvoMemory } from './memory';
import { publicMessage, type CorvoProjection } from './projection';

/** The cannons that players have won, for a game that wasn't told when they won them. */
export function wonWeapons(
  { faults, memory }: CorvoProjection,
  room: CorvoRoomState,
  players: readonly AuthorityPlayer[] = room.players,
): MirrorCorvoMessage[] {
  // A grant whose session isn't among the players gets no row.
  const gauss = gaussGrants(room).filter((grant) => players.some(({ sessionId }) => sessionId === grant.sessionId));
  return [
    publicMessage('V2_LIGHTNING_STATE', {
      weapons: faults.spareEach(players, (player) => lightningRow(memory, player, room)),
    }),
    publicMessage('V2_GAUSS_STATE', { weapons: faults.spareEach(gauss, (grant) => gaussState(grant, room)) }),
  ];
}

/** The grant in it is shown by this very row, so its events are no news any more. */
function lightningRow(memory: CorvoMemory, { sessionId, seat }: AuthorityPlayer, room: CorvoRoomState): LightningRow {
  const state: CorvoLightningState = lightning(sessionId, room);
  const { grant } = state;
  const live = liveLightningGrant(grant, room.at);
  if (live) {
    memory.seen.take(lightningKey(sessionId, live.grantId, 'grant'));
    // The launch is marked as seen only when the grant has both a finite time and a bullet id.
    const isFired = Number.isFinite(live.firedAt) && typeof live.bulletID === 'string';
    if (isFired) memory.seen.take(lightningKey(sessionId, live.grantId, 'launch'));
  }
  // A grant still marked active but no longer live goes out as inactive, in a copy that leaves the
  // room's state unchanged.
  return { location: seat, ...state, ...(grant?.active && !live && { grant: { ...grant, active: false } }) };
}
