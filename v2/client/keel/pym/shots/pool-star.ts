/*
 * Decides whether a hit sends a star to the shooter's pot and builds the record of it. The pack,
 * the accrual, the payment, the shooter, the place and the fish are checked in turn, and the first
 * that does not fit ends in undefined instead of an error. The fish's symbol and the shot's bullet
 * type then give the message kind, and message kind and symbol together settle whether the star is
 * shown.
 */
import { dragonSymbol } from '../../../../src/numeric/source-packs';
import { isInteger, isRecord } from '../../../../src/primitives';
import { fishGeneration } from '../../../../src/projection/fish-row';
import { PYM_RULES } from '../../../../src/pym/rules';
import { isPymFree } from '../../../../src/pym/weapons';
import type { AuthorityFish } from '../../../../src/records/authority';
import type { OmbrelPoolStar } from '../../../../src/records/pym-capture';
import { speciesKey } from '../../../../src/pym/capture/species';
import type { SourcePackId } from '../../../../src/records/source-pack';
import type { PymRoomEvent, PymRoomState } from '../room-state';

/**
 * Counted in string length; an id beyond this drops the star, as a shortened id might no longer be
 * unique.
 */
const MAX_EVENT_ID = 200;

/**
 * Counts from the given number through 19, so 3 gives the 17 numbers from 3 to 19.
 */
const upTo19 = (first: number) => Array.from({ length: 20 - first }, (_, index) => first + index);

/** Symbols that show a star, by the message of the hit. */
const STARS: ReadonlyMap<string, ReadonlySet<number>> = new Map([
  ['MN_043', new Set([...upTo19(0), 100, 101, 102, 105, 106, 107])],
  ['MN_047', new Set([...upTo19(3), 100, 101, 200, 201])],
  ['MN_045', new Set([200, 201])],
  ['MN_046', new Set([103])],
  ['MN_048', new Set([108])],
]);

/**
 * A message kind without an entry shows no star for any symbol.
 */
export const ombrelPoolStarAllowed = (symbolId: number, messageKind: string): boolean =>
  STARS.get(messageKind)?.has(symbolId) ?? false;

export function ombrelPoolStarMetadata(
  symbolId: number,
  bulletType: number,
): Pick<OmbrelPoolStar, 'messageKind' | 'showStar'> {
  // An unknown symbol or bullet type becomes 'NULL', which has no entry among the stars, so the
  // record is still made but with showStar false.
  const messageKind = dragonSymbol(speciesKey(7003, symbolId))?.dispatch.brannByBullet[bulletType] ?? 'NULL';
  return { messageKind, showStar: ombrelPoolStarAllowed(symbolId, messageKind) };
}

/** A paid hit's share of the shooter's pot; nothing for an event that adds none. Never a reason to refuse a state. */
export function projectKeelPymPoolStar(
  sourceId: SourcePackId,
  room: PymRoomState,
  event: PymRoomEvent,
  shot: PymRoomEvent | undefined,
  fish: AuthorityFish | undefined,
  visual: (fish: AuthorityFish) => number,
): OmbrelPoolStar | undefined {
  const { sessionId, shotSeq, position, at } = event;
  // Falsy when the pack has no pot, when the event is neither impact nor beam, or when the accrual
  // does not add up.
  const pool =
    PYM_RULES[sourceId].hasPot && (event.kind === 'impact' || event.kind === 'beam') && accrual(event.poolAccrual);
  if (!pool || !shot || !fish || !isPaid(shot, event)) return undefined;
  // The shot must belong to the session that the event names, and that session must still be among
  // the room's players.
  const owned = shot.sessionId === sessionId && room.players.some((player) => player.sessionId === sessionId);
  if (!owned || sessionId === undefined || !isInteger(shotSeq, 1) || shotSeq !== shot.shotSeq) return undefined;
  const placed = Number.isFinite(at) && position && Number.isFinite(position.x) && Number.isFinite(position.y);
  if (!placed || fish.id !== event.fishId || !room.roomId || !isInteger(room.epoch, 1)) return undefined;
  const look = lookOf(fish, visual);
  // Made only from room, epoch, session, shot and pot revision, so the same accrual gives the same
  // id each time it is projected, such as poolstar:r1:2:s1:5:9.
  const eventId = ['poolstar', room.roomId, room.epoch, sessionId, shotSeq, pool.revision].join(':');
  if (!look || eventId.length > MAX_EVENT_ID) return undefined;
  return {
    schema: 'ombrel-pool-star-v1',
    adaptation: 'committed-paid-accrual-first-contact-v1',
    eventId,
    sourceId,
    roomId: room.roomId,
    epoch: room.epoch,
    sessionId,
    shotSeq,
    ...pool,
    fishId: fish.id,
    ...look,
    originX: position.x,
    originY: position.y,
    at,
    ...ombrelPoolStarMetadata(look.symbolId, shot.nativeWeaponType ?? 0),
  };
}

/** Free shots and free weapons add nothing to the pot. */
const isPaid = (shot: PymRoomEvent, event: PymRoomEvent): boolean =>
  !shot.free && !event.free && !isPymFree(7003, shot.nativeWeaponType ?? 0);

/**
 * The pattern also makes sure that BigInt below gets nothing it would throw on.
 */
const isUnits = (value: unknown): value is string => typeof value === 'string' && /^[0-9]{1,16}$/.test(value);

function accrual(value: unknown): Pick<OmbrelPoolStar, 'revision' | 'before' | 'after' | 'delta'> | undefined {
  if (!isRecord(value) || value.contract !== 'pym-paid-accrual-v1') return undefined;
  const { beforeUnits: before, afterUnits: after, deltaUnits: delta, revision } = value;
  if (!isUnits(before) || !isUnits(after) || !isUnits(delta) || !isInteger(revision, 1)) return undefined;
  // Sixteen digits can exceed what a number holds exactly, hence BigInt. A pot of 1000 with a
  // delta of 25 must end at 1025; a delta of 0 counts as no accrual.
  const adds = BigInt(delta) > 0n && BigInt(before) + BigInt(delta) === BigInt(after);
  return adds ? { revision, before, after, delta } : undefined;
}

function lookOf(
  fish: AuthorityFish,
  visual: (fish: AuthorityFish) => number,
): Pick<OmbrelPoolStar, 'generation' | 'symbolId'> | undefined {
  // Whatever the callback or the reading of the fish id throws ends as no star, so the hit itself
  // can still be shown.
  try {
    const symbolId = visual(fish);
    return isInteger(symbolId, 0, 9999)
      ? { generation: fishGeneration(fish.id, 'KEEL_PYM_FISH_ID'), symbolId }
      : undefined;
  } catch {
    return undefined;
  }
}
