/*
 * Tests how the gunner turns touches and automatic fire into shots, and how it takes refusals.
 * `play` builds a real gunner, hand and room link around a made-up table, targets and gateway. The
 * tests change `state` or the table between two calls of `pass`, which moves the clock, fires once
 * and lets the answers come in. What was asked of the authority is then read from `shots`, and
 * what the player was told from `told`.
 */
import { expect, test, vi } from 'vitest';
import { lift, newHand, press as pressHand, stopFiring } from '../../../../src/hand/hand';
import { APP_HANDS } from '../../../../src/hand/rules';
import type { Mirror7011Magazine } from '../../../../src/mirror7011/magazine';
import type { Mirror7011Fish } from '../../../../src/mirror7011/records';
import { RoomLink } from '../../../room/RoomLink';
import type { M7011Table } from '../M7011Table';
import type { Guns } from '../sea/Guns';
import { Gunner } from './Gunner';
import type { Aim, Targets } from './Targets';

const scope = { roomId: 'r1', epoch: 1, sessionId: 's1' };
const INTERVAL = 166;

/** A player before a sea with two fish, and an authority that says what the test wants. */
function play({ weapon = 0, symbolId = 8 } = {}) {
  const fish = { id: 'f1', generation: 3, symbolId } as Mirror7011Fish;
  const other = { ...fish, id: 'f2' };
  const at = { x: 100, y: 72, z: -50 };
  const shots: Record<string, unknown>[] = [];
  const told: string[] = [];
  // Read anew at each use, so a test can change the clock, the refusal or the touched fish in the
  // middle of its course.
  const state = { now: 0, refusal: '', shotIntervalMs: INTERVAL, isEmpty: false, touched: fish };
  const gateway = {
    scope,
    request: async (_: string, shot: Record<string, unknown>) => {
      // Noted before the refusal is thrown, so `shots` counts refused shots as well.
      shots.push(shot);
      if (state.refusal) throw new Error(state.refusal);
      return { seq: shot.seq, shotIntervalMs: state.shotIntervalMs };
    },
  };
  const link = new RoomLink(gateway as never);
  // Puts the link straight into play, without an entry into the room.
  Object.assign(link, { phase: 'playing', scope });
  const hand = newHand(APP_HANDS[7011], { x: 0, y: 0 });
  const host = {
    hand,
    link,
    time: { now: () => state.now },
    options: { room: { powers: [1000, 2000] } },
    stop() {
      stopFiring(hand);
      gunner.stop();
    },
    // Errors that the gunner hands to the host end up here; those it swallows leave `told` empty.
    run: (work: Promise<unknown>) => void work.catch((error: Error) => told.push(error.message)),
  };
  const swimming = new Map([fish, other].map((each) => [each.id, each]));
  const model = {
    fish: swimming,
    enabledBulletTypes: [0, 11],
    init: { fireIntervalMs: INTERVAL },
    bulletIntervals: {},
  };
  const magazine = undefined as Pick<Mirror7011Magazine, 'remaining' | 'power'> | undefined;
  const table = { host, model, weapon, selected: weapon, canPlay: true, magazine, sounds: { effect: vi.fn() } };
  // Weapon 0 may hit either fish, the others only symbols from 6 on.
  const isAllowed = (each: Mirror7011Fish) => weapon === 0 || each.symbolId >= 6;
  const targets = {
    under: (): Aim => ({ at, fish: state.touched }),
    // An empty sea gives neither an aim nor a current fish, while `under` still answers with the
    // touched one.
    at: (each: Mirror7011Fish): Aim | undefined => (state.isEmpty ? undefined : { at, fish: each }),
    now: ({ id }: Pick<Mirror7011Fish, 'id'>) => (state.isEmpty ? undefined : swimming.get(id)),
    isAllowed,
  };
  // The type is written out because `host.stop` above already refers to the gunner, which exists
  // by the time it is called.
  const gunner: Gunner = new Gunner(
    table as unknown as M7011Table,
    targets as unknown as Targets,
    { aim: vi.fn(), follow: vi.fn() } as unknown as Guns,
  );
  const pass = async (ms: number) => {
    state.now += ms;
    gunner.fire();
    // Waits for a real timer, so the promises of the shot have settled before the test looks; the
    // game's own time is only `state.now`.
    await new Promise((resolve) => setTimeout(resolve));
  };
  const press = () => {
    const point = { x: 1, y: 1 };
    // The hand learns of a finger only if the gunner takes the touch.
    if (gunner.takesTouch(point)) pressHand(hand, 1, point, state.now);
  };
  return { gunner, shots, told, state, table, other, pass, press, lift: () => lift(hand, 1) };
}

