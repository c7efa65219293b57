/*
 * Exercises the ledger that turns capture grants into magazines, then the two predicates that read
 * a magazine's state. Before each test a new ledger is bound to a 7001 room. Refused and repeated
 * grants hand back the very `current` object, so those cases compare by identity, and the counters
 * tell the reasons apart.
 */
import { beforeEach, expect, test } from 'vitest';
import { pymFreeWeaponInFlight, pymMagazineActive, PymMagazineState } from './PymMagazineState';

const fallback = { power: 5, cannonId: '1' };
const current = { type: 1, remaining: 3, power: 2, cannonId: '1' };
/**
 * Ten new shots on top of the three held make 13 remaining; a grant's count may not exceed what
 * remains.
 */
const grant = { type: 1, count: 10, remaining: 13, countUnit: 'launches', grantId: 'g1', power: 2, cannonId: '1' };

let ledger: PymMagazineState;
const give = (row: unknown, roomSeq = 1, sessionId = 's') =>
  ledger.grant({ sessionId, roomSeq }, row, current, fallback);
const enter = (packId: number, epoch = 1) => ledger.configure({ packId, roomId: 'r', epoch });

beforeEach(() => {
  ledger = new PymMagazineState();
  enter(7001);
});

test('a grant is taken once', () => {
  expect(give(grant)).toEqual({
    type: 1,
    remaining: 13,
    countUnit: 'launches',
    grantId: 'g1',
    power: 2,
    cannonId: '1',
  });
  enter(7001);
  // Binding the same room again keeps the known ids, so g1 is a duplicate even under a later
  // number. A new epoch forgets them, but the counters run on.
  expect(give(grant, 9)).toBe(current);
  enter(7001, 2);
  expect(give(grant)).toMatchObject({ remaining: 13 });
  expect(ledger.counts).toEqual({ accepted: 2, duplicates: 1, stale: 0, invalid: 0 });
});

test('a grant from before the last one waits until it comes again', () => {
  give(grant, 5);
  expect(give({ ...grant, grantId: 'g2' }, 4)).toBe(current);
  // The stale attempt was not remembered, and a number equal to the last one is accepted, so g2
  // now gets through.
  expect(give({ ...grant, grantId: 'g2' }, 5)).toMatchObject({ grantId: 'g2' });
});

test('a grant that leaves nothing takes the magazine away', () => {
  // The grant is accepted, yet the result is undefined and not the current magazine.
  expect(give({ ...grant, count: 0, remaining: 0 })).toBeUndefined();
});

test('an old grant of 7001 borrows what it lacks, one a type and shot', () => {
  // Without `remaining` and `grantId` the count serves as what remains, and power and cannon come
  // from the fallback. The id is built from room number and type, here legacy:1:2, so type 3 under
  // the same number is new.
  expect(give({ type: 2, count: 10 })).toEqual({ type: 2, remaining: 10, power: 5, cannonId: '1' });
  expect(give({ type: 2, count: 10 })).toBe(current);
  expect(give({ type: 3, count: 10 })).toMatchObject({ type: 3 });
});

test('a refill of 7003 adds twenty to a known grant', () => {
  enter(7003);
  const first = { ...grant, type: 5, count: 20, remaining: 20 };
  give(first);
  // A refill is remembered by its own id, so the known g1 doesn't make it a duplicate. With 15
  // shots left, twenty more give 35; a count of 19 is no refill.
  expect(give({ ...first, remaining: 35, refillId: 'x' })).toMatchObject({ remaining: 35 });
  expect(give({ ...first, count: 19, refillId: 'y' })).toBe(current);
});

const drill = { ...grant, type: 4, countUnit: 'contacts' };
// Each row breaks one rule, such as 14 granted with 13 remaining, or 61 where 60 fit. Pack 7002
// leaves the ledger unbound, so even a good grant is refused.
test.each([
  { why: 'more than there is', pack: 7001, row: { ...grant, count: 14 } },
  { why: 'more than fits', pack: 7001, row: { ...grant, remaining: 61 } },
  { why: 'a weapon of another game', pack: 7004, row: drill },
  { why: 'a drill counted in shots', pack: 7001, row: { ...drill, countUnit: 'launches' } },
  { why: 'a gun counted in contacts', pack: 7001, row: { ...grant, countUnit: 'contacts' } },
  { why: 'two drills at once', pack: 7003, row: { ...drill, countUnit: 'projectiles', count: 2, remaining: 2 } },
  { why: 'no bet', pack: 7001, row: { ...grant, power: 0 } },
  { why: 'no name', pack: 7001, row: { ...grant, grantId: '' } },
  { why: 'nothing', pack: 7001, row: null },
  { why: 'a room of no known game', pack: 7002, row: grant },
])('a grant of $why is refused', ({ pack, row }) => {
  enter(pack);
  expect(give(row)).toBe(current);
  expect(ledger.counts.invalid).toBe(1);
});

test('a room has at most sixteen sessions with magazines', () => {
  for (let i = 0; i < 16; i++) give(grant, 1, `s${i}`);
  // The seventeenth session finds no place, while the sixteen known ones keep theirs.
  expect(give(grant, 1, 's16')).toBe(current);
});

// The two answers differ on purpose: a closing gun at zero is no longer active but still blocks
// firing, while a gun with shots left may fire although one is out. Type 12 is no free weapon, so
// its flight doesn't block.
test.each([
  { magazine: { type: 5, remaining: 0, closing: true }, active: false, flying: true },
  { magazine: { type: 4, remaining: 3, countUnit: 'contacts', inFlight: true }, active: true, flying: true },
  { magazine: { type: 4, remaining: 0, countUnit: 'projectiles', inFlight: true }, active: true, flying: true },
  { magazine: { type: 5, remaining: 3, countUnit: 'launches', inFlight: true }, active: true, flying: false },
  { magazine: { type: 12, remaining: 0, inFlight: true }, active: false, flying: false },
  { magazine: null, active: false, flying: false },
] as const)('$magazine is active: $active, out: $flying', ({ magazine, active, flying }) => {
  expect(pymMagazineActive(magazine)).toBe(active);
  expect(pymFreeWeaponInFlight(magazine)).toBe(flying);
});
