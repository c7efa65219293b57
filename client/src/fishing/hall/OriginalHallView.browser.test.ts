/*
 * Runs the hall view on a real stage in the browser and checks which buttons it offers, how its
 * clips move and how the scene cards answer swipes. One stage serves all tests, while each test
 * makes its own view through `show`, and that view is disposed of afterwards together with the
 * recorded mock calls.
 */
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { Label, type Stage } from '../../../../engine';
import { AccessibleButton } from '../../ui/AccessibleButton';
import { stageIn } from '../../ui/testStage';
import { OriginalHallView, type OriginalHallOptions } from './OriginalHallView';

let stage: Stage;
let view: OriginalHallView;
const [action, select] = [vi.fn(), vi.fn()];
beforeAll(async () => void (stage = await stageIn(1280, 720)));
afterEach(() => {
  view.dispose();
  vi.clearAllMocks();
});
afterAll(() => stage.destroy());

function show(options: Partial<OriginalHallOptions> = {}): void {
  view = new OriginalHallView(stage.root, {
    page: 'modes',
    selected: 0,
    nickname: '老船长',
    action,
    select,
    ...options,
  });
}

const buttons = () => [...view.root.walk()].filter((node) => node.script(AccessibleButton));
/**
 * Only targets whose input is 'box' count: the view's tick switches off those that are hidden,
 * though their nodes still exist.
 */
const captions = () =>
  buttons().flatMap((node) => (node.input === 'box' ? node.script(AccessibleButton)!.caption : []));
const button = (caption: string) => buttons().find((node) => node.script(AccessibleButton)!.caption === caption)!;
const texts = () => [...view.root.walk()].flatMap((node) => (node instanceof Label ? node.text : []));

test('a hall under a catalogue keeps only the way to the profile', () => {
  show({ multiplayerOnly: true, catalogueOnly: true, coinBalance: 7 });
  expect(captions()).toEqual(['个人信息', '金币']);
  button('金币').click();
  expect(action).toHaveBeenCalledExactlyOnceWith('go2StoreGold', '');
  // The dash stands for the charm and for the diamonds, which this call leaves out. `texts` does
  // not ask whether a label is visible.
  expect(texts()).toEqual(expect.arrayContaining(['老船长', '7', '—']));
});

test('the mode page of its own shows the modes, and its bar comes in from below', () => {
  // The clock stands still while the view is built, so the clips start at exactly 1000 and the
  // times below can be given outright.
  const clock = vi.spyOn(performance, 'now').mockReturnValue(1000);
  show();
  clock.mockRestore();
  const bar = [...view.root.walk()].find(({ name }) => name === 'bottom_layout')!;
  const yAt = (now: number) => {
    view.tick(now);
    return bar.y;
  };
  // 363.5 is the midpoint of 420 and 307, so the bar is halfway after 150 ms; at 9000 the clip is
  // long over and holds its last pose.
  expect([yAt(1000), yAt(1150), yAt(9000)]).toEqual([420, 363.5, 307]);
  expect(captions()).toEqual(expect.arrayContaining(['多人捕鱼', '比赛模式', '炮台', '快速开始']));
  expect(captions()).not.toContain('排行榜');
});

test('scenes move to the middle by a swipe and are entered from there', async () => {
  show({ page: 'scenes', selected: 1 });
  expect(texts()).toEqual(expect.arrayContaining(['100倍~1000倍', '(5000金币以上)']));
  button('场景 · 珊瑚庭院').click();
  expect(select).toHaveBeenCalledExactlyOnceWith(1, true);

  const swipe = (x: number, y: number) => {
    const send = (type: string, clientX: number, clientY: number) =>
      stage.canvas.dispatchEvent(new PointerEvent(type, { clientX, clientY, pointerId: 1, bubbles: true }));
    send('pointerdown', 640, 690);
    send('pointerup', 640 + x, 690 + y);
  };
  // Neither swipe counts: 60 across does not exceed 65, and a drift of 120 is not below 100.
  swipe(-60, 0);
  swipe(-100, -120);
  const card = (index: number) => [...view.root.walk()].find(({ name }) => name === `btn_${index}`)!;
  const run = (ms: number) => {
    for (const now of [0, ms]) stage.step(performance.now() + now);
  };
  // 400 ms outlast the 300 ms of a move, so a card that had been set going would have left the
  // centre by now.
  run(400);
  expect(card(1).x).toBe(0);
  swipe(-100, -20);
  run(400);
  // Scene 2 is now the chosen one, and scene 1 lies three places after it, (1 - 2 + 4) % 4, which
  // is the slot on the left.
  expect([card(2).x, card(2).scaleX, card(1).x]).toEqual([0, 1, -444]);
  expect(select).toHaveBeenLastCalledWith(2, false);
  // The carousel takes no presses after its move, so the count stays at the two earlier calls.
  button('场景 · 珊瑚庭院').click();
  expect(select).toHaveBeenCalledTimes(2);
});
