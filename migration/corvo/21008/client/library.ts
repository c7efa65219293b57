import { has } from '../../../../v2/src/packages/free-names';
import type { GameServerLibrary, MirrorCorvoTransport } from './MirrorCorvoTransport';

/**
 * The game server's library among what its script has put on a page that had only what is `known`. Builds call it and most of
 * its parts as they like.
 */
export function libraryOn(page: object, known: readonly string[]) {
  const globals = page as Record<string, Readonly<Record<string, unknown>>>;
  const name = Object.keys(page).find((each) => !known.includes(each) && has(globals[each], 'ExtensionRequest'))!;
  const parts = globals[name]!;
  const partWith = (member: string) => Object.values(parts).find((part) => has(part, member));
  const ours = { GSXObject: partWith('putUtfString'), GSXEvent: partWith('EXTENSION_RESPONSE') };
  return {
    library: { ...parts, ...ours } as unknown as GameServerLibrary,
    /** Lets the game connect by a line of ours. */
    connectBy(line: MirrorCorvoTransport['GameServer']) {
      const own = Object.entries(parts).map(([part, value]) => [part, has(value, 'connect') ? line : value]);
      globals[name] = Object.fromEntries(own);
    },
  };
}
