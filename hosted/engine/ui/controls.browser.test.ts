/*
 * Tries toggles, scrolling lists and page views on a real stage, with pointer events sent at
 * places in a window of 800 by 600. Each test gets a new scene and an empty `log`, into which its
 * handlers and listeners write what they were told. Time passes only where a test ticks the
 * director, so glides and rolling need explicit frames.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { Stage } from '../../../engine/index';
import { letterStage } from '../../../engine/testing/pictures';
import {
  Button,
  Component,
  director,
  game,
  Node,
  PageView,
  registerClass,
  Scene,
  ScrollView,
  Toggle,
  UITransform,
} from '..';
import { pointer } from '../testing/pointer';

let stage: Stage;
let scene: Scene;
let log: unknown[];

beforeAll(async () => {
  stage = await letterStage();
  await game.init({ stage, overrideSettings: { screen: { designResolution: { width: 800, height: 600 } } } });
});
afterAll(() => stage.destroy());
beforeEach(() => {
  log = [];
  director.runScene((scene = new Scene()));
});

/**
 * Presses at the first point, moves through the others with one frame after each, and releases at
 * the last.
 */
function drag(...points: [x: number, y: number][]): void {
  pointer(stage, 'pointerdown', ...points[0]!);
  for (const point of points.slice(1)) {
    pointer(stage, 'pointermove', ...point);
    director.tick(1 / 60);
  }
  pointer(stage, 'pointerup', ...points.at(-1)!);
}

function box(name: string, parent: Node, at: [x: number, y: number], size: [width: number, height: number]): Node {
  const node = new Node(name);
  node.setPosition(...at);
  node.addComponent(UITransform).setContentSize(...size);
  parent.addChild(node);
  return node;
}

test('a toggle changes with each click, and tells its script', () => {
  class Menu extends Component {
    onGroup = ({ isChecked }: Toggle, group: string) => void log.push(group, isChecked);
  }
  registerClass('Menu', Menu);
  const node = box('toggle', scene, [400, 300], [100, 100]);
  node.addComponent(Menu);
  const mark = box('mark', node, [0, 0], [10, 10]);
  const toggle = node.addComponent(Toggle);
  toggle.checkMark = mark;
  toggle.checkHandlers = [{ node, script: 'Menu', method: 'onGroup', data: 'small' }];
  expect(mark.active).toBe(false);
  node.view.click();
  expect([toggle.isChecked, mark.active, log]).toEqual([true, true, ['small', true]]);
  // Setting `isChecked` tells the script, while `setChecked` moves the mark silently: the log
  // gains only the `false`.
  toggle.isChecked = false;
  toggle.setChecked(true);
  expect([mark.active, log]).toEqual([true, ['small', true, 'small', false]]);
  toggle.interactable = false;
  node.view.click();
  expect(toggle.isChecked).toBe(true);
});

test('a list is pushed no further than its ends, and its buttons click only under a finger that rests', () => {
  const node = box('list', scene, [400, 300], [200, 200]);
  const content = box('content', node, [0, -100], [200, 400]);
  const button = box('button', content, [0, 100], [200, 100]);
  button.addComponent(Button);
  button.on('click', () => void log.push('click'));
  const list = node.addComponent(ScrollView);
  list.content = content;
  list.inertia = false;
  // A content 400 high in a view 200 high goes from y = -100, its top, to 100, its bottom.
  list.scrollTo({ x: 0, y: 0 });
  expect(content.position.y).toBe(-100);

  const up: [number, number] = [400, 310];
  // Three units are less than the slack of 8, so this is still a click.
  drag([400, 300], [400, 302], [400, 303]);
  expect(log).toEqual(['click']);
  // The push of 50 takes y from -100 to -50. The 30 sideways are lost, as the list isn't
  // horizontal.
  drag([400, 300], up, [430, 350]);
  expect([content.position.x, content.position.y, log]).toEqual([0, -50, ['click']]);
  // 290 more would lead to 240, but the end holds it at 100.
  drag([400, 300], up, [400, 590]);
  expect([content.position.y, list.share.y]).toEqual([100, 1]);
  list.inertia = true;
  drag([400, 300], [400, 290], [400, 270], [400, 250]);
  const { y } = content.position;
  // Half a second without a finger: only the speed left from the drag moves it now.
  for (let i = 0; i < 30; i++) director.tick(1 / 60);
  expect(content.position.y).toBeLessThan(y - 20);
});

test('pages turn one by one, under a finger and by a call', () => {
  const node = box('help', scene, [400, 300], [200, 100]);
  const content = box('content', node, [0, 0], [0, 0]);
  for (const name of ['one', 'two', 'three']) box(name, content, [0, 0], [200, 100]);
  const view = new PageView();
  view.content = content;
  node.on('page-turning', () => void log.push(view.currentPage));
  // Attached last, because the view lays out its pages when it is enabled and needs the content by
  // then.
  node.attach(view);
  const shown = () => Math.round(-content.position.x / 200);
  // 120 of 200 is 0.6 of a page, which rounds to page 1.
  drag([450, 300], [430, 300], [330, 300]);
  // Longer than the 0.3 seconds that a page takes to snap into place.
  director.tick(1);
  expect([shown(), log]).toEqual([1, [1]]);
  // Page 7 is held to the last, 2, and zero seconds put it there at once.
  view.scrollToPage(7, 0);
  expect([shown(), log]).toEqual([2, [1, 2]]);
  // Pushed back by 31, the content is still nearest to page 2. Wherever the release leads, it must
  // come to rest on the current page.
  drag([350, 300], [370, 300], [380, 300], [381, 300]);
  director.tick(1);
  expect(shown()).toBe(view.currentPage);
  expect(view.pages.map(({ position }) => position.x)).toEqual([0, 200, 400]);
});
