/*
 * Puts the port in the place of the game's server by changing the game's classes as they load. The
 * module loader's register is swapped for one that patches the prototypes of exported classes, so
 * this must be installed before the game's modules register. Requests then go from the patched
 * proxy through the controller to "emit". Events go through the controller to the session, or wait
 * in a queue until the game connects, and disposing closes the controller and gives the loader
 * back.
 */
import { modules, type ExportFunction, type Exports, type ModuleLoader } from '../../../hosted/engine/module-loader';
import type { Mirror7011AuthorityEvent } from '../../../v2/src/mirror7011/bridge';
import { requireAuthority, validateMirror7011Init } from '../../../v2/src/mirror7011/bridge/init';
import { has, nameOfMember } from '../../../v2/src/packages/free-names';
import { scriptId, virtual } from '../../../v2/src/packages/script-ids';
import { fail, type Fields } from '../../../v2/src/primitives';
import type { Post } from '../page/port';
import { Mirror7011BridgeController } from './BridgeController';
import { mirror7011GsxFields } from './gsx-fields';
import { payloadOf, placeHostFunctions } from './host-functions';
import { textOf } from '../page/error-text';

/**
 * The most events held before the game connects. The next one is refused before the gate has seen
 * it, so it can be sent again under the same number.
 */
const MOST_EVENTS = 512;

export const moduleName = virtual;

/** The game's own talk with its server, as far as this page relies on it. */
interface Session extends Fields {
  isNotConnect?: boolean;
  room?: unknown;
  interval?: ReturnType<typeof setInterval>;
  sendNotification(name: string, payload?: unknown): void;
  onPublicMessage(message: { message: string; data: unknown }): void;
  onExtensionResponse(response: { cmd: string; params: unknown }): void;
}

type Patch = (prototype: Record<string, unknown>) => void;

export interface Mirror7011Runtime {
  /** What each of the game's modules gives, by its name. */
  readonly registry: ReadonlyMap<string, Exports>;
  readonly controller: Mirror7011BridgeController;
  dispose(): void;
}

const nothing = () => {};

