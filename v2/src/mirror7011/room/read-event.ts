/*
 * Works out which fish and projectiles an event adds and removes, without touching the room. The
 * model applies the result afterwards, and drops it if the event is late; a malformed late event
 * therefore still throws.
 */
import { isRecord, requireValue, type Fields } from '../../primitives';
import { projectMirror7011Range } from '../range';
import type { Mirror7011Hit } from '../records';
import { checkFish, checkProjectile, mirror7011Point, mirror7011SymbolAllowed } from './entities';

const KINDS: readonly unknown[] = ['spawn', 'launch', 'impact', 'remove', 'special'];
const DIGITS = /^[0-9]+$/;

/** Reads what an event changes, before any of it may count. */
export function readEvent(event: Fields) {
  requireValue(KINDS.includes(event.kind), 'MIRROR7011_EVENT_KIND');
  const fish = listOf(event.fish).map(checkFish);
  const projectile = event.projectile === undefined ? undefined : checkProjectile(event.projectile);
  const hits = listOf(event.hits).map(checkHit);
  // The result is not kept: the range adds nothing to the changes returned.
  if (event.range !== undefined) projectMirror7011Range(event.range, hits);
  // A captured fish leaves unless it survives, even if `removedFishIds` doesn't name it. The model
  // adds before it deletes, so a fish both brought and caught by one event ends up gone.
  const caught = hits.filter(({ captured, survives }) => captured && !survives).map(({ fishId }) => fishId);
  return {
    fish,
    projectile,
    goneFish: [...(listOf(event.removedFishIds) as string[]), ...caught],
    goneProjectiles: listOf(event.removedProjectileIds) as string[],
  };
}

function checkHit(value: unknown): Mirror7011Hit {
  const { position, symbolId, reward } = isRecord(value) ? value : {};
  const isPaid = typeof reward === 'string' && DIGITS.test(reward);
  // A value that is no record was read as empty, so it fails here for want of a position.
  requireValue(mirror7011Point(position) && mirror7011SymbolAllowed(symbolId) && isPaid, 'MIRROR7011_HIT');
  return value as Mirror7011Hit;
}

function listOf(value: unknown = []): unknown[] {
  requireValue(Array.isArray(value), 'MIRROR7011_STATE_SIZE');
  return value;
}
