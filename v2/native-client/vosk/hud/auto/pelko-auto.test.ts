/*
 * Drives the real panel by pressing points on the stage and compares the confirmed choice. The
 * points are written out rather than taken from the panel, so moving a control there means
 * changing them here too.
 */
import { expect, test } from 'vitest';
import { fullPackage, Hand } from '../testing/hand';
import { createVoskPelkoAutoSettings, type VoskPelkoAutoChoice } from './pelko-auto';
import { prepareVoskPelkoAutoSettings } from './pelko-auto-art';
import { defaultPelkoAutoFish } from './pelko-fish';

const BUTTONS = { clear: [910, 960], all: [1290, 960], start: [1670, 960] } as const;
const PROP = { call: [192, 906], frozen: [372, 906], crazy: [552, 906] } as const;
const GROUP = { low: [1000, 746], boss: [1560, 842] } as const;
/**
 * The panel counts from its middle, which is at [960, 540] on the stage: the first card's [-787.5,
 * -298] becomes [172.5, 242].
 */
const card = (place: number) => [172.5 + (place % 8) * 225, 242 + Math.floor(place / 8) * 182] as const;

const EMPTY: VoskPelkoAutoChoice = { fishTypes: [], props: [] };

/**
 * Yields undefined if the start button never confirms.
 */
async function chosen(first: VoskPelkoAutoChoice, ...presses: (readonly [number, number])[]) {
  const hand = new Hand();
  let choice: VoskPelkoAutoChoice | undefined;
  const art = await prepareVoskPelkoAutoSettings(fullPackage(38003));
  const panel = createVoskPelkoAutoSettings(hand.room, art, { onConfirm: (made) => (choice = made) });
  panel.open(defaultPelkoAutoFish, first);
  hand.pressAll(...presses, BUTTONS.start);
  expect(hand.shots).toBe(0);
  return choice;
}

// Cards are pressed by place, results are kinds: place 21 holds kind 0, place 14 holds kind 7.
// Boss has kind 21 alone, so the first press of the full group removes it and the second brings it
// back.
test.each([
  { why: 'nothing', presses: [], fishTypes: [], props: [] },
  { why: 'props without a fish', presses: [PROP.call], fishTypes: [], props: [] },
  {
    why: 'props in the order of their choice',
    presses: [card(21), PROP.crazy, PROP.call],
    fishTypes: [0],
    props: [3, 1],
  },
  { why: 'a group twice', presses: [card(0), GROUP.boss, GROUP.boss], fishTypes: [21], props: [] },
  { why: 'the rest of a group', presses: [card(14), GROUP.low], fishTypes: [7, 6, 5, 4, 3, 2, 1, 0], props: [] },
  {
    why: 'everything, the most wanted first',
    presses: [BUTTONS.all],
    fishTypes: [21, 20, 19, 18, 17, 23, 16, 15, 14, 13, 22, 12, 11, 10, 9, 8, 7, 6, 5, 4, 3, 2, 1, 0],
    props: [1, 2, 3],
  },
  { why: 'nothing after all', presses: [BUTTONS.all, BUTTONS.clear], fishTypes: [], props: [] },
])('choosing $why', async ({ presses, fishTypes, props }) => {
  expect(await chosen(EMPTY, ...presses)).toEqual({ fishTypes, props });
});

test('the last choice is there again, its props only with fish', async () => {
  expect(await chosen({ fishTypes: [3], props: [2] })).toEqual({ fishTypes: [3], props: [2] });
  // Opening without fish already drops prop 2, so choosing a fish afterwards doesn't bring it
  // back.
  expect(await chosen({ fishTypes: [], props: [2] }, card(0))).toEqual({ fishTypes: [21], props: [] });
});
