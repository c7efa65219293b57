/*
 * Builds what a view is shown about a shot that is already in flight: one body for a hit, miss or
 * beam, and one for a shot that goes on after losing its target. For a hit, the captured parts
 * become captures, these join a chain, and hit points, pool star and mechanic data are then
 * gathered around them. Both paths end in the same body builder with the same kind of shooter
 * record. The shot leaves memory last, and only if its projectile has ended.
 */
import type { AuthorityPlayer } from '../../../../src/records/authority';
import type { PymHitPoint, PymImpactBody } from '../../../../src/records/pym';
import { hasPymWinks } from '../../../../src/pym/weapons';
import type { PymCapture } from '../../../../src/records/pym-capture';
import { shotKey } from '../../../../src/projection/shot-key';
import { captureOf } from './captures';
import { joinChain } from './chains';
import { capturedParts, type PymHit } from './hit';
import { impactBody } from './impact-body';
import { projectileOf } from './launches';
import { forgetShot, type PymMemory } from '../memory';
import { projectKeelPymPoolStar } from './pool-star';
import type { PymRoomEvent, PymRoomState } from '../room-state';

/**
 * The balance that comes with the event wins; the player's own balance fills in only when the
 * event has none.
 */
const shooterOf = ({ sessionId, seat, balanceUnits }: AuthorityPlayer, event: PymRoomEvent) => ({
  sessionId,
  seat,
  shotSeq: event.shotSeq!,
  balance: event.balanceUnits ?? balanceUnits,
});

/** What a hit, a miss or a beam of a shot in flight shows. A shot that ends is forgotten. */
export function impactOf(hit: PymHit): PymImpactBody {
  const { memory, state, event, player, shot } = hit;
  const captures = capturedParts(hit).map((captured) => captureOf(hit, captured));
  joinChain(hit, captures);
  const fish = event.fishId === undefined ? undefined : memory.fish.get(event.fishId);
  // The callback may assert the fish, because the projection returns before calling it when no row
  // was passed.
  const poolStar = projectKeelPymPoolStar(memory.sourceId, state, event, shot, fish?.row, () => fish!.symbol);
  // Only an explicit false keeps the shot going; an event that leaves the field out ends it.
  const ended = event.projectileEnded !== false;
  const impact = impactBody(memory, state, event, shooterOf(player, event), {
    impacts: hitPoints(hit, captures, fish !== undefined),
    captures,
    ...(poolStar && { poolStar }),
    mechanic: {
      endedProjectileIds: ended ? [(event.projectileId ?? shot.projectileId)!] : [],
      ...(event.frost && { frost: [event.frost] }),
      dragon7001: { type: shot.nativeWeaponType ?? 0 },
    },
  });
  // A shot that goes on must keep its entry, since a later release looks it up by this same key.
  if (ended) forgetShot(memory, shotKey(event.sessionId, event.shotSeq));
  return impact;
}

function hitPoints({ memory, event, shot }: PymHit, captures: readonly PymCapture[], known: boolean): PymHitPoint[] {
  const { kind, captured, free, fishId, mechanic, projectileId } = event;
  const winks = hasPymWinks(memory.sourceId);
  // In a pack with winks, a free shot handed back unused struck nothing, so it gets no hit point.
  const unused = mechanic === 'pym-owned-free' && free && !captured && fishId === 'free-unused';
  if (kind !== 'impact' || (winks && unused)) return [];
  // The event's own position comes first, then that of the first capture, then the place the shot
  // was fired from.
  const { x, y } = (event.position ?? captures[0] ?? shot.position)!;
  return [{ x, y, ...(winks && projectileId !== undefined && { projectileId }), ...(known && { fishId }) }];
}

/** A winking shot that lost its target flies on straight. */
export function releaseOf(
  memory: PymMemory,
  state: PymRoomState,
  event: PymRoomEvent,
  player: AuthorityPlayer,
): PymImpactBody | undefined {
  const { projectileId } = event;
  const shot = memory.shots.get(shotKey(event.sessionId, event.shotSeq));
  // The test for undefined is needed on its own: with no shot in memory, both ids would be
  // undefined and would pass as equal.
  if (!hasPymWinks(memory.sourceId) || projectileId === undefined || shot?.projectileId !== projectileId)
    return undefined;
  return impactBody(memory, state, event, shooterOf(player, event), {
    projectiles: [projectileOf(event, state)],
    mechanic: {
      endedProjectileIds: [],
      pymMovement: 'normal',
      pymTargetLost: { projectileId },
      dragon7001: { type: event.nativeWeaponType ?? 0 },
    },
  });
}
