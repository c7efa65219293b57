/*
 * Checks in a real browser that the page buttons laid over canvas buttons, their twins, agree with
 * the canvas in reach, place, stacking, focus and presses. Each test gets a stage of 400 by 200
 * and hangs small boxes with captions into it. Twins follow the canvas only when a frame is
 * stepped or `syncAll` runs, so the tests do one of these before they look, except where the point
 * is that something happens without it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { SceneNode, type Stage } from '../../../engine/index';
import { SemanticStatus } from '../platform/BrowserSemantics';
import { AccessibleButton, attachAccessibleButton } from './AccessibleButton';
import { stageIn } from './testStage';
import { ActionButton } from './Theme';

let stage: Stage;
let status: SemanticStatus;

/**
 * An offset from the page's corner shows whether twins are placed by the page and not just by the
 * stage. The status element has to say ready, or the twins stay out of sight.
 */
async function start(width: number, height: number, left = 0, top = 0): Promise<void> {
  stage = await stageIn(width, height, left, top);
  status = new SemanticStatus();
  status.id = 'tidewyn-accessible-status';
  status.dataset.uiReady = 'ready';
}

beforeEach(() => start(400, 200));
afterEach(() => stage.destroy());

function box(parent: SceneNode, name = ''): SceneNode {
  const node = parent.add(new SceneNode(name)).size(40, 20);
  node.input = 'box';
  return node;
}

function button(parent: SceneNode, caption: string): SceneNode {
  const node = box(parent);
  attachAccessibleButton(node, caption);
  return node;
}

/**
 * Finds hidden and disabled twins too, but only the first with that caption, so captions must
 * differ within a test.
 */
const twin = (caption: string) =>
  [...document.querySelectorAll<HTMLButtonElement>('.tidewyn-accessible-button')].find(
    ({ textContent }) => textContent === caption,
  )!;

/** Captions of the buttons that a player can reach, with their stacking order. */
function reachable(): string[] {
  // Brings the twins in line without a frame. A disabled twin has tabIndex -1 and a hidden one
  // isn't displayed; the filter drops both.
  AccessibleButton.syncAll();
  return [...document.querySelectorAll<HTMLButtonElement>('.tidewyn-accessible-button')]
    .filter((element) => element.tabIndex === 0 && element.checkVisibility())
    .map((element) => `${element.textContent} ${element.style.zIndex}`);
}

test('only what a player could press can be reached', () => {
  const { root } = stage;
  const hall = box(root, 'hall');
  button(hall, 'shop');
  button(box(root, 'LegacyUILoading'), 'cancel');
  expect(reachable()).toEqual(['shop 2000', 'cancel 2200']);

  // Both dialogs are open, but only the buttons of the upper one count. `notice` was added later,
  // so z = 1 is what puts `rules` on top; once that is fully transparent, `notice` takes over.
  const [rules, notice] = [box(root, 'GameRulesDialog'), box(root, 'GameRulesDialog')];
  rules.z = 1;
  button(rules, 'close rules');
  button(notice, 'close notice');
  expect(reachable()).toEqual(['cancel 2200', 'close rules 2100']);
  rules.alpha = 0;
  expect(reachable()).toEqual(['cancel 2200', 'close notice 2100']);
  notice.visible = false;
  expect(reachable()).toEqual(['shop 2000', 'cancel 2200']);

  twin('shop').focus();
  // The twin stays in its place but is disabled, and it gives up the keyboard to the body.
  hall.input = 'off';
  expect(reachable()).toEqual(['cancel 2200']);
  expect([twin('shop').disabled, document.activeElement]).toEqual([true, document.body]);
  // The keyboard goes on where it was.
  hall.input = 'box';
  AccessibleButton.syncAll();
  expect(document.activeElement).toBe(twin('shop'));

  const offer = box(root, 'GameRulesDialog');
  const close = button(offer, 'close offer');
  expect(reachable()).toEqual(['cancel 2200', 'close offer 2100']);
  twin('close offer').focus();
  // As while the dialog waits for the server.
  for (const input of ['off', 'box'] as const) {
    // Going off puts this twin last among those that lost the keyboard, after the shop, so coming
    // back on returns the keyboard here. When the offer is destroyed its twin drops out and the
    // shop is the latest again.
    close.input = input;
    AccessibleButton.syncAll();
  }
  expect(document.activeElement).toBe(twin('close offer'));
  offer.destroy();
  AccessibleButton.syncAll();
  expect(document.activeElement).toBe(twin('shop'));
});

test('a button that is enabled takes a press at once, before the screen is looked at again', () => {
  const ready = new ActionButton(stage.root, 'ready', 0, 0, 100, () => {});
  ready.setEnabled(false);
  expect(reachable()).toEqual([]);
  ready.setEnabled(true);
  // Reads the twin directly, because `reachable` would sync first and hide a delay.
  expect(twin('ready').disabled).toBe(false);
});

test('buttons show as soon as the page is ready', async () => {
  delete status.dataset.uiReady;
  // Destroying the only twin also drops the observer that waits for the page to be ready, so the
  // next button has to set up a new one.
  button(stage.root, 'first').destroy();
  button(stage.root, 'shop');
  stage.step();
  expect(twin('shop').checkVisibility()).toBe(false);
  status.dataset.uiReady = 'ready';
  await vi.waitFor(() => expect(twin('shop').checkVisibility()).toBe(true));
});

