import { expect, test } from 'vitest';
import { VOSK_CANNONS } from '../../../../src/vosk/cannons';
import { fullPackage, Hand, notedActions } from '../testing/hand';
import { createVoskBrannHud } from './hud';
import { prepareVoskBrannHud } from './hud-art';

/**
 * One full turn in three seconds, evenly, so a quarter takes 750 milliseconds.
 */
const KEYS = [
  { at: 0, value: 0, mode: 0, incoming: 0, outgoing: 0 },
  { at: 3, value: -360, mode: 0, incoming: 0, outgoing: 0 },
];
const turning = {
  duration: 3,
  speed: 1,
  tracks: [],
  channels: new Map([['', [{ property: 'eulerAngles', component: 2, keys: KEYS }]]]),
};

/**
 * The names given here are left out of the actions that the HUD receives.
 */
async function open(...missing: string[]) {
  const hand = new Hand();
  const names = ['exit', 'settings', 'rules', 'minus', 'plus', 'auto', 'lock', 'inventory'];
  const { calls, actions } = notedActions(...names.filter((name) => !missing.includes(name)));
  const art = await prepareVoskBrannHud(fullPackage(38001, { clipUuid: async () => turning }));
  const hud = createVoskBrannHud(hand.room, art, actions);
  return { hand, calls, hud };
}

test('plates hide most of a name, and bets stand where there is a cannon and a price', async () => {
  const { hand, calls, hud } = await open();
  // Each row lacks something different: seat 1 has a price but no cannon, seat 2 a cannon but no
  // price.
  const rows = [
    { seat: 0, displayName: '海风吹过', balance: '1234567.5', cost: '1' },
    { seat: 1, displayName: 'ab', balance: '999', cost: '7' },
    { seat: 2, displayName: 'Cas', balance: '3' },
  ];
  const [own, , third] = VOSK_CANNONS[38001];
  hud.updateSeats(rows, 0, [own, undefined, third], '2.5', false, false);
  // The own seat shows the 2.5 handed over separately and not the 1 of its row. The other two show
  // no bet at all.
  expect(hand.texts()).toEqual(['海风吹***', '1,234,567.5', '2.5', 'ab***', '999', 'Cas***', '3']);
  // The minus button stands to the left of the own cannon.
  hand.press(own!.x - 160, 1010 - 36);
  expect(calls).toEqual(['minus']);
});

test('the menu opens from the drawer; a choice closes it, and so does a press beside it', async () => {
  const { hand, calls, hud } = await open('rules');
  // The two areas start at different left edges, and the presses below count from -100, so they
  // also prove that the drawer keeps to the first.
  hud.layout({ x: -100, y: 0, width: 2120, height: 1080 }, { x: -200, y: 0, width: 2320, height: 1080 });
  const openMenu = () => {
    // The tab's middle is half its width of 104 in from the edge.
    hand.press(-100 + 52, 540);
    hand.press(-100 + 102, 447); // the exchange, which no room offers
    hand.press(-100 + 102, 271);
  };
  const isOpen = () => hand.texts().includes('离开游戏');
  openMenu();
  hand.press(100, 540 + 106); // rules, which this app doesn't offer
  // A press on an entry without an action leaves the menu open.
  expect(isOpen()).toBe(true);
  hand.press(100, 540 - 297);
  expect([isOpen(), ...calls]).toEqual([false, 'settings']);
  openMenu();
  hand.press(1500, 500);
  expect(isOpen()).toBe(false);
  expect(hand.shots).toBe(0);
});

test('a light turns around a mode that is on', async () => {
  const { hand, hud } = await open();
  // The drawer has to be open, since its lights don't turn while it is hidden. No layout was
  // given, so the tab is still where it was built.
  hand.press(40, 540);
  hud.updateSeats([], 0, [], '', true, false);
  // The first call starts the turn and the second comes 750 milliseconds later. The clip is then
  // at -90, which the node shows as a rotation of 90.
  for (const now of [5000, 5750]) hud.draw(now);
  const turned = [...hand.room.walk()].filter(({ rotation, visible }) => visible && rotation === 90);
  // The menu's three lines lie on their sides.
  expect(turned.filter(({ parent }) => parent?.name === '自动')).toHaveLength(1);
  // Without the clip made above, the preparation itself has to fail.
  await expect(prepareVoskBrannHud(fullPackage(38001))).rejects.toThrow('VOSK_BRANN_CONTROL_LIGHT');
});
