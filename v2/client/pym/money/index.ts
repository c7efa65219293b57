/** How the second family shows money: each seat's wallet, and the numbers of every win. */
export { loadPymMoneyView } from './money-art';
export { nativePort, type PymMoneyPort } from './money-port';
export { PymMoneyHud, type PymMoneyInput } from './PymMoneyHud';
export { PymRewardEffects } from './PymRewardEffects';
export type { PymRewardNotice } from './score-plans';
