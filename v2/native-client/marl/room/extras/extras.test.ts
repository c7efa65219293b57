/*
 * Plays the extras of a room against a table driven by hand: messages are injected, frames are
 * passed one by one, and what the room sends is read back. The tests of charging modes share
 * `modes`, which holds every request open until the test answers it. The others enter a room of
 * their own and work through its touches, claims and seats. Time is faked throughout, so expiries
 * depend on what a test lets pass.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AccessibleButton } from '../../../../../client/src/ui/AccessibleButton';
import { hitTest, SceneNode } from '../../../../../engine/index';
import { bubble } from '../../../../../engine/node/events';
import type { Fields } from '../../../../src/primitives';
import type { Marl5009ModeHud } from '../../features/modes/mode-hud';
import { AUTO_FISHING, BUTTONS } from '../../texts';
import { ModeButtons } from '../controls/ModeButtons';
import { enterTable, PlayedRoom } from '../testing/openTable';
import { SpecialModes } from './SpecialModes';

// What these two show is their own matter.
vi.mock('../../features/weapons/weapon-ready', () => ({
  // `vi.mock` is hoisted above the imports, so `SceneNode` may only be touched inside this
  // function, which runs once they have loaded.
  prepareMarlWeaponReady: async () => ({ node: new SceneNode('ready'), show() {} }),
}));
vi.mock('../../features/auto-fish/MarlAutoFishPanel', () => ({
  prepareMarlAutoFishPanel: async () => ({
    // `isOpen` is real state here, because the tests of the panel read it back through the claims.
    create: async () => ({
      isOpen: false,
      open() {
        this.isOpen = true;
      },
      close() {
        this.isOpen = false;
      },
      layout() {},
    }),
  }),
}));

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
});
afterEach(() => vi.useRealTimers());

/** Lets the room hear messages that its own table wouldn't send. */
function hear({ room, table }: PlayedRoom, ...messages: readonly [cmd: number, body: Fields, service?: number][]) {
  // All messages of one call share a single event and time, and keep their order. Service 21 is
  // assumed; the weapon tests pass 38 instead.
  const list = messages.map(([cmd, body, service = 21]) => ({ service, cmd, body }));
  room.receive({ event: 'mirrorMarl', body: { at: table.at, messages: list }, scope: table.scope });
}

/**
 * `roomType` has to equal the tier of the table's port. Otherwise `SpecialModes` finds no rule for
 * it, and neither charged nor free shots can be switched on.
 */
const RULES = {
  enchant: { enabled: true, normal: 1, advanced: 3, superlative: 5 },
  split: {
    charge: [{ roomType: 1, enabled: true, multiple: 4 }],
    free: [{ roomType: 1, enabled: true, multiple: 1 }],
  },
};

/**
 * Enters a table and adds `SpecialModes` to it with a bare HUD. The first message installs the
 * rules, without which every press is ignored.
 */
async function modes() {
  const played = await enterTable(5005);
  const { table } = played.battle;
  const asked: [number, unknown][] = [];
  // Resolvers of the requests still open, oldest first. An unanswered one keeps `SpecialModes`
  // applying its change, which is how a test gets in between.
  const answers: (() => void)[] = [];
  table.port.sourceAction = (_, cmd, body) => {
    asked.push([cmd, body]);
    return new Promise((resolve) => answers.push(resolve));
  };
  // Assigned when the constructor of `SpecialModes` calls `mount`, so it is set before `modes`
  // returns it.
  let press!: (index: number) => void;
  const controls = { update() {}, draw() {}, dispose() {} };
  const hud = {
    mount: (_: unknown, toggle: typeof press) => ((press = toggle), controls),
    grant: () => ({ expiry: 100, draw() {}, dispose() {} }),
  };
  const special = new SpecialModes(table, hud as unknown as Marl5009ModeHud, await ModeButtons.build(table));
  table.parts.add(special);
  // Replaces the whole set of claims, so that of these parts only the modes can hold fire back.
  table.claims.by = { modes: special };
  const uid = table.uid;
  hear(played, [65, { split_status: [{ role_id: uid, status: 0 }], _marlStage2Sync: { config: RULES } }]);
  // Settling lets the change run on to its next request, or to its end, before the test continues.
  const answer = async () => {
    answers.shift()?.();
    await played.settle();
  };
  return { played, table, asked, press, answer, uid };
}

test('a way of charging ends the one before', async () => {
  const { played, asked, press, answer, uid } = await modes();
  press(0);
  await answer();
  hear(played, [50, { uid, multiple: 3 }]);
  // The multiple is 3 by now, so this press takes two requests: back to 1 first, then the split.
  // Each needs its own answer, and without the second the last press would be ignored.
  press(2);
  await answer();
  await answer();
  hear(played, [50, { uid, multiple: 1 }], [65, { split_status: [{ role_id: uid, status: 31 }] }]);
  // The split is already 31, so the same button switches it off with type 0. The multiple is back
  // at 1 and needs no request.
  press(2);
  expect(asked).toEqual([
    [49, { multiple: 3 }],
    [49, { multiple: 1 }],
    [61, { type: 31 }],
    [61, { type: 0 }],
  ]);
});

