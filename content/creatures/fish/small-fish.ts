/*
 * Describes six small fish as data, with two body shapes and two tails shared between them and the
 * rest drawn for a single fish. All outlines use the same space as the body, with the nose near x
 * 0, the body's end at 100 and negative y towards the back. Colours and marks set apart fish that
 * share a shape. Where marks are combined their order matters: on 蓝灯鱼 the red rear goes down
 * first, then the broad cyan stripe, then the thin white one that lights its middle.
 */
import { all, along, bands, rear, spots } from '../marks';
import type { FishLook } from './fish-look';
import { profile, trace } from '../curve';

/**
 * Each group holds x, back and belly, so at x 36 this body runs from -16 to 15 and is 31 high. 小黄鱼
 * and 蓝灯鱼 hold the same object, and a change here reshapes both. Their fins do not follow: the
 * upper fin of 小黄鱼 starts at 26,-13, just inside a back that goes from -12 at x 16 to -16 at x 36.
 */
const slim = profile('0,-1,1 5,-6,5 16,-12,10 36,-16,15 62,-12,12 86,-5.5,5 100,-4.5,4');
/**
 * The body of 小丑鱼 and 粉雀鲷, 50 high at x 38 where it is deepest. Both put the eye at 14,-6 and root
 * their upper fins close to this back, so a flatter profile would leave those fins standing off
 * the body.
 */
const deep = profile('0,-1,1 5,-8,6 18,-20,15 38,-27,23 62,-21,19 86,-8,7 100,-6,5.5');
/**
 * Runs from the upper root out to the tip at 122,-20, in to the notch at 113,0 and back the same
 * way below. It serves both slim fish and 粉雀鲷, so its roots at 9 above and below must suit bodies
 * that end 4.5 and 6 from the middle.
 */
const forked = trace('108,-9 122,-20 117,-6 113,0 117,6 122,20 108,9');
/**
 * Has no notch: the middle at 126,0 reaches furthest and the corners fall back to x 118. 小丑鱼 and
 * 蝴蝶鱼 share it, and each tints it through its own colours, as the outline holds none.
 */
const fan = trace('106,-9 118,-17 124,-9 126,0 124,9 118,17 106,9');

