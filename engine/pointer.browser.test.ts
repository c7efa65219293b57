/*
 * Drives one live stage in the browser with synthetic pointer, wheel and blur events and checks
 * which nodes hear of them. The stage is shared, so its nodes are destroyed and the log is emptied
 * before each test, while listeners on the stage itself have to be taken off by the test that
 * added them. Nodes are laid out with `box`, events are sent with `point` or `press`, and the
 * listeners write into `log`, whose order is part of most expectations. The container sits at the
 * page's corner, so client coordinates can be read as stage coordinates.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { hitTest, SceneNode, startStage, type NodeEvents, type Stage } from './index';

let stage: Stage;
let log: string[];

beforeAll(async () => {
  const container = document.createElement('div');
  Object.assign(container.style, { position: 'absolute', left: '0', top: '0', width: '400px', height: '200px' });
  document.body.append(container);
  stage = await startStage({ container, autoStart: false });
});
afterAll(() => stage.destroy());
beforeEach(() => {
  stage.root.destroyChildren();
  // No press is the second one to that of the test before.
  press(390, 10);
  log = [];
});

type PointerType = 'pointerdown' | 'pointermove' | 'pointerup' | 'pointercancel' | 'pointerleave';

/**
 * Sends to the canvas unless `on` names another target, which stands for a pointer outside it. The
 * button is left at its default of 0, the only one that `followPointer` takes for a press.
 */
function point(type: PointerType, x: number, y: number, options: PointerEventInit & { on?: EventTarget } = {}): void {
  const { on = stage.canvas, ...init } = options;
  on.dispatchEvent(
    new PointerEvent(type, { clientX: x, clientY: y, pointerId: 1, bubbles: true, pointerType: 'mouse', ...init }),
  );
}

function press(x: number, y: number, releaseX = x, releaseY = y): void {
  point('pointerdown', x, y);
  point('pointerup', releaseX, releaseY);
}

function box(name: string, parent: SceneNode, x: number, y: number, width: number, height: number): SceneNode {
  const node = parent.add(new SceneNode(name)).at(x, y).size(width, height);
  node.input = 'box';
  return node;
}

function hear(node: SceneNode, ...types: (keyof NodeEvents)[]): void {
  for (const type of types) node.on(type, () => void log.push(`${node.name} ${type}`));
}

test('the pointer finds nodes by their boxes, whatever their parents take', () => {
  const { root } = stage;
  const panel = box('panel', root, 0, 0, 100, 100);
  panel.hitArea = { x: 0, y: 0, width: 0, height: 0 };
  box('button', panel, 150, 50, 20, 20);
  const group = root.add(new SceneNode('group')).at(200, 0).size(100, 100);
  const wide = box('wide', group, 0, 0, 10, 10);
  wide.hitArea = { x: 0, y: 50, width: 50, height: 50 };
  const round = box('round', group, 60, 0, 10, 10);
  // The function replaces the 10 by 10 box. The node lies at (260, 0), so (266, 6) is 8.5 from its
  // corner and hits, while (269, 9) is 12.7 away and misses, though the box would hold it.
  round.hitArea = (x, y) => Math.hypot(x, y) <= 10;
  const clipped = root.add(new SceneNode('clipped')).at(300, 0);
  clipped.clip = { x: 0, y: 0, width: 20, height: 20 };
  box('row', clipped, 0, 0, 100, 100);
  // Scaling by -1 from (400, 200) makes the box cover 380 to 400 by 180 to 200, so (385, 185)
  // becomes (15, 15) within it.
  const mirrored = root.add(new SceneNode('mirrored')).at(400, 200).scale(-1, -1);
  box('top', mirrored, 0, 0, 20, 20);
  box('flat', root, 0, 150, 50, 50).scale(0, 1);
  box('covered', root, 0, 180, 20, 20).z = 1;
  const off = root.add(new SceneNode('off'));
  off.input = 'off';
  // Spans the whole stage and is added last, yet takes nothing, because its parent's input is off.
  // Otherwise every case below would find it.
  box('blocked', off, 0, 0, 400, 200);

  // A case without a name expects no node at all. (170, 70) is the button's far corner, 150 + 20
  // and 50 + 20, so the edges count as inside.
  const cases: [x: number, y: number, name?: string][] = [
    [50, 50], // the panel's own empty hit area
    [155, 55, 'button'],
    [170, 70, 'button'],
    [205, 5],
    [205, 55, 'wide'],
    [266, 6, 'round'],
    [269, 9],
    [310, 10, 'row'],
    [330, 10],
    [385, 185, 'top'],
    [5, 185, 'covered'],
    [40, 160],
  ];
  expect(cases.map(([x, y]) => [x, y, hitTest(root, { x, y })?.name])).toEqual(
    cases.map(([x, y, name]) => [x, y, name]),
  );
});