test.each([true, false])(
  'free bullets that come during another change are taken after it (told: %s)',
  async (isTold) => {
    const { played, table, asked, press, answer, uid } = await modes();
    press(2);
    // The count rises from 0 to 8 while the press is unanswered, so the switch to free bullets is
    // put off. This must work from the count alone, as the message of the grant may be missing.
    hear(played, [65, { split_status: [{ role_id: uid, status: 0, free_bullet: 8 }] }]);
    if (isTold) hear(played, [63, { uid, amount: 8, fish_id: '4' }]);
    // Only the told grant has bullets flying to the cannon, and only they hold fire.
    expect(table.claims.holdsFire).toBe(isTold);
    expect(asked).toEqual([[61, { type: 31 }]]);
    await answer();
    await answer();
    // One request for type 32, even where both the count and the grant have told of the bullets.
    expect(asked.slice(1)).toEqual([[61, { type: 32 }]]);
    // Lets the view of the grant pass its expiry of 100, after which it no longer holds fire.
    for (let i = 0; i < 4; i++) played.pass();
    expect(table.claims.holdsFire).toBe(false);
  },
);

test('no shot that was to be free is sent as a paid one', async () => {
  const { played, table, uid } = await modes();
  played.table.swim('fish_7', 15, { bornAt: played.table.at - 6000, radius: 80 });
  played.pass();
  await played.settle();
  played.pass();
  const free = (status: number, left: number) =>
    hear(played, [65, { split_status: [{ role_id: uid, status, free_bullet: left }] }]);
  /** How many shots leave within a second. */
  const shots = async () => {
    const before = played.bodies('21/8').length;
    for (let i = 0; i < 5; i++) {
      played.pass(200);
      await played.settle();
    }
    return played.bodies('21/8').length - before;
  };
  free(32, 2);
  table.gun.setMode('lock');
  const { x, y } = table.world.fishScreen('fish_7')!;
  // The finger stays down to the end of the test, so the lock would fire on whenever it is allowed
  // to.
  played.touch('down', x, y);
  await played.settle();
  // Nobody has told yet what is left.
  expect([played.bodies('21/8').length, await shots()]).toEqual([1, 0]);
  // News later than the last shot releases exactly one more. With none left, the next message
  // releases nothing, since that last bullet may still come back.
  free(32, 1);
  expect(await shots()).toBe(1);
  free(32, 0);
  expect(await shots()).toBe(0);
  free(0, 0);
  expect([await shots(), table.gun.mode]).toEqual([0, 'normal']);
});

test('where the authority ends free shots only with the next one, that one is the player’s to fire', async () => {
  const { played, table, uid } = await modes();
  played.table.swim('fish_7', 1, { bornAt: played.table.at - 6000, radius: 80 });
  // The authority repeats every 200 ms that the mode is on with no bullets left, so the status
  // itself never ends it.
  const pass = async (ms: number) => {
    for (let at = 0; at < ms; at += 200) {
      played.pass(200);
      hear(played, [65, { split_status: [{ role_id: uid, status: 32, free_bullet: 0 }] }]);
      await played.settle();
    }
  };
  await pass(400);
  const tap = async () => {
    const { x, y } = table.world.fishScreen('fish_7')!;
    played.touch('down', x, y);
    played.touch('up', x, y);
    await played.settle();
    return played.bodies('21/8').length;
  };
  table.gun.setMode('lock');
  // It may still come back, and the lock goes on.
  expect([await tap(), await tap()]).toEqual([1, 1]);
  // Goes past the 6000 ms in which the last bullet may return. The lock is dropped at that moment
  // instead of firing a paid shot by itself; only the next tap fires.
  await pass(7000);
  expect([played.bodies('21/8').length, table.gun.mode]).toEqual([1, 'normal']);
  expect(await tap()).toBe(2);
});

test('buttons that do nothing during free shots look so, and no press on them is a shot', async () => {
  const { played, table, uid } = await modes();
  const shown = (caption: string) =>
    [...table.layers.hud.walk()].findLast((node) => node.script(AccessibleButton)?.caption === caption)!;
  const look = () => [BUTTONS.moreBet, BUTTONS.auto].map((caption) => shown(caption).parent!.alpha);
  played.pass();
  expect(look()).toEqual([1, 1]);
  hear(played, [65, { split_status: [{ role_id: uid, status: 32, free_bullet: 2 }] }]);
  played.pass();
  expect(look().every((alpha) => alpha < 1)).toBe(true);
  const auto = shown(BUTTONS.auto);
  // The dimmed button must still be what the touch hits. If it let touches through, a press on it
  // would reach the water and fire.
  expect(hitTest(table.layers.scene, auto.toStage({ x: 5, y: 5 }))).toBe(auto);
  bubble(auto, 'click', { x: 0, y: 0, pointerId: 1 });
  expect(table.gun.mode).toBe('normal');
});

