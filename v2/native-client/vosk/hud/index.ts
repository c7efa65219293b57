/** The controls of the first family's rooms, drawn with the games' own art. They show what they are told. */
export { createVoskBrannAutoSettings } from './auto/brann-auto';
export type { VoskBrannAutoPanel } from './auto/brann-auto';
export { createVoskPelkoAutoSettings } from './auto/pelko-auto';
export type { VoskPelkoAutoChoice, VoskPelkoAutoPanel } from './auto/pelko-auto';
export { prepareVoskPelkoAutoSettings } from './auto/pelko-auto-art';
export type { VoskPelkoAutoArt } from './auto/pelko-auto-art';
export { defaultPelkoAutoFish } from './auto/pelko-fish';
export { createVoskWendAutoSettings } from './auto/wend-auto';
export type { VoskWendAutoArt, VoskWendAutoPanel } from './auto/wend-auto';
export { prepareVoskBackpack } from './backpack/art';
export type { VoskBackpackArt } from './backpack/art';
export { showVoskBackpack } from './backpack/backpack';
export type { BackpackItem } from '../../../src/vosk/backpack';
export { createVoskBrannHud } from './brann/hud';
export { createVoskPelkoHud } from './pelko/hud';
export type { ShotSpeed, VoskHudActions, VoskRoomHud } from './room-controls';
export { createVoskSeatHud } from './seats/seat-hud';
