import { expect, test } from 'vitest';
import { GSX } from '../../../shared/game-server';
import { libraryOn } from './library';

test('a library is known by what it has, and connects by the page’s line', () => {
  const { GSXObject: HBLObject, GSXEvent: HBLEvent, LoginRequest, ExtensionRequest } = GSX;
  class Harbour {
    connect() {}
  }
  class Line {}
  const own = { Harbour, HBLObject, HBLEvent, LoginRequest, ExtensionRequest };
  const page = { name: 'game', HarbourLibrary: own };
  const { library, connectBy } = libraryOn(page, ['name']);
  expect(library).toMatchObject({ GSXObject: HBLObject, GSXEvent: HBLEvent, ExtensionRequest });
  connectBy(Line as never);
  expect(page).toEqual({ name: 'game', HarbourLibrary: { ...own, Harbour: Line } });
});
