/*
 * Follows single events from the table to the pushes that the game gets for them: launches,
 * returns, hits, captures and props. Events made with table.launch, table.capture or room.happen
 * wait until play, which brings the scene as well; page.happen hands one event straight to the
 * adapter, so its refusal can be caught there. Reading pushes or told empties the record, which is
 * why many tests read once before the step they check. Opcode 14 is a launch, 15 a shot that came
 * back, 16 a hit, 17 the prop counts and 19 a used prop.
 */
import { expect, test } from 'vitest';
import type { PelkoPush } from '../../renderer/PelkoDriver';
import { PelkoAtTable } from '../testing/PelkoAtTable';

const prop = (type: number, fields: object = {}) => ({ type, count: 1, cooldownUntil: 0, activeUntil: 0, ...fields });

test('a shot is launched once, and rages while its cannon does', () => {
  // The stub moves the origin, so a point at 900, 600 comes out as 0, 0.
  const page = new PelkoAtTable({}, { toMouse: ({ x, y }) => ({ x: x - 900, y: y - 600 }) });
  const { table } = page;
  const launch = (shotSeq: number, at: number) => {
    table.room.at = at;
    table.launch(shotSeq, { seat: 1, sessionId: 'session_1', balanceUnits: '1000000' });
    page.pushes();
    page.play();
    return page.pushes(14).map(({ payload }) => payload);
  };
  // The cannon rages up to this instant but not at it: a launch at 1_001_999 has c true, and one
  // at 1_002_000 has c false.
  table.room.players[1]!.vosk = { props: [prop(3, { activeUntil: 1_002_000 })] };
  const [raging] = launch(1, 1_001_999);
  expect(raging).toMatchObject({
    id: 'renderer_1_2:1',
    w: 0,
    l: -1,
    si: { x: 0, y: 0, a: '0_0_0_0', c: true, f: false },
  });
  expect(launch(2, 1_002_000)).toMatchObject([{ si: { c: false } }]);
  // Shot 2 was launched just above. Now the scene lists it and its launch is told once more, and
  // neither may show it a second time.
  const shot = { sessionId: 'session_1', seat: 1, shotSeq: 2, nativeWeaponType: 2, speed: 1000 };
  table.room.projectiles.push({ ...shot, position: { x: 1, y: 1 }, direction: { x: 0, y: 1 } });
  page.play();
  page.pushes();
  page.happen({ ...table.scene().projectiles[0], kind: 'launch' });
  page.play();
  expect(page.pushes(14)).toEqual([]);
});

test('a homing shot names its fish, also when that is gone', () => {
  const page = new PelkoAtTable();
  const { table } = page;
  const fish = table.addFish(3);
  page.play();
  table.launch(1, { targetFishId: fish.id });
  page.pushes();
  page.play();
  expect(page.pushes(14)).toMatchObject([{ payload: { l: fish.id } }]);
  // The fish is gone from the room, yet a lock on it must still be accepted, because the room
  // remembers that it was seen.
  table.room.fish = [];
  page.play();
  const shot = { ...page.table.scene().projectiles[0], bulletId: 9, seat: 0, weaponLevel: 0, aim: { x: 0, y: 0 } };
  const lock = { lockMode: 'pelko-homing', targetFishId: fish.id, targetGeneration: 1, free: false };
  page.happen({ ...shot, kind: 'launch', ...lock });
  // The id is known but generation 7 never was, so a lock is judged by both and not by the id
  // alone.
  const never = { ...lock, targetGeneration: 7 };
  expect(() => page.happen({ ...shot, kind: 'launch', bulletId: 10, ...never })).toThrow('PELKO_LOCK_GENERATION');
});

// Since a refused envelope is dropped whole, a throw over another player's odd shot would cost
// everything else in it. These shots fall back to l -1 for no target and w 0 for an unknown
// cannon.
test.each([
  { why: 'follows a fish that is new here', fields: { targetFishId: 'fish_1' }, told: { l: 'fish_1' } },
  { why: 'is aimed at nowhere', fields: { direction: { x: 0, y: 0 }, aim: { x: 9e5, y: 0 } }, told: { l: -1 } },
  { why: 'comes from a cannon that there isn’t', fields: { nativeWeaponType: 9 }, told: { w: 0 } },
])('another player’s shot that $why shows all the same', ({ fields, told }) => {
  const page = new PelkoAtTable();
  // The fish is added after the page has begun, so the game first hears of it along with the shot.
  page.table.addFish(3);
  page.table.launch(1, { sessionId: 'session_1', seat: 1, ...fields });
  page.play();
  expect(page.pushes(14)).toMatchObject([{ payload: told }]);
});

test.each([
  { why: 'comes back', event: { refundCost: '10000' }, push: { opcode: 15, payload: { ids: ['renderer_0_1:1'] } } },
  {
    why: 'hits',
    event: { fishId: 'fish_1' },
    push: { opcode: 16, payload: { hf: { fid: 'fish_1', d: false, ws: 0, kf: [], bt: 0 } } },
  },
])('a shot that $why is settled before the game is told', ({ event, push }) => {
  const page = new PelkoAtTable({ prepare: (table) => void table.addFish(3) });
  page.table.launch(1);
  page.table.room.happen('remove', { shotSeq: 1, ...event });
  page.play();
  const calls = page.told('settleProjectiles');
  expect(calls).toEqual([[['renderer_0_1:1']]]);
  // The first shot served to read the settled ids, which emptied the record, so a second one is
  // played to read the push.
  page.table.launch(2);
  page.table.room.happen('remove', { shotSeq: 2, ...event });
  page.play();
  const [told] = page.pushes(15, 16);
  // Shot 2 is renamed to shot 1 in the text of the push, so that it fits the ids expected in the
  // table above.
  expect(JSON.parse(JSON.stringify(told).replaceAll('_0_1:2', '_0_1:1'))).toMatchObject(push);
  expect(told!.capture).toBeUndefined();
});

