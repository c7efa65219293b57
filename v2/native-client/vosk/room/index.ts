export { prepareVoskNativeRoom } from './prepare';
export type { PreparedVoskRoom } from './prepare';
export type { VoskNativeRoom } from './VoskNativeRoom';
export type { VoskBattle } from './VoskBattle';
