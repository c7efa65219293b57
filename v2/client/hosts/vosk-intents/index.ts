export { voskActionBody, voskAim } from './action';
export { voskPresentationSession, voskResumeSequences } from './entry';
export { voskExchangeBody, voskExchangeReply } from './exchange';
export { voskInventoryBody, voskInventoryReply } from './inventory';
