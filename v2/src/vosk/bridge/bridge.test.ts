/*
 * Builds one good init record for each kind of game and breaks it one field at a time, expecting
 * the code of the check that the change trips. A good record must come back as the same object,
 * which `toBe` proves. The later tests call single checks directly: captures, nesting depth, names
 * of free bullets, aims and bombs, and the texts of money and points. The records are shared
 * between rows, so a row works on a copy.
 */
import { describe, expect, test } from 'vitest';
import {
  assertNoSecrets,
  bombPresentation,
  displayBalance,
  freeBulletDisplayId,
  rangeAim,
  rejectedLockTarget,
  validateInit,
  validatePelkoInit,
  validatePelkoSource,
} from '.';
import { validateWdExchangeView, wdBankText, wdPoints } from './exchange';

type Change = readonly [path: string, value: unknown];

/** A copy with one field changed; the path names it from the top. */
function changed(record: object, [path, value]: Change): object {
  const copy = structuredClone(record);
  const keys = path.split('.');
  const last = keys.pop()!;
  // Array positions work as keys too, so 'members.0.SID' ends at the first member. The last key is
  // set by plain assignment: 'settings.weapons.length' with 4 cuts the fifth cannon off the copied
  // array.
  const owner = keys.reduce((each, key) => (each as never)[key], copy as object);
  Object.assign(owner, { [last]: value });
  return copy;
}

/**
 * The balance '12.5' is no whole number of points, so a record with an exchange needs another
 * balance first.
 */
const member = (seat: number) => ({
  playerId: `user_${seat}`,
  visualId: 7,
  seat,
  displayName: '玩家',
  balance: '12.5',
  weaponLevel: 1,
});
const ones = (count: number) => Array.from({ length: count }, () => 1);
/**
 * 31 and 32 entries satisfy the minimum of 31 that 14003 and 38001 have, and of 22 for 38002.
 * 38003 takes exactly 24 speeds, hence the case. The members sit on 0 and 2, which leaves seat 1
 * free for the refusal of an own seat without a player.
 */
const init = (gameType: number, levels: number[]) => ({
  type: 'vosk.bridge.init',
  protocol: 1,
  gameType,
  gamePack: `vosk${gameType}-v1`,
  roomId: 'room_1',
  epoch: 1,
  revision: 0,
  ownSeat: 2,
  amountScale: 10000,
  members: [member(0), member(2)],
  settings: {
    weapons: levels.map((level) => ({ level, cost: 0.1, speed: 1500, catchNum: 1 })),
    allowedPathIds: [101000],
    fish: { selection: ones(31), types: ones(32), speeds: ones(gameType === 38003 ? 24 : 32) },
    luckyProgress: 0,
  },
});
/**
 * Three coins and four fifths, which is 3.8 coins. The credit '12' differs on purpose from the
 * members' '12.5'.
 */
const exchange = { schema: 1, ratio: '1:5', bank: { wholeCoins: '3', remainderUnits: 4, version: 0 }, credit: '12' };