test('a small control takes the presses around it, up to the nearer neighbour and the size of a thumb', () => {
  const { root } = stage;
  box('sea', root, 0, 0, 400, 180);
  box('ashore', root, 200, 182, 16, 16);
  box('less', root, 100, 100, 12, 12);
  box('more', root, 130, 100, 12, 12);
  box('tab', root, -30, 40, 40, 40);
  box('large', root, 200, 100, 60, 60);
  const card = box('card', root, 300, 20, 90, 90);
  box('close', card, 80, 0, 10, 10);
  box('covered', root, 330, 150, 20, 20);
  box('dialog', root, 280, 140, 90, 60);
  box('coming', root, 50, 150, 20, 20).scale(0.1);

  // Between `less`, which ends at 112, and `more`, which begins at 130, the nearer one wins: 120
  // is 8 from the first and 10 from the second, 123 is 11 and 7. Reach has a limit too: 14 to the
  // left of `less` still hits it, 20 falls to the sea. `large` gets no reach, so (208, 170) goes
  // to `ashore`, 12 away, although `large` is only 10 away.
  const cases: [x: number, y: number, name: string][] = [
    [208, 170, 'ashore'],
    [106, 106, 'less'],
    [106, 86, 'less'],
    [86, 106, 'less'],
    [80, 106, 'sea'],
    [120, 106, 'less'],
    [123, 106, 'more'],
    [157, 120, 'more'],
    [40, 60, 'tab'],
    [52, 60, 'sea'],
    [195, 120, 'sea'],
    [378, 38, 'close'],
    [345, 65, 'card'],
    [340, 135, 'sea'],
    [340, 160, 'dialog'],
    [55, 155, 'sea'],
  ];
  const pressed = cases.map(([x, y]) => {
    const off = stage.on('down', ({ target }) => log.push(target.name));
    press(x, y);
    off();
    // Popping leaves the log empty for the next case, and a press that nobody heard gives
    // undefined and fails the comparison.
    return [x, y, log.pop()];
  });
  expect(pressed).toEqual(cases);
});

test('a press runs through the ancestors and the stage until a node stops it', () => {
  const group = stage.root.add(new SceneNode('group'));
  const button = box('button', group, 0, 0, 50, 50);
  hear(group, 'down', 'click');
  hear(button, 'down', 'up', 'click');
  const off = [stage.on('down', () => log.push('stage down')), stage.on('up', () => log.push('stage up'))];
  press(10, 10);
  expect(log).toEqual([
    'button down',
    'group down',
    'stage down',
    'button up',
    'stage up',
    'button click',
    'group click',
  ]);
  log = [];
  button.on('down', (event) => event.stop());
  press(10, 10);
  expect(log).not.toContain('group down');
  expect(log).not.toContain('stage down');
  log = [];
  press(300, 100);
  expect(log).toEqual(['stage down', 'stage up']);
  // The stage outlives this test, so these listeners would write into the logs of later ones.
  for (const end of off) end();
});

test('a release ends the press wherever it happens, and only one on the same node is a click', () => {
  const button = box('button', stage.root, 0, 0, 50, 50);
  const other = box('other', stage.root, 100, 0, 50, 50);
  hear(button, 'down', 'up', 'click');
  hear(other, 'up', 'click');
  // The release finds `other`, whose first ancestor that contains `button` is the root. The click
  // goes there, and neither box hears it.
  press(10, 10, 110, 10);
  point('pointerdown', 10, 10);
  point('pointerup', 900, 600, { on: document.body });
  point('pointerdown', 10, 10);
  point('pointercancel', 10, 10);
  point('pointerdown', 10, 10);
  window.dispatchEvent(new FocusEvent('blur'));
  // The blur has already ended the press, so this release must not bring a second `up`.
  point('pointerup', 10, 10);
  expect(log).toEqual(['down', 'up', 'down', 'up', 'down', 'up', 'down', 'up'].map((type) => `button ${type}`));
});

test('a press on an icon that is released on its button clicks the button', () => {
  const button = box('button', stage.root, 0, 0, 50, 50);
  const icon = box('icon', button, 10, 10, 20, 20);
  hear(button, 'click');
  hear(icon, 'click');
  press(15, 15, 40, 40);
  expect(log).toEqual(['button click']);
});

test('a node that is destroyed while pressed leaves the release to the stage', () => {
  const button = box('button', stage.root, 0, 0, 50, 50);
  hear(button, 'up');
  // Runs while the press is being told, after the node was noted as pressed. On release it is no
  // longer displayed, so `up` goes to the root instead.
  button.on('down', () => button.destroy());
  const off = stage.on('up', () => log.push('stage up'));
  press(10, 10);
  off();
  expect(log).toEqual(['stage up']);
});

