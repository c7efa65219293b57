/*
 * Checks the intent readers and reply makers against a record built by the fake room, without any
 * page or network. Bodies are compared whole, to show that stray fields are dropped, while
 * refusals are told apart by their codes. Most cases start from `init`, a room of 38001, and
 * change just the field under test.
 */
import { expect, test } from 'vitest';
import { voskInit } from '../testing/vosk-game';
import { voskActionBody, voskAim } from './action';
import { voskPresentationSession, voskResumeSequences, type VoskEntry } from './entry';
import { voskExchangeBody, voskExchangeReply } from './exchange';
import { voskInventoryBody, voskInventoryReply } from './inventory';

const scope = { roomId: 'room_1', sessionId: 'session_0', epoch: 1 };
const init = voskInit(38001);
const cannonPositions = Array.from({ length: 4 }, () => ({ x: 500, y: 100 }));
/**
 * All four seats get the same cannon at (500, 100), so results differ by seat and angle alone.
 */
const inSeat = (ownSeat: number): VoskEntry => ({ ...init, ownSeat, settings: { ...init.settings, cannonPositions } });

// Rotation 0 from the lower seats gives x = 500 - 1800 = -1300. The upper seats use a negative
// reach, so the same rotation gives 500 + 1800 = 2300, and 90 degrees gives y = 100 - 1800 =
// -1700. In the last row the point wins, and the rotation of 999 is never checked.
test.each([
  ['the left of the lower seats', 0, { rotation: 0 }, [-1300, 100]],
  ['straight up', 1, { rotation: 90 }, [500, 1900]],
  ['the right of the upper seats', 3, { rotation: 0 }, [2300, 100]],
  ['straight down', 2, { rotation: 90 }, [500, -1700]],
  ['the point that the page names', 0, { rotation: 999, aimX: 7, aimY: 8 }, [7, 8]],
])('a shot goes to %s', (_, seat, intent, [x, y]) => {
  const { aimX, aimY } = voskAim(inSeat(seat), intent);
  // The cosine of 90 degrees isn't exactly 0 in floating point, hence the rounding.
  expect([Math.round(aimX), Math.round(aimY)]).toEqual([x, y]);
});

test('a step of a feature carries what the page has given, and an aim only where it has', () => {
  const step = { eventId: 7, stage: 1, op: 'pick' };
  // An undefined `rotation` counts as no aim, so no cannon is needed and no `aimX` is added.
  expect(voskActionBody(scope, init, { ...step, choice: 0, rotation: undefined, more: 1 })).toEqual({
    ...scope,
    ...step,
    choice: 0,
  });
  expect(() => voskActionBody(scope, inSeat(0), { ...step, rotation: 180.5 })).toThrow('VOSK_SOURCE_AIM_REQUIRED');
});

test('the numbers of shots go on where the room says, or the own session', () => {
  const row = { ...init.sessions[0]!, sessionId: 'session_0', lastShotSeq: 17, propSequence: 2 };
  // Without `resumeSequences` the reader falls back to the snapshot's sessions.
  const before: VoskEntry = { ...init, resumeSequences: undefined, snapshot: { ...init.snapshot, sessions: [row] } };
  expect(voskResumeSequences({ ...init, resumeSequences: { shotSeq: 4, propSequence: 0 } }, 'session_0')).toEqual({
    shotSeq: 4,
    propSequence: 0,
  });
  expect(voskResumeSequences(before, 'session_0')).toEqual({ shotSeq: 17, propSequence: 2 });
  // Sessions are listed but none is the player's: that is refused rather than counted from 0,
  // which is kept for an empty list.
  expect(() => voskResumeSequences(before, 'session_1')).toThrow('VOSK_RESUME_SESSION_MISSING');
});

test("a page never sees the authority's session id", () => {
  expect(voskPresentationSession(init, 'session_0')).toMatch(/^renderer_0_/);
  const [own] = init.sessions;
  // The own seat's row now holds an id without the `renderer_` prefix, which must not be passed
  // on.
  const slip = { ...init, sessions: [{ ...own!, sessionId: 'session_0' }] };
  expect(() => voskPresentationSession(slip, 'session_0')).toThrow('VOSK_PUBLIC_SESSION_REQUIRED');
});

test('the backpack is listed and used by name', () => {
  const use = { op: 'use', itemId: 'item_1', operationId: 'inventory_1_1' };
  expect(voskInventoryBody(scope, { ...use, more: 1 })).toEqual({ ...scope, ...use });
  // An op other than `list` and `use` is refused before any id is read.
  expect(() => voskInventoryBody(scope, { op: 'bomb-start' })).toThrow('VOSK_INVENTORY_OP');
  expect(() => voskInventoryBody(scope, { ...use, itemId: 'a b' })).toThrow('VOSK_INVENTORY_ID');
  expect(voskInventoryReply(init, 3, { sourceId: 38001, items: [] })).toMatchObject({ requestId: 3, items: [] });
  // The result is of another game than the page's 38001.
  expect(() => voskInventoryReply(init, 3, { sourceId: 14003 })).toThrow('VOSK_INVENTORY_SCOPE');
});

test('points are changed only where the room has an exchange', () => {
  const bank = { wholeCoins: '12', remainderUnits: 3, version: 1 };
  const wdExchange = { schema: 1, ratio: '1:5', bank, credit: '100' } as const;
  const room: VoskEntry = { ...voskInit(38002), wdExchange };
  const intent = { operationId: 'wd_1', points: '50' };
  expect(voskExchangeBody(scope, room, intent)).toEqual({ ...scope, ...intent });
  // Having an exchange view isn't enough: 38001 is not among the games that exchange.
  expect(() => voskExchangeBody(scope, { ...init, wdExchange }, intent)).toThrow('WD_EXCHANGE_SCOPE');
  expect(() => voskExchangeBody(scope, room, { ...intent, points: '0' })).toThrow('WD_EXCHANGE_POINTS');

  const reply = { ...scope, operationId: 'wd_1', wdExchange };
  expect(voskExchangeReply(room, 'wd_1', reply)).toMatchObject({ type: 'vosk.bridge.exchange', wdExchange });
  expect(() => voskExchangeReply(room, 'wd_2', reply)).toThrow('WD_EXCHANGE_SCOPE');
});
