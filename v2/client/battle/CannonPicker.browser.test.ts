/*
 * Drives the cannon dialog on a real stage by its captions, as a player would, and reads the
 * result from the visible labels. The first test goes through turning, a refused and an accepted
 * choice, and closing; the second opens the dialog with no cannons.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { stageIn } from '../../../client/src/ui/testStage';
import { Label, type SceneNode, type Stage } from '../../../engine/index';
import { deferred } from '../keel/deferred';
import { CannonPicker } from './CannonPicker';

let stage: Stage;
beforeAll(async () => {
  stage = await stageIn(1280, 720);
});
afterAll(() => stage.destroy());

const texts = (picker: CannonPicker) =>
  Array.from(picker.root.walk()).flatMap((node) => (node instanceof Label && node.visible ? [node.text] : []));

/**
 * The caption's parent is the node that takes the click. A caption that isn't on the screen makes
 * the test fail here.
 */
function button(picker: CannonPicker, caption: string): SceneNode {
  const label = Array.from(picker.root.walk()).find((node) => node instanceof Label && node.text === caption);
  return label!.parent!;
}

test('a player looks through the cannons and puts one in place', async () => {
  // 'lost' is not among the ids, so the dialog must open on the first cannon. The stars equal the
  // index, which shows which entry is in view.
  const data = { equipped: 'lost', cannons: ['6', '2', '99'].map((id, index) => ({ id, stars: index })) };
  let answer = deferred<unknown>();
  const [equip, close, error] = [vi.fn(() => answer.promise), vi.fn(), vi.fn()];
  const picker = new CannonPicker(stage.root, { data, allowed: ['2'], equip, close, error });
  const press = (caption: string) => button(picker, caption).click();

  expect(texts(picker)).toEqual(expect.arrayContaining(['金蟾炮 · 0星', '1 / 3', '本场不可用']));
  // Cannon 99 has no catalogue art, so drawing it reports an error that is expected here.
  const reported = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Back from the first of three wraps round to the last.
  press('上一款炮台');
  expect(texts(picker)).toEqual(expect.arrayContaining(['99号炮 · 2星', '3 / 3']));
  reported.mockRestore();
  press('上一款炮台');

  press('装备炮台');
  // While the answer is pending none of these presses may do anything: one request, no closing.
  for (const caption of ['正在装备…', '下一款炮台', '关闭炮台']) press(caption);
  expect([equip.mock.calls, close.mock.calls]).toEqual([[['2']], []]);
  answer.reject('refused');
  await vi.waitFor(() => expect(error).toHaveBeenCalledWith('refused'));
  expect([texts(picker).includes('装备炮台'), data.equipped]).toEqual([true, 'lost']);

  // The mock reads `answer` when it is called, so the second try needs a fresh promise before the
  // press.
  answer = deferred();
  press('装备炮台');
  answer.resolve(undefined);
  await vi.waitFor(() => expect(texts(picker)).toContain('已装备'));
  expect(data.equipped).toBe('2');
  press('关闭炮台');
  expect(close).toHaveBeenCalledOnce();
  picker.dispose();
});

test('without a cannon there is only the way back', () => {
  const options = { data: { equipped: '1', cannons: [] }, allowed: [], equip: vi.fn(), close: vi.fn(), error: vi.fn() };
  const picker = new CannonPicker(stage.root, options);
  // The order is that of drawing: title, close button, message.
  expect(texts(picker)).toEqual(['切换炮台', '关闭炮台', '暂无已拥有炮台']);
  picker.dispose();
});
