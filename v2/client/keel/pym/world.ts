import { isInteger, isRecord } from '../../../src/primitives';
import { TIDE_MS, TIDE_SPEED } from '../../../src/pym/path-delay';
import { PYM_WORLD_SOURCE } from '../../../src/pym/world-source';
import type { PymTideWarning, PymWorldRecord } from '../../../src/records/pym';
import type { SourcePackId } from '../../../src/records/source-pack';
import type { PymRoomState } from './room-state';

const CYCLE = PYM_WORLD_SOURCE[7001].backgrounds;

/** The tide of a 7001 room, while it runs. */
export function runningTide(sourceId: SourcePackId, state: PymRoomState): PymTideWarning | undefined {
  const tide = state.pym?.world?.transition;
  if (sourceId !== 7001 || !isRecord(tide)) return undefined;
  const { id, at, endsAt, fromBackground, background } = tide;
  const runs =
    tide.kind === 'tide-warning' &&
    tide.sourceId === 7001 &&
    tide.roomId === state.roomId &&
    typeof id === 'string' &&
    id !== '' &&
    isInteger(at) &&
    at <= state.at &&
    endsAt === at + TIDE_MS &&
    state.at < endsAt &&
    tide.pathSpeed === TIDE_SPEED &&
    CYCLE.some((step) => step.id === fromBackground && step.nextID === background);
  return runs ? (tide as unknown as PymTideWarning) : undefined;
}

export function worldRecord(sourceId: SourcePackId, state: PymRoomState, tide?: PymTideWarning): PymWorldRecord {
  const background = state.pym?.world?.background;
  const known = sourceId === 7001 && CYCLE.some(({ id }) => id === background);
  return {
    gamePack: `dragon${sourceId}-v1`,
    background: known ? background! : 1,
    sourceGeometry: true,
    paused: Boolean(state.paused),
    ...(tide && { tideEndsAt: tide.endsAt }),
  };
}
