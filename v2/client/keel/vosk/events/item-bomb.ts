/*
 * Turns a backpack bomb's events into item-bomb news for the presentations. The memory's
 * thrownBombs holds for each grant whether its final event has been told, and both ways of telling
 * a landing write to it. That entry keeps a bomb that is gone from landing a second time when its
 * end was already told.
 */
import { coins } from '../../../../src/numeric/money';
import { isInteger } from '../../../../src/primitives';
import { weaponLevel } from '../../../../src/vosk/weapons';
import type { Envelopes } from '../envelopes';
import { firstLevel, publicSession } from '../memory';
import type { VoskEvent, VoskGrant } from '../room-state';
import { knownHits } from '../rows/hit';

/** A bomb from the backpack flies, or lands on its fish. */
export function tellItemBomb(out: Envelopes, event: VoskEvent): void {
  const { memory, room } = out;
  const { sourceId } = memory;
  if (sourceId !== 38001 && sourceId !== 38002) return;
  // False means that the bomb is known but its final event is still to come, so landUntold may yet
  // tell the landing.
  memory.thrownBombs.set(event.grantId!, event.final === true);
  for (const fish of event.capturedFish ?? []) memory.fish.remember(fish);
  const { grant, nativeWeaponType, at, eventSeq, stage, reason, position, tailReward, balanceUnits } = event;
  const level = isInteger(nativeWeaponType) ? weaponLevel(nativeWeaponType) : firstLevel(memory);
  const presentation = event.presentation ?? grant?.presentation;
  // Entries left undefined are filtered out below, so their keys are absent from the event, while
  // a stage or flight time of 0 stays. The flight time is looked up in the event, then in the
  // chosen presentation, then in the grant's, which helps when the event's own presentation lacks
  // it.
  const optional = {
    stage,
    reason,
    position,
    presentation,
    flightMs: event.flightMs ?? presentation?.flightMs ?? grant?.presentation?.flightMs,
    bombStartedAt: event.bombStartedAt ?? grant?.bombStartedAt,
    tailReward: tailReward === undefined ? undefined : coins(tailReward),
  };
  out.source(
    {
      kind: 'item-bomb',
      phase: event.kind === 'vosk-item-bomb-started' ? 'started' : 'landed',
      at,
      seat: event.seat ?? grant?.seat,
      sourceId,
      roomId: room.roomId,
      sessionId: publicSession(memory, room, event.sessionId!),
      grantId: event.grantId ?? grant?.grantId ?? '',
      eventSeq,
      final: event.final === true,
      reward: coins(event.reward ?? '0'),
      hits: knownHits(memory, partsOf(event), { ...event, captured: true }, level),
      ...Object.fromEntries(Object.entries(optional).filter(([, value]) => value !== undefined)),
    },
    balanceUnits === undefined ? undefined : event,
  );
}

/** A bomb that is gone has landed, though nobody may have told where. */
export function landUntold(out: Envelopes, { type, grantId, sessionId, seat }: VoskGrant): void {
  const { memory, room } = out;
  // A bomb with no entry at all passes this test too and is told as landed, with no hits and a
  // reward of '0'.
  if (type !== 'vosk-item-bomb' || memory.thrownBombs.get(grantId)) return;
  memory.thrownBombs.set(grantId, true);
  out.source({
    kind: 'item-bomb',
    phase: 'landed',
    at: room.at,
    seat,
    sourceId: memory.sourceId,
    roomId: room.roomId,
    sessionId: publicSession(memory, room, sessionId!),
    grantId,
    final: true,
    reward: '0',
    hits: [],
  });
}

function partsOf({ parts = [], capturedFishIds = [] }: VoskEvent) {
  // Ids stand in only when no parts are told: fish 7 and 9 become two parts that each pay '0', and
  // the event's own reward still holds the amount.
  return parts.length > 0 ? parts : capturedFishIds.map((fishId) => ({ fishId, reward: '0' }));
}
