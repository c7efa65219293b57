/*
 * Opens the port by dispatching a made-up window message, then hands it an init and three events
 * without waiting in between. Starting the game is mocked, so this covers only how the port's
 * messages are ordered and how their errors come back.
 */
import { expect, test, vi } from 'vitest';
import type { Fields } from '../../v2/src/primitives';
import { installMirror7011Port } from './authority';
import { event, init } from './bridge/test-messages';

vi.mock('./bridge/start-game', () => ({ startGame: async () => {} }));

test('what follows the first message at once finds the game there', async () => {
  const page = Object.assign(new EventTarget(), { location: new URL('http://site/game/authority.html') });
  Object.assign(page, { parent: page });
  installMirror7011Port(page as unknown as Window);
  const told: Fields[] = [];
  const port = { postMessage: (message: Fields) => void told.push(message), onmessage: (_: { data: object }) => {} };
  const call = { data: { type: 'mirror7011.connect', protocol: 1 }, ports: [port] };
  page.dispatchEvent(Object.assign(new Event('message'), { source: page, origin: page.location.origin, ...call }));

  // Of the events the third is missing.
  const events = [1, 2, 4].map((sequence) => event(sequence, 'disconnect'));
  for (const data of [init, ...events]) port.onmessage({ data });
  // A timeout runs after the pending promise callbacks, so a rejected message has been reported by
  // now.
  await new Promise((resolve) => void setTimeout(resolve));
  // The first message told is the "connected" one. Events 1 and 2 raise nothing, and 4 straight
  // after 2 gives the single error.
  expect(told.slice(1)).toEqual([{ type: 'mirror7011.bridge.error', code: 'MIRROR7011_AUTHORITY_GAP' }]);
});