describe('the entry record of 14003, 38001 and 38002', () => {
  const quill = init(14003, [-1, 0, 1, 2, 3, 4]);
  const wend = init(38002, [1, 2, 3, 4, 5, 6, 7, 8]);

  test('is handed on as it is', () => {
    expect(validateInit(quill)).toBe(quill);
    // `members.1` is the player on the own seat 2. His balance must be the same text as the
    // credit, so it is changed before the exchange is added.
    const rich = changed(changed(wend, ['members.1.balance', '12']), ['wdExchange', exchange]);
    expect(validateInit(rich)).toBe(rich);
  });

  // The checks stop at the first failure, so a row may break only what the earlier checks let
  // pass. The unknown cannon 5, for instance, is within -1 to 10 and passes the member check; it
  // fails later because the list ends at 4.
  test.each<[string, Change, string]>([
    ['a credential at any depth', ['members.0.SID', 'x'], 'VOSK_SECRET_IN_BRIDGE'],
    ['another pack', ['gamePack', 'vosk14003-v2'], 'VOSK_PACK_MISMATCH'],
    ['five members', ['members', [0, 1, 2, 3, 4].map(member)], 'VOSK_MEMBERS'],
    ['nobody on the own seat', ['ownSeat', 1], 'VOSK_SEATS'],
    ['an exchange that only 38002 has', ['wdExchange', exchange], 'WD_EXCHANGE_SCOPE'],
    ['a cannon out of order', ['settings.weapons.0.level', 0], 'VOSK_WEAPON_INDEX'],
    ['a player with an unknown cannon', ['members.0.weaponLevel', 5], 'VOSK_MEMBER_WEAPON'],
    ['a path of another game', ['settings.allowedPathIds', [400000]], 'VOSK_INVALID_INTEGER'],
    ['too few kinds of fish', ['settings.fish.types', ones(30)], 'VOSK_FISH_SETTINGS'],
    ['no lucky meter', ['settings.luckyProgress', undefined], 'VOSK_INVALID_NUMBER'],
  ])('is refused with %s', (_, change, code) => {
    expect(() => validateInit(changed(quill, change))).toThrow(code);
  });

  test('an exchange must show what the player has', () => {
    // The credit '12' stands against the balance '12.5' here, with nothing else wrong.
    expect(() => validateInit(changed(wend, ['wdExchange', exchange]))).toThrow('WD_EXCHANGE_CREDIT_MISMATCH');
  });
});

describe('the entry record of 38003', () => {
  const pelko = { ...init(38003, [0, 1, 2, 3, 4]), props: { 1: 2 }, roomStatus: { s: 1, st: 5, et: 9 } };

  test('is handed on as it is', () => expect(validatePelkoInit(pelko)).toBe(pelko));

  // The status starts at 5, so an end of 4 is too early, while an end of 0 would pass. The ratio
  // '2:1' is known to the general exchange check and is refused only by the narrower one of 38003.
  test.each<[string, Change, string]>([
    ['another game', ['gameType', 38001], 'PELKO_INIT'],
    ['four cannons', ['settings.weapons.length', 4], 'PELKO_WEAPONS'],
    ['23 speeds', ['settings.fish.speeds.length', 23], 'PELKO_ZERO_BASED_FISH'],
    ['a broken path number', ['settings.allowedPathIds', [150000.5]], 'PELKO_INTEGER'],
    ['a status that ends before it starts', ['roomStatus.et', 4], 'PELKO_STATUS_TIME'],
    ['a broken count of props', ['props', { 2: -1 }], 'PELKO_NUMBER'],
    ['five decimals of money', ['members.0.balance', '1.00001'], 'PELKO_BALANCE'],
    ['a ratio that it doesn’t know', ['wdExchange', { ...exchange, ratio: '2:1' }], 'PELKO_EXCHANGE_RATIO'],
  ])('is refused with %s', (_, change, code) => {
    expect(() => validatePelkoInit(changed(pelko, change))).toThrow(code);
  });
});

test('a capture shows only fish that it pays', () => {
  // The hit pays two fish: `fish_1` of type 22 and, through the chain `kf`, `fish_2` of type 1.
  const hit = { d: true, fid: 'fish_1', ft: 22, r: 2, ws: 3, kf: [{ fid: 'fish_2', ft: 1, ws: 1 }] };
  const fish = { id: 'fish_2', generation: 2, fishType: 1, position: { x: 1, y: 2 } };
  const message = {
    opcode: 16,
    payload: { s: 0, p: 1, id: 'shot', w: 1, hf: hit },
    capture: { key: '1:0:shot', fish: [fish] },
  };
  // No path is needed, as the check of opcode 16 doesn't look at paths.
  const init = { settings: { allowedPathIds: [] } };
  expect(validatePelkoSource(message, init)).toBe(message);
  // Type 3 is within 0 to 23, so only the comparison with the paid type 1 can refuse it.
  const other = changed(message, ['capture.fish.0.fishType', 3]) as typeof message;
  expect(() => validatePelkoSource(other, init)).toThrow('PELKO_CAPTURE_IDENTITY');
  expect(() => validatePelkoSource({ opcode: 13, payload: {} }, init)).toThrow('PELKO_SOURCE_CODE');
});

