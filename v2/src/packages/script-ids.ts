/** The place that all builds give a game's scripts. */
const PLACE = 'chunks:///_virtual/';

/** The id that a game's script has in its page's module system. */
export const virtual = (name: string): string => `${PLACE}${name}.ts`;

/** The same id for a script whose build ends its ids otherwise. Other modules keep theirs. */
export const scriptId = (id: string): string =>
  id.startsWith(PLACE) ? virtual(id.slice(PLACE.length).replace(/\.[^.]*$/, '')) : id;

/** The id of the engine's own module. */
export const ENGINE = 'cc';
