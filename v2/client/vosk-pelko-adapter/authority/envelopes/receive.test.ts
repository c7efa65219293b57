/*
 * Checks how envelopes, taken one after another, change what the game is told and what the page
 * says back. A test alters table.room, play carries that to the adapter, and pushes, told and says
 * read what came out. Reading also empties the record, so a bare pushes() marks where a check
 * begins. Where one odd envelope is needed, take lays the given fields over an ordinary one. In
 * the expectations opcode 12 brings fish, 14 a shot, 5 the seats, and 10 tells that a seat was
 * left.
 */
import { describe, expect, test } from 'vitest';
import { fakePlayer } from '../../../keel/testing/FakeRoom';
import { PelkoAtTable } from '../testing/PelkoAtTable';

const lifecycle = (phase: string, cycleId = 'boss_1') => ({
  sourceId: 38003,
  cycleId,
  origin: 'natural',
  phase,
  warningAt: 1,
  spawnAt: 2,
  entryEndsAt: 3,
  endsAt: 4,
});

test('the page begins with the room as it is', () => {
  const page = new PelkoAtTable({
    prepare(table) {
      const { id: targetFishId } = table.addFish(3);
      const shot = { sessionId: 'session_1', seat: 1, shotSeq: 4, nativeWeaponType: 3, speed: 900, targetFishId };
      table.room.projectiles.push({ ...shot, position: { x: 5, y: 6 }, direction: { x: 0, y: 1 } });
    },
  });
  expect(page.says()).toMatchObject([{ type: 'vosk.bridge.ready', gameType: 38003, gameplayVerified: false }]);
  // The fish comes before the shot that is locked on it. The shot's id ends in its shotSeq, 4, and
  // p is what seat 1 has, 100.
  const [fish, shot] = page.pushes(12, 14);
  expect(fish!.payload.fs).toMatchObject([{ id: 'fish_1', type: 3, pathID: 101000, isReverse: false }]);
  expect(shot!.payload).toMatchObject({ s: 1, w: 1, id: 'renderer_1_2:4', l: 'fish_1', p: 100 });
});

test('fish come and go with the room', () => {
  const page = new PelkoAtTable({ prepare: (table) => void table.addFish(3) });
  const { room } = page.table;
  const next = page.table.addFish(4);
  room.fish.shift();
  page.pushes();
  page.play();
  expect(page.pushes(12).map(({ payload }) => payload.fs)).toMatchObject([[{ id: next.id }]]);
  // An empty list is a proper room and takes the last fish out. Leaving the list out altogether is
  // refused with PELKO_FISH.
  room.fish = [];
  page.play();
  expect(page.told('removeFish')).toEqual([[[next.id]]]);
});

test('an envelope of the past, or of another room, is no news', () => {
  const page = new PelkoAtTable();
  const scene = page.table.scene();
  // The second call brings the same revision again, so it is answered with false and not with an
  // error. A wrong epoch or type throws.
  expect([page.adapter.receive(scene), page.adapter.receive(scene)]).toEqual([true, false]);
  expect(() => page.take({ epoch: 2 })).toThrow('PELKO_SCOPE');
  expect(() => page.take({ type: 'vosk.authority.news' })).toThrow('PELKO_EVENT');
  page.adapter.dispose();
  // A closed room is refused before anything of the envelope is read.
  expect(() => page.play()).toThrow('PELKO_CLOSED');
});

describe('a bad envelope leaves no trace', () => {
  test.each([
    { code: 'PELKO_FISH', change: () => ({ fish: undefined }) },
    { code: 'PELKO_DUPLICATE_FISH', change: (fish: object) => ({ fish: [fish, fish] }) },
    {
      code: 'PELKO_GENERATION_MUTATION',
      // The id and generation stay the same while the path changes, which a known fish may not do.
      change: (fish: { vosk: object }) => ({ fish: [{ ...fish, vosk: { ...fish.vosk, pathId: 301000 } }] }),
    },
    { code: 'PELKO_SECRET', change: () => ({ extra: [{ Password: 'x' }] }) },
    { code: 'PELKO_MEMBERS', change: () => ({ members: Array(5).fill({}) }) },
    // The new fish could be shown, but not with a shot that nobody pays.
    {
      code: 'PELKO_AUTHORITATIVE_BALANCE_REQUIRED',
      // The shot belongs to seat 0, and with no members there is no balance to show with it.
      change: (_: object, scene: { projectiles: object[] }) => ({ members: [], projectiles: scene.projectiles }),
    },
  ])('$code', ({ code, change }) => {
    const page = new PelkoAtTable({ prepare: (table) => void table.addFish(3) });
    const { table } = page;
    // This fish and the shot below are new to the game, so each bad envelope has something that
    // could wrongly slip through.
    table.addFish(4);
    table.room.projectiles.push({ sessionId: 'session_0', seat: 0, shotSeq: 1, nativeWeaponType: 2, speed: 900 });
    const scene = table.scene();
    page.pushes();
    expect(() => page.take(change(scene.fish[0] as never, scene as never))).toThrow(code);
    expect(page.pushes(12, 14, 10)).toEqual([]);
    page.play();
    // The good envelope still brings both. Had the refused one marked the fish or the shot as
    // known, its push would be lacking here.
    expect(page.pushes().map(({ opcode }) => opcode)).toEqual([12, 14]);
  });
});

