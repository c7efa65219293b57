/*
 * Drives the menu from the outside, with a bare armature instead of a pack's art and a clock that
 * stands still until a test moves it. figure builds the armature, makeMenu puts a menu on it with
 * mocked options and collects the ids of the sounds it asks for. A test then presses buttons or
 * calls the menu, lets time go by with pass, and looks at what is seen, heard and reported. What a
 * press changes in the items shows only after the next pass, since tick lays them out.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { armatureActor, createDragonDisplayFactory, PymAudioSettings } from '../art';
import { PymOriginalMenu } from './PymOriginalMenu';
import { menuButtons, PLACE_BONES, type PymMenuRow } from './PymOriginalMenuSource';

/**
 * The 9 frames of an animation at 30 frames a second: 9 / 30 s = 300 ms.
 */
const OPENING_MS = 300;

afterEach(() => vi.restoreAllMocks());

/** Its arrow turns round when it has closed. */
const ARROW = 'Battle_Menu_Area';
/**
 * The arrow keeps its picture for 8 frames of the closing and then has the display index -1, which
 * tells the end of Off from its beginning.
 */
const turning = [{ name: ARROW, displayFrame: [{ duration: 8 }, { value: -1 }] }];

/** A figure without a picture that opens and closes in 9 frames. */
function figure(lacking?: string) {
  const factory = createDragonDisplayFactory();
  // An area left out loses its slot and both of its possible bones, so that no way of naming the
  // bones can find it.
  const places = [...PLACE_BONES].filter(([area]) => area !== lacking);
  const armature = {
    name: 'Menu',
    type: 'Armature',
    frameRate: 30,
    bone: [{ name: 'root' }, ...places.flatMap((names) => names.map((name) => ({ name, parent: 'root' })))],
    slot: places.map(([area, bone]) => ({ name: area, parent: bone })),
    skin: [{ name: '', slot: [{ name: ARROW, display: [{ name: 'arrow' }] }] }],
    animation: ['On', 'Off', 'Idle'].map((name) => ({ name, duration: 9, slot: name === 'Off' ? turning : [] })),
  };
  const file = { name: 'Menu', version: '5.5', compatibleVersion: '5.5', frameRate: 30, armature: [armature] };
  factory.parseDragonBonesData(file, 'Menu');
  return factory;
}

/**
 * Without rows the data has no BattleOptionButton at all, so the menu falls back on the buttons of
 * its game's own source.
 */
function makeMenu(pack: number, lacking?: string, rows?: readonly PymMenuRow[]) {
  const factory = figure(lacking);
  const parent = new SceneNode();
  const sounds: (number | string)[] = [];
  const audio = new PymAudioSettings();
  const options = {
    stopFire: vi.fn(),
    inputBlocked: vi.fn(() => false),
    onExit: vi.fn(async () => {}),
    onHelp: vi.fn(),
    onError: vi.fn(),
    audio,
  };
  let arrow: { readonly displayIndex: number } | null = null;
  const menu = new PymOriginalMenu(parent, pack, options, {
    pack: () => pack,
    data: () => ({
      DragonBones: [{ id: 602, dragonBonesName: 'Menu', armatureName: 'Menu' }],
      ...(rows && { BattleOptionButton: rows.map((row) => ({ ...row })) }),
    }),
    make(_, label) {
      const actor = armatureActor(factory, 'Menu', 'Menu', label);
      arrow = actor.armature.getSlot(ARROW);
      return actor;
    },
    sound: (id) => void sounds.push(id),
  });
  let now = 0;
  const clock = vi.spyOn(performance, 'now').mockReturnValue(now);
  // Moves the mocked clock and the animations by the same time and ticks only then, so that the
  // tick sees the figure as it is at the new moment.
  const pass = (ms: number) => {
    clock.mockReturnValue((now += ms));
    factory.dragonBones.advanceTime(ms / 1000);
    menu.tick();
  };
  pass(0);
  // The root's first child is the figure. After it come the buttons in the order they were added:
  // 0 the menu, 1 sound, 2 the way out, 3 help.
  const buttons = () => parent.children[0]!.children.slice(1);
  return {
    menu,
    parent,
    sounds,
    audio,
    options,
    pass,
    openUp() {
      menu.setOpen(true, false);
      pass(OPENING_MS);
      pass(OPENING_MS);
    },
    press: (index: number) => buttons()[index]!.click(),
    /** The menu button and the items that the player sees. */
    seen: () => buttons().filter(({ visible }) => visible).length,
    arrow: () => arrow?.displayIndex,
  };
}

