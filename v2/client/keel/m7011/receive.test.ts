/*
 * Drives the whole projection through a fake sea: events are put into its room, receive() turns
 * the state into events and a snapshot, and the expectations read both. The tests cover numbering,
 * coordinates, stakes, bonus games, refusals and the sending of shots. Since the memory lives as
 * long as its sea, a repeated receive() also shows what is remembered from the one before.
 */
import { expect, test } from 'vitest';
import { FakeSea } from './testing/FakeSea';

/**
 * The single stage holds the whole reward, so the stages add up to totalReward. Further fields
 * override these defaults.
 */
const source = (kind: string, totalReward: string, fields: object = {}) => ({
  schema: 'm7011-source-special-v1',
  provenance: 'derived',
  ruleVersion: 'm7011-cash-runtime-v1',
  id: 'special_1',
  kind,
  totalReward,
  criticalMultiplier: 1,
  stageRewards: [totalReward],
  ...fields,
});

test('another sea is refused', () => {
  const world = { version: 'm7011-source-geometry-v1', sha256: 'ab'.repeat(32) };
  expect(() => new FakeSea(undefined, { world })).toThrow('KEEL_7011_GEOMETRY_MISMATCH');
});

test('a state becomes its new events and one snapshot', () => {
  const sea = new FakeSea();
  const fish = sea.addFish(5);
  sea.launch(1, 500);
  // No news is made of this kind, yet it uses up source_3, which is why the list below jumps from
  // 2 to 4.
  sea.room.happen('maintenance-note');
  sea.room.happen('impact', { shotSeq: 1, fishId: fish.id, position: { x: 310, y: -90 }, nativeWeaponType: 0 });
  sea.addFish(10_007, { kind: 'lucky', visualSymbolId: 7 });
  const { events, snapshot } = sea.receive();
  expect(events.map(({ eventId, kind }) => `${eventId} ${kind}`)).toEqual([
    'source_1 spawn',
    'source_2 launch',
    'source_4 impact',
    'source_5 spawn',
  ]);
  // A shot along x has the rotation 90, so the angle is counted from the z axis.
  expect(events[1]!.projectile).toMatchObject({
    position: { x: 70, y: 72.37473092298812, z: 400 },
    direction: { x: 1, z: 0 },
    rotationY: 90,
    bulletType: 0,
  });
  // x and z come from the impact's own position, and the height of 40 from the fish's row, as the
  // impact names none.
  const hit = { fishId: fish.id, captured: false, reward: '0', position: { x: 310, y: 40, z: -90 } };
  expect(events[2]).toMatchObject({ hits: [hit], impactShot: { bulletType: 0, power: 500 } });
  const { members } = snapshot.room;
  // The first player shows the stake of his launch; the other hasn't fired and shows the first
  // power of the room.
  expect(members.map(({ power }) => power)).toEqual([500, sea.gateway.selected.powers[0]]);
  const { fish: rows } = snapshot.mirror7011;
  expect(rows.map(({ generation, symbolId }) => [generation, symbolId])).toEqual([
    [1, 5],
    [2, 7],
  ]);
  expect(rows[0]!.position).toEqual({ x: 300, y: 40, z: -100 });
  // Nothing has happened since, so every event is already known by its key.
  expect(sea.receive().events).toEqual([]);
});

test('of a shot whose player has lost his seat to another, only the end is told', () => {
  const sea = new FakeSea();
  const fish = sea.addFish(5);
  const shot = { sessionId: 'gone', seat: undefined, shotSeq: 1 };
  sea.room.happen('launch', { ...shot, power: 5, position: { x: 70, y: 400 }, direction: { x: 1, y: 0 } });
  sea.room.happen('impact', { ...shot, fishId: fish.id, nativeWeaponType: 0 });
  const { events } = sea.receive();
  expect(events.map(({ kind }) => kind)).toEqual(['spawn', 'impact']);
  // The impact carries no power. The 5 was remembered from the launch, although that launch itself
  // was not told.
  expect(events[1]!.impactShot).toEqual({ bulletType: 0, power: 5 });
});

const CONTRACT = { sourceSpecialContract: 'm7011-source-special-v1', enabledSpecialSymbols: [100, 101] };
// Bullet types 0, 5 and 11 are on in all three rows, and 9 joins them only under the owned rules.
// With the contract, 101 leaves the disabled list and 200 enters it; the owned rules also take 300
// and 301 off.
test.each([
  [undefined, {}, [0, 5, 11], [101, 102, 103, 104, 300, 301]],
  ['m7011-cash-runtime-v1', CONTRACT, [0, 5, 11], [102, 103, 104, 200, 300, 301]],
  ['m7011-owned-runtime-v2', CONTRACT, [0, 5, 9, 11], [102, 103, 104, 200]],
] as const)('the rules %s switch features on', (ruleVersion, contract, enabledBulletTypes, disabledSpecials) => {
  const { snapshot } = new FakeSea(ruleVersion, { paidBulletTypes: [11], ...contract }).receive();
  expect(snapshot.mirror7011).toMatchObject({ enabledBulletTypes, disabledSpecials });
});

