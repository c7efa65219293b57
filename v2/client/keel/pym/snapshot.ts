/*
 * Puts a room state into the bodies that views receive: the poses for a view that knows the rest,
 * and the full snapshot for one that has just entered. Both draw on the same room, world and fish
 * records. For poses, the caller hands in the known fish and the tide; the snapshot observes the
 * fish and finds the tide itself.
 */
import type { PymEntrySnapshot, PymFishRecord, PymPosesBody, PymTideWarning } from '../../../src/records/pym';
import type { PymViewState } from '../../../src/records/pym-bonus';
import { fishRecord, type KnownFish } from './fish';
import type { PymMemory } from './memory';
import { roomRecord } from './room';
import type { PymRoomState } from './room-state';
import { runningTide, worldRecord } from './world';

const RULES = { speed: 35 };

/** Takes over the authority's lists of bonuses, where the state carries them. Answers the views that are news. */
export function synchronizeBonuses({ features, views, sourceId }: PymMemory, state: PymRoomState): PymViewState[] {
  // A list that the state leaves out changes nothing in memory, whereas an empty list is still
  // handed on as the authority's word.
  if (state.pymFeatureStates !== undefined) features.synchronize(state.pymFeatureStates, sourceId, state);
  return state.pymViewStates === undefined ? [] : views.synchronize(state.pymViewStates, sourceId, state);
}

/** Where everything is, for a view that knows the rest. */
export function posesOf(
  memory: PymMemory,
  state: PymRoomState,
  known: readonly KnownFish[],
  tide: PymTideWarning | undefined,
): PymPosesBody {
  // One array goes out as both fish and added, so a change made through one name shows under the
  // other.
  const fish = fishRecords(memory, state, known, tide);
  return {
    at: state.at,
    room: roomRecord(memory, state),
    world: worldRecord(memory.sourceId, state, tide),
    fish,
    added: fish,
  };
}

/** All that a view needs that has just entered the room. */
export function entrySnapshot(memory: PymMemory, state: PymRoomState): PymEntrySnapshot {
  const known = memory.fish.observe(state.fish);
  // This must come before the lists are read below, or the snapshot would carry older bonuses. The
  // returned news is not needed, as all views in memory are sent.
  synchronizeBonuses(memory, state);
  // Fish and world get this one tide, so that both agree on whether it runs.
  const tide = runningTide(memory.sourceId, state);
  const presentations = memory.features.list();
  return {
    at: state.at,
    room: roomRecord(memory, state),
    fish: fishRecords(memory, state, known, tide),
    rules: { ...RULES },
    features: { enabled: false },
    paidBulletTypes: memory.game.presentation.paidBulletTypes ?? [],
    featureStates: [...memory.bonuses.list(), ...memory.views.list()],
    ...(presentations.length > 0 && { pymFeatureStates: presentations }),
    world: worldRecord(memory.sourceId, state, tide),
  };
}

const fishRecords = (
  { sourceId }: PymMemory,
  { at }: PymRoomState,
  known: readonly KnownFish[],
  tide: PymTideWarning | undefined,
): PymFishRecord[] => known.map((fish) => fishRecord(sourceId, fish, at, tide));
