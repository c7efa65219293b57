/*
 * Turns the closing of a free weapon into an impact that ends its projectiles. The removed ids are
 * checked, matched with the shots held in memory for that session, and those shots are then
 * forgotten. If none match there is no impact.
 */
import { requireValue } from '../../../../src/primitives';
import type { PymImpactBody } from '../../../../src/records/pym';
import { impactBody } from './impact-body';
import { forgetShot, type PymMemory } from '../memory';
import type { PymRoomEvent, PymRoomState } from '../room-state';

const idOf = ({ projectileId, id }: PymRoomEvent): string | undefined => projectileId ?? id;

/** The authority closed a free weapon and took its projectiles out of the room; its player may have left with them. */
export function grantCloseOf(memory: PymMemory, state: PymRoomState, event: PymRoomEvent): PymImpactBody | undefined {
  const removed = removedIds(event.removedProjectileIds);
  // The shots are copied to a list first, and they keep the order of memory, not that of the
  // event. Removed ids shot_5 and shot_3 thus end as shot_3, shot_5, and shot 3 lends the impact
  // its number and seat.
  const ended = [...memory.shots].filter(([, shot]) => shot.sessionId === event.sessionId && removed.has(idOf(shot)));
  const first = ended[0]?.[1];
  if (!first) return undefined;
  const player = state.players.find(({ sessionId }) => sessionId === event.sessionId);
  for (const [key] of ended) forgetShot(memory, key);
  return impactBody(
    memory,
    state,
    event,
    {
      sessionId: event.sessionId!,
      shotSeq: first.shotSeq!,
      seat: first.seat ?? 0,
      balance: event.balanceUnits ?? player?.balanceUnits ?? first.balanceUnits ?? '0',
    },
    {
      mechanic: {
        endedProjectileIds: ended.map(([, shot]) => idOf(shot)!),
        dragon7001: { type: first.nativeWeaponType ?? 0 },
      },
    },
  );
}

/**
 * A missing value or a repeated id is an error, while an empty list passes and simply matches no
 * shot.
 */
function removedIds(value: unknown): ReadonlySet<unknown> {
  const ids = new Set(Array.isArray(value) ? value : []);
  const distinct = Array.isArray(value) && ids.size === value.length;
  requireValue(distinct && value.every((id) => typeof id === 'string' && id !== ''), 'KEEL_PYM_GRANT_CLOSE_INVALID');
  return ids;
}
