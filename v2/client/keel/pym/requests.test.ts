/*
 * Checks what the adapter does with the player's own requests: shots, collections of the pot and
 * steps of bonus games. The fake gateway records what would go to the authority in shots and
 * features, while onFire and onFeature supply its replies or failures. Most cases turn on
 * repetition, namely what may be sent again under the same number and what must go out just once.
 * Collections and bonus steps need a room state first, which is why those tests call receive
 * before they ask.
 */
import { describe, expect, test } from 'vitest';
import { pagePlatform } from '../platform';
import { FakePymTable } from '../testing/FakePymTable';

describe('fire', () => {
  // With this power the gateway gets betUnits '2500', a string of whole units. Cannon '1' is
  // accepted, '2' is not.
  const shot = { seq: 1, cannonId: '1', power: 2500, aimX: 600, aimY: 200 };

  // The two calls differ only in pymViewportWidth, which is not part of what identifies a shot.
  // They share one reply object and one send, and the width does not reach the gateway.
  test('sends a shot once, however often it is asked for', async () => {
    const { adapter, gateway } = new FakePymTable(7003);
    const locked = { ...shot, pymMode: 'lock', bulletType: 11, targetFishId: 'fish_3', targetGeneration: 3 } as const;
    const replies = await Promise.all([adapter.fire(locked), adapter.fire({ ...locked, pymViewportWidth: 1500 })]);
    expect(replies[0]).toBe(replies[1]);
    expect(gateway.shots).toEqual([
      {
        betUnits: '2500',
        aimX: 600,
        aimY: 200,
        pymMode: 'lock',
        weapon: 11,
        targetFishId: 'fish_3',
        targetGeneration: 3,
      },
    ]);
    // The same seq with another aim is a different shot, so it is refused and does not get the
    // earlier reply.
    await expect(adapter.fire({ ...locked, aimX: 1 })).rejects.toThrow('SEQ_REUSED');
  });

  // A failed send must release its seq, or the player could not try that number again.
  test('a refused shot may be sent again under its number, and gets it back', async () => {
    const { adapter, gateway } = new FakePymTable(7001);
    gateway.onFire = () => Promise.reject(new Error('FIRE_TOO_FAST'));
    await expect(adapter.fire(shot)).rejects.toThrow('FIRE_TOO_FAST');
    gateway.onFire = () => ({});
    expect(await adapter.fire({ ...shot, bulletType: 0 })).toMatchObject({ seq: 1, costUnits: '2500' });
    // Index 1 is the second attempt, as the refused one was recorded too. bulletType 0 is sent
    // without a weapon, and a missing mode becomes 'normal'.
    expect(gateway.shots[1]).toEqual({ betUnits: '2500', aimX: 600, aimY: 200, pymMode: 'normal' });
  });

  // Each of these is refused before anything is sent, so the list of shots stays empty. A power of
  // 0.5 is no whole number of units, and numbering starts at 1.
  test.each([
    { body: { cannonId: '2' }, code: 'CANNON_NOT_AVAILABLE' },
    { body: { bulletType: 13 }, code: 'PYM_UNKNOWN_BULLET' },
    { body: { power: 0.5 }, code: 'KEEL_WAGER_PRECISION' },
    { body: { seq: 0 }, code: 'INVALID_SEQUENCE' },
  ])('$code', async ({ body, code }) => {
    const { adapter, gateway } = new FakePymTable(7004);
    await expect(adapter.fire({ ...shot, ...body })).rejects.toThrow(code);
    expect(gateway.shots).toEqual([]);
  });

  // The launches are read inside onFire, so the width has to be stored before the gateway is
  // called. If it were stored only after the reply, the own launch would come without it.
  test('the launch of an own shot knows the width of the view that aimed it', async () => {
    const table = new FakePymTable(7003);
    // The launch may be in the room before the reply to the shot is.
    table.gateway.onFire = (_, seq) => {
      table.launch(seq, { mode: 'lock', targetFishId: 'fish_1', targetGeneration: 1 });
      // Another session launches under the same seq. Widths are kept by session and number, so
      // this launch must not pick up the player's 1500.
      table.launch(seq, { sessionId: 'session_1', seat: 1 });
      const [own, other] = table.bodies('launch').map(({ combat }) => combat.mechanic);
      expect(own).toMatchObject({ pymMode: 'lock', targetFishId: 'fish_1', pymViewportWidth: 1500 });
      expect(other).not.toHaveProperty('pymViewportWidth');
      return {};
    };
    await table.adapter.fire({ ...shot, pymViewportWidth: 1500 });
    // Both checks sit in the callback. Without this count the test would pass even if onFire never
    // ran.
    expect.assertions(2);
  });
});

