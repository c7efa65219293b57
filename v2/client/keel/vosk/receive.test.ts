/*
 * Plays states into the adapter and checks what the page is told. Each test has its own
 * `FakeVoskTable`, as the memory behind it carries over from one state to the next: events already
 * told, shots in flight, public ids. Tests change the table's room with `happen`, `launch` and
 * `addFish`, then take the next state as packets, as events alone or as a scene. Several calls in
 * one test are therefore successive states, and their order matters.
 */
import { expect, test, vi } from 'vitest';
import { fakePlayer } from '../testing/FakeRoom';
import type { VoskScene } from '../../../src/vosk/records';
import { FakeVoskTable } from './testing/FakeVoskTable';

test('a room is refused when its authority moves fish on other paths, or has no bet for a cannon', () => {
  const world = { version: 'vosk-source-geometry-v1', sha256: 'ab'.repeat(32) };
  expect(() => new FakeVoskTable(14003, { world })).toThrow('KEEL_VOSK_GEOMETRY_MISMATCH');
  expect(() => new FakeVoskTable(14003, { settings: { weapons: [] } })).toThrow('KEEL_VOSK_WEAPON_UNBOUND');
});

test('a state tells its news in order, each once, and then the room', () => {
  const table = new FakeVoskTable(14003);
  const fish = table.addFish(5);
  table.room.happen('spawn', { fish: [fish] });
  table.capture(7, fish);
  const packets = table.receive();
  const told = packets.map(({ body }) => (body.type === 'vosk.authority.source' ? body.event.kind : 'scene'));
  // The spawn forces a scene ahead of the events. The fish is caught in the same batch and gone
  // from the room by its end, so without that scene the page would be told of a hit on a fish that
  // it never had.
  expect(told).toEqual(['scene', 'launch', 'impact', 'scene']);
  expect(packets.map(({ body }) => body.revision)).toEqual([1, 2, 3, 4]);
  const [first, , , last] = packets.map(({ body }) => body as VoskScene);
  // The fish is there to be caught, and its shot is not yet in flight.
  expect([first!.fish.length, first!.projectiles.length, last!.fish.length]).toEqual([1, 0, 0]);
  expect(packets[1]!.body.members[0]!.balance).toBe('99');
  expect(last!.members[0]!.balance).toBe('100');
  // What was told before is remembered by its event key, so the next state brings nothing but the
  // closing scene.
  expect(table.receive()).toHaveLength(1);
});

test.each(['vosk-wave', 'vosk-prop', 'vosk-room'])('a fish that "%s" has brought can be caught at once', (kind) => {
  const table = new FakeVoskTable(38003);
  const fish = table.addFish(5);
  // The kind doesn't matter here: fish that come with any new event are remembered before the
  // events are told, so the capture that follows in the same batch finds its fish.
  table.room.happen(kind, { fish: [fish] });
  table.capture(1, fish);
  expect(table.impact().hits).toMatchObject([{ fishId: fish.id, reward: '10' }]);
});

test('another’s shot ends also when nobody knows the fish that it has caught', () => {
  // The fault is reported to the console and not thrown. The spy keeps the test's output quiet and
  // lets the code be checked.
  const report = vi.spyOn(console, 'error').mockReturnValue();
  const table = new FakeVoskTable(14003);
  const shot = { sessionId: 'session_1', seat: 1, shotSeq: 1 };
  table.launch(1, shot);
  table.room.happen('impact', { ...shot, captured: true, fishId: 'fish_99', reward: '100000' });
  // The impact can't be told without its fish, yet the launch already was, so the shot is ended
  // with a refund instead.
  expect(table.events().map(({ kind }) => kind)).toEqual(['launch', 'refund']);
  expect(report.mock.calls.join()).toContain('KEEL_VOSK_CAPTURE_UNKNOWN');
  report.mockRestore();
});

test('a shot that was in flight before the player came ends quietly, a later one must have been launched', () => {
  const table = new FakeVoskTable(14003);
  table.room.happen('remove', { shotSeq: 1, at: table.room.at });
  // The first state sets `baselineAt`. This removal isn't later than that, so it is dropped
  // without a word.
  expect(table.events(0)).toEqual([]);
  // Ten milliseconds past the room's time, the end lies after the baseline. Its launch should have
  // been seen, and here the fault is thrown, where the one about another's unknown fish was only
  // logged.
  table.room.happen('remove', { shotSeq: 2, at: table.room.at + 10 });
  expect(() => table.receive()).toThrow('KEEL_VOSK_MISSING_LAUNCH');
});

// Units are divided by 10000 for the page, so a refund of 10000 is told as 1. In 38003 a miss is
// still an impact, with an empty list of hits; a free shot that comes back is marked by
// `returnedFree`, not by an amount.
test.each([
  { sourceId: 14003, fields: { refundCost: '10000' }, told: { kind: 'refund', refundCost: '1' } },
  { sourceId: 38003, fields: { refundCost: '10000' }, told: { kind: 'impact', refundCost: '1', hits: [] } },
  { sourceId: 38001, fields: { returnedFree: true, refundCost: '0' }, told: { kind: 'refund', returnedFree: true } },
] as const)('a shot of $sourceId that hits nothing comes back as $told.kind', ({ sourceId, fields, told }) => {
  const table = new FakeVoskTable(sourceId);
  table.launch(1);
  table.room.happen('remove', { shotSeq: 1, ...fields });
  expect(table.events().at(-1)).toMatchObject(told);
});

test('the upper cannons of 38002 strike at their aim', () => {
  const table = new FakeVoskTable(38002);
  table.launch(1, { nativeWeaponType: 8 });
  // With speed 0 nothing flies: the position is already the place that is struck.
  expect(table.events()[0]).toMatchObject({ attackMode: 'aim-rectangle', speed: 0, position: { x: 900, y: 600 } });
});

