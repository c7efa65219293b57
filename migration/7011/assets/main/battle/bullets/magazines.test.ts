/*
 * Checks how Magazines numbers bullets and counts the won ones. A type that was never filled draws
 * on one running serial, while a filled one counts down; each test of Magazines builds its own, so
 * nothing carries over.
 */
import { expect, test } from 'vitest';
import { BulletUtil } from './BulletData';
import { BULLET_MAX, Magazines } from './magazines';

const [SEAT, PLAYER, PAID, WON] = [2, 7, 0, 5];
const INFO = { bulletType: 'won', credit: 100 };
const none = () => false;

test('a bullet’s number holds its seat, type and serial number', () => {
  const { getBulletID, getSeatIDByBulletID, getBulletTypeEnumByBulletID, getBulletNumber } = BulletUtil;
  for (const [seat, type, serial] of [
    [2, 5, 37],
    [0, 5, 37],
    [9, 13, 999],
  ]) {
    const id = getBulletID(seat!, type!, serial!);
    expect([getSeatIDByBulletID(id), getBulletTypeEnumByBulletID(id), getBulletNumber(id)]).toEqual([
      seat,
      type,
      serial,
    ]);
  }
  // Seat 2, type 05 and serial 037 stand side by side as decimal digits; serials stay below 960,
  // so they never run into the type.
  expect(getBulletID(2, 5, 37)).toBe(205_037);
});

test('no two bullets on their way have one number, however long the player fires', () => {
  const magazines = new Magazines();
  const slow = magazines.take(SEAT, PLAYER, PAID, none);
  // The serials go round twice and skip the slow bullet's 0 each time, which leaves 1 to 959.
  const others = Array.from({ length: 2 * BULLET_MAX }, () => magazines.take(SEAT, PLAYER, PAID, (id) => id === slow));
  expect(others).not.toContain(slow);
  expect(new Set(others).size).toBe(BULLET_MAX - 1);
});

test('won bullets count down to 0, and one that has hit nothing is there again', () => {
  const magazines = new Magazines();
  magazines.fill(PLAYER, WON, INFO, 3);
  const fire = () => magazines.take(SEAT, PLAYER, WON, none);
  const left = () => magazines.countOf(PLAYER, WON);
  const first = fire();
  expect([first, fire(), fire()].map(BulletUtil.getBulletNumber)).toEqual([2, 1, 0]);
  expect([left(), magazines.isSpent(PLAYER, WON)]).toEqual([0, false]);
  magazines.land(PLAYER, WON, first);
  // Counting down gives 1 - 1 = 0, but 0 and 1 are still away, so the search ends at 2.
  expect([left(), BulletUtil.getBulletNumber(fire()), left()]).toEqual([1, 2, 0]);
});

test('who is refused two shots in a row has none, whatever he was told', () => {
  const magazines = new Magazines();
  magazines.fill(PLAYER, WON, INFO, 3);
  const refuse = () => {
    magazines.take(SEAT, PLAYER, WON, none);
    magazines.refuse();
    return magazines.countOf(PLAYER, WON);
  };
  // The first refusal only gives the shot back; the second sets the count to what is still away,
  // here 0.
  expect([refuse(), refuse(), magazines.isSpent(PLAYER, WON)]).toEqual([3, 0, true]);
});
