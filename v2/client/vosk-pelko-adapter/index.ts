/*
 * Gathers the adapter's parts for those that import them and, in a browser, may also start the
 * adapter. Importing it therefore has an effect: the check at the end runs as soon as the module
 * is evaluated, while without a `window` only the exports remain.
 */
import { PELKO_GAME } from '../../src/vosk/bridge';
import type { PackagePage } from '../vosk-page/page';
import { installVoskPelkoAdapter } from './entry/install';

export { pelkoDisplayBalance, validatePelkoInit, validatePelkoSource } from '../../src/vosk/bridge';
export { pelkoSourceSeats } from '../../src/vosk/bridge/pelko-members';
export { pelkoMouseToPath, pelkoPathToMouse } from '../../src/vosk/bridge/pelko-mouse';
export { PelkoAuthorityAdapter } from './authority/PelkoAuthorityAdapter';
export { installPelkoModuleHooks } from './hooks/install';
export { createPelkoRenderer } from './renderer/create-renderer';
export { installPelkoBombPoseSync } from './syncs/poses/bomb-sync';
export { validatePelkoBombPose } from './syncs/poses/bomb-pose';
export { validatePelkoBossLifecycle } from './syncs/poses/boss-lifecycle';
export { pelkoBossViewRoot, validatePelkoBossPose } from './syncs/poses/boss-pose';
export { installPelkoBossPoseSync } from './syncs/poses/boss-sync';
export { installPelkoLockedProjectiles } from './syncs/shots/locked-projectiles';
/**
 * Imported above rather than passed straight on, because the check below uses both of them too.
 */
export { installVoskPelkoAdapter, PELKO_GAME };

/** This module is the last script of the page of game 38003. Anywhere else it starts nothing. */
if (typeof window !== 'undefined' && (window as PackagePage).VOSK_LOCAL_PACKAGE?.sourceIds?.[0] === PELKO_GAME) {
  installVoskPelkoAdapter(window);
}
