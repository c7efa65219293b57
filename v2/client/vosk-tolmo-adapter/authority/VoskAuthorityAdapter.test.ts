/*
 * Plays an authority's room against the adapter and compares what the game was shown with what the
 * room holds. The first test runs a long evening and compares after every round, the second joins
 * a room already in play and then closes it, and the third checks the times given to fish whose
 * news had to wait. `table` changes the room, `page` passes the news on and moves the clock, and
 * `shown` or `told` gives the outcome.
 */
import { expect, test } from 'vitest';
import type { AuthorityFish } from '../../../src/records/authority';
import { fakePlayer } from '../../keel/testing/FakeRoom';
import { PageAtTable } from './testing/PageAtTable';
import { ShownRoom } from './testing/ShownRoom';

/** An evening at the table: fish come alone and in formations, shots catch them or come back, players come and go. */
test.each([
  { sourceId: 14003, carrier: 27, bonus: 'Secret' },
  { sourceId: 38001, carrier: 27, bonus: 'Secret' },
  { sourceId: 38002, carrier: 18, bonus: 'RedEnvelope' },
] as const)('$sourceId shows the room of its authority, all evening long', async ({ sourceId, carrier, bonus }) => {
  const shown = new ShownRoom();
  const page = new PageAtTable(sourceId, {}, shown.renderer);
  const { table, adapter } = page;
  const { room } = table;
  const [own] = room.players;
  const nativeWeaponType = sourceId === 38002 ? 3 : 2;
  const flight = { sessionId: 'session_0', seat: 0, speed: 1000, direction: { x: 0, y: 1 }, nativeWeaponType };
  // The fish joins the room before its event is sent, so list and news agree.
  const spawn = (symbolId: number, fields?: Partial<AuthorityFish>) => {
    const fish = table.addFish(symbolId, fields);
    room.happen('spawn', { fish: [fish] });
    return fish;
  };
  // Three fish are announced 2000 ms before their birth. The wave event follows once all of them
  // are known, and carries the same formation id as they do.
  const formation = () => {
    const vosk = { schema: 1, sourceSymbolId: 2, ruleVersion: 'rule', sourceFormationId: 3 };
    for (const pathId of [703_000, 703_001, 703_002]) spawn(2, { pathId, bornAt: room.at + 2000, vosk });
    room.happen('vosk-wave', { sourceFormationId: 3 });
  };
  const arrive = (name: string, seat: number) => fakePlayer(seat, { sessionId: name, userId: name });

  // Every 20th round brings a bonus fish. Those rounds are also multiples of 4, so that fish is
  // captured in the round it came, and 160 rounds make the 8 bonuses expected at the end.
  for (let round = 1; round <= 160; round++) {
    const bringsBonus = round % 20 === 0;
    const fish = spawn(bringsBonus ? carrier : 1 + (round % 12));
    if (round % 25 === 0) formation();
    if (round % 30 === 0) room.players = [own!];
    // Rounds such as 7, 37 and 67 leave 1 when divided by 3, so the newcomer sits in seat 2 each
    // time, under a new name.
    if (round % 30 === 7) room.players = [own!, arrive(`late_${round}`, 1 + (round % 3))];
    // The oldest fish leaves without any event, so the adapter has to notice its absence from the
    // room's list.
    if (room.fish.length > 12) room.fish.shift();
    // The oldest shot comes back with a refund before this round's shot is added.
    const landed = room.projectiles.shift();
    if (landed) room.happen('remove', { shotSeq: landed.shotSeq, refundCost: '10000' });
    if (round % 4 === 0) {
      table.capture(round, fish, bringsBonus ? { sourceFeature: bonus } : {});
    } else {
      table.launch(round);
      room.projectiles.push({ ...flight, shotSeq: round });
    }
    page.play();
    page.now += 50;

    // The bonus is played to its end within the round, before the counts are compared.
    if (adapter.currentFeature(bonus)) {
      for (const choice of [0, 1, 2]) adapter.queueAction('choose', bonus, choice);
      adapter.legacy('End');
      await page.answerSteps();
    }
    expect([shown.fish.size, shown.shots.size]).toEqual([room.fish.length, room.projectiles.length]);
    // The order counts too, and a player who left must not keep a balance.
    expect([...shown.balances.keys()]).toEqual(room.players.map(({ seat }) => seat));
  }
  expect(shown.ended).toEqual(Array(8).fill(bonus));
});

test('who comes later finds the room as it is, until he closes the page', () => {
  const page = new PageAtTable(14003, {
    prepare(table) {
      const vosk = { schema: 1, sourceSymbolId: 2, ruleVersion: 'rule', sourceFormationId: 3 };
      table.addFish(5);
      table.addFish(2, { pathId: 703_000, vosk });
      const flight = { sessionId: 'session_1', seat: 1, speed: 900, direction: { x: 0, y: 1 }, nativeWeaponType: 2 };
      table.room.projectiles.push({ ...flight, shotSeq: 4 });
    },
  });
  const told = page.told();
  const names = 'enter seats balance balance fish wave launch projectiles';
  expect(told.map(([name]) => name).join(' ')).toBe(names);
  // Fish and shots draw their local ids from one counter, so the shot gets 3 after the two fish.
  // The fish of the formation comes with the wave and not in the plain list.
  expect(told.slice(4, 7)).toMatchObject([
    ['fish', [{ localId: 1 }], []],
    ['wave', [{ localId: 2 }], 3],
    ['launch', { bulletId: 3 }],
  ]);
  page.play();
  expect(page.told('projectiles')).toMatchObject([[[{ bulletId: 3 }], true]]);

  page.adapter.dispose();
  page.adapter.dispose();
  // Two disposals are told as one. Reading `told` also empties it, so nothing from before appears
  // here.
  expect(page.told()).toEqual([['dispose']]);
  expect(() => page.play()).toThrow('VOSK_CLOSED');
  // After closing, a game call is turned down with false, whereas `play` throws.
  expect(page.adapter.legacy('Shoot', { r: 90 })).toBe(false);
});

test('fish have swum on while the news of them waited for the game to start', () => {
  const vosk = { schema: 1, sourceSymbolId: 2, ruleVersion: 'rule', sourceFormationId: 3 };
  const page = new PageAtTable(14003, {
    startsAfterMs: 3000,
    prepare(table) {
      table.addFish(5);
      table.addFish(2, { pathId: 703_000, bornAt: table.room.at + 4050, vosk });
    },
  });
  const told = page.told().filter(([name]) => name === 'fish' || name === 'wave');
  // Both values rest on the same 3050 ms, the wait of 3000 and 50 more: the first fish has swum
  // that long, and the other, born at 4050, is due in 4050 - 3050 = 1000.
  expect(told).toMatchObject([
    ['fish', [{ fish: { vosk: { elapsedMs: 3050 } } }], []],
    ['wave', [{ fish: { vosk: { visibleInMs: 1000 } } }], 3],
  ]);
  page.table.addFish(5);
  // The envelope is marked as having reached the page 1000 ms ago, and that wait is added to the
  // fish's time as well: 1000 + 50 = 1050.
  page.take({ __voskReceivedAt: page.now - 1000 });
  expect(page.told('fish')[0]![0]).toMatchObject([{ fish: { vosk: { elapsedMs: 1050 } } }]);
});
