/*
 * Pins that a name is cut after three characters as readers count them, not inside an emoji or
 * Thai cluster.
 */
import { expect, test } from 'vitest';
import { maskedName } from './masked-name';

test.each([
  { name: 'abcdef', shown: 'abc***' },
  { name: '渔夫', shown: '渔夫***' },
  { name: '𠮷野家的渔夫', shown: '𠮷野家***' },
  { name: '🇨🇳🇩🇪👍🏽👨‍👩‍👧海', shown: '🇨🇳🇩🇪👍🏽***' },
  { name: 'น้ำฝนดี', shown: 'น้ำฝน***' },
])('others see $name as $shown', ({ name, shown }) => expect(maskedName(name)).toBe(shown));
