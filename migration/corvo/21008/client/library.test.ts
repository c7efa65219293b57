/*
 * Checks that the library is found by its members under unfamiliar names, that a replaced
 * connection reaches every name of the library, and that a page without a usable one throws.
 */
import { expect, test } from 'vitest';
import { GSX } from '../../../shared/game-server';
import { libraryOn } from './library';

const { GSXObject: HBLObject, GSXEvent: HBLEvent, LoginRequest, ExtensionRequest } = GSX;
class Harbour {
  connect() {}
  send() {}
}
/** Belongs to the library itself. */
class Socket {
  /**
   * Has `connect` but no `send`, so it must not be taken for the connection.
   */
  connect() {}
}
class Line {}
const parts = { Socket, Harbour, HBLObject, HBLEvent, LoginRequest, ExtensionRequest };

test('a library is known by what it has, and connects by the page’s line', () => {
  const page = { name: 'game', HarbourLibrary: parts, HBL: parts };
  // Enumerable and throwing, so the test fails if the lookup reads getters.
  Object.defineProperty(page, 'localStorage', {
    enumerable: true,
    get() {
      throw new Error('SecurityError');
    },
  });
  const { library, connectBy } = libraryOn(page);
  expect(library).toMatchObject({ GSXObject: HBLObject, GSXEvent: HBLEvent, ExtensionRequest });
  connectBy(Line as never);
  const { HarbourLibrary, HBL } = page;
  expect(HarbourLibrary).toEqual({ ...parts, Harbour: Line });
  // Both names must share one copy.
  expect(HBL).toBe(HarbourLibrary);
});

test.each([
  ['no library', {}],
  ['one that can’t connect', { HarbourLibrary: { ...parts, Socket: undefined, Harbour: undefined } }],
])('a page with %s says so', (_, page) => {
  expect(() => libraryOn(page)).toThrow('MIRROR_CORVO_LIBRARY_UNKNOWN');
});
