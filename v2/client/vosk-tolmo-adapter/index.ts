/*
 * Gathers what other code may use of the adapter, its authority side, renderer, hooks and syncs,
 * under one import, and starts the adapter on a hosted page. Loading it has that one effect,
 * decided by a flag on `window` that must be set before this module runs. The `typeof` check lets
 * it load where there is no `window`.
 */
import { installVoskTolmoAdapter } from './entry/install';
import type { PackagePage } from './entry/page';

export { displayBalance, freeBulletDisplayId, validateInit, VOSK_SUPPORTED } from '../../src/vosk/bridge';
export { VoskAuthorityAdapter } from './authority/VoskAuthorityAdapter';
export { bootOriginalTolmo } from './entry/boot';
export { VOSK_ADAPTER_PROTOCOL } from '../vosk-page/ClientPort';
export { sourceRoomEntry, VOSK_DISPLAY_RATIO } from './entry/room-entry';
export { SPECS } from './games';
export { prepareOriginalAchievement } from './hooks/achievement';
export { afterTolmoComponentsStarted } from '../vosk-page/after-start';
export { installTolmoWdFreePointGate } from './hooks/free-point-gate';
export { installTolmoModuleHooks } from './hooks/install';
export { installWdFreeBulletLightCycles } from './hooks/light-cycles';
export { createTolmoRenderer } from './renderer/create-renderer';
export { installTolmoWdBossSync } from './syncs/boss-sync';
export { installTolmoQvLightningEffects } from './syncs/lightning-effects';
export { installTolmoLightningSync, sampleTolmoLightning } from './syncs/lightning-sync';
export { installTolmoWaveSync } from './syncs/wave-sync';
/**
 * Imported by name above, since `export … from` would give the last statement no binding to call.
 */
export { installVoskTolmoAdapter };

/** This module is the last script of a hosted game's page. Anywhere else it starts nothing. */
if (typeof window !== 'undefined' && (window as PackagePage).VOSK_LOCAL_PACKAGE) installVoskTolmoAdapter(window);