// The button of 40 by 20 is doubled at 100, 50, and the stage starts at 30, 20. Turned, the
// stage's y runs leftwards from the right edge: 30 + 200 - 50 - 40 = 140, with width and height
// swapped. In the window of 150 only 50 of the 80 are left.
test.each([
  { why: 'a wide window', size: [400, 200], place: [30 + 100, 20 + 50, 80, 40] },
  { why: 'a window that turns the stage', size: [200, 400], place: [30 + 200 - 50 - 40, 20 + 100, 40, 80] },
  { why: 'a window that cuts it', size: [150, 100], place: [30 + 100, 20 + 50, 50, 40] },
])('a twin lies over its button in $why', async ({ size, place }) => {
  stage.destroy();
  await start(size[0]!, size[1]!, 30, 20);
  button(stage.root.add(new SceneNode()).at(100, 50).scale(2), 'shop');
  stage.step();
  const { x, y, width, height } = twin('shop').getBoundingClientRect();
  expect([x, y, width, height]).toEqual(place);
});

test('keyboard and pointer press the canvas button, and the key does nothing else', async () => {
  const [clicked, hovered, key] = [vi.fn(), vi.fn(), vi.fn()];
  const node = button(box(stage.root, 'panel'), 'shop');
  // Listens on the parent, which shows that the click rises through the canvas nodes and still
  // names the button as its target.
  node.parent!.on('click', ({ target }) => clicked(target));
  node.on('over', hovered);
  window.addEventListener('keydown', key);
  stage.step();
  twin('shop').focus();
  await userEvent.keyboard('{Enter}');
  await page.getByRole('button', { name: 'shop' }).click();
  window.removeEventListener('keydown', key);
  expect(clicked.mock.calls).toEqual([[node], [node]]);
  // Only the pointer enters the twin; the key press causes no hover.
  expect(hovered).toHaveBeenCalledOnce();
  expect(key).not.toHaveBeenCalled();
});

test('a twin goes with its button at once when the stage turns and keeps its size', async () => {
  button(stage.root.add(new SceneNode()).at(300, 150), 'shop');
  stage.step();
  Object.assign(stage.host.parentElement!.style, { width: '200px', height: '400px' });
  await vi.waitFor(() => expect(stage.turn).toBe(90));
  stage.step();
  const { x, y } = twin('shop').getBoundingClientRect();
  // The turned button is 20 wide and starts 150 from the right edge, and its old x of 300 is now
  // its y.
  expect([x, y]).toEqual([200 - 150 - 20, 300]);
});

test('a second finger presses a button while the first one fires', () => {
  const clicked = vi.fn();
  button(stage.root, 'shop').on('click', clicked);
  stage.step();
  // The event isn't primary, so the page would make no click of it and the twin presses on the
  // lift itself. At x = 10 the finger is over the button of 40, at 90 it is past it.
  const lift = (clientX: number) =>
    twin('shop').dispatchEvent(new PointerEvent('pointerup', { pointerId: 2, clientX, clientY: 10, bubbles: true }));
  lift(10);
  expect(clicked).toHaveBeenCalledOnce();
  lift(90);
  expect(clicked).toHaveBeenCalledOnce();
});

test('a press that the button follows itself makes no click', () => {
  const node = button(stage.root, 'aim');
  const [clicked, log] = [vi.fn(), [] as string[]];
  node.on('click', clicked);
  const note = (type: string) => () => void log.push(type);
  node.script(AccessibleButton)!.setPointerHandlers({
    // Answers true, as push returns the new length.
    down: () => log.push('down') > 0,
    move: note('move'),
    up: note('up'),
    cancel: note('cancel'),
  });
  const element = twin('aim');
  const send = (on: EventTarget, type: string, pointerId = 1) =>
    on.dispatchEvent(new PointerEvent(type, { pointerId, isPrimary: true, bubbles: true, cancelable: true }));
  stage.step();
  send(element, 'pointerdown');
  // Comes from another pointer than the one that went down, so it is missing from the log.
  send(window, 'pointermove', 2);
  send(window, 'pointermove');
  send(window, 'pointerup');
  // A detail of 1 marks a click made by a pointer, and it is swallowed even when it comes twice.
  // Clicks from the keyboard carry 0 and still press the button.
  element.dispatchEvent(new MouseEvent('click', { detail: 1 }));
  element.dispatchEvent(new MouseEvent('click', { detail: 1 }));
  expect(clicked).not.toHaveBeenCalled();
  element.dispatchEvent(new MouseEvent('click', { detail: 0 }));
  expect(clicked).toHaveBeenCalledOnce();
  send(element, 'pointerdown');
  // Losing the window cancels the press, so the lift that follows is no longer reported.
  window.dispatchEvent(new Event('blur'));
  send(window, 'pointerup');
  expect(log).toEqual(['down', 'move', 'up', 'down', 'cancel']);
});

test('a finger that is held still opens no menu', () => {
  button(stage.root, 'fire');
  // `dispatchEvent` returns false only if a listener prevented the default, which needs a
  // cancelable event.
  for (const held of [stage.canvas, twin('fire')])
    expect(held.dispatchEvent(new MouseEvent('contextmenu', { cancelable: true }))).toBe(false);
});

test('buttons that go leave nothing in the page', () => {
  const before = document.querySelectorAll('*').length;
  for (let times = 0; times < 3; times++) {
    const screen = stage.root.add(new SceneNode());
    button(screen, 'shop');
    stage.step();
    screen.destroy();
  }
  expect(document.querySelectorAll('*').length).toBe(before);
});