test('a weapon takes one touch in place of a shot, and holds mode and bet until its last award', async () => {
  const played = await enterTable(5001);
  const { table } = played.battle;
  // The acceptance is heard inside the request itself. It counts only because `Weapons` notes the
  // submitted bullet before it asks.
  const accept = async () => hear(played, [4, { code: 1 }, 38]);
  const use = vi.spyOn(table.port, 'sourceAction').mockImplementation(accept);
  const { uid } = table;
  const grant = { uid, weapon_type: 16, grant_bulletid: '5', grant_multi: 2500 };
  const until = String(table.state!.at + 20_000);
  hear(played, [6, { ...grant, grant_end_time: until, grant_phase: 1 }, 38]);
  table.changeBet(1);
  expect(use).not.toHaveBeenCalled();

  // The second touch comes before the state that tells of the use.
  for (const x of [640, 700]) {
    played.touch('down', x, 200);
    played.touch('up', x, 200);
    await played.settle();
  }
  const weapon = expect.objectContaining({ bulletid: '5', fish_id: '0', bomb: [] });
  expect(use.mock.calls).toEqual([[38, 3, { weapon_type: 16, weapon }]]);
  expect(played.bodies('21/8')).toEqual([]);

  // Phase 2 means the weapon is in use: touches are swallowed until the award marked
  // `grant_final`, and the touch after that is an ordinary shot.
  hear(played, [6, { ...grant, grant_end_time: until, grant_phase: 2 }, 38]);
  played.touch('down', 640, 200);
  expect(played.bodies('21/8')).toEqual([]);
  played.touch('up', 640, 200);
  hear(played, [42, { uid, bulletid: '5', weapon_type: 16, grant_final: true, dead_fish: [] }]);
  played.touch('down', 640, 200);
  expect(played.bodies('21/8')).toHaveLength(1);
});

test('the panel of automatic fishing holds fire back, and makes way for what the player has won', async () => {
  const played = await enterTable(5001);
  const { claims, gun, state, uid } = played.battle.table;
  gun.setMode('lock');
  claims.takesButton('auto', 'auto');
  played.touch('down', 640, 200);
  expect([claims.holdsFire, played.bodies('21/8'), gun.mode]).toEqual([true, [], 'lock']);
  const grant = { uid, weapon_type: 16, grant_bulletid: '5', grant_end_time: String(state!.at + 20_000) };
  // A weapon in use claims the table, so the panel has to give way by the next frame.
  hear(played, [6, { ...grant, grant_phase: 2 }, 38]);
  played.pass();
  expect(claims.holdsFire).toBe(false);
});

test.each([
  { why: 'opens once it can be seen', isOpen: true, meanwhile: (played: PlayedRoom) => played.pass(4000) },
  {
    why: 'stays away from who has stopped waiting',
    isOpen: false,
    // 4000 ms of waiting still opens the panel and 6000 no longer does, so the limit lies between
    // them.
    meanwhile: (played: PlayedRoom) => played.pass(6000),
  },
  {
    why: 'stays away from who fires in another way by then',
    isOpen: false,
    meanwhile: ({ battle }: PlayedRoom) => battle.table.gun.setMode('lock'),
  },
])('the panel of automatic fishing $why', async ({ isOpen, meanwhile }) => {
  const played = new PlayedRoom(5001);
  const late = { areHere: () => false, bring: () => new Promise<void>((resolve) => (come = resolve)) };
  let come!: () => void;
  // Has to be replaced before the room is entered. What is read first arrives as usual, while the
  // rest stays away until `come` is called.
  Object.assign(played.battle.table.art, { ahead: async (read: () => Promise<unknown>) => [await read(), late] });
  await played.room.enter();
  played.pass();
  const { claims } = played.battle.table;
  claims.takesButton('auto', 'auto');
  expect([claims.by.panel!.isOpen, played.told.at(-1)]).toEqual([false, AUTO_FISHING.coming]);
  meanwhile(played);
  late.areHere = () => true;
  come();
  await played.settle();
  expect(claims.by.panel!.isOpen).toBe(isOpen);
});

test('what is told of a player who has just come is shown at his seat', async () => {
  const played = await enterTable(5005);
  const { gateway } = played.table;
  const before = gateway.room!;
  const [own] = before.players;
  const state = { ...before, players: [own!, { ...own!, seat: 2, displayId: '77', sessionId: 'another' }] };
  const writeLevel = vi.fn();
  // The new state is passed in because the gateway doesn't hold it yet. The stub must sit on the
  // seat's extras before the message is heard.
  Object.assign(played.battle.table.seats.extrasOf('77', state)!, { writeLevel });
  gateway.room = state;
  hear(played, [3, { role: [{ uid: '77', level: 5 }] }]);
  expect(writeLevel).toHaveBeenCalledWith('5');
});
