/*
 * Plays the special cannons of the 7001 family against a made-up pack: choosing and paying, free
 * shots, drills, bursts and boss entrances. `enter` loads a pack and configures a room, `members`
 * reports the table, and `pass` moves the time and ticks. The results are read from the scene
 * itself, as the names of visible nodes on the two barrels, in the dock and on the field, together
 * with the sounds heard and the calls made to the host. The variables below are shared by the
 * helpers and set anew before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { PYM_DRILL } from '../../../src/pym/weapons';
import type { Shooter } from '../../battle-base/part';
import type { ImpactBody, LaunchBody, TableMember } from '../../battle-base/records';
import { Dragon7001Features } from './Dragon7001Features';
import type { Station } from './forts/SeatForts';
import { StagePack, type Figure } from './testing/StagePack';

/**
 * The clips last 200 ms, so a `pass(250)` in the tests takes a change of cannon past its end.
 */
const gun = (labels: string): Figure => ({
  clips: Object.fromEntries(['Idle', 'Fire', 'In', 'Out', 'Out_FX'].map((clip) => [labels + clip, 200])),
});
const button: Figure = { clips: { Idle: 100, On: 100, Disable: 100 }, slots: { MSG: undefined, FNT: undefined } };
const burst: Figure = { clips: { Hit: 300 } };

/**
 * Node names in the expectations come from these armatures, so renaming one here changes what
 * `cannons` and the field report.
 */
const FIGURES = {
  Battle_UI_ExGun_BTN: Object.fromEntries(
    ['01', '02', 'Firework', 'Tiger', 'Dragon'].map((name) => [`Extragun_${name}`, button]),
  ),
  'Fish_GunSpecial@base': {
    ...Object.fromEntries(['FRZ', 'FRZ_EX', 'FRZ_Tiger', 'FRZ_Dragon'].map((name) => [name, gun('Gun_')])),
    FRZ_Tiger_Hit: { clips: { Normal: 300 } },
  },
  FishGun: { BazookaGun_L1: gun('Gun_'), MegaDrill: gun('Gun_') },
  Battle_FishGun: { Special_Gun_1: gun(''), Free_Gun_1: gun(''), Special_Gun_1_End: burst, Special_Gun_1_Hit: burst },
};

const MACHINE_CANNON = 5;
const [TIGER, DRAGON] = [11, 12];

let heard: string[];
let pack: StagePack;
let id: number;
let field: SceneNode;
let barrels: SceneNode[];
let stations: Map<number, Station>;
/**
 * The node in which the dock puts its buttons; `buttons` searches it.
 */
let design: SceneNode;
let features: Dragon7001Features;
let blocked: boolean;
/** The player's own critical movie. */
let movie: { blocking: boolean };
/**
 * Records the order in which the features ask the host to stop firing and tell it of a paid
 * change.
 */
let calls: string[];
const own = { seat: 0, sessionId: 'mine' } as TableMember;
const peer = { seat: 1, sessionId: 'other' } as TableMember;
const by = (mine: boolean) => ({ own: mine, now: performance.now() }) as Shooter;

function enter(
  game: number,
  paidBulletTypes: number[],
  { figures = FIGURES, fonts = ['Battle_UI_Extragun_FNT'] } = {},
) {
  id = game;
  pack = new StagePack(game, {
    figures,
    fonts,
    sounds: [201, 202, 1203, 1204, 7],
    tables: {
      Billboard: [
        {
          id: 3,
          componentName: 'BossFXBillboardComponent',
          resID: 1,
          titleSpriteID: 1,
          titleSlotName: 'MSG',
          soundID: 7,
        },
      ],
      DragonBones: [{ id: 1, dragonBonesName: 'FishGun', armatureName: 'MegaDrill' }],
      ImageData: [{ id: 1, textureName: 'Boss' }],
    },
  });
  heard = pack.heard;
  // The pack must stand before this, as the features build their buttons from its figures; the
  // first `members` follows, since prices depend on its power.
  features.configure({
    scope: { roomId: 'r', sessionId: 'mine', epoch: 1 },
    pack: game,
    snapshot: { paidBulletTypes } as never,
    own,
  });
  members();
}

