/*
 * Plays the game's requests against a fake table and looks at three things: what the request
 * returned, what the page sent and what the driver was told. Reading empties the logs: `says`
 * takes all messages, and `told` drops the calls of every other name along with its own. So a read
 * in the middle of a test decides what later ones can see. The page's clock moves only when a test
 * moves it.
 */
import { describe, expect, test } from 'vitest';
import { VOSK_LOCK_HINT, VOSK_LOCK_UNAVAILABLE } from '../../../../src/vosk/bridge';
import type { FakeVoskTable } from '../../../keel/vosk/testing/FakeVoskTable';
import { PelkoAtTable } from '../testing/PelkoAtTable';

const withFish = { prepare: (table: FakeVoskTable) => void table.addFish(3) };
/**
 * The table's first fish. Tests lock on the id alone, and the generation comes from the room.
 */
const FISH = { id: 'fish_1', generation: 1 };

describe('the player’s shots', () => {
  test('go out one at a time, and paid ones no faster than the cannon', () => {
    const page = new PelkoAtTable();
    const { intervalMs } = page.init.settings.weapons[0]!;
    // Clears what the page sent while starting, so that the shot's message stands alone below.
    page.says();
    // The second is refused because the first hasn't been answered yet.
    expect([page.shoot(), page.shoot()]).toEqual([true, false]);
    expect(page.says()).toEqual([
      {
        type: 'vosk.intent.fire',
        protocol: 1,
        gameType: 38003,
        roomId: 'room_1',
        epoch: 1,
        sequence: 1,
        weaponLevel: 0,
        aimX: 970,
        aimY: 520,
        coordinateSpace: 'pelko-path-1920x1080',
        source: { si: { x: 10, y: 20, a: '0_0_0_0', d: false }, l: -1 },
      },
    ]);
    page.table.launch(1);
    page.play();
    // One millisecond short of the interval is too early; the full interval is enough.
    page.now += intervalMs - 1;
    expect(page.shoot()).toBe(false);
    page.now += 1;
    expect(page.shoot()).toBe(true);
    page.table.launch(2, { free: true });
    page.play();
    // The clock hasn't moved since the last shot: a free launch sets no interval.
    expect(page.shoot()).toBe(true);
  });

  test('wait for no launch that is never told, also in a session that counts anew', () => {
    const page = new PelkoAtTable();
    const { sessions } = page.table.scene();
    // Tells a new count of shots for the player's session, without any launch, then tries to fire.
    const tell = (lastShotSeq: number, sessionId = sessions[0]!.sessionId) => {
      page.take({ sessions: [{ ...sessions[0], sessionId, lastShotSeq }, sessions[1]] });
      page.now += 250;
      return page.shoot();
    };
    page.shoot();
    // The shot above waits at count 0 and is settled by 1. The next one, fired at once, isn't
    // settled by another 1, only by 2.
    expect([tell(0), tell(1), tell(1), tell(2)]).toEqual([false, true, false, true]);
    // A shot is still waiting here. The new session settles it though its count is back at 0;
    // after that the count has to rise again.
    expect([tell(0, 'renderer_0_2'), tell(0, 'renderer_0_2'), tell(1, 'renderer_0_2')]).toEqual([true, false, true]);
  });

  test('wait while the exchange is open', () => {
    // No other shot is waiting, so the refusal comes from `canFire` alone.
    expect(new PelkoAtTable({}, { canFire: () => false }).shoot()).toBe(false);
  });

  test('are locked only on fish that are there', () => {
    // Doubling makes the conversion visible: the pointer at (10, 20) has to arrive as an aim of
    // (20, 40).
    const page = new PelkoAtTable(withFish, { toLockPath: ({ x, y }) => ({ x: 2 * x, y: 2 * y }) });
    // Listed by the table, but not visible for another second.
    const later = page.table.addFish(4, { visibleAt: page.table.room.at + 1000 });
    page.play();
    expect([page.shoot({ l: 'fish_9' }), page.shoot({ l: later.id })]).toEqual([false, false]);
    // Each refused lock is also taken off in the game, whether the fish is unknown or just not
    // there yet.
    expect(page.told('clearSelection')).toEqual([['fish_9'], [later.id]]);
    page.says();
    page.shoot({ l: 'fish_1' });
    expect(page.says()).toMatchObject([{ aimX: 20, aimY: 40, target: FISH }]);
  });

  test.each([
    // The client names the fish, or the page remembers it.
    { why: 'the client', code: VOSK_LOCK_UNAVAILABLE, target: FISH },
    { why: 'the authority', code: 'VOSK_LOCK_UNAVAILABLE', target: undefined },
  ])('lose a lock that $why refuses', ({ code, target }) => {
    const page = new PelkoAtTable(withFish);
    page.shoot({ l: 'fish_1' });
    page.says();
    // The pending shot has sequence 1, so word about 7 changes nothing and leaves it for the next
    // line to refuse.
    expect(page.refuse(code, { requestSequence: 7, target })).toBe(false);
    expect(page.refuse(code, { requestSequence: 1, target })).toBe(true);
    expect(page.says()).toEqual([{ type: 'vosk.bridge.notice', code: VOSK_LOCK_HINT }]);
    expect(page.told('clearSelection')).toEqual([['fish_1']]);
    // The fish can't be locked again, but a free shot goes out at once, as the refusal has ended
    // the wait.
    expect([page.shoot({ l: 'fish_1' }), page.shoot()]).toEqual([false, true]);
  });

  test('lose the lock of automatic fire without a word', () => {
    const page = new PelkoAtTable(withFish, { isAutomatic: () => true });
    page.shoot({ l: 'fish_1' });
    page.says();
    page.refuse(VOSK_LOCK_UNAVAILABLE, { target: FISH });
    // The selection is still cleared; only the notice to the player is left out.
    expect([page.says(), page.told('clearSelection')]).toEqual([[], [['fish_1']]]);
  });

  test('keep a lock on a later fish of the same name', () => {
    const page = new PelkoAtTable(withFish);
    // The table's fish has generation 1, so generation 9 isn't shown, yet its id is still in the
    // room and the selection stays.
    page.refuse(VOSK_LOCK_UNAVAILABLE, { target: { id: 'fish_1', generation: 9 } });
    expect(page.told('clearSelection')).toEqual([]);
  });

  // The fields replace the defaults whole: seat 1 isn't the player's, level 5 is past the highest,
  // 4, and the last `si` has lost its action `a`.
  test.each([
    { code: 'PELKO_OWN_SEAT', fields: { s: 1 } },
    { code: 'PELKO_NUMBER', fields: { w: 5 } },
    { code: 'PELKO_SHOT_ACTION', fields: { si: { x: 1, y: 1 } } },
  ])('are refused when they are malformed: $code', ({ code, fields }) => {
    expect(() => new PelkoAtTable().shoot(fields)).toThrow(code);
  });
});

