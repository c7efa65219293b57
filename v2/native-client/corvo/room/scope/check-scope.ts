/*
 * Decides whether the news of a great catch is consistent enough to be shown. `isSoundScope`
 * compares the parts with the caught fish and the win, then leaves the match between victims and
 * stages to `areSoundStages`.
 */
import type { FishWin, ScopeNews } from '../../../../src/mirror-corvo/messages';
import { isCorvoVictim } from '../../../../src/mirror-corvo/source/symbols';
import { fieldsOf, isFinite, list } from '../../../../src/packages/model/records';
import { isInteger } from '../../../../src/primitives';

const MOST_PARTS = 257;
/**
 * How many stages a symbol's catch may have; a symbol without an entry is turned down.
 */
const STAGES: Readonly<Record<number, readonly [least: number, most: number]>> = {
  200: [1, 1],
  201: [3, 3],
  202: [3, 10],
};

/** Whether a great catch can be shown: its parts make up the whole win, and each falls in one of its stages. */
export function isSoundScope(fishId: string, scope: ScopeNews, won: number, parts: readonly FishWin[]): boolean {
  const { symbolId } = scope;
  const [first, ...victims] = parts;
  const ids = new Set(parts.map(({ fishID }) => fishID));
  // The order matters: the symbol must be known before `areSoundStages` looks up its range.
  return (
    STAGES[symbolId] !== undefined &&
    parts.length <= MOST_PARTS &&
    first?.fishID === fishId &&
    first.fishType === symbolId &&
    ids.size === parts.length &&
    parts.every(({ fishID, winPoint }) => typeof fishID === 'string' && isInteger(winPoint, 1)) &&
    victims.every(({ fishType }) => isCorvoVictim(fishType)) &&
    parts.reduce((sum, { winPoint }) => sum + winPoint, 0) === won &&
    areSoundStages(scope, victims)
  );
}

function areSoundStages({ symbolId, stages, stageCount }: ScopeNews, victims: readonly FishWin[]): boolean {
  // Stages are optional, but the list and its count must be left out together.
  if (stages === undefined && stageCount === undefined) return true;
  const [least, most] = STAGES[symbolId]!;
  if (!Array.isArray(stages) || stages.length !== stageCount || !isInteger(stageCount, least, most)) return false;
  const stageOf = new Map(victims.map(({ fishID, stage }) => [fishID, stage]));
  const taken = new Set<string>();
  const areAll = stages.every(({ index, center, fishIds }, i) => {
    const { x, y } = fieldsOf(center);
    // For symbol 202 a stage holds one fish at most, as the ball flies to one fish per stage.
    const isSound = index === i && isFinite(x) && isFinite(y) && (symbolId !== 202 || list(fishIds).length <= 1);
    return (
      isSound &&
      list(fishIds).every((id) => {
        // Fails for a fish named twice, for one that isn't among the victims, and for one whose
        // own stage differs from this position.
        const isNew = !taken.has(id as string) && stageOf.get(id as string) === i;
        taken.add(id as string);
        return isNew;
      })
    );
  });
  // The sizes differ if a victim is named in no stage: two victims with one taken gives false.
  return areAll && taken.size === victims.length;
}
