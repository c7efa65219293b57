import { expect, test } from 'vitest';
import { owned } from '../../authority/accounts/purse';
import type { MirrorMarlMessage } from '../../v2/src/mirror-marl/records';
import type { MarlSourceId } from '../../v2/src/mirror-marl/sources';
import { MarlPlayer } from './marl-player';
import { playMatch, START_UNITS } from './match';

/** Names that every view of a room gives anew, and what only its own player knows of himself. */
const OWN_NAMES =
  /circle_\d+|marls2_\d+_\d+|laser-view-\d+-\d+|"(?:epoch|deliverySequence|bullet_multi)":\d+|"(?:grant_)?bulletid":"\d+"/g;

/** What a view has in common with all others. That something is over is news only to whoever saw it before. */
const shared = (messages: readonly MirrorMarlMessage[]) =>
  messages.map((message) => JSON.stringify(message).replace(OWN_NAMES, '')).filter((text) => !text.includes('"clear"'));

/** Messages by service and command, and "x" before a fish that must be caught. */
const COMMON = '21/3 21/5 21/9 21/13 21/14 21/21 21/25 x26';
const WEAPONS = '38/2 38/4 38/5 38/6 21/42 x50 x51 x52 x53';

/** What a player may be refused who tries whatever comes to his mind. */
const REFUSALS = ['SERVER_DRAINING', 'MARL5009_MODE_CONFLICT', 'MARL5009_FREE_SHOTS_EMPTY', 'MARL_STAGE2_CIRCLE_FIFO'];

/** What the players of each game must have been told. */
const GAMES: Record<MarlSourceId, string> = {
  5001: WEAPONS,
  5004: '30/2 21/40 37/0 37/2 37/3 x49',
  5005: '30/2 21/40 x49',
  5009: `${WEAPONS} 21/16 21/46 21/47 21/48 21/50 21/51 21/53 21/54 21/58 21/62 21/63 21/65 x21 x47 x106 x1001 x1002`,
};

test.each(Object.entries(GAMES))('players of %s are shown what the books say', async (game, told) => {
  const sourceId = Number(game);
  const expected = `${COMMON} ${told}`.split(' ');
  const seen = new Set<string>();
  const players: MarlPlayer[] = [];
  const match = await playMatch({
    sourceId,
    seed: sourceId,
    minutes: 4,
    calmMinutes: 1.2,
    isComplete: () => expected.every((kind) => seen.has(kind)),
    join(gateway, random) {
      const player = new MarlPlayer(gateway, random, seen);
      players.push(player);
      const act = async () => {
        // Whoever comes in now must see the room as this one does, who has been here for long.
        if (player.counts && random() < 0.003) {
          player.catchUp();
          expect(shared(await player.newcomer())).toEqual(shared(await player.restored()));
        }
        return player.act();
      };
      return { act, receive: (state) => player.receive(state) };
    },
  });

  const stayed = players.filter(({ gateway, counts }) => gateway.seat.goneAt === undefined && counts);
  expect(stayed.length).toBeGreaterThan(1);
  for (const { ledger } of stayed) {
    for (const { gateway } of players) {
      const { purse, player } = gateway.seat;
      const account = ledger.accounts.get(player.displayId);
      if (account !== undefined) expect(account).toBe(purse.balance);
    }
  }
  for (const purse of match.purses) {
    expect([purse.held, owned(purse)]).toEqual([0, START_UNITS - purse.spent + purse.won]);
  }
  expect(REFUSALS).toEqual(expect.arrayContaining([...match.refusals.keys()]));
  expect([...seen]).toEqual(expect.arrayContaining(expected));
});