/** Runs the game itself, and puts this page's port in the place of its server. */
export function installMirror7011Runtime(page: Window, given: unknown, emit: Post): Mirror7011Runtime {
  const init = validateMirror7011Init(given);
  requireAuthority(init);
  const { roomId, epoch, playerId, displayName } = init;
  const scope = { protocol: 1, roomId, epoch };
  const registry = new Map<string, Exports>();
  let queue: Mirror7011AuthorityEvent[] = [];
  let session: Session | undefined;
  /** What the build calls its server. Much of what belongs to it is named so. */
  let server = '';

  // With "Harbour" as the server, "onSCLoginDone" becomes "HarbourEvent.onSCLoginDone". Does
  // nothing before the game has connected.
  const notify = (event: string, payload: unknown) => session?.sendNotification(`${server}Event.${event}`, payload);
  const join = (event: string, { id, name }: Fields) => {
    const room = { id, name };
    // Set before the notification, so that its handlers find the room already there.
    session!.room = room;
    notify(event, { room });
  };
  const transport: Readonly<Record<string, (fields: Fields) => void>> = {
    login: () => notify('onSCLoginDone', { user: { id: playerId, name: displayName } }),
    disconnect: () => notify('onSCConnectionLost', { reason: 'authority-disconnect' }),
    lobbyJoin: (fields) => join('onSCLobbyJoinDone', fields),
    roomJoin: (fields) => join('onSCRoomJoinDone', fields),
  };
  // Needs a session: "dispatch" checks for one, and "open" sets it before it delivers what has
  // waited.
  const deliver = ({ channel, command, fields }: Mirror7011AuthorityEvent) => {
    if (channel === 'transport') return transport[command]?.(fields);
    const data = mirror7011GsxFields(fields);
    if (channel === 'public') session!.onPublicMessage({ message: command, data });
    else session!.onExtensionResponse({ cmd: command, params: data });
  };
  const controller = new Mirror7011BridgeController(init, {
    emit: (message) => emit(message as Parameters<Post>[0]),
    hasRoom: () => session !== undefined || queue.length < MOST_EVENTS,
    // A queued event counts as accepted: the gate has passed it, and receive() returns true for
    // it.
    dispatch: (event) => void (session ? deliver(event) : queue.push(event)),
  });

  const open = (proxy: Session, own: string, short: string) => {
    // Both come before any notification, which is sent through the session and takes its prefix
    // from the server's name.
    session = proxy;
    server = own;
    const settings = nameOfMember(proxy, `${short}Config`, /^(?!get|set)\w+Config$/) ?? `${short}Config`;
    const config = proxy[settings];
    // The game's own start function would have made this member, but it's disabled. "hblConfig"
    // gives "hbl", which holds the config.
    proxy[settings.replace('Config', '')] = { config };
    proxy.isNotConnect = false;
    notify('onCSConnectionDone', config);
    emit({ type: 'mirror7011.bridge.awaiting-authority', ...scope });
    // Emptied before the deliveries, so a second connect doesn't repeat these events.
    const waiting = queue;
    queue = [];
    for (const event of waiting) {
      // One that the game can't take doesn't keep the others from it.
      try {
        deliver(event);
      } catch (error) {
        emit({ type: 'mirror7011.bridge.error', code: textOf(error) });
      }
    }
  };
  const takeServer = (prototype: Fields, own: string) => {
    // "initGSXGameServer" makes the line "gsx" from "gsxConfig".
    const start = nameOfMember(prototype, `initGSX${own}`, new RegExp(`^init\\w*${own}$`)) ?? `init${own}`;
    // "initHBLHarbour" with "Harbour" gives "hbl", and "initGSXGameServer" with "GameServer" gives
    // "gsx". A bare "initHarbour" leaves an empty string.
    const short = start.slice('init'.length, -own.length).toLowerCase();
    Object.assign(prototype, {
      // A method rather than an arrow function, because "this" is the proxy that becomes the
      // session.
      connect(this: Session) {
        open(this, own, short);
      },
      login: () => emit({ type: 'mirror7011.transport.login-intent', ...scope }),
      sendExtensionRequest(command: string, payload: unknown) {
        try {
          // The login goes out without fields, whatever its payload holds. A refusal by the
          // controller is emitted and not thrown, so the game's call returns as usual.
          controller.request(command, command === 'gameLogin' ? {} : payloadOf(payload));
        } catch (error) {
          emit({ type: 'mirror7011.bridge.rejected', code: textOf(error), command });
        }
      },
      disconnect: () => emit({ type: 'mirror7011.leave-intent', ...scope }),
      sendPublicMessageRequest: () => fail('MIRROR7011_ORIGINAL_PUBLIC_WRITE_DISABLED'),
      sendJoinRoomRequest: () => fail('MIRROR7011_AUTHORITY_OWNS_ROOM'),
      enableKeepAlive: nothing,
      onTimerProgressKeepAlive: nothing,
      addEventListener: nothing,
      removeEventListener: nothing,
      [start]: () => fail('MIRROR7011_ORIGINAL_NETWORK_DISABLED'),
    });
  };
  const patches: ReadonlyMap<string, Patch> = new Map([
    [moduleName('WebProxy'), put('getResPath', () => new URL('.', page.location.href).href)],
    [moduleName('StartupMockCommand'), put('execute', nothing)],
    [moduleName('SetDataSettingCommand'), put('execute', nothing)],
  ]);
  const patch = (id: string, prototype: Fields) => {
    const known = patches.get(id);
    if (known) return known(prototype);
    // Builds call two of their proxies as they like: those are known by what they do.
    const [, own] = /(\w+)Proxy\.ts$/.exec(id) ?? [];
    // An id ending in "HarbourProxy.ts" gives "Harbour", and the class counts as the server if it
    // has "onExtensionResponse".
    if (own && has(prototype, 'onExtensionResponse')) takeServer(prototype, own);
    else if (own && has(prototype, 'k') && has(prototype, 'sendMessage')) silence(prototype);
  };

  const { register } = modules;
  const patched: ModuleLoader['register'] = (name, dependencies, declare) => {
    // Without a name there is nothing to record the module under or to know it by, so it passes
    // through unchanged. The loader stays "this" in both calls, as it may rely on that.
    if (typeof name !== 'string') return register.call(modules, name, dependencies, declare);
    // In the registry from registration on, but empty until the module gives its exports.
    const exports: Exports = {};
    const id = scriptId(name);
    registry.set(id, exports);
    const change = (value: unknown) => {
      // The prototype is changed in place and the class itself stays the same, so whoever imports
      // or extends it gets the new methods.
      if (typeof value === 'function') patch(id, value.prototype as Fields);
      return value;
    };
    return register.call(modules, name, dependencies, (give, context) => {
      const seen: ExportFunction = (key, value) => {
        // Exports come one by one, as a name and a value, or several in one object. Both ways are
        // recorded and patched before the loader hands them on.
        if (typeof key === 'string') return give(key, (exports[key] = change(value)));
        for (const [each, one] of Object.entries(key)) exports[each] = change(one);
        return give(exports);
      };
      return declare(seen, context);
    });
  };
  modules.register = patched;
  placeHostFunctions(page, init, emit);

  return {
    registry,
    controller,
    dispose() {
      controller.dispose();
      queue = [];
      // If somebody has wrapped register since, theirs is left alone. The patched prototypes stay
      // as they are: a request after this is answered with a rejection, as the controller is
      // closed.
      if (modules.register === patched) modules.register = register;
      clearInterval(session?.interval);
    },
  };
}

const put =
  (name: string, value: unknown): Patch =>
  (prototype) =>
    void (prototype[name] = value);

/** Nothing is reported to anybody. */
const silence: Patch = (prototype) => {
  // Methods of a class aren't enumerable, so Object.keys would miss them. Inherited ones aren't
  // touched.
  for (const name of Object.getOwnPropertyNames(prototype)) if (/send|report/i.test(name)) prototype[name] = nothing;
};
