/*
 * Drives the runtime with a small made-up proxy class instead of the game's own. The class is
 * registered through the patched loader, which rewrites its prototype, and then events are sent in
 * and requests out. The order counts: the loader's register is wrapped first, the runtime is
 * installed over it, and the class comes last.
 */
import { expect, test } from 'vitest';
import { modules } from '../../../hosted/engine/module-loader';
import { installMirror7011Runtime, moduleName } from './runtime';
import { event, init } from './test-messages';

test('the game talks to the port in place of its server', () => {
  const said: unknown[] = [];
  const told: unknown[] = [];
  const page = { location: new URL('http://site/game/authority.html') } as unknown as Window;
  const { register } = modules;
  // Other loaders are asked by their own name, too.
  modules.register = function (this: unknown, ...module) {
    expect(this).toBe(modules);
    return register(...module);
  };
  const runtime = installMirror7011Runtime(page, init, (message) => void said.push(message));
  class HarbourProxy {
    /**
     * Only declared, so that no field of the instance hides the methods that the patch puts on the
     * prototype.
     */
    declare connect: () => void;
    declare sendExtensionRequest: (command: string, payload: unknown) => void;
    retryConfig = {};
    /**
     * "initHBLHarbour" without "init" and "Harbour" leaves "hbl", which leads to this member
     * rather than to "retryConfig".
     */
    hblConfig = { host: 'elsewhere' };
    initHBLHarbour() {}
    sendNotification(name: string, payload: unknown) {
      told.push([name, payload]);
    }
    onExtensionResponse({ cmd, params }: { cmd: string; params: { getLong(name: string): unknown } }) {
      told.push([cmd, params.getLong('balance')]);
    }
  }
  // Builds call their server as they like.
  const id = moduleName('HarbourProxy');
  modules.register(id, [], (give) => ({ execute: () => give('default', HarbourProxy) }));
  modules.require(id);
  const server = new HarbourProxy();

  // What comes before the game connects waits for it.
  expect(runtime.controller.receive(event(1, 'login', { playerId: 7 }))).toBe(true);
  // Same sequence and eventId as before, hence a repeat.
  expect(runtime.controller.receive(event(1, 'login', { playerId: 7 }))).toBe(false);
  server.connect();
  expect(() => server.initHBLHarbour()).toThrow('MIRROR7011_ORIGINAL_NETWORK_DISABLED');
  runtime.controller.receive(event(2, 'changeBalance', { balance: 30 }, 'extension'));
  // The user comes from the init, not from the event's fields, and the prefix "Harbour" from the
  // module's name.
  expect(told).toEqual([
    ['HarbourEvent.onCSConnectionDone', { host: 'elsewhere' }],
    ['HarbourEvent.onSCLoginDone', { user: { id: 7, name: 'Ann' } }],
    ['changeBalance', 30],
  ]);

  const payload = (fields: Record<string, unknown>) => ({
    getKeysArray: () => Object.keys(fields),
    get: (name: string) => fields[name],
  });
  server.sendExtensionRequest('EV_GS_LOGOUT', payload({ type: 1, gamePass: 'x', sessionID2: 'y' }));
  server.sendExtensionRequest('EV_GS_LOGOUT', payload({ type: 1, token: 'z' }));
  // The first message said is "awaiting-authority". "gamePass" and "sessionID2" are filtered out
  // and the rest goes through, whereas "token" has the whole request refused.
  expect(said.slice(1)).toMatchObject([
    { type: 'mirror7011.intent', operationId: '7011:u:s:1', fields: { type: 1 } },
    { type: 'mirror7011.bridge.rejected', code: 'MIRROR7011_SECRET_IN_BRIDGE', command: 'EV_GS_LOGOUT' },
  ]);
  runtime.dispose();
  // Disposing put back the wrapper from above, which was there at installation; this removes the
  // wrapper.
  modules.register = register;
  expect(() => runtime.controller.receive(event(3, 'disconnect'))).toThrow('MIRROR7011_BRIDGE_CLOSED');
});