test('frozen time doesn’t move a fish', () => {
  const table = new FakeVoskTable(38003);
  const bornAt = table.room.at;
  const freezeSpans: [number, number][] = [
    [bornAt + 500, bornAt + 1500],
    [bornAt + 3000, bornAt + 8000],
  ];
  table.addFish(21, { freezeSpans, pathId: 401000 });
  const [boss] = table.scene(4000).fish;
  // Of the 4000 ms since birth, the first span takes 1000 and the second, which has begun at 3000,
  // another 1000 so far. That leaves 2000, and the boss is still frozen.
  expect(boss!.vosk.elapsedMs).toBe(2000);
  expect(boss!.vosk.bossPose).toMatchObject({ frozen: true, phase: 'prelude', frame: 120 });
});

test('a special symbol is drawn as another, and refused when nobody says as which', () => {
  const table = new FakeVoskTable(14003, { specialVisuals: { gold: 25 } });
  table.addFish(10_005, { kind: 'gold' });
  // The drawn type comes from the entry for the fish's kind, while its own symbol is kept beside
  // it. `silver` has no entry, so the whole state is refused.
  expect(table.scene().fish[0]!.vosk).toMatchObject({ fishType: 25, sourceSymbolId: 10_005 });
  table.addFish(10_006, { kind: 'silver' });
  expect(() => table.receive()).toThrow('KEEL_VOSK_SYMBOL_UNBOUND');
});

test('the boss of 38002 has the pond for itself; a formation shows before it comes', () => {
  const table = new FakeVoskTable(38002);
  const { at } = table.room;
  table.addFish(1);
  const boss = table.addFish(22);
  const traits = { schema: 1, sourceSymbolId: 2, ruleVersion: 'rule', sourceFormationId: 3 };
  const waiting = table.addFish(2, { bornAt: at + 3000, pathId: 703000, vosk: traits });
  // Born as late as the waiting fish but without formation traits, this one must stay hidden in
  // both phases.
  table.addFish(4, { bornAt: at + 3000 });
  const idsIn = (phase: string) => {
    const times = { warningAt: at, spawnAt: at, entryEndsAt: at, endsAt: at + 9000, endedAt: at, endedBy: 'escaped' };
    const course = { pathIndex: 0, pathElapsedMs: 0, pathDurationsMs: [1, 1, 1] };
    const identity = { cycleId: 'boss_1', sourceId: 38002, origin: 'natural', phase, fishId: boss.id };
    table.room.family.vosk = { schema: 1, ruleVersion: 'rule', bossLifecycle: { ...identity, ...times, ...course } };
    return table.scene().fish.map(({ id }) => id);
  };
  // While the boss is entering, even the ordinary fish that is already there is left out. Once the
  // phase is `ended` the boss goes, and the others come back together with the waiting formation.
  expect(idsIn('entry')).toEqual([boss.id]);
  expect(idsIn('ended')).toEqual(['fish_1', waiting.id]);
  table.room.happen('vosk-wave', { sourceFormationId: 3 });
  // The event itself lists no fish; they are found by the formation id in their traits.
  expect(table.events()[0]).toMatchObject({ kind: 'wave', formationId: 3, fish: [{ id: waiting.id }] });
  table.room.happen('vosk-wave', { sourceFormationId: 3, phase: 'ended' });
  expect(table.events()).toEqual([]);
});

test('a player who comes back is another session', () => {
  const table = new FakeVoskTable(14003);
  const others = () => table.scene().sessions.map(({ sessionId }) => sessionId);
  expect(others()).toEqual(['renderer_0_1', 'renderer_1_2']);
  const [own, other] = table.room.players;
  table.room.players = [own!];
  // This state without him is needed: `forgetDeparted` drops his public id here. The serial never
  // goes back, so on his return seat 1 gets 3 where it had 2.
  table.receive();
  table.room.players = [own!, other!];
  expect(others()).toEqual(['renderer_0_1', 'renderer_1_3']);
});

test('players without a name or number are shown all the same', () => {
  const table = new FakeVoskTable(14003);
  table.room.players.push(fakePlayer(3, { nickname: '', displayId: '' }));
  // He has fired nothing, so he is shown with the first level of 14003, which is -1.
  expect(table.scene().members[2]).toMatchObject({ displayName: '玩家', visualId: 4, weaponLevel: -1 });
});

// Another player's backpack is not told, nor is one in 14003. A lucky event with reward 0 is only
// progress, with more it is the win itself, and one for a session that isn't in the room is
// dropped. The bomb stage is told although nobody knows `fish_9`.
test.each([
  { sourceId: 38001, kind: 'vosk-inventory-changed', fields: {}, told: ['inventory-changed'] },
  { sourceId: 38001, kind: 'vosk-inventory-changed', fields: { sessionId: 'session_1' }, told: [] },
  { sourceId: 14003, kind: 'vosk-inventory-changed', fields: {}, told: [] },
  { sourceId: 14003, kind: 'vosk-lucky', fields: { reward: '0' }, told: ['lucky-progress'] },
  { sourceId: 14003, kind: 'vosk-lucky', fields: { reward: '5000' }, told: ['lucky'] },
  { sourceId: 14003, kind: 'vosk-lucky', fields: { sessionId: 'gone' }, told: [] },
  { sourceId: 38002, kind: 'vosk-item-bomb-stage', fields: { capturedFishIds: ['fish_9'] }, told: ['item-bomb'] },
] as const)('$kind of $fields in $sourceId is told as $told', ({ sourceId, kind, fields, told }) => {
  const table = new FakeVoskTable(sourceId);
  table.room.happen(kind, fields);
  expect(table.events().map((event) => event.kind)).toEqual(told);
});
