export { voskActionBody, voskAim } from './action';
export { voskPresentationSession, voskResumeSequences, type VoskEntry, type VoskSequences } from './entry';
export { voskExchangeBody, voskExchangeReply } from './exchange';
export { voskInventoryBody, voskInventoryReply } from './inventory';