test('the items appear once the menu has opened, also by a double tap, and go as soon as it closes', () => {
  const { press, pass, seen, sounds, options, menu } = makeMenu(7003);
  expect(seen()).toBe(1);
  press(0);
  press(0);
  pass(OPENING_MS / 2);
  expect([menu.isOpen, seen()]).toEqual([true, 1]);
  pass(OPENING_MS);
  expect(seen()).toBe(4);
  press(0);
  // No time has to pass for the items to go: a closed menu hides them at the next tick, while Off
  // is still running.
  pass(0);
  expect([menu.isOpen, seen(), sounds]).toEqual([false, 1, [201, 202]]);
  pass(OPENING_MS * 2);
  options.inputBlocked.mockReturnValue(true);
  press(0);
  expect(menu.isOpen).toBe(false);
});

test('in 7001 it looks closed from the beginning', () => {
  const { arrow, pass } = makeMenu(7001);
  pass(OPENING_MS);
  // Only the end of Off gives -1. The first frame of any animation here would leave the arrow's
  // picture in place.
  expect(arrow()).toBe(-1);
});

test('in 7001 it makes way for an attack, and comes back half a second after it', () => {
  const { menu, parent, sounds } = makeMenu(7001);
  const [root] = parent.children;
  menu.setOpen(true, false);
  menu.updateAttackStatus(false, 1000);
  expect([menu.isOpen, root!.visible, sounds]).toEqual([false, false, []]);
  // The last shot at 1000 keeps the menu away for 500 ms, so it is still hidden at 1499 and back
  // at 1500.
  const shows = [1499, 1500].map((now) => {
    menu.updateAttackStatus(true, now);
    return root!.visible;
  });
  expect(shows).toEqual([false, true]);
  const other = makeMenu(7003);
  other.menu.updateAttackStatus(false, 1000);
  expect(other.parent.children[0]!.visible).toBe(true);
});

test('leaving shuts the menu until the answer is there, and a refusal leaves it usable', async () => {
  const { menu, options, sounds, press, openUp } = makeMenu(7004);
  openUp();
  let refuse = (_: unknown) => {};
  // The answer stays open until refuse is called, which holds the menu in its exiting state
  // meanwhile.
  options.onExit.mockReturnValue(new Promise((_, reject) => (refuse = reject)));
  press(2);
  press(2);
  menu.setOpen(true);
  // openUp is silent, so 204 belongs to the leaving alone. The second press and the call to open
  // add neither an exit nor a sound.
  expect([menu.isOpen, options.onExit.mock.calls.length, sounds]).toEqual([false, 1, [204]]);
  refuse('OFFLINE');
  await vi.waitFor(() => expect(options.onError).toHaveBeenCalledWith('OFFLINE'));
  await vi.waitFor(() => {
    menu.setOpen(true);
    expect(menu.isOpen).toBe(true);
  });
});

test('the sound item switches the stored setting', () => {
  const { audio, press, sounds, menu, openUp } = makeMenu(7001);
  openUp();
  press(1);
  expect([audio.snapshot().muted, menu.evidence().muted]).toEqual([true, true]);
  // Both presses count although the clock hasn't moved: only the menu button ignores a double tap.
  press(1);
  expect([audio.snapshot().muted, sounds]).toEqual([false, [202, 201]]);
});

test('a figure without a place for a button is refused', () => {
  expect(() => makeMenu(7001, 'Battle_Home_Area')).toThrow('PYM_ORIGINAL_MENU_AREA:Battle_Home_Area');
});

test("a row of the pack's own without a place has no button, and the menu tells when there is no way out", () => {
  // No bone or slot is called Elsewhere, so the menu button, sound and help remain: 3 are seen.
  const rows = menuButtons(60).map((row) => (row.enumName === 'HOME' ? { ...row, areaSlotName: 'Elsewhere' } : row));
  const { menu, openUp, seen } = makeMenu(7003, undefined, rows);
  openUp();
  expect([seen(), menu.leadsOut, makeMenu(7003).menu.leadsOut]).toEqual([3, false, true]);
});
