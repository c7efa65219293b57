import { fail, isRecord, requireValue } from '../../../../src/primitives';
import type { AuthorityPlayer } from '../../../../src/records/authority';
import type { PymSourcePresentation } from '../../../../src/records/pym-bonus';
import type { KnownFish } from '../fish';
import type { PymMemory } from '../memory';
import type { PymRewardPart, PymRoomEvent, PymRoomState } from '../room-state';

/** A hit of a shot in flight, with all that its captures are read from. */
export interface PymHit {
  memory: PymMemory;
  state: PymRoomState;
  event: PymRoomEvent;
  player: AuthorityPlayer;
  /** The launch event of the shot. */
  shot: PymRoomEvent;
  /** The feature presentation that the event carries. */
  presentation?: PymSourcePresentation;
}

/** One captured fish of a hit. */
export interface CapturedPart {
  part: PymRewardPart;
  fish: KnownFish;
  /** The fish that the shot itself hit; the others went with it. */
  root: boolean;
  multiple: number;
}

export function capturedParts(hit: PymHit): CapturedPart[] {
  const { memory, event } = hit;
  const parts = partsOf(event);
  if (event.pymAward != null) checkAwardParts(hit, parts);
  return parts.map((part) => {
    const fish = memory.fish.get(part.fishId) ?? fail('KEEL_PYM_CAPTURE_UNKNOWN_FISH');
    const root = part.fishId === event.fishId;
    const multiple = part.multiple ?? (root ? event.multiple : undefined) ?? fish.row.multiple;
    requireValue(multiple !== undefined && Number.isFinite(multiple) && multiple > 0, 'KEEL_PYM_MULTIPLE_INVALID');
    return { part, fish, root, multiple };
  });
}

function partsOf({ captured, parts, fishId, symbolId, reward = '0', position }: PymRoomEvent): PymRewardPart[] {
  if (!captured) return [];
  return parts?.length ? parts : [{ fishId: fishId!, symbolId, reward, position }];
}

/** An award is paid on one fish, the root; every other part shows a fish that went with it for nothing. */
function checkAwardParts({ memory, event }: PymHit, parts: readonly PymRewardPart[]): void {
  const { pymAward: award, fishId, reward, multiple } = event;
  const immediate = isRecord(award) ? award.immediateUnits : undefined;
  const distinct = new Set(parts.map((part) => part.fishId));
  const fits = parts.every((part) => {
    const fish = memory.fish.get(part.fishId);
    const root = part.fishId === fishId;
    return (
      fish !== undefined &&
      (part.symbolId === undefined || part.symbolId === fish.row.symbolId) &&
      part.reward === (root ? immediate : '0') &&
      (!root || multiple === undefined || (part.multiple ?? multiple) === multiple)
    );
  });
  requireValue(
    fits && reward === immediate && distinct.size === parts.length && distinct.has(fishId!),
    'KEEL_PYM_AWARD_BINDING',
  );
}
