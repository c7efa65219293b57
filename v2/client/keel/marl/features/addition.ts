/*
 * Reads the additions that the authority grants and words them for the game, as fields in the list
 * of players and as messages at start and end. Both ways check the records strictly and throw on a
 * bad one instead of skipping it. An addition counts as current while it is active, the room's
 * time lies within its window and units remain. Games without a second stage get no fields, and a
 * grant or event of this type is an error there.
 */
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { ADDITION_MS, ADDITION_PERCENTS, type AdditionPercent } from '../../../../src/mirror-marl/specials';
import { MARL_TRAITS } from '../../../../src/mirror-marl/traits';
import { readUnits } from '../../../../src/mirror-marl/values';
import { requireValue, type Fields } from '../../../../src/primitives';
import type { AuthorityRoomState, ServerMs, UnitText } from '../../../../src/records/authority';
import { message } from '../../../../src/mirror-marl/messages';
import type { MarlRoomEvent } from '../room-state';
import { readId, readStamp, readTime, requireDistinct, rowsOf } from './checks';

/** For a short time a player wins 10 or 15 percent more. */
export interface MarlAdditionGrant {
  readonly type: 'marl-addition';
  readonly contract: string;
  readonly ruleVersion: string;
  readonly grantId: string;
  readonly sessionId: string;
  readonly addition: AdditionPercent;
  readonly startsAt: ServerMs;
  /**
   * The first moment at which the addition no longer counts; startsAt is the first at which it
   * does.
   */
  readonly expiresAt: ServerMs;
  /**
   * At zero the addition is no longer current, even if it is active and within its window.
   */
  readonly remainingUnits: UnitText;
  readonly active: boolean;
}

const NO_ADDITION = { addition: 0, addition_start_time: '0', addition_end_time: '0' };

const isAddition = (value: unknown): value is AdditionPercent =>
  (ADDITION_PERCENTS as readonly unknown[]).includes(value);

export function marlAdditionGrants(
  sourceId: MarlSourceId,
  room: Pick<AuthorityRoomState, 'features'>,
): MarlAdditionGrant[] {
  const grants = rowsOf('marl-addition', room).map((row) => readAddition(sourceId, row));
  // Grant ids must differ within the rows passed in, which currentAdditions narrows to one
  // session.
  requireDistinct(grants, 'MARL_FEATURE_DUPLICATE');
  return grants;
}

function readAddition(sourceId: MarlSourceId, row: Fields): MarlAdditionGrant {
  requireValue(MARL_TRAITS[sourceId].secondStage, 'MARL_ADDITION_SOURCE');
  const stamp = readStamp(row);
  const grantId = readId(row.grantId);
  const { addition, active } = row;
  requireValue(isAddition(addition), 'MARL_ADDITION_VALUE');
  const remainingUnits = readUnits(row.remainingUnits);
  const window = readWindow(row);
  requireValue(typeof active === 'boolean', 'MARL_ADDITION_WINDOW');
  const sessionId = readId(row.sessionId);
  return { type: 'marl-addition', ...stamp, grantId, sessionId, addition, ...window, remainingUnits, active };
}

function readWindow(record: Fields): { startsAt: ServerMs; expiresAt: ServerMs } {
  const startsAt = readTime(record.startsAt);
  const expiresAt = readTime(record.expiresAt);
  // The window must have a length, and at most ADDITION_MS; equal times are refused.
  requireValue(expiresAt > startsAt && expiresAt - startsAt <= ADDITION_MS, 'MARL_ADDITION_WINDOW');
  return { startsAt, expiresAt };
}

const currentAdditions = (
  sourceId: MarlSourceId,
  room: Pick<AuthorityRoomState, 'features' | 'at'>,
  sessionId: unknown,
) =>
  marlAdditionGrants(sourceId, { features: room.features.filter((row) => row.sessionId === sessionId) }).filter(
    ({ active, startsAt, expiresAt, remainingUnits }) =>
      active && startsAt <= room.at && room.at < expiresAt && Number(remainingUnits) > 0,
  );

/**
 * The game gets whole seconds as text, rounded down: 12_900 ms becomes '12'.
 */
const seconds = (time: ServerMs) => String(Math.floor(time / 1000));

const shown = (addition: number, { startsAt, expiresAt }: { startsAt: ServerMs; expiresAt: ServerMs }) => ({
  addition,
  addition_start_time: seconds(startsAt),
  addition_end_time: seconds(expiresAt),
});

/** What the list of players says of an addition; the other games don't know the fields. */
export function marlAdditionRole(sourceId: MarlSourceId, room: AuthorityRoomState, sessionId: string): Fields {
  if (!MARL_TRAITS[sourceId].secondStage) return {};
  const [current, ...others] = currentAdditions(sourceId, room, sessionId);
  // Two current additions for one player are an error, as the role has room for one.
  requireValue(others.length === 0, 'MARL_ADDITION_ACTIVE_CONFLICT');
  return current ? shown(current.addition, current) : NO_ADDITION;
}

/** 21/48 at an addition's start, 21/47 at its end. */
export function marlAdditionMessage(
  sourceId: MarlSourceId,
  event: MarlRoomEvent,
  uid: string,
  room: AuthorityRoomState,
): MirrorMarlMessage | undefined {
  if (event.kind !== 'marl-addition') return undefined;
  requireValue(MARL_TRAITS[sourceId].secondStage, 'MARL_ADDITION_SOURCE');
  // Called for its check alone; the stamp isn't passed on.
  readStamp(event);
  const grantId = readId(event.grantId);
  if (event.phase === 'end') {
    // If grant A ends while B is the current one, no message is sent, since it would clear B from
    // the seat. If the room still lists A itself first, the end is sent.
    const [next] = currentAdditions(sourceId, room, event.sessionId);
    // Another one has begun meanwhile: the seat goes on showing that.
    return next && next.grantId !== grantId ? undefined : message('additionEnd', { uid });
  }
  // The start is shown from the event's own window and percentage, not from the room's rows, and
  // the same limits apply.
  requireValue(event.phase === 'start' && isAddition(event.addition), 'MARL_ADDITION_EVENT');
  return message('additionStart', { uid, ...shown(event.addition, readWindow(event)) });
}
