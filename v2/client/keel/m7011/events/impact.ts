/*
 * Turns an impact or remove event into what the client shows of it: the hits, the shot's look and
 * stake, a range result and any bonus game opened. A capture's parts, or the single fish that got
 * away, become hits first, because the range and the bonus game are both worked out from them. The
 * stake comes from the event or from what the launch left in shotPowers, and is forgotten once the
 * projectile has ended.
 */
import { isInteger, requireValue } from '../../../../src/primitives';
import { MIRROR7011_BULLET_TYPES } from '../../../../src/mirror7011/public-room';
import { projectMirror7011Range } from '../../../../src/mirror7011/range';
import type { Mirror7011BattleEvent, Mirror7011Hit } from '../../../../src/mirror7011/records';
import { RANGE_SHOT } from '../../../../src/mirror7011/weapons';
import type { AuthorityRewardPart, ServerMs } from '../../../../src/records/authority';
import { shotKey } from '../../../../src/projection/shot-key';
import type { M7011Memory } from '../memory';
import type { M7011RoomEvent, M7011RoomState } from '../room-state';
import type { RoomView } from '../room/snapshot';
import { openSpecial } from '../specials/capture-special';
import type { EventNews } from './receive';

/** The end of a shot, or a hit that it has made on its way. */
export function impactBody(
  memory: M7011Memory,
  state: M7011RoomState,
  event: M7011RoomEvent,
  at: ServerMs,
  { magazines }: RoomView,
): EventNews {
  const { shotSeq, seat, projectileId, m7011Range, refundCost } = event;
  const impactShot = impactShotOf(memory, event);
  const hits = partsOf(memory, event).map((part) => hitOf(memory, event, part));
  requireValue(m7011Range === undefined || event.nativeWeaponType === RANGE_SHOT, 'KEEL_7011_RANGE_WEAPON');
  const range = m7011Range === undefined ? undefined : projectMirror7011Range(m7011Range, hits);
  const special = openSpecial(memory, state, event, at, hits);
  // Impacts that a shot makes on its way say projectileEnded: false and keep the stake for the
  // next one; a missing field counts as the end. impactShotOf has to read the stake before this
  // line.
  if (event.projectileEnded !== false) memory.shotPowers.delete(shotKey(event.sessionId, shotSeq));
  return {
    shotSeq,
    seat,
    removedProjectileIds: projectileId === undefined ? [] : [projectileId],
    removedFishIds: [...(event.capturedFishIds ?? [])],
    ...(impactShot && { impactShot }),
    hits,
    ...(range && { range }),
    ...(special && { specials: [special] }),
    ...(event.grant && { magazines }),
    ...(refundCost !== undefined && { refundCost }),
  };
}

function impactShotOf(memory: M7011Memory, event: M7011RoomEvent): Mirror7011BattleEvent['impactShot'] {
  const { nativeWeaponType: bulletType, sessionId, shotSeq } = event;
  if (bulletType === undefined || !MIRROR7011_BULLET_TYPES.includes(bulletType)) return undefined;
  const power = event.power ?? memory.shotPowers.get(shotKey(sessionId, shotSeq));
  return { bulletType, ...(isInteger(power, 1) && { power }) };
}

/** Who was hit: all that a capture took, or the one fish that got away. */
function partsOf({ fish }: M7011Memory, event: M7011RoomEvent): AuthorityRewardPart[] {
  // A capture without parts becomes one part made of the event's own fields. A fish that got away
  // is listed with reward "0" only if it is remembered, whereas an unknown fish in a capture is
  // refused by hitOf.
  const { kind, captured, parts, fishId, symbolId, reward, position } = event;
  if (captured) return parts?.length ? parts : [{ fishId: fishId!, symbolId, reward: reward!, position }];
  const isKnown = kind === 'impact' && fishId !== undefined && fish.get(fishId) !== undefined;
  return isKnown ? [{ fishId, reward: '0', position }] : [];
}

function hitOf({ fish }: M7011Memory, event: M7011RoomEvent, part: AuthorityRewardPart): Mirror7011Hit {
  const known = fish.get(part.fishId);
  requireValue(known, 'KEEL_7011_CAPTURE_UNKNOWN');
  const { row, generation, symbol } = known;
  // The authority's plane is x and y, the client's is x and z with y as height. A part at { x:
  // 310, y: -90 } over a row of height 40 lands at { x: 310, y: 40, z: -90 }. Without a position
  // of its own it takes that of the fish's row.
  const { x, y: z } = (part.position ?? row.position)!;
  const captured = event.captured === true;
  return {
    fishId: part.fishId,
    generation,
    symbolId: symbol,
    position: { x, y: (part.heightY ?? row.heightY)!, z },
    captured,
    reward: String(part.reward),
    ...(captured && event.survives && { survives: true }),
  };
}