/**
 * Seating someone again replaces the barrel node too, so whatever stood on the old one is not
 * counted by `cannons`.
 */
function sitDown(seat: number, sessionId: string) {
  const barrel = (barrels[seat] = new SceneNode());
  stations.set(seat, { sessionId, barrel, native: { root: barrel.add(new SceneNode('ordinary')) } });
}

function members(mine: Partial<TableMember> = {}, theirs: Partial<TableMember> = {}, power = 100) {
  // `own` is changed in place, so the features keep seeing the object they were configured with,
  // and its magazine is emptied unless one is given. The peer is a fresh copy on each call.
  const room = { members: [Object.assign(own, { magazine: null }, mine), { ...peer, ...theirs }] };
  const freeAmmo = (own.magazine?.remaining ?? 0) > 0;
  features.members({ room, own, ownSeat: 0, pack: id, power, freeAmmo, blocked: false } as never);
}

/**
 * Timers and the pack's figures move by the same amount before the tick, so the features see both
 * at the new time.
 */
function pass(ms: number) {
  vi.advanceTimersByTime(ms);
  pack.pass(ms);
  features.tick(performance.now());
}

/** What stands on the two seats. */
const cannons = () =>
  barrels.map(({ children }) => children.flatMap(({ visible, name }) => (visible ? name : [])).join());

/**
 * A button is known by its first child, the Extragun figure. The index used by `choose` follows
 * the order of the walk, so in 7003 it is 0 for type 13, 1 for the tiger and 2 for the dragon.
 */
const buttons = () => [...design.walk()].filter(({ children }) => children[0]?.name.startsWith('Extragun'));
const choose = (index: number) => buttons()[index]!.click();
const magazine = (type: number, remaining = 1) => ({ magazine: { type, remaining, power: 1, cannonId: '1' } });

/**
 * The way from 0,0 to 600,800 is 1000 long, and at speed 1000 the shot lands after 1000 ms. The
 * tests look shortly before and after that moment.
 */
const launch = (seat: number, type: number): LaunchBody =>
  ({
    seat,
    combat: {
      mechanic: { dragon7001: { type } },
      projectiles: [
        {
          id: 'shot',
          startDelayMs: 0,
          speed: 1000,
          flight: [
            { x: 0, y: 0 },
            { x: 600, y: 800 },
          ],
        },
      ],
    },
  }) as unknown as LaunchBody;

beforeEach(() => {
  vi.useFakeTimers();
  [calls, blocked, movie] = [[], false, { blocking: false }];
  field = new SceneNode();
  design = new SceneNode();
  barrels = [];
  stations = new Map();
  sitDown(0, 'mine');
  sitDown(1, 'other');
  features = new Dragon7001Features(
    design,
    { field, stations },
    {
      // No server answers here: both requests reject, and a test that needed their result would
      // have to replace them.
      action: () => Promise.reject(new Error()),
      finish: () => Promise.reject(new Error()),
      abandon: () => {},
      fail: () => {},
      stop: () => void calls.push('stop'),
      paidChange: () => void calls.push('paidChange'),
      controlsBlocked: () => blocked,
      // Read anew on each call, so a test can set `movie.blocking` in the middle of its run.
      cinematics: () => ({ ...movie, play: () => false }),
    },
  );
});