test('messages are nested 30 deep at most', () => {
  // The outermost value has depth 0. With 29 arrays the inner 1 lies at depth 29 and passes; one
  // array more puts it at 30, the first depth refused.
  const nested = (depth: number): unknown => (depth === 0 ? 1 : [nested(depth - 1)]);
  assertNoSecrets(nested(29));
  expect(() => assertNoSecrets(nested(30))).toThrow('VOSK_MESSAGE_DEPTH');
});

test.each<[string, object, string]>([
  ['its own name', { presentation: { displayId: 'V2_ITEM-a_3_0.5FREE12' } }, 'V2_ITEM-a_3_0.5FREE12'],
  ['a name of another kind', { presentation: { displayId: 'abc' } }, 'VOSK_FREE_DISPLAY_ID'],
  ['no name', { weaponLevel: 1, state: { remainingShots: 10 } }, 'V2_CAPTURE_1_0.1FREE10'],
  ['no cannon of its own', { seat: 2, presentation: { count: 0 } }, 'V2_CAPTURE_1_0.1FREE0'],
  ['an unknown cannon', { weaponLevel: 9, presentation: { count: 1 } }, 'VOSK_FREE_DISPLAY_WEAPON'],
])('free bullets with %s', (_, event, outcome) => {
  const start = validateInit(init(14003, [-1, 0, 1]));
  const name = () => freeBulletDisplayId(start, event as Record<string, unknown>);
  // The outcome column holds either an error code or a name, told apart by the prefix 'VOSK'. The
  // names expected here start with 'V2_'.
  if (outcome.startsWith('VOSK')) expect(name).toThrow(outcome);
  else expect(name()).toBe(outcome);
});

test('strikes and bombs fall into the pond', () => {
  // The far corner itself still counts as inside, and `z` is dropped from the result.
  expect(rangeAim({ x: 1920, y: 1080, z: 1 })).toEqual({ x: 1920, y: 1080 });
  expect(() => rangeAim(undefined)).toThrow('VOSK_RANGE_AIM_REQUIRED');
  const point = { x: 1, y: 2 };
  const [p, e] = [Array(3).fill({ start: point, end: point }), Array(3).fill(point)];
  expect(bombPresentation({ p, e, count: 1 })).toEqual({ p, e });
  expect(() => bombPresentation({ p: p.slice(1), e })).toThrow('VOSK_BOMB_PRESENTATION');
  expect(() => bombPresentation({ p: [{ start: point }, ...p.slice(1)], e })).toThrow('VOSK_BOMB_POINT');
  expect(() => bombPresentation({ p, e: [{ x: 1921, y: 0 }, point, point] })).toThrow('VOSK_INVALID_NUMBER');
});

test('money and points are read to the unit', () => {
  // Coins may have leading zeros and up to four decimals. Four fifths are written as .8, since one
  // fifth is .2.
  expect([displayBalance('0012.3400'), wdBankText(exchange.bank), wdPoints('0')]).toEqual([12.34, '3.8', '0']);
  // This is 9007199254740991 units, the largest safe integer. One unit more, in
  // '900719925474.0992', is out of range.
  expect(displayBalance('900719925474.0991')).toBe(900719925474.0991);
  for (const text of ['1.', '.5', '-1', '1e3', 12]) expect(() => displayBalance(text)).toThrow('VOSK_INVALID_BALANCE');
  expect(() => displayBalance('900719925474.0992')).toThrow('VOSK_UNSAFE_DISPLAY_BALANCE');
  // '007' fails the pattern because of its leading zeros. The other text has 16 digits and
  // matches, but it is one above the largest safe integer.
  for (const text of ['007', '9007199254740992']) expect(() => wdPoints(text)).toThrow('WD_EXCHANGE_POINTS');
  expect(() => wdPoints('0', true)).toThrow('WD_EXCHANGE_POINTS');
  expect(() => validateWdExchangeView({ ...exchange, ratio: '3:1' })).toThrow('WD_EXCHANGE_VIEW');
  // A broken generation gives no target instead of an error.
  expect(rejectedLockTarget({ targetFishId: 'fish_1', targetGeneration: 1.5 })).toBeUndefined();
});