describe('collect', () => {
  // The time has a fraction on purpose: the bonus is expected at 1234, not 1234.5.
  const collected = { balanceUnits: '5000', accumulator: { revision: 4 }, rewardUnits: '25000', at: 1234.5 };
  const operationId = 'accumulator_session_0_1';

  // The reward of 25000 arrives as a string of units and becomes a number in the bonus, where the
  // multiple and the multiplier of the bowl are both 10.
  test('opens a treasure bowl over what the pot paid, once', async () => {
    const table = new FakePymTable(7003);
    table.receive();
    table.gateway.onFeature = () => collected;
    const reply = await table.adapter.collect({ operationId });
    expect(reply).toMatchObject({
      balance: '5000',
      accumulator: { revision: 4 },
      sourceBonus: { id: 'accumulator_reveal_1', reward: 25000, multiple: 10, at: 1234, treasure: { multiplier: 10 } },
    });
    // A repeated operationId gets the very same reply object, and the gateway sees one request.
    expect(await table.adapter.collect({ operationId })).toBe(reply);
    expect(table.gateway.features).toEqual([{ kind: 'accumulator', operationId }]);
  });

  // The room's work is queued before the reply is returned. The collection may resolve only after
  // that work has run, so that the player is not told of it ahead of earlier room news.
  test('a collection is told after what the room has shown before it', async () => {
    const table = new FakePymTable(7003);
    table.receive();
    const told: string[] = [];
    table.gateway.onFeature = () => {
      pagePlatform.soon(() => told.push('the room'));
      return collected;
    };
    await table.adapter.collect({ operationId });
    expect(told).toEqual(['the room']);
  });

  // Only a reply that arrived is remembered. After a timeout the same operationId goes to the
  // gateway again.
  test('a collection whose outcome got lost can be asked for again', async () => {
    const table = new FakePymTable(7003);
    table.receive();
    table.gateway.onFeature = () => Promise.reject(new Error('REQUEST_TIMEOUT'));
    await expect(table.adapter.collect({ operationId })).rejects.toThrow('REQUEST_TIMEOUT');
    table.gateway.onFeature = () => collected;
    expect(await table.adapter.collect({ operationId })).toMatchObject({ balance: '5000' });
  });

  // The checks come in an order: 7001 has no pot and fails even without a room state, 7003 fails
  // until the first receive, and only then is the missing number in the operationId noticed.
  test('is refused without a pot, a number or a seat', async () => {
    await expect(new FakePymTable(7001).adapter.collect({ operationId })).rejects.toThrow(
      'SOURCE_ACCUMULATOR_DISABLED',
    );
    const table = new FakePymTable(7003);
    await expect(table.adapter.collect({ operationId })).rejects.toThrow('NOT_IN_ROOM');
    table.receive();
    await expect(table.adapter.collect({ operationId: 'accumulator' })).rejects.toThrow('INVALID_SEQUENCE');
  });
});