test('what the game fails to show comes again, and nothing else does', () => {
  let broken = 14;
  // The game's side throws for one chosen opcode, and broken can be changed between plays. A push
  // that fails is still recorded as told.
  const source = ({ opcode }: { opcode: number }) => {
    if (opcode === broken) throw new Error('broken');
  };
  const page = new PelkoAtTable({}, { source });
  const { table } = page;
  table.addFish(3);
  expect(page.shoot()).toBe(true);
  table.room.projectiles.push({ sessionId: 'session_0', seat: 0, shotSeq: 1, nativeWeaponType: 2, speed: 900 });
  page.pushes();
  expect(() => page.play()).toThrow('broken');
  // The player's balance came after the shot.
  expect(page.told('source')).toContainEqual([expect.objectContaining({ opcode: 9 })]);
  // A failed push doesn't keep the player from firing again.
  page.now += 1000;
  expect(page.shoot()).toBe(true);
  broken = 12;
  table.addFish(4);
  expect(() => page.play()).toThrow('broken');
  // The new fish fails this time, while the shot that failed before is told again and gets
  // through. The first fish had been shown, so it isn't repeated.
  expect(page.pushes().map(({ opcode }) => opcode)).toEqual([12, 14]);
  broken = 0;
  // Only the fish of type 4 was still owed.
  page.play();
  expect(page.pushes().map(({ payload }) => payload.fs)).toMatchObject([[{ type: 4 }]]);
});

test('the game is told once of the room’s status, and of each boss before he comes', () => {
  const page = new PelkoAtTable();
  const roomStatus = { s: 1, st: 5, et: 9 };
  const told = [
    { roomStatus, bossLifecycle: lifecycle('warning') },
    { roomStatus, bossLifecycle: lifecycle('warning') },
    { bossLifecycle: lifecycle('entry') },
    { roomStatus: { ...roomStatus, et: 10 }, bossLifecycle: lifecycle('warning', 'boss_2') },
  ].map((fields) => {
    page.pushes();
    page.take(fields);
    return page.pushes().map(({ opcode }) => opcode);
  });
  // The second envelope repeats the first and tells nothing. The third names no status while the
  // last one had code 1, so planState sends CALM_ROOM as an 18, and the entry phase adds no 20.
  // The fourth has a status and a boss that are both new.
  expect(told).toEqual([[20, 18], [], [18], [20, 18]]);
});

test('players are seated as soon as the room lists them, however they were heard of first', () => {
  const page = new PelkoAtTable();
  const { room } = page.table;
  const newcomer = fakePlayer(2, { balanceUnits: '50000' });
  room.players = [room.players[0]!, newcomer];
  page.pushes();
  // His first shot comes before the room's own list of its players.
  page.table.launch(1, { sessionId: newcomer.sessionId, seat: 2, balanceUnits: '40000' });
  page.play();
  const [shot, left, seats] = page.pushes();
  expect([shot!.payload, left]).toMatchObject([
    { s: 2, p: 4 },
    { opcode: 10, payload: { s: 1 } },
  ]);
  expect(seats!.payload).toMatchObject({ 0: { p: 100 }, 1: { p: 0, n: '' }, 2: { p: 102, n: 'Player 2', po: 5 } });
  page.play();
  expect(page.pushes()).toEqual([]);
  // Another takes his seat at once.
  room.players[1] = { ...newcomer, sessionId: 'session_9', userId: 'user_9' };
  page.play();
  expect(page.pushes()).toMatchObject([{ opcode: 10, payload: { s: 2 } }, { opcode: 5 }]);
});

test('an authority may speak the game’s own language, but not of other money than there is', () => {
  const page = new PelkoAtTable();
  const source = { type: 'vosk.authority.source', event: undefined };
  // The opcode is given as text and reaches the game as a number.
  const messages = [{ opcode: '9', payload: { s: 0, p: 100.00001 } }];
  page.pushes();
  page.take({ ...source, messages });
  expect(page.pushes(9)[0]).toEqual({ opcode: 9, payload: { s: 0, p: 100.00001 } });
  // Both sides are rounded to whole units before they are compared. At 10000 units to a coin,
  // 100.00001 gives 1000000, the same as a balance of 100, but 100.0001 gives 1000001 and is
  // refused.
  expect(() => page.take({ ...source, opcode: 9, payload: { s: 0, p: 100.0001 } })).toThrow('BALANCE_REQUIRED');
  expect(() => page.take({ ...source, opcode: 13, payload: {} })).toThrow('PELKO_SOURCE_CODE');
});

test('a refusal by the authority itself lets the player fire again', () => {
  const page = new PelkoAtTable();
  page.shoot();
  page.says();
  page.take({ type: 'vosk.authority.error', code: '' });
  expect(page.says()).toEqual([{ type: 'vosk.bridge.notice', code: 'AUTHORITY_REJECTED' }]);
  // The clock hasn't moved since the first shot, so it is not waiting that allows this one.
  expect(page.shoot()).toBe(true);
});

// The fish's own elapsedMs is 50. After a start that takes 3000 ms, sourceFish adds the room's
// swumMs: 50 + 3000 = 3050. Under ice nothing is added and the time stays 50.
test.each([
  { why: 'have swum on', status: 0, time: 3050 },
  { why: 'have been held by ice', status: 1, time: 50 },
])('fish $why while the news of them waited for the game to start', ({ status, time }) => {
  const page = new PelkoAtTable({
    startsAfterMs: 3000,
    prepare: (table) => void table.addFish(5),
    snapshot: undefined,
    roomStatus: { s: status, st: 0, et: 2_000_000 },
  });
  expect(page.pushes(12)).toMatchObject([{ payload: { fs: [{ time }] } }]);
});
