/** The id that a game's script has in its page's module system. */
export const virtual = (name: string): string => `chunks:///_virtual/${name}.ts`;

/** The id of the engine's own module. */
export const ENGINE = 'cc';
