import { calls } from '../calls';
import { playerText } from '../player-texts';
import { state } from '../state';

/**
 * Leaves a half-entered room, so that the player's seat is settled, and tells him why in the hall. `stay` runs when the
 * room won't let him go: he is in it and needs a way to leave later. `report` gets the error once the hall is back, where
 * nobody else would. Ends with the entry's own error.
 */
export async function giveUpEntry(
  error: unknown,
  isCurrent: () => boolean,
  stay = () => {},
  report: (error: unknown) => void = () => {},
): Promise<void> {
  if (state.route) {
    try {
      await calls.rpc('room.leave', state.route);
      if (!isCurrent()) return;
      state.route = undefined;
    } catch (refusal) {
      if (!isCurrent()) return;
      state.screen = 'battle';
      stay();
      calls.fail(refusal);
      throw error;
    }
  }
  await calls.showHall(playerText(error));
  report(error);
  throw error;
}
