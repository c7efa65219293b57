/** Stands in the name of what belongs to one build of the game. */
export const BUILD_VERSION = '42dffe3';

/** The scripts of a build, from the page on, in the order in which they are fetched. */
export interface BuildScripts {
  readonly settings: string;
  /** The line to the game's server; where it isn't named, the last that the settings list. */
  readonly gameServer?: string;
  /** Libraries that the game needs from the start. */
  readonly libraries: readonly string[];
  readonly boot: string;
  readonly configuration: string;
  /** And what it may need beside it. */
  readonly engine: readonly string[];
  /** Ours are; others are plain scripts. */
  readonly areModules?: boolean;
}

/** Of a build that calls none of them otherwise. `served` has the sources of ours. */
export const SCRIPTS: BuildScripts = {
  settings: 'src/settings.b5097.js',
  libraries: [],
  boot: 'main.46d87.js',
  configuration: `config.${BUILD_VERSION}.js`,
  engine: ['engine.js'],
};

/** Of settings that list none. */
export const GAME_SERVER = 'assets/script/libs/plugins/gsx.1.0.js';

/** Names the scripts that lie in a package's folder, from the page on, with their bytes. */
export const SCRIPT_LIST = 'page-scripts.json';

/**
 * What a build brings under names of its own: libraries in a folder for them, and beside the page its engine, which is larger
 * than all else there, with the physics that it may need. What the page has loaded itself is none of these.
 */
export function scriptsIn(
  list: readonly (readonly [path: string, bytes: number])[],
  isLoaded: (path: string) => boolean,
): Partial<BuildScripts> {
  const others = list.filter(([path]) => !isLoaded(path) && path !== SCRIPTS.boot && path !== SCRIPTS.configuration);
  const beside = others.filter(([path]) => !path.includes('/')).sort((a, b) => b[1] - a[1]);
  const isPhysics = ([path]: (typeof list)[number]) => path.startsWith('physics');
  const engine = beside.find((each) => !isPhysics(each));
  const physics = beside.find(isPhysics);
  const libraries = others.flatMap(([path]) => (path.startsWith('lib/') ? path : []));
  // The game needs this one of them. A console for developers may lie there, too.
  const unpackers = libraries.filter((path) => /zip/i.test(path));
  return {
    libraries: unpackers.length > 0 ? unpackers : libraries,
    ...(engine && { engine: [engine, ...(physics ? [physics] : [])].map(([path]) => path) }),
  };
}

/** Takes a script off a list that may name another version of it. */
export function without(list: readonly string[], script: string): string[] {
  const file = script.slice(script.lastIndexOf('/') + 1);
  const name = file.replace(/[._-]v?\d.*$|(?:\.min)?\.js$/, '');
  return list.filter((path) => !path.includes(name));
}
