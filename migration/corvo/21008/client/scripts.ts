/** Stands in the name of what belongs to one build of the game. */
export const BUILD_VERSION = '42dffe3';

/** The game's scripts, from the page. `served` has their sources. */
export const SCRIPTS = {
  gameServer: 'src/assets/script/libs/plugins/gsx.1.0.js',
  settings: 'src/settings.b5097.js',
  boot: 'main.46d87.js',
  configuration: `config.${BUILD_VERSION}.js`,
  engine: 'engine.js',
} as const;
