/*
 * Drives a room directly, without sockets or HTTP, and checks what each seat reads back through
 * stateFor and firstStateFor. A Table owns the room, two seats and a clock of its own, so minutes
 * of play pass as fast as the steps can be computed. Tests fire with shoot, let time run with
 * wait, or use hunt to repeat both until a feature has come about. The same table carries its
 * state from one expectation to the next, so the order of the steps within a test matters.
 */
import { expect, test } from 'vitest';
import { openPurse } from '../accounts/purse';
import { allGames } from '../games';
import { seededRandom } from '../random';
import { inReach, stepShots } from './hits';
import { openRoom, stepRoom } from './open-room';
import type { Fish, Room, Seat } from './room';
import { takeSeat } from './seating';
import { fire } from './shooting';
import { loadedWeapon } from './testing/loaded-weapon';
import { firstStateFor, stateFor } from './state';

const games = allGames();

/** A room that brings up one feature, with two players. */
class Table {
  readonly room: Room;
  readonly seats: readonly Seat[];
  now = 1_000_000;

  /**
   * The fixed seed makes each run draw the same random numbers. Session ids are "of_" plus the
   * user id, which is why the first test can expect "of_anna".
   */
  constructor(sourceId: number, show: string) {
    const { rules, published } = games.find((game) => game.published.sourceId === sourceId)!;
    this.room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random: seededRandom(1), show }, this.now);
    this.seats = ['anna', 'boris'].map((userId) =>
      takeSeat(this.room, { userId, displayId: '100001', nickname: userId }, `of_${userId}`, openPurse(10 ** 9)),
    );
  }

  /**
   * Time moves in steps of 50 ms, so a wait that is no multiple of 50 runs over: 120 ends 150 ms
   * later.
   */
  wait(ms: number): void {
    for (const end = this.now + ms; this.now < end;) stepRoom(this.room, (this.now += 50));
  }

  /**
   * By default the number is one above the last accepted shot, since fire refuses anything not
   * greater than lastSeq. Passing seq yourself is how a repeated shot is staged.
   */
  shoot(seat: Seat, fish?: Fish, seq = seat.lastSeq + 1): void {
    const { room } = this;
    const weapon = loadedWeapon(room, seat);
    const shot = { power: room.bets[0]!, aim: { x: 640, y: 300 }, mode: 'lock', weapon } as const;
    // Without a fish both fields are undefined, and fire then launches towards the fixed aim.
    const target = { targetFishId: fish?.id, targetGeneration: fish?.generation };
    fire(room, seat, { ...shot, ...target, seq }, this.now);
  }

  /** The first player shoots at such fish until it is so. */
  hunt(wanted: (fish: Fish) => boolean, done: () => boolean): void {
    // At most 2000 rounds of 50 ms, so 100 seconds of room time. A round without a suitable fish,
    // or before readyAt, only lets time pass.
    for (let tries = 0; !done() && tries < 2000; tries++) {
      const fish = [...this.room.fish.values()].find((each) => wanted(each) && inReach(this.room, each));
      if (fish && this.now >= this.seats[0]!.readyAt) this.shoot(this.seats[0]!, fish);
      this.wait(50);
    }
    expect(done()).toBe(true);
  }
}

test('a newcomer learns of the capture that has brought a gauss cannon, and of no other old event', () => {
  const table = new Table(21008, 'gauss');
  const { room, seats } = table;
  const newcomer = seats[1]!;
  const cannons = () => stateFor(room, newcomer, room.lastEvent).features;
  table.hunt(
    ({ species }) => species.symbolId === 203,
    () => cannons().length > 0,
  );
  // After 20 seconds the capture must still be kept for newcomers. The pattern is an array of one,
  // so a second old event would fail the match as well.
  table.wait(20_000);
  const known = [{ kind: 'impact', sessionId: 'of_anna', captured: true, gauss: { phase: 'grant' } }];
  expect(firstStateFor(room, newcomer).events).toMatchObject(known);
  expect(stateFor(room, newcomer, room.lastEvent).events).toEqual([]);
  table.wait(60_000);
  expect(cannons()).toEqual([]);
  expect(firstStateFor(room, newcomer).events).toEqual([]);
});

