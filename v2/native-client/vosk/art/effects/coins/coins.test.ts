/*
 * Checks the coin effects of three games through what they show: how long they last, where a coin
 * starts and ends, and whether an amount keeps to the stage. The effects are created directly with
 * blank art, so loading and its checks play no part.
 */
import { expect, test } from 'vitest';
import { SceneNode, type Point } from '../../../../../../engine/index';
import { curve } from '../../../../../src/packages/write';
import { blankClip, blankFont } from '../../../../kit/testing/blank-art';
import type { VoskRoomEffect } from '../room-effect';
import { createVoskBrannCoins } from './brann-coins';
import { createVoskCaptureCoins } from './capture-coins';
import type { CoinFlight } from './prize-coins';

const coin = blankClip();
const number = blankClip(2, new Map([['Node', [curve('scale.x', { 0: 1 })]]]));

/**
 * The common base for a win. Without a number the duration depends on the coins alone, and an
 * amount of 1 without a rate gives a single coin in each game.
 */
const plain = { position: { x: 960, y: 540 }, end: { x: 0, y: 0 }, seat: 0, own: true, amount: '1', showNumber: false };

function brann(position: Point, amount: string, showNumber = false): VoskRoomEffect {
  const fonts = { ownFont: blankFont(), peerFont: blankFont() };
  const art = { gold: coin, silver: coin, number, fade: blankClip(), ...fonts };
  return createVoskBrannCoins(new SceneNode(), art, { ...plain, position, amount, showNumber });
}

function classic(sourceId: number, input: Partial<CoinFlight>): VoskRoomEffect {
  const font = { font: blankFont(), size: 20 };
  const art = { sourceId, gold: coin, silver: coin, number, ownNumber: font, peerNumber: font };
  return createVoskCaptureCoins(new SceneNode(), art, { ...plain, ...input });
}

// The durations stand for coin counts, as one coin takes 900 ms and each further one 10 more: 930
// means 4 coins, 1190 means 30.
test.each([
  { game: 38001, won: '5', effect: () => brann({ x: 0, y: 0 }, '5'), duration: 900 },
  { game: 38001, won: '95', effect: () => brann({ x: 0, y: 0 }, '95'), duration: 990 },
  { game: 38001, won: '1000', effect: () => brann({ x: 0, y: 0 }, '1000'), duration: 1190 },
  { game: 14003, won: '3.2 times its cost', effect: () => classic(14003, { rate: 3.2 }), duration: 930 },
  { game: 38002, won: '15', effect: () => classic(38002, { amount: '15' }), duration: 910 },
  { game: 38002, won: '500', effect: () => classic(38002, { amount: '500' }), duration: 990 },
])('in game $game so many coins fly for $won that it takes $duration ms', ({ effect, duration }) => {
  expect(effect().duration).toBe(duration);
});

/**
 * Close to the upper left corner, outside the limits of each game, so the expected starts show how
 * far the coins are moved inwards.
 */
const corner = { x: 50, y: 1070 };

test.each([
  { game: '38001', effect: () => brann(corner, '5'), from: { x: 200, y: 880 }, to: { x: 45, y: 94 } },
  {
    game: '14003',
    effect: () => classic(14003, { position: corner, end: { x: 1700, y: 900 } }),
    from: { x: 200, y: 880 },
    to: { x: 1605, y: 1040 },
  },
  {
    game: '38002 with a big win',
    effect: () => classic(38002, { position: corner, rate: 45, end: { x: 1700, y: 200 } }),
    from: { x: 250, y: 830 },
    to: { x: 1604, y: 97 },
  },
  {
    game: '38002 after a wheel',
    effect: () => classic(38002, { position: corner, rate: 45, wheel: true, end: { x: 1700, y: 900 } }),
    from: { x: 100, y: 900 },
    to: { x: 1605, y: 1004 },
  },
])('a coin of game $game flies from the fish to its corner', ({ effect, from, to }) => {
  const { node, draw, duration } = effect();
  const place = () => {
    const { x, y, width, height } = node.bounds();
    // The scene's y runs down, so the centre is turned over to compare with points that have y
    // upwards.
    return { x: Math.round(x + width / 2), y: Math.round(1080 - y - height / 2) };
  };
  // At age 0 the coin hasn't begun to spread, so its random landing place can't affect the result.
  draw(0);
  expect(place()).toEqual(from);
  // Just before the end the coin is less than a tenth of a unit from its target and rounds to it;
  // at the full duration it is no longer drawn.
  draw(duration - 0.01);
  expect(place()).toEqual(to);
  draw(duration);
  expect(node.bounds()).toMatchObject({ width: 0 });
});

test('an amount stays on the stage, and a long one shrinks', () => {
  const { node, draw } = brann({ x: 1900, y: 1070 }, '1'.repeat(80), true);
  // The 30 coins are gone after 1190 ms, so at 1500 the bounds are those of the amount alone.
  draw(1500);
  const { x, width } = node.bounds();
  expect([x, x + width].map(Math.round)).toEqual([16, 1904]);
});
