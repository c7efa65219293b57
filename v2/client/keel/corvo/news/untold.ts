import { NO_FISH } from '../../../../src/mirror-corvo/messages';
import { lightning, liveLightningGrant } from '../../../../src/mirror-corvo/lightning';
import type { MirrorCorvoMessage } from '../../../../src/mirror-corvo/records';
import {
  GAUSS_CONTRACT,
  LIGHTNING_CONTRACT,
  type CorvoGaussGrant,
  type CorvoGaussNews,
  type CorvoRoomEvent,
  type CorvoRoomState,
} from '../../../../src/mirror-corvo/room-state';
import { sourceCredits } from '../../../../src/numeric/money';
import { shotKey } from '../../../../src/projection/shot-key';
import type { ServerMs } from '../../../../src/records/authority';
import { gaussGrants, publicGauss } from '../gauss';
import type { WonCannon } from '../memory';
import { publicMessage, type CorvoProjection } from '../projection';

/*
 * What no event tells: the line has lost it, or the authority leaves it to its states. They show which shots and won
 * cannons there are.
 */

/** A state may be older than a shot that has been answered, or list it a little later. */
const LISTED_AFTER_MS = 1000;

/** Ends the own shots that fly no more. The game lets nobody fire who has too many in the air. */
export function lostShots({ gateway, memory }: CorvoProjection, room: CorvoRoomState): MirrorCorvoMessage[] {
  const { at: timeStamp, players, projectiles } = room;
  const own = players.find(({ sessionId }) => sessionId === gateway.scope?.sessionId);
  if (!own) return [];
  const flying = new Set(projectiles.map(({ sessionId, shotSeq }) => shotKey(sessionId, shotSeq)));
  const userPoint = sourceCredits(own.balanceUnits);
  return [...memory.shots].flatMap(([key, { bulletID, takenAt = Infinity }]) => {
    if (flying.has(key) || timeStamp < takenAt + LISTED_AFTER_MS) return [];
    memory.shots.delete(key);
    return publicMessage('V2_BULLET_END', { location: own.seat, bulletID, userPoint, timeStamp, refund: false });
  });
}

/** The cannons that players have won, by grant. */
export function wonCannons(room: CorvoRoomState): ReadonlyMap<string, WonCannon> {
  const cannons = new Map<string, WonCannon>();
  for (const grant of gaussGrants(room) as CorvoGaussGrant[]) {
    const { grantId, sessionId } = grant;
    cannons.set(grantId, { sessionId, gauss: grant, listedAt: room.at });
  }
  for (const { sessionId } of room.lightningStates ?? []) {
    const grant = liveLightningGrant(lightning(sessionId, room).grant, room.at);
    if (grant) cannons.set(grant.grantId, { sessionId, lightning: grant, listedAt: room.at });
  }
  return cannons;
}

interface UntoldCannons {
  /** Whose cannons, or refills for them, are new. */
  readonly won: ReadonlySet<string>;
  /** The events that would have told their ends. What the cannons have brought at last isn't known. */
  readonly ends: readonly CorvoRoomEvent[];
}

/** What has become of the cannons since the last state. */
export function untoldCannons({ memory }: CorvoProjection, room: CorvoRoomState): UntoldCannons {
  const before = memory.cannons;
  const now = wonCannons(room);
  const isUntold = (grantId: string, phase: 'grant' | 'finish') =>
    !room.events.some(({ gauss, lightning: beam }) =>
      [gauss, beam].some((news) => news?.grantId === grantId && news.phase === phase),
    );
  const isNew = ([grantId, { gauss }]: readonly [string, WonCannon]) => {
    const known = before.get(grantId);
    return (!known || known.gauss?.triggerCount !== gauss?.triggerCount) && isUntold(grantId, 'grant');
  };
  const cannons = new Map<string, WonCannon>();
  const ends: CorvoRoomEvent[] = [];
  for (const [grantId, cannon] of new Map([...before, ...now])) {
    const hasEnded = before.get(grantId)?.hasEnded || !isUntold(grantId, 'finish');
    // A later state may still tell the end, and what the cannon has brought at last. After a gap none does.
    const isAwaited = !hasEnded && !room.hasGap && room.at < cannon.listedAt + LISTED_AFTER_MS;
    if (now.has(grantId) || isAwaited) cannons.set(grantId, { ...cannon, hasEnded });
    else if (!hasEnded) ends.push(endOf(grantId, cannon, room.at));
  }
  memory.cannons = cannons;
  return {
    won: new Set([...now].filter(isNew).map(([, { sessionId }]) => sessionId)),
    ends,
  };
}

function endOf(grantId: string, { sessionId, gauss, lightning: beam }: WonCannon, at: ServerMs): CorvoRoomEvent {
  const end = { phase: 'finish', effectId: `${grantId}:end` } as const;
  const nothing = { freeCount: 0, hitRewardUnits: '0', unmatchedRewardUnits: '0' };
  return {
    eventSeq: 0,
    kind: 'impact',
    at,
    sessionId,
    captured: false,
    fishId: NO_FISH,
    ...(gauss && { gauss: { ...publicGauss(gauss), contract: GAUSS_CONTRACT, ...end, ...nothing } as CorvoGaussNews }),
    ...(beam && { lightning: { ...beam, contract: LIGHTNING_CONTRACT, ...end } }),
  };
}