/** Small fish of the reef by their names in the symbol tables. */
export const SMALL_FISH: Record<string, FishLook> = {
  小黄鱼: {
    body: slim,
    colours: { back: '#f08a00', flank: '#ffc928', belly: '#fff3a8', fin: '#ff9d0a', line: '#7a3300' },
    tail: forked,
    fins: [
      {
        outline: trace('26,-13 36,-25 48,-21 66,-17 74,-9'),
      },
      {
        outline: trace('60,11 68,20 78,14 82,6'),
      },
    ],
    side: {
      at: [30, 4],
      outline: trace('0,-3 10,-2 17,4 14,9 5,7 0,3'),
    },
    eye: { at: [13, -2.5], size: 4.2, iris: '#3b2410' },
    mouth: {
      line: trace('0,1 4,2.6 7,2'),
    },
    gill: 24,
    scales: 5,
    marks: along('#ff7a00aa', 0.42, 3, 26),
  },
  蓝灯鱼: {
    body: slim,
    colours: { back: '#0b3fb0', flank: '#1aa6ff', belly: '#d5f6ff', fin: '#37c7ff', line: '#03184f' },
    tail: forked,
    fins: [
      {
        outline: trace('34,-15 42,-28 54,-20 60,-12'),
      },
      {
        outline: trace('58,11 70,21 80,13 84,5'),
      },
    ],
    side: {
      at: [30, 5],
      outline: trace('0,-3 9,-1 14,5 10,8 3,6 0,3'),
    },
    eye: { at: [13, -2.5], size: 4.8, iris: '#39e0ff' },
    mouth: {
      line: trace('0,1 4,2.4 6,1.8'),
    },
    gill: 24,
    marks: all(rear('#ff2a4d', 52, 74), along('#5ffcff', 0.38, 4.5, 8, 96), along('#ffffffcc', 0.36, 1.6, 12, 90)),
  },
  小丑鱼: {
    body: deep,
    colours: {
      back: '#e84800',
      flank: '#ff7b12',
      belly: '#ffb347',
      fin: '#ff7a10',
      finEdge: '#2a1208',
      line: '#4a1500',
    },
    tail: fan,
    fins: [
      {
        outline: trace('22,-20 30,-36 44,-37 54,-30 66,-33 78,-24 82,-9'),
      },
      {
        outline: trace('54,20 62,34 76,30 82,8'),
      },
      {
        outline: trace('30,20 36,34 45,31 46,20'),
      },
    ],
    side: {
      at: [33, 6],
      outline: trace('0,-5 11,-6 19,1 18,10 8,12 0,5'),
    },
    eye: { at: [14, -6], size: 5, iris: '#e86a00' },
    mouth: {
      line: trace('0,2 5,4.4 9,3'),
    },
    marks: bands('#ffffff', trace('28,9 58,10 88,6'), '#1d0d05'),
  },
  粉雀鲷: {
    body: deep,
    colours: {
      back: '#c81d8f',
      flank: '#ff6ec2',
      belly: '#ffe0f2',
      fin: '#ff8fd2',
      finEdge: '#fff08a',
      line: '#5a0540',
    },
    tail: forked,
    fins: [
      {
        outline: trace('24,-22 34,-38 58,-36 86,-26 80,-9'),
      },
      {
        outline: trace('52,20 70,36 88,24 82,8'),
      },
    ],
    side: {
      at: [32, 5],
      outline: trace('0,-4 10,-4 18,3 14,10 5,9 0,4'),
    },
    eye: { at: [14, -6], size: 5.4, iris: '#ffd23c' },
    mouth: {
      line: trace('0,1.6 5,4 8,3'),
    },
    gill: 26,
    scales: 6.4,
    marks: rear('#ffd84a', 66, 96),
  },
  红鲷鱼: {
    body: profile('0,1,3 5,-8,8 16,-21,15 34,-27,19 60,-20,17 86,-8,6 100,-6,5'),
    colours: { back: '#a90f1e', flank: '#f4404a', belly: '#ffd6cc', fin: '#ff5a4e', line: '#4a0410' },
    tail: trace('108,-12 124,-25 120,-8 116,0 120,8 124,25 108,12'),
    fins: [
      {
        outline: trace('22,-23 28,-40 40,-36 52,-35 64,-31 80,-24 84,-8'),
      },
      {
        outline: trace('56,17 64,29 78,22 84,6'),
      },
      {
        outline: trace('30,18 38,31 46,27 44,18'),
      },
    ],
    side: {
      at: [31, 5],
      outline: trace('0,-4 13,-3 24,5 18,9 6,8 0,4'),
    },
    eye: { at: [14, -6], size: 5.2, iris: '#ffc21a' },
    mouth: {
      line: trace('0,3.5 5,5.6 10,4'),
    },
    gill: 26,
    scales: 6,
    marks: spots('#ffffff70', 12, 1.4, { low: 0.2, high: 0.5 }),
  },
  蝴蝶鱼: {
    body: profile('0,2,4.5 7,-1,6 18,-20,14 36,-36,30 58,-35,32 82,-14,13 100,-7,7'),
    colours: {
      back: '#f5b400',
      flank: '#ffe23d',
      belly: '#fffbd0',
      fin: '#ffc414',
      finEdge: '#fff6a8',
      line: '#503000',
    },
    tail: fan,
    fins: [
      {
        outline: trace('26,-30 40,-50 62,-56 82,-46 90,-26 88,-11'),
      },
      {
        outline: trace('44,30 62,52 82,44 90,24 88,11'),
      },
    ],
    side: {
      at: [36, 6],
      outline: trace('0,-4 12,-4 20,4 14,11 4,9 0,4'),
      colour: '#ffe88a',
    },
    eye: { at: [17, -4.5], size: 5, iris: '#ff9d1a' },
    mouth: {
      line: trace('0,3.5 4,4.2 7,3.8'),
    },
    marks: all(
      bands('#161223', [[18, 8]]),
      bands('#ffffff', [[30, 8]]),
      bands('#2a2440', trace('74,7 92,6')),
      spots('#1b1530', 1, 7, { from: 70, to: 70, low: 0.26, high: 0.27 }),
    ),
  },
};
