/*
 * The page on which developers run the game, with a game server of its own. The address may change what the page answers:
 * "develop.html?lang=en&isDemo=true". With "?bridge=true" the game runs in its bridge page.
 */
const fields = Object.fromEntries(
  Array.from(new URLSearchParams(location.search), ([name, text]) => [
    name,
    /^(?:true|false|-?\d+(?:\.\d+)?)$/.test(text) ? (JSON.parse(text) as unknown) : text,
  ]),
);
const options = { playerId: 7011, name: '开发者', ...fields };

if (fields.bridge) (await import('./bridged')).openBridge(options);
else await (await import('./direct')).openGame(options, fields);

export {};