test('a capture opens the game that its reward is shown with', () => {
  const sea = new FakeSea();
  const [boss, shots, card] = [sea.addFish(100), sea.addFish(200), sea.addFish(102)] as const;
  sea.launch(1, 5);
  sea.capture(boss, 1, '10');
  // The feature row set below belongs to this grant: they share the id g1, and only the event with
  // a grant carries the magazines.
  sea.capture(shots, 2, '0', { grant: { grantId: 'g1', remaining: 30 } });
  sea.room.features = [
    { type: 'free-magazine', grantId: 'g1', sessionId: 'session_0', power: 5, remaining: 30, budgetRemaining: '150' },
  ];
  sea.capture(card, 3, '77', { sourceSpecial: source('scratch', '77') });
  const { events, snapshot } = sea.receive();
  const specials = events.flatMap((event) => event.specials ?? []);
  expect(specials.map(({ kind, phase, totalReward }) => [kind, phase, totalReward])).toEqual([
    ['gold-draw', 'choice', '10'],
    ['free-grant', 'ended', '0'],
    ['scratch', 'choice', '77'],
  ]);
  // The reward of 10 over the launched stake of 5 gives the odds of 2; the count of 30 is what the
  // grant had remaining.
  expect([specials[0]!.sourceResult.totalOdds, specials[1]!.sourceResult.grantedCount]).toEqual([2, 30]);
  expect(snapshot.mirror7011.specials).toEqual(specials);
  const [magazine] = snapshot.mirror7011.magazines!;
  expect(magazine).toMatchObject({ id: 'g1', ownerSeat: 0, remaining: 30, expectedRemainingReward: '150' });
  expect(events.find(({ magazines }) => magazines)?.magazines).toEqual([magazine]);
});

// The first capture has a range but not the weapon for it. The second was never launched, so no
// stake is remembered for its shot.
test.each([
  ['a range attack of the cannon', { m7011Range: {} }, 'RANGE_WEAPON'],
  ["the boss's cash without a stake", { sourceSpecial: source('critical', '5') }, 'OMBREL_AWARD_BASIS'],
])('%s is refused', (_, fields, code) => {
  const sea = new FakeSea();
  sea.capture(sea.addFish(100), 1, '5', fields);
  expect(() => sea.receive()).toThrow(`KEEL_7011_${code}`);
});

test('the authority says which of its games are shown', () => {
  const sea = new FakeSea('m7011-cash-runtime-v1');
  sea.capture(sea.addFish(102), 1, '77', { sourceSpecial: source('scratch', '77') });
  const [value] = sea.receive().snapshot.mirror7011.specials!;
  const shown = () => sea.receive().snapshot.mirror7011.specials!.length;
  // The capture isn't told a second time, but the game it opened stays in the memory and so in the
  // snapshot.
  expect(shown()).toBe(1);
  sea.room.family = { sourceSpecials: [{ sessionId: 'session_0', value }] };
  expect(shown()).toBe(1);
  // An empty list differs from a missing one: it says that no game is open, and the remembered one
  // goes.
  sea.room.family = { sourceSpecials: [] };
  expect(shown()).toBe(0);
  const row = { sessionId: 'session_9', value };
  sea.room.family = { sourceSpecials: [{ ...row, value: { ...value, phase: 'ended', stage: 1 } }] };
  expect(shown()).toBe(0);
  sea.room.family = {
    sourceSpecials: [
      { sessionId: 'session_0', value },
      { sessionId: 'session_0', value },
    ],
  };
  // Two rows with the same game id are refused, even when they agree in everything.
  expect(shown).toThrow('KEEL_7011_SOURCE_SPECIAL_DUPLICATE');
});

test('a shot is sent once, with the weapons that the rules know', async () => {
  const sea = new FakeSea('m7011-owned-runtime-v2');
  sea.gateway.onFire = () => ({ shotIntervalMs: 166.6 });
  const shot = { seq: 4, cannonId: '1', power: 2500, aimX: 10, aimY: -20, bulletType: 9 };
  const reply = await sea.adapter.fire(shot);
  expect([reply.seq, reply.shotIntervalMs]).toEqual([4, 167]);
  // An equal copy under the same seq gets the very same reply object, and the list of shots below
  // shows that it wasn't sent again.
  expect(await sea.adapter.fire({ ...shot })).toBe(reply);
  await sea.adapter.fire({ ...shot, seq: 5, bulletType: 0, targetFishId: 'fish_1', targetGeneration: 1 });
  // The room's seq, cannonId, power and bulletType are gone. Bullet type 0 is told by leaving the
  // weapon out.
  expect(sea.gateway.shots).toEqual([
    { betUnits: '2500', aimX: 10, aimY: -20, weapon: 9 },
    { betUnits: '2500', aimX: 10, aimY: -20, targetFishId: 'fish_1', targetGeneration: 1 },
  ]);
  await expect(sea.adapter.fire({ ...shot, aimX: 11 })).rejects.toThrow('SEQ_REUSED');
  await expect(sea.adapter.fire({ ...shot, seq: 6, bulletType: 8 })).rejects.toThrow('PYM_UNKNOWN_BULLET');
  // Seq 6 was refused just before with other contents, and still the cannon is what is complained
  // of: a shot that failed doesn't hold its seq.
  await expect(sea.adapter.fire({ ...shot, seq: 6, cannonId: '2' })).rejects.toThrow('CANNON_NOT_AVAILABLE');
  await expect(new FakeSea().adapter.fire(shot)).rejects.toThrow('PYM_UNKNOWN_BULLET');
});