test('the player takes a paid cannon and puts it back; his fire ends with either', () => {
  enter(7001, [12, 13]);
  choose(0);
  expect([features.selected, features.changing, cannons()[0]]).toEqual([12, true, 'FRZ']);
  // A second click while the cannon is still changing is ignored: the selection stays at 12, and
  // neither a call nor a sound is added.
  choose(0);
  expect(features.selected).toBe(12);
  pass(250);
  choose(0);
  expect([features.selected, cannons()[0]]).toEqual([0, 'ordinary']);
  // Both the taking and the putting back stop the fire first and then report the change.
  expect(calls).toEqual(['stop', 'paidChange', 'stop', 'paidChange']);
  expect(heard).toEqual(['201', '202']);
});

test('the dock shows what the room offers, at the price of the bet', () => {
  enter(7003, [TIGER, DRAGON]);
  const shown = () => features.evidence().buttons.map(({ type, price, visible }) => visible && `${type}:${price}`);
  // Prices are multiples of the bet: at 100 the tiger costs 6 times and the dragon 15 times as
  // much, and at 200 both double. Type 13 is not offered by the room, so its button is hidden.
  expect(shown()).toEqual([false, '11:600', '12:1500']);
  members({}, {}, 200);
  expect(shown()).toEqual([false, '11:1200', '12:3000']);
  blocked = true;
  // The tick lets the features see that controls are blocked; the click after it must change
  // nothing.
  pass(50);
  choose(1);
  expect(features.selected).toBe(0);
});

test('without the font of the prices the buttons tell all else', () => {
  enter(7003, [TIGER, DRAGON], { fonts: [] });
  const told = () => features.evidence().buttons.map(({ selected, enabled }) => [selected, enabled]);
  choose(2);
  expect(told().slice(1)).toEqual([
    [false, true],
    [true, true],
  ]);
  // Free shots in the magazine switch off the whole dock, the chosen button included.
  members(magazine(MACHINE_CANNON));
  expect(told().flat()).not.toContain(true);
});

test('a cannon or button that the pack lacks costs no other one', () => {
  const without = <Figures extends object>(figures: Figures, name: keyof Figures) =>
    Object.fromEntries(Object.entries(figures).filter(([each]) => each !== name)) as Figures;
  const figures = {
    ...FIGURES,
    Battle_UI_ExGun_BTN: without(FIGURES.Battle_UI_ExGun_BTN, 'Extragun_Tiger'),
    Battle_FishGun: without(FIGURES.Battle_FishGun, 'Free_Gun_1'),
  };
  enter(7003, [TIGER, DRAGON], { figures });
  expect(features.evidence().buttons.map(({ type }) => type)).toEqual([13, DRAGON]);
  // The player's machine cannon has no figure in this pack, so his ordinary one stays, while the
  // drill of the other seat still appears.
  members(magazine(MACHINE_CANNON), magazine(PYM_DRILL));
  expect(cannons()).toEqual(['ordinary', 'Special_Gun_1']);
});

test("the paid cannons rest during the player's own critical movie", () => {
  enter(7004, [11, 12]);
  const enabled = () => features.evidence().buttons.map((button) => button.enabled);
  movie.blocking = true;
  pass(50);
  choose(0);
  expect([features.selected, ...enabled()]).toEqual([0, false, false]);
  movie.blocking = false;
  pass(50);
  expect(enabled()).toEqual([true, true]);
});

test('free shots put the paid cannon away, and the player chooses anew after them', () => {
  enter(7003, [TIGER, DRAGON]);
  choose(1);
  members(magazine(MACHINE_CANNON));
  // A click during the free shots is refused, so the selection stays 0 and is not taken up later
  // either.
  choose(1);
  pass(250);
  expect([features.selected, cannons()[0]]).toEqual([0, 'Free_Gun_1']);
  members();
  pass(250);
  expect([features.selected, cannons()[0]]).toEqual([0, 'ordinary']);
});

test('an own shot that left before the choice leaves the new cannon standing', () => {
  enter(7001, [12, 13]);
  choose(1);
  // Type 0 is an ordinary shot. It must not put away the paid cannon chosen while it was on its
  // way.
  features.launch(launch(0, 0), by(true));
  expect(cannons()[0]).toBe('FRZ_EX');
});

