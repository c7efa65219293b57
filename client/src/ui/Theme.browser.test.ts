/*
 * Checks label heights, the limits of input fields, and the state and hit area of buttons on a
 * real stage. The tests share that stage and leave their nodes on it, so a new one must keep clear
 * of them.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { hitTest, SceneNode, type Stage } from '../../../engine/index';
import { stageIn } from './testStage';
import { ActionButton, input, text } from './Theme';

let stage: Stage;
beforeAll(async () => {
  stage = await stageIn(640, 360);
});
afterAll(() => stage.destroy());

test('a label is as high as its lines, and an input takes what an account may have', () => {
  const root = stage.root.add(new SceneNode());
  expect(text(root, 'one', 0, 0).height).toBe(60);
  expect(text(root, '1\n2\n3\n4\n5', 0, 0).height).toBe(124);
  input(root, '', 'name', 0, 0);
  input(root, '', 'secret', 0, 0, 360, true);
  stage.step();
  const fields = Array.from(stage.host.querySelectorAll('input'), ({ type, maxLength }) => [type, maxLength]);
  expect(fields).toEqual([
    ['text', 32],
    ['password', 128],
  ]);
});

test('a button runs its action while it is enabled, and looks like it', () => {
  const action = vi.fn();
  const button = new ActionButton(stage.root, 'go', 0, 100, 200, action, false);
  const pointer = (type: string, y: number) =>
    stage.canvas.dispatchEvent(new PointerEvent(type, { clientX: 20, clientY: y, pointerId: 1, bubbles: true }));
  pointer('pointermove', 110);
  expect(button.node.alpha).toBe(0.86);
  button.setEnabled(false);
  expect(button.node.alpha).toBe(0.42);
  // This click goes straight to the node, past the input that is off, so the button's own check
  // has to stop it.
  button.node.click();
  pointer('pointermove', 300);
  expect(button.node.alpha).toBe(0.42);
  button.setEnabled(true);
  expect(button.node.alpha).toBe(1);
  expect(action).not.toHaveBeenCalled();
  button.node.click();
  expect(action).toHaveBeenCalledExactlyOnceWith();
});

test('a button is hit over its box and over art that reaches further', () => {
  const { node } = new ActionButton(stage.root, 'go', 100, 200, 100, () => {});
  const hit = (x: number, y: number) => hitTest(stage.root, { x, y }) === node;
  expect([hit(101, 201), hit(98, 201), hit(150, 253)]).toEqual([true, false, false]);
  // The circle spans x 90 to 210 and y 166 to 286 on the stage. (91, 201) lies outside the circle
  // itself and still hits, because its bounds count.
  node.draw.clear().circle(50, 26, 60, { fill: '#ffffff' });
  expect([hit(91, 201), hit(150, 285), hit(150, 287)]).toEqual([true, true, false]);
});
