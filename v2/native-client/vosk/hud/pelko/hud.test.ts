/*
 * Plays the controls through simulated presses and frame times, and checks the texts on screen and
 * the actions that were called. Every test opens a fresh HUD, whose local clock moves only when
 * the test says so.
 */
import { expect, test } from 'vitest';
import { fullPackage, Hand, notedActions } from '../testing/hand';
import { createVoskPelkoHud } from './hud';
import { prepareVoskPelkoHud } from './hud-art';

const PLACES = [
  { x: 516, y: 128 },
  { x: 1404, y: 128 },
  { x: 516, y: 996 },
  { x: 1404, y: 996 },
];

async function open() {
  const hand = new Hand();
  const { calls, actions } = notedActions('exit', 'settings', 'minus', 'plus', 'auto', 'lock', 'useProp');
  // Without digits of its own the HUD writes amounts in plain letters, which a test can read.
  const art = await prepareVoskPelkoHud(fullPackage(38003));
  const plain = { balanceDigits: {}, cannonDigits: {}, propDigits: {}, activePropDigits: {} };
  let now = 0;
  const hud = createVoskPelkoHud(hand.room, { ...art, ...plain }, actions, () => now);
  // Sets the clock before drawing, so that the HUD's own clock and the frame time agree.
  const at = (ms: number) => hud.draw((now = ms));
  return { hand, calls, hud, at };
}

test('seats show names, amounts and costs; the own name makes room for the panel', async () => {
  const { hand, hud } = await open();
  const rows = [
    { seat: 0, displayName: 'Ann', balance: '1234567.89', cost: '1' },
    { seat: 3, displayName: 'Bea', balance: '0' },
  ];
  const buttons = ['菜单', '自动', '锁定', '召唤', '0', '冰冻', '0', '狂暴', '0'];
  hud.updateSeats(rows, 0, PLACES, '2.5', false, false);
  // The room's 2.5 replaces the row's older cost of 1, and Bea, who has no cost, adds no text for
  // it.
  expect(hand.texts()).toEqual(['1,234,567.89', 'Ann', '2.5', '0', 'Bea', ...buttons]);
  hud.setAutoPanelOpen(true);
  // A second update shows that new rows don't bring the hidden name back.
  hud.updateSeats(rows, 0, PLACES, '2.5', false, false);
  expect(hand.texts()).toEqual(['1,234,567.89', '2.5', '0', 'Bea', ...buttons]);
});

test('a prop can be used while there are some and it has cooled down, by the server clock', async () => {
  const { hand, calls, hud, at } = await open();
  const press = () => {
    hand.press(1835, 490);
    // Empties the list too, so each press is counted by itself.
    return calls.splice(0).length;
  };
  const row = { type: 2, count: 3, cooldownUntil: 0, activeUntil: 0 } as const;
  at(1000);
  expect(press()).toBe(0);
  hud.updateProps([row], 50_000);
  expect(press()).toBe(1);
  // Local time 1,000 matches 50,000 on the server, so the end at 60,000 falls on 11,000 here.
  hud.startPropCooldown(2, 50_000, 10_000);
  at(10_999);
  expect(press()).toBe(0);
  at(11_000);
  expect(press()).toBe(1);
  // The row that tells of the same use comes late; an older time doesn't turn the clock back.
  hud.updateProps([{ ...row, cooldownUntil: 62_000 }], 49_000);
  // The server time stays matched to 1,000 as before, so 62,000 is reached at 13,000.
  at(12_999);
  expect(press()).toBe(0);
  at(13_000);
  expect(press()).toBe(1);
  hud.updateProps([{ ...row, count: 0 }], 64_000);
  expect(press()).toBe(0);
  // Numbers without a prop have to be ignored; the test passes if none of them throws.
  for (const wrong of [0, 4, 1.5]) hud.startPropCooldown(wrong, 70_000, 1000);
});

test('the drawer slides in and takes a choice once it is there', async () => {
  const { hand, calls, at } = await open();
  hand.press(85, 340);
  // The first frame only starts the slide and the second is halfway, so the press on exit that
  // follows comes too early.
  for (const now of [0, 50]) at(now);
  hand.press(74, 730);
  expect(calls).toEqual([]);
  at(100);
  hand.press(74, 610); // rules, which this app doesn't offer
  hand.press(74, 730);
  // The first press has already set the drawer closing, so this one must not leave a second time.
  hand.press(74, 730);
  expect(calls).toEqual(['exit']);
  // None of the presses may reach the room behind the drawer and fire the cannon.
  expect(hand.shots).toBe(0);
});
