/** Where the game's files lie in its package. */
export const CORVO_HOME = 'migration/corvo/21008/';
export const CORVO_ASSETS = `${CORVO_HOME}assets/`;
export const CORVO_CONTRACT = `${CORVO_HOME}world-contract.json`;
export const CORVO_HELP_HOME = `${CORVO_HOME}help/`;

/** What stands in the name of each bundle's configuration. */
export const CORVO_BUNDLES = { internal: 'd17e2', main: 'bc233', resources: '58065' } as const;

export type CorvoBundle = keyof typeof CORVO_BUNDLES;
