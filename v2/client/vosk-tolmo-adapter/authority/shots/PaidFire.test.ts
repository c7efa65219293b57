/*
 * Drives paid shots through the page's adapter, with a clock that the tests move by hand. Each
 * test fires, lets the table or the client answer with a launch, a session count, a receipt or a
 * refusal, and then sees whether the next shot may go. Most of it turns on two separate barriers:
 * a shot still under way, and the time before which none may follow.
 */
import { describe, expect, test } from 'vitest';
import { VOSK_LOCK_HINT } from '../../../../src/vosk/bridge';
import { PageAtTable } from '../testing/PageAtTable';

/** With shots that keep 200 ms between them. */
function inRoom(sourceId: 14003 | 38002) {
  const page = new PageAtTable(sourceId);
  // Empties the list of messages so far, so that later calls give only what the shots bring about.
  page.says();
  const shoot = (fields = {}) => page.adapter.legacy(1, { r: 90, ...fields });
  return { page, shoot };
}

test('one shot is under way at a time, and the next keeps its distance to the launch', () => {
  const { page, shoot } = inRoom(14003);
  expect([shoot(), shoot()]).toEqual([true, false]);
  expect(page.says()).toMatchObject([{ type: 'vosk.intent.fire', sequence: 1, rotation: 90, weaponLevel: -1 }]);
  page.table.launch(1);
  page.play();
  // The launch set the earliest time to 200 ms later. At 199 the shot is still too early; at
  // exactly 200 it may go.
  page.now += 199;
  expect(shoot()).toBe(false);
  page.now += 1;
  expect(shoot()).toBe(true);
  // A free shot releases it, and sets no pace.
  page.table.launch(2, { free: true });
  page.play();
  expect(shoot()).toBe(true);
  expect(() => shoot({ r: 200 })).toThrow('VOSK_INVALID_NUMBER');
});

test('a shot whose launch is never told holds up no other, also in a session that counts anew', () => {
  const { page, shoot } = inRoom(14003);
  const { sessions } = page.table.scene();
  // Lets 200 ms pass after each word, so that a refused shot is due to the one under way and not
  // to the pace.
  const tell = (lastShotSeq: number, sessionId = sessions[0]!.sessionId) => {
    page.take({ sessions: [{ ...sessions[0], sessionId, lastShotSeq }, sessions[1]] });
    page.now += 200;
  };
  shoot();
  tell(0);
  // A count of 0 proves nothing, so shot 1 stays under way.
  expect(shoot()).toBe(false);
  tell(1);
  expect(shoot()).toBe(true);
  page.table.launch(2);
  page.play();
  page.now += 200;
  expect(shoot()).toBe(true);
  // The one before is known to be taken; that is no word of this one.
  tell(2);
  // The launch of shot 2 has already proved 2, so the shot under way is number 3 and a count of 2
  // doesn't reach it.
  expect(shoot()).toBe(false);
  // A new session releases the old one's shot, and its own count starts again: the next shot is
  // number 1.
  tell(0, 'renderer_0_2');
  expect(shoot()).toBe(true);
  tell(1, 'renderer_0_2');
  expect(shoot()).toBe(true);
});

test.each([
  { why: 'one about an earlier shot changes nothing', sequence: 7, code: 'NO_MONEY', told: [], next: false },
  { why: 'the client’s own troubles are not told', sequence: 1, code: 'VOSK_FIRE_BUSY', told: [], next: true },
  { why: 'all others are', sequence: 1, code: 'NO_MONEY', told: ['NO_MONEY'], next: true },
])('of refusals, $why', ({ sequence, code, told, next }) => {
  const { page, shoot } = inRoom(14003);
  shoot();
  page.says();
  // The shot under way has sequence 1, so a refusal for 7 leaves it pending. A refusal that
  // matches sets no pace, and the next shot may go at once.
  page.adapter.intentError(code, sequence);
  expect(page.says().map((message) => message.code)).toEqual(told);
  expect(shoot()).toBe(next);
});

describe('in 38002', () => {
  const SESSION = 'renderer_0_1';

  test('the authority’s word releases the next shot before the launch is seen', () => {
    const { page, shoot } = inRoom(38002);
    const { adapter } = page;
    shoot();
    // Nothing is bound to the shot yet, so a receipt can't match it.
    expect(adapter.confirmFireReceipt(1, SESSION, 5)).toBe(false);
    expect(adapter.bindFireRequest(1, SESSION, 5, 1)).toBe(true);
    // Binding the same request again is harmless; only another number or session is a conflict.
    expect(adapter.bindFireRequest(1, SESSION, 5, 1)).toBe(true);
    expect(() => adapter.bindFireRequest(1, SESSION, 6, 1)).toThrow('VOSK_FIRE_BIND_CONFLICT');
    expect([adapter.confirmFireReceipt(1, SESSION, 6), adapter.confirmFireReceipt(1, SESSION, 5)]).toEqual([
      false,
      true,
    ]);
    // The shot is accepted but not seen launched, so the interval runs from the receipt.
    expect(shoot()).toBe(false);
    page.now += 200;
    expect(shoot()).toBe(true);
  });

  test('a proof that came first counts as well', () => {
    const { page, shoot } = inRoom(38002);
    shoot();
    const [own, ...others] = page.table.scene().sessions;
    page.take({ sessions: [{ ...own, lastShotSeq: 5 }, ...others] });
    // The proof of 5 was kept under its session. Binding finds it and releases the shot, with the
    // interval counted from the binding.
    page.adapter.bindFireRequest(1, SESSION, 5, 1);
    page.now += 200;
    expect(shoot()).toBe(true);
  });

  test('a launch alone releases a bound shot, and an unbound one waits', () => {
    const { page, shoot } = inRoom(38002);
    shoot();
    page.table.launch(1);
    page.play();
    page.now += 200;
    expect(shoot()).toBe(false);
    // The launch had already set the pace 200 ms ago, so binding adds no new wait and the next
    // shot goes at once.
    page.adapter.bindFireRequest(1, SESSION, 1, 1);
    expect(shoot()).toBe(true);
  });
});

test('a fish is locked once it can be seen, until the authority refuses it', () => {
  const { page, shoot } = inRoom(14003);
  const fish = page.table.addFish(5, { visibleAt: page.table.room.at + 1050 });
  page.play();
  // A lock that fails stops the shot before it is marked as under way, so it blocks nothing later.
  expect(shoot({ l: 1 })).toBe(false);
  expect(page.told('clearSelection')).toEqual([[1]]);
  page.now += 1000;
  expect(shoot({ l: 1 })).toBe(true);
  const target = { id: fish.id, generation: 1 };
  expect(page.says()).toMatchObject([{ target }]);
  page.adapter.intentError('VOSK_LOCK_TARGET_UNAVAILABLE', 1, target);
  expect(page.says()).toEqual([{ type: 'vosk.bridge.notice', code: VOSK_LOCK_HINT }]);
  // The refusal bars this fish but also releases the shot, so one without a target goes out.
  expect([shoot({ l: 1 }), shoot()]).toEqual([false, true]);
});
