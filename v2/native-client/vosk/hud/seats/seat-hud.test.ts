/*
 * Drives the finished seat controls through a simulated hand: it presses at stage points, steps
 * the frames by hand, and reads back the visible texts, the noted actions and the shots. `open`
 * builds the controls for one game, with art from a made-up package. The frame times are chosen
 * around a slide of 0.3 s and the menu's stay of 3 s.
 */
import { expect, test } from 'vitest';
import { VOSK_CANNONS } from '../../../../src/vosk/cannons';
import { fullPackage, Hand, notedActions } from '../testing/hand';
import { prepareVoskSeatHud } from './seat-art';
import { createVoskSeatHud } from './seat-hud';

/**
 * Only time and value matter to these tests; the other fields are there to complete a key.
 */
const keys = (...pairs: [at: number, value: number][]) =>
  pairs.map(([at, value]) => ({ at, value, mode: 0, incoming: 0, outgoing: 0 }));
const channel = (property: string, component: number, ...pairs: [number, number][]) => ({
  property,
  component,
  keys: keys(...pairs),
});
/** The menu slides by 150 in 0.3 s. */
const slide = (from: number, to: number) => ({
  duration: 0.3,
  speed: 1,
  tracks: [],
  channels: new Map([
    ['', [channel('position', 0, [0, from], [0.3, to])]],
    ['Arrow', [channel('position', 0, [0, 15]), channel('scale', 0, [0, 1])]],
  ]),
});
/**
 * Every path that doesn't end in "Open" gets the closing slide, the light's clip included.
 */
const quill = () =>
  fullPackage(14003, { clip: async (path: string) => (path.endsWith('Open') ? slide(-930, -780) : slide(-780, -930)) });

/**
 * `history` is left out on purpose of the side menu's test: its entry then has no press.
 */
const ALL = ['exit', 'settings', 'rules', 'minus', 'plus', 'auto', 'lock', 'inventory', 'speed'];

async function open(sourceId: 14003 | 38002) {
  const hand = new Hand();
  const { calls, actions } = notedActions(...ALL);
  const art = await prepareVoskSeatHud(sourceId === 14003 ? quill() : fullPackage(sourceId));
  const hud = createVoskSeatHud(hand.room, art, actions);
  // Seat 1 has a cannon but no player, and seat 3 a player but no cannon, as only three cannons
  // are passed. So one is free and the other shows nothing.
  const show = (ownSeat: number, isAuto = false) =>
    hud.updateSeats(
      [
        { seat: 0, displayName: 'Ann', balance: '1234567.5', cost: '1' },
        { seat: 2, displayName: 'Bea', balance: '999', cost: '7' },
        { seat: 3, displayName: 'Cas', balance: '88' },
      ],
      ownSeat,
      VOSK_CANNONS[sourceId].slice(0, 3),
      '2.5',
      isAuto,
      false,
    );
  return { hand, calls, hud, show };
}

test('a seat shows its player, or that it is free; without a cannon it shows nothing', async () => {
  const { hand, show } = await open(38002);
  show(0);
  // The own seat shows the own cost 2.5 in place of its row's 1. Seat 1 adds no text, because this
  // game's waiting sign is a picture.
  expect(hand.texts()).toEqual(['1,234,567.5', '2.5', 'Ann', '999', '7', 'Bea', '自动', '锁定', '菜单']);
  const twin = await open(14003);
  twin.show(2, true);
  // Now seat 2 is the own one and shows 2.5, while seat 0 falls back to its row's cost. This game
  // has no names.
  const seats = ['1,234,567.5', '1', '等待加入', '999', '2.5'];
  expect(twin.hand.texts().slice(0, 7)).toEqual([...seats, '取消', '锁定']);
});

test('the weapon buttons stand at the own cannon, and no press on a control is a shot', async () => {
  const { hand, calls, show } = await open(14003);
  show(0);
  hand.press(576 - 167, 961);
  show(2);
  // Seat 2 is at the upper edge, so the height is mirrored: 1080 - 961 = 119.
  hand.press(576 + 167, 119);
  hand.press(1843, 334);
  // The speed begins at 4, so three presses go round once: 1, 2, 4.
  for (let i = 0; i < 3; i++) hand.press(1843, 746);
  expect(calls).toEqual(['minus', 'plus', 'auto', 'speed 1', 'speed 2', 'speed 4']);
  expect(hand.shots).toBe(0);
  hand.press(960, 400);
  expect(hand.shots).toBe(2);
});

test('the side menu of 14003 comes in, takes no press on its way, and leaves by itself or with a choice', async () => {
  const { hand, calls, hud } = await open(14003);
  const isOpen = () => hand.texts().includes('声音');
  // Where the arrow stands: 960 - 930 + 15 = 45 when shut, 960 - 780 + 15 = 195 when open.
  const tab = (at: number) => hand.press(at === 0 ? 45 : 195, 540);
  hud.draw(0);
  tab(0);
  // The slide begins at 100, which also sets the closing time to 3100; at 300 it is two thirds
  // done.
  for (const now of [100, 300]) hud.draw(now);
  // The sound button is under this point by now, but the cover takes the press.
  hand.press(40, 613);
  expect(calls).toEqual([]);
  hud.draw(500);
  expect(isOpen()).toBe(true);
  // Exactly at the closing time the way out begins; the frame at 3500 is past its end.
  hud.draw(3100);
  hud.draw(3500);
  expect(isOpen()).toBe(false);

  tab(0);
  for (const now of [4000, 4400]) hud.draw(now);
  hand.press(90, 540 - 73); // the bets, which the room doesn't show
  // The sound entry: 540 + 73 = 613.
  hand.press(90, 613);
  expect(calls).toEqual(['settings']);
  // The choice started the closing slide, which counts from the first of these frames.
  for (const now of [4500, 4900]) hud.draw(now);
  expect(isOpen()).toBe(false);
  expect(hand.shots).toBe(0);
});

test('the drawer of 38002 closes before what was chosen begins', async () => {
  const { hand, calls } = await open(38002);
  hand.press(100, 449);
  // The button that closes the drawer has no title, so it is missing from the texts.
  expect(hand.texts()).toEqual(['自动', '锁定', '设置', '退出']);
  hand.press(260, 825);
  expect(hand.texts()).toEqual(['自动', '锁定', '菜单']);
  expect(calls).toEqual(['exit']);
});

test('other games have other seats', async () => {
  await expect(prepareVoskSeatHud(fullPackage(38001))).rejects.toThrow('VOSK_SEAT_HUD_SOURCE');
});
