/*
 * Tests the page's input element against the node that it belongs to: its place, its events, and
 * when the pointer can reach it. Each test starts its own stage through inputIn(), and it is
 * destroyed afterwards. The element is laid over the node anew in each frame, so a node that
 * moves, covers or hides shows its effect only after a step.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { SceneNode, startStage, TextInput, type Stage } from '..';

let stage: Stage;
afterEach(() => stage.destroy());

async function inputIn(width: number, height: number, options?: ConstructorParameters<typeof TextInput>[0]) {
  const container = document.createElement('div');
  Object.assign(container.style, {
    position: 'absolute',
    left: '10px',
    top: '5px',
    width: `${width}px`,
    height: `${height}px`,
  });
  document.body.append(container);
  stage = await startStage({ container, autoStart: false });
  const input = stage.root.add(new TextInput({ width: 100, height: 30, ...options })).at(40, 20);
  // The field is made in the first frame, so without this step the query below would find none.
  stage.step();
  return { input, field: stage.host.querySelector('input')! };
}

test.each([
  { why: 'a wide window', width: 400, height: 200, place: [10 + 40, 5 + 20, 200, 60] },
  { why: 'a window that turns the stage', width: 200, height: 400, place: [10 + 200 - 20 - 60, 5 + 40, 60, 200] },
])('the page input lies over its node in $why', async ({ width, height, place }) => {
  // Size 10 is below the least page size of 16: the field is 160 by 48 and its matrix is divided
  // by 1.6, which must still give 200 by 60.
  const { input, field } = await inputIn(width, height, { size: 10 });
  input.scale(2);
  stage.step();
  const box = field.getBoundingClientRect();
  expect([box.x, box.y, box.width, box.height].map(Math.round)).toEqual(place);
});

test('typing, Enter and focus are told', async () => {
  const { input, field } = await inputIn(400, 200, { maxLength: 4, password: true });
  const [changed, entered, focused, command] = [vi.fn(), vi.fn(), vi.fn(), vi.fn()];
  input.onChange(changed);
  input.onEnter(entered);
  input.onFocus(focused);
  stage.on('keydown', command);
  await userEvent.click(field);
  await userEvent.keyboard('abcdef{Enter}');
  expect(input.text).toBe('abcd');
  expect(changed).toHaveBeenLastCalledWith('abcd');
  expect(entered).toHaveBeenCalledOnce();
  // An Enter during a composition only picks a word and must not be told.
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', isComposing: true, bubbles: true }));
  expect(entered).toHaveBeenCalledOnce();
  expect(command).not.toHaveBeenCalled();
  expect(field.type).toBe('password');
  input.blur();
  expect(focused.mock.calls).toEqual([[true], [false]]);
});

test('what covers the node covers its input, and the text outlives a leave of the stage', async () => {
  const { input, field } = await inputIn(400, 200);
  input.text = 'player';
  expect(getComputedStyle(field).pointerEvents).toBe('auto');
  const cover = stage.root.add(new SceneNode()).size(400, 200);
  cover.input = 'box';
  stage.step();
  expect(getComputedStyle(field).pointerEvents).toBe('none');
  cover.destroy();
  stage.root.visible = false;
  stage.step();
  expect(getComputedStyle(field).display).toBe('none');
  stage.root.visible = true;
  // Leaving the stage removes the field; the text stays in the node and fills the field made on
  // its return.
  input.detach();
  expect(stage.host.querySelector('input')).toBeNull();
  stage.root.add(input);
  stage.step();
  expect(stage.host.querySelector('input')!.value).toBe('player');
});
