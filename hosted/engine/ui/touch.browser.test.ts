/*
 * Plays pointer events on a real stage and checks what nodes and buttons make of them. Each test
 * builds a small tree from `box`, has `hear` write the events of its nodes to the shared `log`,
 * and compares that log after a gesture. Stage and game are set up once, while scene and log are
 * new for each test, so no node or entry carries over.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { Stage } from '../../../engine/index';
import { letterStage } from '../../../engine/testing/pictures';
import { Button, Component, director, game, Node, PointerShield, registerClass, Scene, UITransform } from '..';
import { pointer } from '../testing/pointer';

let stage: Stage;
let scene: Scene;
let log: string[];

beforeAll(async () => {
  stage = await letterStage();
  // Twice the size of the stage, so that points have to be converted.
  await game.init({ stage, overrideSettings: { screen: { designResolution: { width: 160, height: 120 } } } });
});
afterAll(() => stage.destroy());
beforeEach(() => {
  log = [];
  director.runScene((scene = new Scene()));
});

function box(name: string, parent: Node, x: number, y: number): Node {
  const node = new Node(name);
  node.setPosition(x, y);
  node.addComponent(UITransform).setContentSize(40, 40);
  parent.addChild(node);
  return node;
}

function hear(node: Node, ...types: string[]): void {
  // `log` is looked up when the event comes, not when the listener is added, so a test may put a
  // new array in its place and go on listening.
  for (const type of types) node.on(type, () => void log.push(`${node.name} ${type}`));
}

const touches = ['touch-start', 'touch-move', 'touch-end', 'touch-cancel'];

test('a touch belongs to the node that it began on, and reaches those above it', () => {
  const panel = box('panel', scene, 80, 60);
  // Placed relative to the panel, so it lies at 80 + 40 = 120 across, which is where the pointer
  // goes down.
  const fish = box('fish', panel, 40, 0);
  hear(panel, 'touch-start', 'touch-cancel');
  hear(fish, ...touches);
  let at: unknown;
  fish.on('touch-move', ({ point }) => void (at = point));
  pointer(stage, 'pointermove', 120, 60);
  pointer(stage, 'pointerdown', 120, 60);
  pointer(stage, 'pointermove', 20, 100);
  pointer(stage, 'pointerup', 20, 100);
  // The release at 20, 100 is outside the fish's box, so the touch ends in a cancel, not in
  // "touch-end". The panel isn't listening for moves, hence no entry for one.
  expect(log).toEqual([
    'fish touch-start',
    'panel touch-start',
    'fish touch-move',
    'fish touch-cancel',
    'panel touch-cancel',
  ]);
  expect(at).toEqual({ x: 20, y: 100 });
});

test('nodes without listeners let the pointer through, unless they block it', () => {
  const below = box('below', scene, 80, 60);
  // Covers `below` exactly and was added after it, so it is the first that the pointer meets.
  const above = box('above', scene, 80, 60);
  hear(below, 'touch-end');
  const press = () => {
    log = [];
    pointer(stage, 'pointerdown', 80, 60);
    pointer(stage, 'pointerup', 80, 60);
    return log;
  };
  expect(press()).toEqual(['below touch-end']);
  const block = above.addComponent(PointerShield);
  expect(press()).toEqual([]);
  block.enabled = false;
  expect(press()).toEqual(['below touch-end']);
  below.off('touch-end');
  expect(press()).toEqual([]);
});

test('a button clicks while it may, shows that it is pressed, and works from its click alone', () => {
  const node = box('button', scene, 80, 60);
  const button = node.addComponent(Button);
  button.transition = Button.Transition.SCALE;
  // Without a duration a single tick of 0 seconds is enough to reach the full scale.
  button.duration = 0;
  hear(node, 'click');
  pointer(stage, 'pointerdown', 80, 60);
  director.tick(0);
  expect(node.scale.x).toBe(1.2);
  pointer(stage, 'pointerup', 80, 60);
  director.tick(0);
  expect([node.scale.x, log]).toEqual([1, ['button click']]);
  class Shop extends Component {
    buy = (what: string) => void log.push(what);
  }
  node.addComponent(Shop);
  registerClass('Shop', Shop);
  button.handlers = [{ node, script: 'Shop', method: 'buy', data: 'a net' }];
  node.view.click();
  // The handler's "a net" comes before the second "button click": handlers run ahead of the node's
  // own event.
  expect(log).toEqual(['button click', 'a net', 'button click']);
  button.interactable = false;
  node.view.click();
  expect(log).toHaveLength(3);
});