test('a free cannon of 7004 takes the rounds of a crab that it catches itself', () => {
  const table = new Table(7004, 'weapon');
  const { room, seats } = table;
  const held = () => stateFor(room, seats[0]!, room.lastEvent).features;
  const FULL = 30;
  // While no cannon is held, remaining is undefined and Number gives NaN. NaN > 30 is false, so
  // the hunt goes on.
  table.hunt(
    ({ species }) => species.symbolId === 200,
    () => Number(held()[0]?.remaining) > FULL,
  );
  expect(held().filter(({ remaining }) => remaining)).toHaveLength(1);
});

test('a drill of 7001 takes one of its contacts along, which clients count themselves', () => {
  const table = new Table(7001, 'drill');
  const { room, seats } = table;
  const left = () => stateFor(room, seats[0]!, room.lastEvent).features[0]?.remaining;
  table.hunt(
    ({ species }) => species.symbolId === 202,
    () => left() !== undefined,
  );
  table.wait(1000);
  room.fish.clear();
  const before = Number(left());
  // No step runs between the two readings, so the lost contact can only come from fire itself.
  table.shoot(seats[0]!);
  expect(left()).toBe(before - 1);
});

test('only its owner sees into a backpack', () => {
  const table = new Table(38001, 'backpack');
  const { room, seats } = table;
  // One entry for each player in seat order, undefined where the viewer gets no inventory. Thus
  // [1, undefined] means one item of his own and nothing told about the other seat.
  const itemsSeenBy = (viewer: Seat) =>
    stateFor(room, viewer, 0).players.map(
      ({ vosk }) => (vosk?.inventory as { items: unknown[] } | undefined)?.items.length,
    );
  table.hunt(
    ({ multiple, species }) => multiple >= 9 && species.kind === 'fish',
    () => itemsSeenBy(seats[0]!)[0]! > 0,
  );
  expect(itemsSeenBy(seats[0]!)).toEqual([1, undefined]);
  expect(itemsSeenBy(seats[1]!)).toEqual([undefined, 0]);
});

test('a shot in a pause, and one that comes twice, are refused and cost nothing', () => {
  const table = new Table(21008, '');
  const seat = table.seats[0]!;
  table.shoot(seat);
  table.wait(1000);
  // Read after the first shot has been paid for. No step follows, so a stake taken by either
  // refused shot would show in the last line.
  const { balance } = seat.purse;
  expect(() => table.shoot(seat, undefined, seat.lastSeq)).toThrow('SEQ_TOO_OLD');
  table.room.paused = true;
  expect(() => table.shoot(seat)).toThrow('SERVER_DRAINING');
  expect(seat.purse.balance).toBe(balance);
});

test('a fish can be locked as long as the widest screen shows it, and followed as far as the player’s own does', () => {
  const table = new Table(7001, 'wheel');
  const { room, seats } = table;
  table.wait(10_000);
  const fish = [...room.fish.values()].find((each) => inReach(room, each))!;
  // Clearing the seen list matters: a fish still noted there but out of view would turn the shot
  // into an unlocked one instead of a refusal.
  const lockAt = (x: number, seat: Seat) => {
    fish.place = { x, y: 300 };
    room.seen.clear();
    table.shoot(seat, fish);
  };
  expect(() => lockAt(1800, seats[0]!)).toThrow('PYM_LOCK_TARGET_UNAVAILABLE');
  lockAt(1500, seats[0]!);
  lockAt(1270, seats[1]!);
  // Locking at 1500 has widened the first seat's view that far, while the second seat's reaches
  // only what 1270 needed. After the move the first shot keeps its fish and the second loses it.
  // Shots are a Set, so they come out in the order fired.
  fish.place = { x: 1500, y: 300 };
  stepShots(room, table.now);
  expect([...room.shots].map(({ target }) => target)).toEqual([fish, undefined]);
});