test('a refusal is told to the player, unless the client has sorted it out', () => {
  const page = new PelkoAtTable();
  for (const code of ['FIRE_TOO_FAST', 'VOSK_FIRE_BUSY', '']) {
    // Holds in each round only because the refusal before it has freed the cannon.
    expect(page.shoot()).toBe(true);
    page.refuse(code);
  }
  // Three refusals, two calls: the busy code is kept quiet, and the empty one gets a general code.
  expect(page.told('intentError')).toEqual([['FIRE_TOO_FAST'], ['AUTHORITY_REJECTED']]);
});

test('other requests of the game', () => {
  const page = new PelkoAtTable();
  const ask = (name: string, payload = {}) => page.adapter.request(`fp.fpHandler.${name}`, payload);
  page.says();
  const taken = [
    ask('UseProp', { pt: 2 }),
    ask('LeaveRoom'),
    ask('UseProp', { pt: 3 }),
    ask('Spin'),
    ask('GetBalance'),
    ask('ChoiceLobby'),
  ];
  // `Spin` is known but sends nothing, and `GetBalance` is false because this room has no
  // exchange.
  expect(taken).toEqual([true, true, true, false, false, false]);
  // Props have a count of their own, 1 and 2, while leaving takes the count of all requests, where
  // it is the second.
  expect(page.says()).toMatchObject([
    { type: 'vosk.intent.special', action: 'prop', propType: 2, sequence: 1 },
    { type: 'vosk.intent.leave', sequence: 2 },
    { type: 'vosk.intent.special', propType: 3, sequence: 2 },
    { type: 'vosk.bridge.unsupported', feature: 'fp.fpHandler.ChoiceLobby' },
  ]);
  page.adapter.dispose();
  expect(ask('LeaveRoom')).toBe(false);
});

