export { validateMirror7011Cards, type Mirror7011HallCard } from './hall-cards';
export { publicMirror7011Magazine, type Mirror7011Magazine } from './magazine';
export { Mirror7011FireIntents, type Mirror7011FireIntent, type Mirror7011PageIntent } from './Mirror7011FireIntents';
export { assertMirror7011Public } from './public-data';
export { publicPlayers } from './public-players';
export { publicEvent, publicSnapshot } from './public-room';
export * from './source-state';
