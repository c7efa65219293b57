import { expect, test } from 'vitest';
import { Label, Node, UITransform } from '../../../../../hosted/engine';
import { ScrollDigit } from './number-widgets';

const box = (name: string, height: number) => {
  const node = new Node(name);
  node.addComponent(UITransform).setContentSize(20, height);
  return node;
};

/** Digits are 40 high and their holder 80: it stands at 20 for a whole digit, and nears 60 as the next one comes. */
test.each([
  { value: 3, digits: ['3', '4'], y: 20 },
  { value: 3.25, digits: ['3', '4'], y: 30 },
  { value: 9.5, digits: ['9', '0'], y: 40 },
  { value: -13.25, digits: ['3', '4'], y: 30 },
])('a digit rolls to $value', ({ value, digits, y }) => {
  const digit = new Node('digit').addComponent(ScrollDigit);
  digit.content = box('content', 80);
  digit.currentDigit = box('current', 40).addComponent(Label);
  digit.nextDigit = box('next', 40).addComponent(Label);
  digit.value = value;
  expect([digit.currentDigit.string, digit.nextDigit.string, digit.content.position.y]).toEqual([...digits, y]);
});