describe('an exchange', () => {
  const bank = (wholeCoins: string, version: number) => ({ wholeCoins, remainderUnits: 0, version });
  const view = (wholeCoins: string, version: number) => ({
    schema: 1,
    ratio: '1:5',
    bank: bank(wholeCoins, version),
    credit: '100',
  });
  const open = () => {
    const page = new PelkoAtTable({ wdExchange: view('20', 1) });
    const { gameType, gamePack, roomId, epoch, ownSeat } = page.init;
    const ask = (p: unknown) => page.adapter.request('fp.fpHandler.Exchange', { p });
    // The fields come last, so that a test can put a wrong seat in place of the right one.
    const answer = (fields: object) =>
      page.adapter.receive({ protocol: 1, gameType, gamePack, roomId, epoch, ownSeat, ...fields });
    const shown = () => page.told('wdExchange').map(([, mode, points]) => [mode, points]);
    return { page, ask, answer, shown };
  };
  const requestOf = (page: PelkoAtTable) => page.says().find(({ type }) => type === 'vosk.intent.exchange')!;

  test('is asked for once, and again with the same amount while its outcome isn’t known', () => {
    const { page, ask, answer, shown } = open();
    expect(shown().at(-1)).toEqual(['open', undefined]);
    expect([ask(5), ask(5)]).toEqual([true, false]);
    const { operationId, points } = requestOf(page);
    expect(points).toBe('5');
    // A timeout leaves the outcome open, so the 5 points stay pending.
    answer({ type: 'vosk.bridge.exchange-error', operationId, code: 'REQUEST_TIMEOUT' });
    expect(shown()).toEqual([
      ['pending', '5'],
      ['error', '5'],
    ]);
    expect(ask(6)).toBe(false);
    // The timeout's own error isn't here, since `shown` above has dropped it from the log.
    expect(page.told('intentError')).toEqual([['WD_EXCHANGE_RETRY_SAME_POINTS']]);
    ask(5);
    // The same operation id marks this as the same exchange and not a second one.
    expect(requestOf(page).operationId).toBe(operationId);
    answer({ type: 'vosk.bridge.exchange', operationId, wdExchange: view('19', 2) });
    expect(page.told('wdExchange').at(-1)).toMatchObject([{ bank: { wholeCoins: '19' } }, 'complete', undefined]);
  });

  test('that was never asked for can be asked for anew', () => {
    const { page, ask } = open();
    ask(5);
    page.refuse('ROOM_NOT_READY');
    // Another amount is accepted, unlike after a timeout, because the refusal has withdrawn the
    // first request.
    expect(ask(6)).toBe(true);
  });

  test('shows whole points, though cheap shots leave parts of one', () => {
    const { page } = open();
    page.table.room.players[0]!.balanceUnits = '999000';
    page.play();
    expect(page.told('wdExchange').at(-1)).toMatchObject([{ credit: '99' }, 'credit', undefined]);
  });

  test('follows the latest bank', () => {
    const { answer, shown } = open();
    shown();
    const tell = (wdExchange: object) => answer({ type: 'vosk.authority.bank', wdExchange });
    // The version decides, not the order of arrival: version 1 after 2 is out of date.
    expect([tell(view('30', 2)), tell(view('10', 1))]).toEqual([true, false]);
    // Just one entry: the outdated bank isn't shown.
    expect(shown()).toEqual([['sync', undefined]]);
    expect(() => tell({ ...view('30', 3), ratio: '1:1' })).toThrow('WD_EXCHANGE_RATIO_CHANGED');
    expect(() => answer({ type: 'vosk.bridge.exchange', ownSeat: 1 })).toThrow('WD_EXCHANGE_SCOPE');
    expect(() => new PelkoAtTable().adapter.receive({ type: 'vosk.authority.bank' })).toThrow('WD_EXCHANGE_SCOPE');
  });
});
