/*
 * Works out the final record of a bonus whose player is gone, by jumping to the last stage of its
 * plan and filling in missing choices.
 */
import { requireValue } from '../../primitives';
import type { ServerMs } from '../../records/authority';
import type { SourceBonusState } from '../../records/pym-bonus';

/** The bonus as it stands once its player has left: choices that nobody will make are made for him, no amount changes. */
export function completeOnDeparture(state: SourceBonusState, at: ServerMs): SourceBonusState {
  // A finished bonus, or one with no last stage here, comes back as the same object.
  const completed = state.done ? undefined : lastStage(state);
  if (!completed) return state;
  return Object.freeze({
    ...state,
    ...completed,
    revision: state.revision + 1,
    done: true,
    presentationFinished: true,
    automaticSelectionReason: 'departure',
    at,
  });
}

type Choices = Pick<SourceBonusState, 'stage' | 'choice' | 'choices'>;

/** Nothing for a bonus that waits for its player. */
function lastStage({ luckyDraw, treasure, roulette, choice, choices = [] }: SourceBonusState): Choices | undefined {
  if (luckyDraw) {
    // With cell 0 open and three picks, the cells become 0, 1, 2 and the stage 2.
    const filled = fillCells(choices, luckyDraw.pickWins.length);
    return { stage: filled.length - 1, choice: filled.at(-1), choices: Object.freeze(filled) };
  }
  if (treasure) {
    // A choice is made up only when the plan has an ingot step.
    const picked = choice ?? (treasure.steps.includes('ingot') ? 1 : undefined);
    return { stage: treasure.steps.length - 1, ...(picked !== undefined && { choice: picked }) };
  }
  return roulette && { stage: roulette.steps.length - 1, choice: choice ?? 1 };
}

function fillCells(choices: readonly number[], picks: number): number[] {
  const filled = [...choices];
  while (filled.length < picks) {
    // Takes the lowest free cell; five cells bound the loop.
    const free = [0, 1, 2, 3, 4].find((cell) => !filled.includes(cell));
    requireValue(free !== undefined, 'LUCKY_AUTO_SELECTION_INVALID');
    filled.push(free);
  }
  return filled;
}