describe('bonus steps', () => {
  // The draw opened by this capture is stepped by the client itself, which is why gateway.features
  // stays empty. Here it is the client that enforces the waiting time.
  test('a bonus of the client needs no authority', async () => {
    const table = new FakePymTable(7003);
    table.launch(1);
    table.capture(1, table.addFish(103));
    table.receive();
    const step = { featureId: 'reveal_1', operationId: 'pick_1', stage: 0, choice: 2 };
    await expect(table.adapter.feature(step)).rejects.toThrow('LUCKY_TOO_EARLY');
    // After three seconds the identical step succeeds, so the early refusal did not use up its
    // operationId.
    table.receive(3000);
    expect(await table.adapter.feature(step)).toMatchObject({ replayed: false, state: { choices: [2], revision: 2 } });
    expect(table.gateway.features).toEqual([]);
  });

  // In 7001 the wheel arrives as a view state, both with the capture and in the family state. The
  // client shows it but leaves each turn to the authority.
  test('a wheel of 7001 is turned by the authority', async () => {
    const table = new FakePymTable(7001);
    // The second board adds 5 to every cell except the 0, which stays 0. Its cell 1 is 10 + 5 =
    // 15, the multiple of the plan, and the stops end with 1.
    const board = [0, 10, 20, 30, 40, 50, 60, 70, 80];
    const wheel = {
      id: 'pym_feature_7',
      sessionId: 'session_0',
      seat: 0,
      fishId: 'fish_1',
      stage: -1,
      revision: 1,
      done: false,
      at: table.room.at,
      plan: {
        multiple: 15,
        reward: 1500,
        path: 'add',
        upgrades: ['+5'],
        stops: [0, 1],
        boards: [board, board.map((cell) => cell && cell + 5)],
      },
    };
    table.launch(1);
    table.capture(1, table.addFish(103), { pymViewState: wheel, reward: '1500', multiple: 15 });
    table.room.family = { pymViewStates: [wheel] };
    // The wheel is handed to the view inside the payout of the capture that won it, unchanged.
    expect(table.one('impact').combat.captures[0]!.payout.wheel).toEqual(wheel);
    expect(table.adapter.snapshot().featureStates).toEqual([wheel]);

    const turned = { ...wheel, stage: 0, revision: 2, at: table.room.at };
    table.gateway.onFeature = () => ({ state: turned, featureSeq: 1 });
    const step = { featureId: wheel.id, operationId: 'wheel_pym_feature_7_0', stage: 0 };
    // The authority's reply is passed back as it came, and the step goes out with only its kind
    // added.
    expect(await table.adapter.feature({ ...step })).toEqual({ state: turned, featureSeq: 1 });
    expect(table.gateway.features).toEqual([{ kind: 'pym-feature', ...step }]);

    // The last turn is told by an event alone, since the family state no longer lists the view. It
    // must still come out as one feature packet.
    table.room.happen('pym-view', { pymViewState: { ...turned, stage: 1, revision: 3, done: true } });
    table.room.family = {};
    expect(table.one('feature')).toMatchObject({ stage: 1, done: true });

    // An empty list says that no view is open, so a step on the finished wheel is refused.
    table.room.family = { pymViewStates: [] };
    table.receive();
    await expect(table.adapter.feature(step)).rejects.toThrow('KEEL_PYM_VIEW_NOT_ACTIVE');

    // This view is open but belongs to session_1. The step fails on its owner, which is a
    // different refusal from that of a view no longer active.
    const gone = { ...turned, id: 'pym_feature_8', sessionId: 'session_1', seat: 1 };
    table.room.family = { pymViewStates: [gone] };
    table.receive();
    await expect(table.adapter.feature({ ...step, featureId: gone.id })).rejects.toThrow('PYM_FEATURE_OWNER');
  });

  // The epoch changes while the request is under way. The reply has none of the fields of a
  // collection, yet the error is about the room, so the scope has to be compared before the
  // contents are used.
  test("a reply from a room that was left meanwhile is not taken for this one's", async () => {
    const table = new FakePymTable(7003);
    table.receive();
    table.gateway.onFeature = () => {
      table.gateway.scope = { ...table.room.scope, epoch: 2 };
      return { pymViewState: {} };
    };
    await expect(table.adapter.collect({ operationId: 'accumulator_1' })).rejects.toThrow('ROOM_CONTEXT_CHANGED');
  });
});

// The mismatch is thrown while the table is being built, before any state is taken in. With other
// paths, the positions reckoned by the client would not be those of the room.
test("a room with other fish paths than the client's can not be entered", () => {
  expect(
    () => new FakePymTable(7003, { world: { version: 'pym-source-geometry-v1', sha256: 'f'.repeat(64) } }),
  ).toThrow('KEEL_PYM_GEOMETRY_MISMATCH');
});
