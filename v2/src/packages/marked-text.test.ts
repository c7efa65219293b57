/*
 * Checks that marked text becomes a flat list of runs, where inner marks add to outer ones and end
 * with their tag.
 */
import { expect, test } from 'vitest';
import { readMarkedText } from './marked-text';

// Unknown tags vanish but their words stay. The tag "constructor" makes sure that names which
// every object inherits aren't taken for a look.
test.each([
  { source: '奖励 <b>x5</b>', runs: [{ text: '奖励 ' }, { text: 'x5', bold: true }] },
  {
    source: '<color=#ff0000>a<size=30>b</size>c</color>d',
    runs: [
      { text: 'a', color: '#ff0000' },
      { text: 'b', color: '#ff0000', size: 30 },
      { text: 'c', color: '#ff0000' },
      { text: 'd' },
    ],
  },
  {
    source: "<outline color=#102030 width=3>1</outline><img src='coin'/>\n2<br/>3",
    runs: [
      { text: '1', outline: { color: '#102030', width: 3 } },
      { image: 'coin' },
      { isBreak: true },
      { text: '2' },
      { isBreak: true },
      { text: '3' },
    ],
  },
  {
    source: '1 &lt; 2 <on click="go">3</on> <constructor>4',
    runs: [{ text: '1 < 2 ' }, { text: '3' }, { text: ' ' }, { text: '4' }],
  },
])('"$source" is read', ({ source, runs }) => {
  expect(readMarkedText(source)).toEqual(runs);
});
