/*
 * Checks that parts and members are found under other names, by what they can do or how they look.
 * The table pits a class with both methods against one with a single method, so that the better
 * fit has to win.
 */
import { expect, test } from 'vitest';
import { nameOfMember, nameOfPart, partOf } from './free-names';

class Line {
  connect() {}
  send() {}
}
/** Connects as well. */
class Socket {
  connect() {}
}
/**
 * Its getter throws when read. The table copies descriptors, since a spread would run the getter
 * and fail before the test starts.
 */
const broken = {
  get early() {
    throw new Error('NOT_YET');
  },
};

test.each([
  ['as we know it', { Socket, Line }, 'Line'],
  ['otherwise', { Socket, Harbour: Line }, 'Harbour'],
  ['otherwise, and what we know means something else', { Line: 'none', Harbour: Line }, 'Harbour'],
  [
    'otherwise, beside what can’t be had yet',
    Object.defineProperties({ Harbour: Line }, Object.getOwnPropertyDescriptors(broken)),
    'Harbour',
  ],
  ['in no way', { Line: 'none' }, undefined],
])('a part is found that its owner calls %s', (_, owner, name) => {
  expect(nameOfPart(owner, 'Line', ['connect', 'send'])).toBe(name);
  expect(partOf(owner, 'Line', ['connect', 'send'])).toBe(name && Line);
});

test('of methods whose names look alike, the one that we know is meant', () => {
  class Strategy {
    dataFromDemo() {}
    dataFromRoutes() {}
  }
  const find = (known: string) => nameOfMember(new Strategy(), known, /^dataFrom/);
  // The second name isn't there, so the first look-alike in order of declaration is taken.
  expect([find('dataFromRoutes'), find('dataFromHarbour')]).toEqual(['dataFromRoutes', 'dataFromDemo']);
});