test('over and out tell of a node with its subtree, also while another one is pressed', () => {
  const button = box('button', stage.root, 0, 0, 50, 50);
  const icon = box('icon', button, 10, 10, 20, 20);
  hear(button, 'over', 'out', 'move');
  hear(icon, 'over', 'out');
  point('pointermove', 40, 40);
  point('pointermove', 15, 15);
  point('pointerdown', 15, 15);
  // The icon is still pressed, so it gets this move and passes it on to the button, although both
  // are told `out` first.
  point('pointermove', 300, 100);
  point('pointerup', 300, 100);
  point('pointermove', 15, 15);
  point('pointerleave', 15, 15);
  expect(log.filter((line) => !line.endsWith('move'))).toEqual([
    'button over',
    'icon over',
    'icon out',
    'button out',
    'button over',
    'icon over',
    'icon out',
    'button out',
  ]);
  // One for each `pointermove`: over the rim, over the icon, far away with the icon pressed, and
  // over the icon again.
  expect(log.filter((line) => line.endsWith('move'))).toHaveLength(4);
});

test('fingers press apart from each other', () => {
  const left = box('left', stage.root, 0, 0, 50, 50);
  const right = box('right', stage.root, 100, 0, 50, 50);
  hear(left, 'down', 'up', 'click', 'out');
  hear(right, 'down', 'up', 'click', 'out');
  const finger = (pointerId: number) => ({ pointerId, pointerType: 'touch' });
  point('pointerdown', 10, 10, finger(5));
  point('pointerdown', 110, 10, finger(6));
  point('pointerup', 10, 10, finger(5));
  point('pointerup', 110, 10, finger(6));
  // A finger that lifts is forgotten at once, which brings `out` without any `pointerleave`. A
  // mouse stays known after its release.
  const steps = ['down', 'up', 'click', 'out'];
  expect(log.filter((line) => line.startsWith('left'))).toEqual(steps.map((type) => `left ${type}`));
  expect(log.filter((line) => line.startsWith('right'))).toEqual(steps.map((type) => `right ${type}`));
});

test('the wheel turns over the node beneath it', () => {
  const list = box('list', stage.root, 0, 0, 50, 50);
  list.on('wheel', ({ x, deltaY }) => log.push(`${x} ${deltaY}`));
  stage.canvas.dispatchEvent(new WheelEvent('wheel', { clientX: 10, clientY: 10, deltaY: 40 }));
  expect(log).toEqual(['10 40']);
});

test('a click by code runs the ordinary listeners', () => {
  const group = stage.root.add(new SceneNode('group'));
  const button = box('button', group, 0, 0, 50, 50);
  hear(group, 'click');
  button.on('click', (event) => log.push(`trusted ${event.trusted}`));
  button.click();
  expect(log).toEqual(['trusted false', 'group click']);
});

/**
 * The name matters: a button made anew counts as the same control only because it is also called
 * `button`.
 */
const addButton = (): SceneNode => box('button', stage.root, 20, 20, 60, 60);

// Four presses are made in each case, so three entries in `heard` mean that one was dropped. The
// button that is pushed on moves down by 70, as the pointer does between press and release at 120,
// and there no press is dropped.
test.each<{ why: string; act: (button: SceneNode) => void; liftAt?: number; heard: string[] }>([
  { why: 'closes', act: (button) => (button.visible = false), heard: ['button', 'sea', 'sea'] },
  { why: 'slides away', act: (button) => button.at(200, 0), heard: ['button', 'sea', 'sea'] },
  { why: 'is covered', act: () => box('panel', stage.root, 0, 0, 300, 150), heard: ['button', 'panel', 'panel'] },
  { why: 'is made anew', act: addButton, heard: ['button', 'button', 'button', 'button'] },
  { why: 'is pushed on', act: (button) => button.at(20, 90), liftAt: 120, heard: ['button', 'sea', 'sea', 'sea'] },
])(
  'a quick second press does nothing where the first one has brought something else: its button $why',
  ({ act, liftAt, heard }) => {
    box('sea', stage.root, 0, 0, 400, 200);
    addButton().on('up', ({ target }) => act(target));
    const off = stage.on('down', ({ target }) => log.push(target.name));
    const time = vi.spyOn(Event.prototype, 'timeStamp', 'get');
    for (const at of [0, 200, 400, 600]) {
      // Presses lie 200 ms apart without any waiting, and the extra second keeps the first one
      // clear of the press before the test. Both events of a press get the same time.
      time.mockReturnValue(performance.now() + 1000 + at);
      press(50, 50, 50, liftAt);
    }
    // Comes before the expectation, since a failure there would leave the clock replaced for the
    // tests that follow.
    time.mockRestore();
    off();
    expect(log).toEqual(heard);
  },
);
