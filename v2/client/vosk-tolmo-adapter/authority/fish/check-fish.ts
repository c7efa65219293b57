import { isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import { isCompositeFish } from '../../../../src/vosk/fish-traits';
import { finite, identity, integer } from '../../../../src/vosk/bridge';
import { fishKey } from '../../../../src/vosk/page/fish-key';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import type { PageRoom } from '../PageRoom';

const WD_BOSS = 22;
/** The ways of the boss are numbered from here on. */
const FIRST_BOSS_PATH = 300_000;
/** The paths of each formation have numbers of their own. */
const FIRST_FORMATION_PATH = 700_000;
const FORMATION_PATHS = 1000;

export const checkedKey = ({ id, generation }: Fields): string =>
  fishKey({ id: identity(id), generation: integer(generation) });

/** Checks a fish before the hosted game is told of it. Gives its key. */
export function checkFish(room: PageRoom, value: unknown): string {
  const fish = (value ?? {}) as Fields;
  const key = checkedKey(fish);
  const { vosk } = fish;
  requireValue(isRecord(vosk) && isInteger(vosk.bonusType, 0, 22), 'VOSK_UNSUPPORTED_SPECIAL');
  const { gameType } = room;
  const fishType = integer(vosk.fishType, 1, gameType === 38002 ? 22 : 31);
  if (vosk.level !== undefined) integer(vosk.level, 1, 3);
  if (isCompositeFish(gameType, fishType)) integer(vosk.setFishId, 1, 13);
  if (gameType === 38002 && fishType === WD_BOSS) requireBossPaths(room, vosk.pathIDs);
  requirePath(room, vosk);
  finite(vosk.elapsedMs);
  requireValue(typeof vosk.reverse === 'boolean', 'VOSK_REVERSE');
  return key;
}

function requireBossPaths({ pathIds }: PageRoom, paths: unknown): void {
  requireValue(Array.isArray(paths) && paths.length === 3, 'VOSK_BOSS_PATHS');
  for (const path of paths as (Fields | null)[]) {
    const { id, isReverse } = path ?? {};
    requireValue(pathIds.has(id) && (id as number) >= FIRST_BOSS_PATH, 'VOSK_BOSS_PATHS');
    requireValue(typeof isReverse === 'boolean', 'VOSK_REVERSE');
  }
}

function requirePath({ pathIds }: PageRoom, { formationId, pathId }: Fields): void {
  if (formationId === undefined) return requireValue(pathIds.has(pathId), 'VOSK_UNKNOWN_PATH');
  const first = FIRST_FORMATION_PATH + FORMATION_PATHS * integer(formationId, 0, 999);
  integer(pathId, first, first + FORMATION_PATHS - 1);
}

/** Whether a fish is still what the hosted game was told that it is. */
export const isSameFish = ({ vosk: known }: VoskSceneFish, { vosk: now }: VoskSceneFish): boolean =>
  known.fishType === now.fishType && known.pathId === now.pathId && known.reverse === now.reverse;
