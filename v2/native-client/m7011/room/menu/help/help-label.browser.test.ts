/*
 * Checks that mountHelpText sets marked text word by word, each with its own colour and place.
 */
import { expect, test } from 'vitest';
import { type Label, SceneNode } from '../../../../../../engine/index';
import { mountHelpText } from './help-label';
import type { HelpNode } from './read-help';

test('words of a help text keep the colours that it gives them, and go on in the next line', () => {
  const page = new SceneNode('page');
  // Three characters of about 20 each fit into 70 and a fourth doesn't, so it starts a line at 30;
  // the written-out \n starts another at 60.
  const spec = { markup: true, width: 70, height: 0, anchorX: 0, anchorY: 0, text: { _fontSize: 20, _lineHeight: 30 } };
  mountHelpText(page, spec as unknown as HelpNode, '捕获<color=#ff0000>金鱼</color>\\n有奖');
  const seen = page.children.map((each) => [(each as Label).text, each.x > 0, each.y]);
  expect(seen).toEqual([
    ['捕', false, 0],
    ['获', true, 0],
    ['金', true, 0],
    ['鱼', false, 30],
    ['有', false, 60],
    ['奖', true, 60],
  ]);
  const colours = page.children.map((each) => (each as Label).style.color);
  expect(colours.slice(1, 4)).toEqual(['#ffffff', '#ff0000', '#ff0000']);
});