test("another's paid cannon stays until he fires something else, his free one until its last shot has landed", () => {
  enter(7003, []);
  features.launch(launch(1, TIGER), by(false));
  // This report holds no magazine for the peer, so his cannon is known from his shots alone and
  // has to outlast it.
  members();
  expect(cannons()[1]).toBe('FRZ_Tiger');
  features.launch(launch(1, MACHINE_CANNON), by(false));
  // At 900 ms the shot is still flying; 200 ms more bring it down, and another 250 let the free
  // cannon leave.
  pass(900);
  members();
  expect(cannons()[1]).toBe('Free_Gun_1');
  pass(200);
  members();
  pass(250);
  expect(cannons()[1]).toBe('ordinary');
});

test('whoever takes a seat at once has a cannon of his own', () => {
  enter(7003, []);
  features.launch(launch(1, TIGER), by(false));
  // Another session and a new barrel on the same seat: the tiger of the one before must not move
  // over.
  sitDown(1, 'next');
  members();
  expect(cannons()[1]).toBe('ordinary');
});

test('the drill of 7001 takes its cannon along; that of 7003 bursts where its way ends', () => {
  enter(7001, []);
  members({}, magazine(PYM_DRILL));
  features.launch(launch(1, PYM_DRILL), by(false));
  pass(900);
  // The drill itself has left the barrel, so the seat is empty until the flight ends at 1000 ms.
  expect(cannons()[1]).toBe('');
  pass(200);
  expect(cannons()[1]).toBe('MegaDrill');

  enter(7003, []);
  features.launch(launch(0, PYM_DRILL), by(true));
  // Just after landing: the burst stands at the last point of the flight. Its clip lasts 300 ms,
  // so 350 more remove it.
  pass(1050);
  expect(field.children.map(({ name, x, y }) => [name, x, y])).toEqual([['Special_Gun_1_End', 600, 800]]);
  pass(350);
  expect(field.children).toHaveLength(0);
});

test('a shot bursts once where it ends, whether or not the point says whose it is', () => {
  enter(7003, []);
  const impacts = [
    { x: 30, y: 40 },
    { x: 31, y: 41 },
  ];
  // One shot ended but two points came, neither with an id. One burst at the first point is
  // expected, not one for each point.
  const mechanic = { dragon7001: { type: TIGER }, endedProjectileIds: ['shot'] };
  features.impact({ combat: { mechanic, impacts } } as unknown as ImpactBody, by(false));
  expect(field.children.map(({ name, x }) => [name, x])).toEqual([['FRZ_Tiger_Hit', 30]]);
});

test.each([
  { why: 'a fresh one', event: { symbolId: 104, at: 0 }, shown: 200 },
  { why: 'one that is only named', event: { name: '招財金蟾來襲', at: 0 }, shown: 200 },
  { why: 'nobody known', event: { name: '小丑鱼', at: 0 }, shown: undefined },
  { why: 'one that would be over by now', event: { symbolId: 104, at: -300 }, shown: undefined },
  { why: 'one from the future', event: { symbolId: 104, at: 200 }, shown: undefined },
])('a boss is announced once: $why', ({ event, shown }) => {
  enter(7001, []);
  const enters = { id: 'e', kind: 'boss-enter', ...event };
  // The second call repeats the same id, so it answers nothing even where the first one was shown.
  expect([features.world(enters, 0), features.world(enters, 0)]).toEqual([shown, undefined]);
});

test('nothing of a room stays behind', () => {
  enter(7003, [TIGER]);
  // Leaves a paid cannon on the own seat and a free one on the other, with its shot in flight, so
  // `clear` has both kinds to undo without any time passing.
  choose(1);
  features.launch(launch(1, MACHINE_CANNON), by(false));
  features.clear();
  expect([features.selected, ...cannons()]).toEqual([0, 'ordinary', 'ordinary']);
});