test('a held finger fires at the pace that the authority grants, one shot at a time', async () => {
  const { shots, state, pass, press, lift } = play();
  // Longer than the 166 ms the room began with. The clock stands at 0, 200 and 300 in the three
  // passes, and only the first and the last fire.
  state.shotIntervalMs = 300;
  press();
  await pass(0);
  await pass(200);
  expect(shots).toHaveLength(1);
  await pass(100);
  expect(shots.map(({ seq }) => seq)).toEqual([1, 2]);
  // The shot's `aimY` is the z of the aimed point, -50, not its height of 72.
  expect(shots[0]).toMatchObject({ ...scope, power: 1000, bulletType: 0, aimX: 100, aimY: -50 });
  expect(shots[0]).not.toHaveProperty('targetFishId');
  lift();
  await pass(1000);
  expect(shots).toHaveLength(2);
});

test('a finger that is still down when the free shots end fires no paid ones', async () => {
  const { gunner, shots, table, pass, press } = play();
  press();
  await pass(0);
  table.magazine = { remaining: 1, power: 500 };
  // `meet` lets the gunner notice that the magazine has changed; the finger stays down throughout.
  gunner.meet();
  await pass(INTERVAL);
  table.magazine = undefined;
  gunner.meet();
  // By now the clock is at 332 and the finger is still down, yet no third shot may follow.
  await pass(INTERVAL);
  expect(shots.map(({ power }) => power)).toEqual([1000, 500]);
});

test('paid cannons name their fish, and fire at no smaller one', async () => {
  const paid = play({ weapon: 11 });
  paid.press();
  await paid.pass(0);
  expect(paid.shots[0]).toMatchObject({ bulletType: 11, targetFishId: 'f1', targetGeneration: 3 });
  // Symbol 5 lies just below the 6 that `isAllowed` asks of paid weapons.
  const small = play({ weapon: 11, symbolId: 5 });
  small.press();
  await small.pass(0);
  expect(small.shots).toEqual([]);
});

test('automatic fire ends with its last shot', async () => {
  const { gunner, shots, pass } = play();
  gunner.automate([8], 2);
  // Five chances to fire for two shots, so a count that didn't end would show.
  for (let i = 0; i < 5; i++) await pass(INTERVAL);
  expect([shots.length, gunner.mode]).toEqual([2, 'manual']);
});

test('automatic fire says what it waits for, but not between two fish', async () => {
  const { gunner, state, pass } = play();
  gunner.automate([8], Infinity);
  await pass(INTERVAL);
  state.isEmpty = true;
  // Only 166 ms without a fish, which is too short to be told; with the next 1000 ms it is.
  await pass(INTERVAL);
  expect(gunner.awaited).toBeUndefined();
  await pass(1000);
  expect(gunner.awaited).toEqual([8]);
  state.isEmpty = false;
  await pass(INTERVAL);
  expect(gunner.awaited).toBeUndefined();
});

test('three shots that come too early are forgiven, the fourth is told', async () => {
  const { gunner, shots, told, state, pass, press } = play();
  gunner.setMode('lock');
  press();
  await pass(0);
  state.refusal = 'FIRE_TOO_FAST';
  // The first shot was accepted, so these are the three early ones in a row that stay silent and
  // leave the lock in place.
  for (let i = 0; i < 3; i++) await pass(INTERVAL);
  expect([told, gunner.mode]).toEqual([[], 'lock']);
  await pass(INTERVAL);
  expect([told, gunner.mode]).toEqual([['FIRE_TOO_FAST'], 'manual']);
  // A number that was refused is used again.
  expect(shots.map(({ seq }) => seq)).toEqual([1, 2, 2, 2, 2]);
});

test('a target that has gone ends the hold without a word', async () => {
  const { gunner, shots, told, state, pass, press } = play();
  state.refusal = 'MIRROR_TARGET_UNAVAILABLE';
  press();
  await pass(0);
  // The finger is still down, but no second shot goes out until it moves.
  await pass(INTERVAL);
  expect([shots.length, told]).toEqual([1, []]);
  gunner.move({ x: 2, y: 2 });
  await pass(INTERVAL);
  expect(shots).toHaveLength(2);
});

test('a refusal is about the fish of that shot, whatever the player has locked since', async () => {
  const { gunner, shots, state, other, pass, press } = play({ weapon: 11 });
  gunner.setMode('lock');
  press();
  state.refusal = 'MIRROR_TARGET_UNAVAILABLE';
  // Not awaited yet: `pass` runs up to its first wait, so the shot at f1 is out, and the lock
  // moves to f2 before the refusal is dealt with.
  const answered = pass(0);
  state.touched = other;
  press();
  await answered;
  state.refusal = '';
  await pass(INTERVAL);
  // If the refusal were laid to the fish that is locked now, f2 would be given up and the second
  // shot would be missing.
  expect(shots.map(({ targetFishId }) => targetFishId)).toEqual(['f1', 'f2']);
});
