/*
 * Checks that a seat whose player has left is still told with the mode he had set, by changing the
 * mode through the feature's own request handler and then reading the room's state for the other
 * player.
 */
import { expect, test } from 'vitest';
import { openPurse } from '../../accounts/purse';
import { allGames } from '../../games';
import { seededRandom } from '../../random';
import { openRoom } from '../../rooms/open-room';
import { leaveSeat, takeSeat } from '../../rooms/seating';
import { stateFor } from '../../rooms/state';

test('the mode of a player who leaves is told for as long as he is listed', () => {
  const { rules, published } = allGames().find((game) => game.published.sourceId === 5009)!;
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: seededRandom(1) }, 0);
  const [anna, ben] = ['anna', 'ben'].map((userId) =>
    takeSeat(room, { userId, displayId: userId, nickname: userId }, `of_${userId}`, openPurse(0)),
  );
  const setMode = room.features.flatMap(({ requests }) => requests?.['marl-5009-mode'] ?? [])[0]!;
  // A split is accepted together with the normal enchantment alone, hence the 1.
  setMode(ben!, { enchantMultiple: 1, splitType: 31 }, 0);
  leaveSeat(room, ben!, 0);
  const { players, marl5009Modes } = stateFor(room, anna!, 0);
  expect(players).toMatchObject([{ sessionId: 'of_anna' }, { sessionId: 'of_ben', closing: true }]);
  // Anna has set no mode, so hers is the default with split 0.
  expect(marl5009Modes).toMatchObject([{ splitType: 0 }, { sessionId: 'of_ben', splitType: 31 }]);
});
