/*
 * Reads the tide and the background out of a room state and passes on only what fits the pack's
 * own list of seas. The tide that is found here is meant to be handed back in for the world
 * record, which then tells when it ends.
 */
import { isInteger, isRecord } from '../../../src/primitives';
import { TIDE_MS, TIDE_SPEED } from '../../../src/pym/path-delay';
import { PYM_WORLD_SOURCE, type PymWorldSource } from '../../../src/pym/world-source';
import type { PymTideWarning, PymWorldRecord } from '../../../src/records/pym';
import type { SourcePackId } from '../../../src/records/source-pack';
import type { PymRoomState } from './room-state';

/** The seas that a room's tides lead through; none where there are no tides. */
function changingSeas(sourceId: SourcePackId): PymWorldSource['backgrounds'] {
  // An empty list makes both lookups below fail, so such a pack never has a running tide and its
  // background is 1.
  const { hasTides, backgrounds } = PYM_WORLD_SOURCE[sourceId];
  return hasTides ? backgrounds : [];
}

/** The room's tide, while it runs. */
export function runningTide(sourceId: SourcePackId, state: PymRoomState): PymTideWarning | undefined {
  const tide = state.pym?.world?.transition;
  if (!isRecord(tide)) return undefined;
  const { id, at, endsAt, fromBackground, background } = tide;
  // The tide runs from its start up to, but not including, its end: at endsAt itself it is over.
  // Its two backgrounds must also be neighbouring steps in the pack's list.
  const runs =
    tide.kind === 'tide-warning' &&
    tide.sourceId === sourceId &&
    tide.roomId === state.roomId &&
    typeof id === 'string' &&
    id !== '' &&
    isInteger(at) &&
    at <= state.at &&
    endsAt === at + TIDE_MS &&
    state.at < endsAt &&
    tide.pathSpeed === TIDE_SPEED &&
    changingSeas(sourceId).some((step) => step.id === fromBackground && step.nextID === background);
  return runs ? (tide as unknown as PymTideWarning) : undefined;
}

export function worldRecord(sourceId: SourcePackId, state: PymRoomState, tide?: PymTideWarning): PymWorldRecord {
  const background = state.pym?.world?.background;
  // A background that the pack does not list is replaced by 1.
  const known = changingSeas(sourceId).some(({ id }) => id === background);
  return {
    gamePack: `dragon${sourceId}-v1`,
    background: known ? background! : 1,
    sourceGeometry: true,
    paused: Boolean(state.paused),
    ...(tide && { tideEndsAt: tide.endsAt }),
  };
}
