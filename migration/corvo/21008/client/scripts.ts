/** Stands in the name of what belongs to one build of the game. */
export const BUILD_VERSION = '42dffe3';

/** The scripts of a build, from the page on, in the order in which they are fetched. */
export interface BuildScripts {
  readonly gameServer: string;
  /** Libraries that the game needs from the start. */
  readonly libraries: readonly string[];
  readonly settings: string;
  readonly boot: string;
  readonly configuration: string;
  /** And what it may need beside it. */
  readonly engine: readonly string[];
  /** Ours are; others are plain scripts. */
  readonly areModules?: boolean;
}

/** Of a page that names none of its own in `__mirrorCorvoScripts`. `served` has the sources of ours. */
export const SCRIPTS: BuildScripts = {
  gameServer: 'src/assets/script/libs/plugins/gsx.1.0.js',
  libraries: [],
  settings: 'src/settings.b5097.js',
  boot: 'main.46d87.js',
  configuration: `config.${BUILD_VERSION}.js`,
  engine: ['engine.js'],
};
