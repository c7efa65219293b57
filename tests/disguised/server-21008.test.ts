/*
 * Lets a room log in and fire on a simulated page whose library goes by other names. openPage
 * builds the page, on which appending a script merges the matching entry of SCRIPTS, and the last
 * entry's boot connects the shared server object. The test talks to the room over a message
 * channel and waits for the login before it fires, because messages arrive asynchronously.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { MirrorCorvoRoom } from '../../migration/corvo/21008/client/MirrorCorvoRoom';
import type { CorvoPage } from '../../migration/corvo/21008/client/page';
import { GameServerProxy } from '../../migration/corvo/21008/game/server/GameServerProxy';
import { GSX, type GameServerLine } from '../../migration/shared/game-server';
import { mirrorCorvoWorld } from '../../v2/src/mirror-corvo/world/contract';

afterEach(() => vi.unstubAllGlobals());

/** Would reach a server of its own. */
class Harbour {
  /**
   * Throws so that an attempt to use this class's own connection shows up as an error.
   */
  connect() {
    throw new Error('NETWORK');
  }
  disconnect() {}
  send() {}
  addEventListener() {}
  enableLagMonitor() {}
}
/** What the library's own line goes by. */
class Socket {
  connect() {}
  disconnect() {}
  send() {}
}

/**
 * The classes are the ones from GSX; only the names they are handed out under change.
 */
const { GSXObject: HBLObject, GSXEvent: HBLEvent, LoginRequest, ExtensionRequest } = GSX;
const LIBRARIES = ['audio', 'loader', 'mvc', 'harbour.2.1'].map((name) => `assets/script/libs/plugins/${name}.js`);

/** What each script of the build puts on the page. */
const SCRIPTS: Readonly<Record<string, () => object>> = {
  'src/settings.b5097.js': () => ({ _CCSettings: { jsList: LIBRARIES } }),
  // The last library's path becomes "src/assets/script/libs/plugins/harbour.2.1.js", so the
  // harbour entry has to stay last in the list above.
  [`src/${LIBRARIES.at(-1)}`]: () => ({
    HarbourLibrary: { Socket, Harbour, HBLObject, HBLEvent, LoginRequest, ExtensionRequest },
  }),
  'main.46d87.js': () => ({ boot: () => server.connect() }),
};
const server = new GameServerProxy();

/** The page of a build that has been written for another server. The game finds the library by the build's own name. */
function openPage() {
  const body = {
    append({ src = '', onload }: { src?: string; onload?(): void }) {
      // An address without an entry adds nothing, since Object.assign skips undefined, but its
      // onload still comes. It comes in a microtask, after append has returned, as a real script
      // never loads during the call either.
      Object.assign(page, SCRIPTS[src]?.());
      queueMicrotask(() => onload?.());
    },
  };
  const document = {
    body,
    createElement: () => ({ style: {}, append() {}, remove() {} }),
    addEventListener() {},
    getElementById: () => null,
    scripts: [],
  };
  const cc = { director: { getScene: () => null }, find: () => null };
  const page = Object.assign(new EventTarget(), {
    document,
    cc,
    parent: null,
    location: new URL('http://localhost/game/index.html'),
    innerWidth: 960,
    innerHeight: 540,
    __mirrorCorvoScripts: { engine: [] },
  }) as unknown as CorvoPage & { HarbourLibrary: Record<string, unknown> };
  // Looks the class up at each access, so the game gets whatever stands on the page at that
  // moment. Reading it before the library's script has run would throw.
  const game = () => {
    const { Harbour: GameServer } = page.HarbourLibrary as { Harbour: new () => GameServerLine };
    return { ...GSX, GameServer };
  };
  // Stubbing first lets vitest remember the former global, which afterEach puts back. The getter
  // then takes the stub's place, and it must be configurable or it couldn't be removed again.
  vi.stubGlobal('GSX', undefined);
  Object.defineProperty(globalThis, 'GSX', { configurable: true, get: game });
  return page;
}

const until = (check: () => void) => vi.waitFor(check, 10_000);

test('21008 in the browser logs in and fires by a build for another server', async () => {
  vi.stubGlobal('fetch', async () => Response.json(mirrorCorvoWorld()));
  const page = openPage();
  const room = new MirrorCorvoRoom(page);
  const { port1, port2 } = new MessageChannel();
  const said: { type: string; command?: string }[] = [];
  port1.onmessage = ({ data }) => said.push(data);
  const data = { type: 'mirrorCorvo.connect', protocol: 1 };
  // The origin is that of the page's own location, and the port travels with the event; the room's
  // answers come back through port1.
  page.dispatchEvent(new MessageEvent('message', { data, origin: 'http://localhost', ports: [port2] }));
  port1.postMessage({ type: 'mirrorCorvo.init', protocol: 1, sourceId: 21008 });
  await until(() => expect(said).toMatchObject([{ type: 'mirrorCorvo.connected' }, { command: 'login' }]));
  server.request('EV_GS_FIRE', { bulletID: 'a', angle: 0.5 });
  // The third message is the shot, because the connection and the login have taken the first two
  // places.
  await until(() => expect(said[2]).toMatchObject({ command: 'EV_GS_FIRE', body: { bulletID: 'a', angle: 0.5 } }));
  room.dispose();
  port1.close();
});
