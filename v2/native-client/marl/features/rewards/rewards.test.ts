/*
 * Checks the badges, the swell of the room and the lucky coin on blank art, with times passed in
 * by hand. No real clock runs, so the exact moments and places can be compared.
 */
import { expect, test, vi } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import { blankMarlArt } from '../testing/blank-marl-art';
import { prepareMarl5009LuckyCoin } from './Marl5009LuckyCoin';
import { marl5009SettlementPulse, prepareMarl5009Settlement, type SeatPlace } from './Marl5009Settlement';

const seats: Record<string, SeatPlace> = {
  me: { point: { x: 400, y: 700 }, upper: false, own: true, index: 0 },
  other: { point: { x: 400, y: 20 }, upper: true, own: false, index: 2 },
};
/**
 * One scene serves both displays. The settlement uses only seat, scale and pulse.
 */
const scene = {
  seat: (uid: string) => seats[uid],
  scale: () => 1,
  pulse: vi.fn(),
  center: () => ({ x: 640, y: 360 }),
  sound() {},
};

test('badges take the free places beside a cannon, and only for what was paid', async () => {
  const layer = new SceneNode();
  const { art } = blankMarlArt(5009);
  const settlement = (await prepareMarl5009Settlement(art)).mount(layer, scene);
  const badge = { uid: 'other', type: 14, units: '100', at: 0 };
  // One change for each reason to refuse: no seat, nothing paid, less than nothing, and a type
  // without an icon.
  const refused = [{ uid: 'gone' }, { units: '0' }, { units: '-5' }, { type: 51 }];
  expect(refused.map((change) => settlement.show({ ...badge, ...change }))).toEqual([false, false, false, false]);
  for (let i = 0; i < 3; i++) settlement.show(badge);
  // Slot 0 is already taken, but a slot that is asked for is not checked against those held.
  settlement.show({ ...badge, type: 10_002, slot: 0, zOrder: 2000 });
  // At age 1000 the pop is over and the fade has not begun, so the badges are placed and visible.
  settlement.draw(1000);
  const [badges] = layer.children;
  const places = badges!.children.map(({ x, y }) => [x, y]);
  // Those of features stand further out.
  expect(places).toEqual([
    [400, 308],
    [242, 252],
    [558, 252],
    [400, 388],
  ]);
  expect(scene.pulse).not.toHaveBeenCalled();
  settlement.show({ ...badge, uid: 'me', at: 1000 });
  expect(scene.pulse).toHaveBeenCalledExactlyOnceWith(1000);
  // The oldest are 5000 ms old and the last one 4000, past the 3100 they live.
  settlement.draw(5000);
  expect(badges!.children).toHaveLength(0);
});

test('the room swells twice', () => {
  // Takes the ends and turning points of both beats. Rounding removes floating-point noise around
  // 1.05.
  const swells = [0, 100, 200, 300, 400].map((age) => Number(marl5009SettlementPulse(age).toFixed(6)));
  expect(swells).toEqual([1, 1.05, 1, 1.05, 1]);
});

test('the badge of a lucky fish follows its coin, at once if the next one comes', async () => {
  const { art, written } = blankMarlArt(5009);
  const lucky = (await prepareMarl5009LuckyCoin(art)).mount(new SceneNode(), scene);
  const ended: [string, number][] = [];
  const show = (uid: string, type: number, units: string, at: number) =>
    lucky.show({ uid, type, units, at, forceMulti: 7 }, (end) => ended.push([units, end]));
  // The three refusals are for a type that is not lucky, a player without a seat and an amount of
  // zero.
  expect([show('me', 14, '1', 0), show('gone', 22, '1', 0), show('me', 22, '0', 0)]).toEqual([false, false, false]);
  lucky.receive({
    service: 21,
    cmd: 48,
    body: { uid: 'me', addition: 15, addition_start_time: '0', addition_end_time: '20' },
  });
  show('other', 21, '25', 0);
  show('me', 22, '5000', 0);
  // Due at 500, while the same player's first coin is still running. That one must end at 500, and
  // the other player's is left to run until 2000.
  show('me', 24, '10000', 500);
  for (let at = 0; at < 3000; at += 50) lucky.draw(at);
  // The large fish of the player's own dances for half a second, and flies.
  expect(ended).toEqual([
    ['5000', 500],
    ['10000', 1600],
    ['25', 2000],
  ]);
  // Amounts are written in units of 10,000: 25 becomes 0.0025 and 5000 becomes 0.50.
  expect(Array.from(written.values())).toEqual(['0.0025', '0.50', '1.00', '20', '15:']);
});
