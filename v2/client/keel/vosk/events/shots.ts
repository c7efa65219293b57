/*
 * Follows each shot from launch to end. A launch stores the shot in memory.shots under its session
 * and number; the end looks it up there, tells a refund or an impact made from it, and deletes it.
 * Shots that vanish from the room's list without such an event are told as refunds of 0, found by
 * comparing memory.listed with the present list.
 */
import { coins } from '../../../../src/numeric/money';
import { requireValue } from '../../../../src/primitives';
import type { AuthorityLaunch } from '../../../../src/records/authority';
import type { VoskImpactEvent, VoskRefundEvent, VoskSceneProjectile } from '../../../../src/vosk/records';
import { shotKey } from '../../../../src/projection/shot-key';
import type { Envelopes } from '../envelopes';
import { firedWith, levelOf, type VoskMemory } from '../memory';
import type { VoskEvent } from '../room-state';
import { hitOf } from '../rows/hit';
import { sceneProjectile } from '../rows/projectile';
import { splitBossReward } from './boss-split';
import { bindGrant } from './grant-binding';
import type { Impact, ImpactPart } from './impact';
import { revealFeature } from './reveal';

export function tellLaunch(out: Envelopes, event: VoskEvent): void {
  const { memory, room } = out;
  const shot = sceneProjectile(memory, room, event as AuthorityLaunch);
  // The homing shots of 38003 are led from the moment of their launch.
  if (memory.sourceId === 38003) shot.bornAt = shot.at;
  const { sessionId = '', shotSeq = 0 } = event;
  // The level has to be read before firedWith, or a change couldn't be noticed and the players'
  // rows would stay as they were.
  const before = levelOf(memory, sessionId);
  firedWith(memory, sessionId, shotSeq, shot);
  if (levelOf(memory, sessionId) !== before) out.rows.playersChanged();
  memory.shots.set(shotKey(event.sessionId, event.shotSeq), shot);
  out.source(shot, event);
  // Somebody else who pays for a shot is done with the reveals that he has seen. Free shots say
  // nothing of that, and the viewer's own reveals are left to him.
  if (!shot.free && sessionId !== memory.gateway.scope?.sessionId) memory.reveals.closeSeen(shot.sessionId, event.at);
  out.features(false);
}

export function tellShotEnd(out: Envelopes, event: VoskEvent): void {
  const { memory } = out;
  const key = shotKey(event.sessionId, event.shotSeq);
  const shot = memory.shots.get(key);
  if (!shot) {
    // A shot from before the baseline may be unknown and is passed over; a later one must have had
    // its launch.
    requireValue(event.at <= memory.baselineAt!, 'KEEL_VOSK_MISSING_LAUNCH');
    return;
  }
  // If its end can't be told, it ends with those that nobody tells of.
  memory.listed.add(key);
  // A capture outweighs returnedFree, so such a shot is told as an impact unless the event has a
  // refundCost.
  const isReturned = event.returnedFree === true && !event.captured;
  const isRefund = isReturned || event.refundCost !== undefined;
  const told = isRefund ? refundOf(memory, event, shot, isReturned) : impactOf(out, event, shot);
  // Comes after the telling: if that throws, the shot is still stored and endUntold can find it by
  // its listed key.
  memory.shots.delete(key);
  out.source(told, event);
  out.features(false);
}

/** Takes away the shots that are in flight no more though nobody has told of their end. */
export function endUntold(out: Envelopes): void {
  const { memory, room } = out;
  const listed = new Set(room.projectiles.map(({ sessionId, shotSeq }) => shotKey(sessionId, shotSeq)));
  for (const key of memory.listed) {
    const shot = listed.has(key) ? undefined : memory.shots.get(key);
    const isPresent = room.players.some(({ sessionId }) => key.startsWith(`${sessionId}:`));
    if (shot && isPresent) out.source(refundOf(memory, { at: room.at, refundCost: '0' }, shot, false));
  }
  memory.listed = listed;
}

function refundOf(
  { sourceId, budgets }: VoskMemory,
  event: Pick<VoskEvent, 'at' | 'refundCost' | 'grantId' | 'rangeEmpty'>,
  shot: VoskSceneProjectile,
  returnedFree: boolean,
): VoskRefundEvent {
  // A free shot that comes back costs 0 and tells how many are left, or 0 when its budget isn't
  // known.
  const budget = returnedFree ? budgets.grant(event.grantId) : undefined;
  return {
    ...shot,
    kind: sourceId === 38003 ? 'impact' : 'refund',
    at: event.at,
    refundCost: returnedFree ? '0' : coins(event.refundCost),
    returnedFree,
    hits: [],
    ...(event.rangeEmpty === true && { rangeEmpty: true as const }),
    ...(returnedFree && { remainingShots: budget?.state.remainingShots ?? 0 }),
    ...(budget && { freeEventId: budget.id }),
  };
}

function impactOf(out: Envelopes, event: VoskEvent, shot: VoskSceneProjectile): VoskImpactEvent {
  const { memory } = out;
  const parts = partsOf(event);
  const hits = parts.map((part) => hitOf(memory, part, event, shot.weaponLevel));
  const impact: Impact = { event, shot, parts, hits, reward: coins(event.reward ?? '0') };
  // The steps inside read the first part and the first hit unchecked, so an impact without hits
  // must skip them.
  if (hits.length > 0) {
    splitBossReward(out, impact);
    bindGrant(out, impact);
    revealFeature(out, impact);
  }
  const propType = memory.sourceId === 38003 ? event.presentation?.propType : undefined;
  return {
    ...shot,
    kind: 'impact',
    at: event.at,
    reward: impact.reward,
    hits: impact.hits,
    ...(propType !== undefined && { presentation: { propType } }),
  };
}

/**
 * A capture without parts becomes one part with the whole reward, a miss on a known fish one part
 * worth 0, and an event without a fish none.
 */
function partsOf({ captured, parts = [], fishId, symbolId, reward = '0' }: VoskEvent): ImpactPart[] {
  if (captured && parts.length > 0) return parts;
  if (fishId === undefined) return [];
  return captured ? [{ fishId, ...(symbolId !== undefined && { symbolId }), reward }] : [{ fishId, reward: '0' }];
}
