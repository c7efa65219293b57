/*
 * Plays one seeded match of 21008 and holds what the players were shown against the purses. During
 * play, newcomers are compared with those already there; at the end wins, balances and open shots
 * are checked, and that the listed features really came up.
 */
import { expect, test } from 'vitest';
import { owned } from '../../authority/accounts/purse';
import { CorvoPlayer } from './corvo-player';
import { playMatch, START_UNITS } from './match';

const FEATURES = [
  'fire 1, fire 2, fire 3, fire 4, fire 5, fire 8',
  'gauss grant, gauss shot, gauss finish, gauss goes on',
  'lightning grant, lightning hit, lightning finish, V2_LIGHTNING_METER',
  'scope 200, scope 201, scope 202, boss hit, boss evolution',
].flatMap((line) => line.split(', '));

test('players of 21008 are shown what the books say', async () => {
  const players: CorvoPlayer[] = [];
  const match = await playMatch({
    sourceId: 21008,
    seed: 21008,
    minutes: 4,
    calmMinutes: 1.2,
    join(gateway, random) {
      const player = new CorvoPlayer(gateway, random);
      players.push(player);
      const act = async () => {
        // Whoever comes in now must see the room as this one does, who has been here for long.
        if (player.isUpToDate && random() < 0.005) {
          expect((await player.newcomer()).shared).toEqual(player.view.shared);
        }
        return player.act();
      };
      return { act, receive: (state) => player.receive(state) };
    },
  });

  // Whoever left stops hearing of the room, so only those who stayed can be compared.
  const stayed = players.filter(({ gateway }) => gateway.seat.goneAt === undefined);
  expect(stayed.length).toBeGreaterThan(1);
  for (const { view, before, gateway: own } of stayed) {
    expect([...view.open]).toEqual([]);
    for (const { gateway } of stayed) {
      const { purse, player, number } = gateway.seat;
      // 500 won before he came and 120 seen since must make a purse of 620. Someone who arrived
      // later starts from 0.
      const shown = (before.get(player.displayId) ?? 0) + (view.won.get(player.displayId) ?? 0);
      expect(shown).toBe(purse.won);
      if (gateway === own) expect(view.balances.get(number)).toBe(purse.balance);
    }
  }
  for (const purse of match.purses) {
    // With nothing held, 300 spent and 120 won leave 180 less than START_UNITS.
    expect([purse.held, owned(purse)]).toEqual([0, START_UNITS - purse.spent + purse.won]);
  }
  const told = new Set(players.flatMap(({ view }) => [...view.told]));
  expect([...told]).toEqual(expect.arrayContaining(FEATURES));
});
