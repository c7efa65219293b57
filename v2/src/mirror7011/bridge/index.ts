export { validateMirror7011Authority, type Mirror7011AuthorityEvent } from './authority-event';
export { validateMirror7011Init, type Mirror7011BridgeInit } from './init';
export { mirror7011Intent, type Mirror7011BridgeIntent } from './intent';
export { Mirror7011EventGate } from './Mirror7011EventGate';
export { MIRROR_7011_BULLETS, MIRROR_7011_SOURCE } from './source';
