import { nameOfPart, partOf } from '../../../../v2/src/packages/free-names';
import { requireValue } from '../../../../v2/src/primitives';
import type { GameServerLibrary, MirrorCorvoTransport } from './MirrorCorvoTransport';

/** The library's connection, by what the game asks of it. Other parts of a library may connect, too. */
const LINE = ['connect', 'send', 'disconnect', 'addEventListener', 'removeEventListener', 'enableLagMonitor'] as const;

/** The game server's library, which its script has put on the page. Builds call it and most of its parts as they like. */
export function libraryOn(page: object) {
  const globals = scriptsGlobals(page);
  const name = nameOfPart(globals, 'GSX', ['ExtensionRequest', 'LoginRequest']);
  const parts = globals[name!] as GameServerLibrary | undefined;
  const line = parts && nameOfPart(parts, 'GameServer', LINE);
  requireValue(parts && line, 'MIRROR_CORVO_LIBRARY_UNKNOWN');
  const ours = {
    GSXObject: partOf(parts, 'GSXObject', ['putUtfString', 'getKeysArray']),
    GSXEvent: partOf(parts, 'GSXEvent', ['EXTENSION_RESPONSE', 'PUBLIC_MESSAGE', 'CONNECTION_LOST']),
  };
  requireValue(ours.GSXObject && ours.GSXEvent, 'MIRROR_CORVO_LIBRARY_UNKNOWN');
  return {
    library: {
      ...ours,
      LoginRequest: parts.LoginRequest,
      ExtensionRequest: parts.ExtensionRequest,
    } as GameServerLibrary,
    /** Lets the game connect by a line of ours, by whatever name it finds the library. */
    connectBy(own: MirrorCorvoTransport['GameServer']) {
      const copy = Object.defineProperties(
        {},
        { ...Object.getOwnPropertyDescriptors(parts), [line]: { value: own, enumerable: true } },
      );
      for (const [each, value] of Object.entries(globals)) if (value === parts) Object.assign(page, { [each]: copy });
    },
  };
}

/** The browser keeps its own behind getters, of which some throw and others complain. */
const scriptsGlobals = (page: object): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(Object.getOwnPropertyDescriptors(page)).flatMap(([name, { value }]) =>
      value ? [[name, value]] : [],
    ),
  );