test('a capture shows also where nobody tells the places of its fish', () => {
  const page = new PelkoAtTable();
  // Without a position impactPush leaves the fish out of capture.fish, but the capture itself
  // stays because the root was caught.
  const fish = page.table.addFish(3, { position: undefined });
  page.play();
  page.table.capture(1, fish);
  page.pushes();
  page.play();
  expect(page.pushes(16)).toMatchObject([{ payload: { hf: { fid: fish.id } }, capture: { fish: [] } }]);
});

test('a capture shows all that it pays, and where', () => {
  const page = new PelkoAtTable();
  const { table } = page;
  // Type 22 is expected to give bt 1, the number that CHAINS holds for PELKO_LIGHTNING.
  const [bomb, other] = [table.addFish(22), table.addFish(3, { position: { x: 7, y: 8 } })];
  page.play();
  const parts = [
    { fishId: bomb.id, reward: '60000' },
    { fishId: other.id, reward: '40000' },
  ];
  table.capture(1, bomb, { parts, presentation: { propType: 2 } });
  page.pushes();
  page.play();
  const [{ payload, capture }] = page.pushes(16) as [PelkoPush];
  // The reward in ws is that of the fish that was hit: 60000 units make 6. The other fish's 40000
  // isn't added to it; cf names both.
  expect(payload.hf).toMatchObject({ fid: bomb.id, bt: 1, r: 6, ws: 6, d: true, pt: 2, cf: [bomb.id, other.id] });
  expect(capture).toMatchObject({
    key: '1:0:renderer_0_1:1',
    fish: [{ id: bomb.id }, { id: other.id, generation: 2, fishType: 3, position: { x: 7, y: 8 } }],
  });
  // The game takes caught fish out itself.
  expect(page.told('removeFish')).toEqual([]);
});

test.each([
  { code: 'PELKO_CAPTURE_NOT_VISIBLE', fish: { visibleInMs: 5 } },
  { code: 'PELKO_CAPTURE_NOT_STARTED', fish: { startsAt: 9e12 } },
  { code: 'PELKO_CAPTURE_IDENTITY', fish: { fishType: 4 } },
])('a fish can’t be caught that isn’t there: $code', ({ code, fish }) => {
  const page = new PelkoAtTable({ prepare: (table) => void table.addFish(3) });
  const [row] = page.table.scene().fish;
  const hit = { fishId: row!.id, generation: 1, fishType: 3, captured: true, reward: '1', rate: 1 };
  const shot = { kind: 'impact', bulletId: 1, weaponLevel: 0 };
  // One field of an otherwise true row is changed, so each case meets the one check it is meant
  // for.
  const shown = { ...row!, vosk: { ...row!.vosk, ...fish } };
  expect(() => page.happen({ ...shot, hits: [{ ...hit, fish: shown }] })).toThrow(code);
  // Neither hit carries a fish row here. The same fishId twice is refused before any row is looked
  // at.
  expect(() => page.happen({ ...shot, hits: [hit, hit] })).toThrow('PELKO_DUPLICATE_CHAIN');
});

test('a prop is shown as used, with the fish that it summons, and counted', () => {
  const page = new PelkoAtTable();
  const { table } = page;
  const use = (propType: number, fields: object = {}) => {
    const presentation = { propType, cooldownMs: 3000, activeUntil: 0 };
    // The given fields come last, so a case with its own presentation replaces the default one
    // whole, cooldownMs included.
    table.room.happen('vosk-prop', { props: [prop(1, { count: 4 })], presentation, ...fields });
    page.pushes();
    page.play();
    return page.pushes(19, 17, 12);
  };
  const summoned = table.addFish(17);
  const { at } = table.room;
  table.room.happen('spawn', { fish: [summoned] });
  const [, , used, counts] = use(1, { fish: [summoned] });
  // The cooldown of 3000 is told as pt, and st is the instant of the event.
  expect(used).toMatchObject({ payload: { p: 1, pt: 3000, s: 0, st: at, f: { id: summoned.id, type: 17 } } });
  expect(counts!.payload).toEqual({ pl: { 1: 4 } });
  // Refused: the game is told why, and no fish comes.
  const [refused] = use(1, { presentation: { propType: 1, error: 'VOSK_PROP_EMPTY' } });
  // This presentation has no cooldownMs, so pt is 0. The instant is 50 later because the table's
  // clock moved on with the play before.
  expect(refused!.payload).toEqual({ p: 1, pt: 0, s: 0, st: at + 50, error: 'VOSK_PROP_EMPTY' });
  // Dropped by a fish.
  expect(use(1, { presentation: { propType: 1 } }).map(({ opcode }) => opcode)).toEqual([17, 17]);
});

test('events that this game doesn’t have are refused', () => {
  const page = new PelkoAtTable();
  expect(() => page.happen({ kind: 'lucky' })).toThrow('PELKO_EVENT_KIND');
  // The room is checked before the kind, so a known kind doesn't help an event from elsewhere.
  expect(() => page.happen({ kind: 'spawn', roomId: 'room_2' })).toThrow('PELKO_EVENT_SCOPE');
  // A kind that the game plays by itself is accepted and adds no push of its own.
  expect(page.happen({ kind: 'feature' })).toBe(true);
});
