/*
 * Drives nodes through a running scene and checks the order of their hooks, how copies and timers
 * behave, and how points convert between parents. Hooks write lines such as "a load" to a shared
 * log, which is compared whole, so a missing, extra or misplaced call fails. Log and scene are
 * replaced before each test. Frames pass only when a test ticks the director, 0.1 seconds at a
 * time.
 */
import { beforeEach, expect, test } from 'vitest';
import { director } from '../frame/director';
import { Component } from './component';
import { instantiate } from './instantiate';
import { Node } from './node';
import { Scene } from './scene';

let log: string[];
let scene: Scene;

beforeEach(() => {
  log = [];
  scene = new Scene();
  director.runScene(scene);
});

class Logged extends Component {
  other: Logged | undefined;
  friends: (Logged | Node)[] = [];
  settings = { power: [1, 2] };
  readonly pool = new Map();
  readonly say = () => this.node.name;

  override onLoad = () => this.tell('load');
  override onEnable = () => this.tell('enable');
  override start = () => this.tell('start');
  override update = () => this.tell('update');
  override lateUpdate = () => this.tell('late');
  override onDisable = () => this.tell('disable');
  override onDestroy = () => this.tell('destroy');

  tell(what: string): void {
    log.push(`${this.node.name} ${what}`);
  }
}

/**
 * The component comes before the parent, so load and enable wait until the node lies below a
 * running one.
 */
function logged(name: string, parent?: Node): Node {
  const node = new Node(name);
  node.addComponent(Logged);
  if (parent) parent.addChild(node);
  return node;
}

const happened = (run: () => void) => {
  log = [];
  run();
  return log;
};
const tick = () => director.tick(0.1);

test('components live through their nodes’ changes in order', () => {
  const parent = logged('a');
  const child = logged('b', parent);
  expect(log).toEqual([]);
  expect(happened(() => scene.addChild(parent))).toEqual(['a load', 'b load', 'a enable', 'b enable']);
  expect(happened(tick)).toEqual(['a start', 'b start', 'a update', 'b update', 'a late', 'b late']);
  expect(happened(() => (parent.active = false))).toEqual(['a disable', 'b disable']);
  expect(happened(tick)).toEqual([]);
  // Switched off while its parent rests, b stays out when the parent wakes. a is not loaded again,
  // as that happens once.
  child.getComponent(Logged)!.enabled = false;
  expect(happened(() => (parent.active = true))).toEqual(['a enable']);
  // b is not enabled and gets no disable, but it was loaded and so still gets its destroy.
  expect(happened(() => parent.destroy())).toEqual(['a disable', 'a destroy', 'b destroy']);
  expect([parent.isValid, child.isValid, scene.children]).toEqual([false, false, []]);
  expect(happened(tick)).toEqual([]);
});

test('hooks may change the tree that is being woken', () => {
  const parent = new Node('parent');
  class Closing extends Component {
    override onLoad(): void {
      // "hidden" is already listed for loading, but no longer runs when its turn comes, so none of
      // its hooks are called. "new" joins a running parent and is loaded and enabled at once,
      // within this hook.
      this.node.children[0]!.active = false;
      logged('new', this.node);
    }
  }
  parent.addComponent(Closing);
  logged('hidden', parent);
  const ended = logged('ended');
  // Ending itself in mid-frame empties its place among the updating, so no late update follows,
  // while "new" still gets its own.
  ended.getComponent(Logged)!.update = () => ended.destroy();
  scene.addChild(parent);
  scene.addChild(ended);
  expect(log).toEqual(['new load', 'new enable', 'ended load', 'ended enable']);
  expect(happened(tick)).toEqual([
    'new start',
    'ended start',
    'new update',
    'ended disable',
    'ended destroy',
    'new late',
  ]);
});

test('a child that is saved while its parent is put to rest stays awake', () => {
  const parent = new Node('parent');
  class Saving extends Component {
    override onDisable = () => scene.addChild(this.node.children[0]!);
  }
  parent.addComponent(Saving);
  const child = logged('child', parent);
  scene.addChild(parent);
  // Parent and child are both marked as resting before onDisable runs. The move marks the child as
  // running again, so the loop that disables the rest passes over it.
  expect(happened(() => (parent.active = false))).toEqual([]);
  expect(child.activeInHierarchy).toBe(true);
  expect(happened(tick)).toEqual(['child start', 'child update', 'child late']);
});

test('a copy has nodes and components of its own, and shares what lies outside', () => {
  const outside = logged('outside');
  const original = logged('fish');
  const fin = logged('fin', original);
  const script = original.getComponent(Logged)!;
  script.other = fin.getComponent(Logged)!;
  script.friends = [fin, outside];
  original.setPosition(3, 4);
  fin.angle = 30;
  fin.active = false;
  const copy = instantiate(original);
  const copied = copy.getComponent(Logged)!;
  expect(copied.other).toBe(copy.children[0]!.getComponent(Logged));
  expect(copied.friends).toEqual([copy.children[0], outside]);
  expect(copied.settings).toEqual({ power: [1, 2] });
  expect(copied.settings).not.toBe(script.settings);
  expect(copied.pool).not.toBe(script.pool);
  copy.name = 'copy';
  // A function carried over from the original would still answer "fish".
  expect(copied.say()).toBe('copy');
  expect([copy.position.x, copy.children[0]!.angle, copy.children[0]!.active]).toEqual([3, 30, false]);
});

test('timers run while their component is active', () => {
  const node = logged('a', scene);
  const component = node.getComponent(Logged)!;
  const calls: string[] = [];
  component.schedule(() => calls.push('twice'), 0.2, 1);
  component.scheduleOnce(() => component.scheduleOnce(() => calls.push('later')), 0.1);
  const frames = (count: number) => {
    for (let i = 0; i < count; i++) tick();
    return calls.splice(0);
  };
  // The first timer is due at 0.2 seconds, in the second frame. The inner one, set during the
  // first frame without a delay, runs in the second too.
  expect(frames(2)).toEqual(['twice', 'later']);
  node.active = false;
  expect(frames(5)).toEqual([]);
  node.active = true;
  // One repeat makes two calls in all, so five more frames bring just the second.
  expect(frames(5)).toEqual(['twice']);
  component.schedule(() => calls.push('cleared'), 0);
  component.unscheduleAllCallbacks();
  expect(frames(2)).toEqual([]);
});

test('points turn into the design’s and back through moved, turned and mirrored parents', () => {
  const parent = new Node();
  const child = new Node();
  scene.addChild(parent);
  parent.addChild(child);
  parent.setPosition(100, 50);
  parent.angle = 90;
  parent.setScale(2, -1);
  child.setPosition(10, 5);
  // Scaled, (10, 5) becomes (20, -5); turned by 90 degrees, (5, 20); moved by (100, 50), (105,
  // 70).
  expect(child.worldPosition.x).toBeCloseTo(105);
  expect(child.worldPosition.y).toBeCloseTo(70);
  child.setParent(scene, true);
  expect(child.position.x).toBeCloseTo(105);
  child.setParent(parent, true);
  expect(child.position.x).toBeCloseTo(10);
  expect(child.position.y).toBeCloseTo(5);
});
