/*
 * Gathers the renderer's functions under one import and, in a window that carries
 * VOSK_LOCAL_PACKAGE, installs the renderer as soon as the module is loaded. The function that
 * would end it is not kept in that case.
 */
import type { PackagePage } from '../vosk-page/page';
import { installVoskLobbyRenderer } from './install';

export { cloneOriginalLobbyAsset, cloneQuillLobbyBackground, cloneQuillLobbyExit, loadLobbyRootBundle } from './assets';
export { bindOriginalLobbyBack, prepareOriginalLobbyBack } from './back';
export { bootLobbyPresentation } from './boot';
export { resetOriginalLobbySelection } from './chosen-look';
export { playOriginalLobbyAnimations } from './idle-motion';
export {
  preparePelkoLobbyRatioArtwork,
  preparePelkoLobbyTitleArtwork,
  preparePelkoPublishedThirdArtwork,
} from './labels/pelko/prepare';
export { restorePublishedLobbyArtwork } from './labels/restore';
export { keelLobbyStake } from './labels/stake';
export { sanitizeLobbyTree } from './sanitize';
export { bindPublishedLobby } from './slots';
export { findLobbyNode, walkLobby } from './tree';
/**
 * Imported by name above, not just passed on, because the last statement here calls it too.
 */
export { installVoskLobbyRenderer };

/** This module is the last script of a lobby's page. Anywhere else it starts nothing. */
if (typeof window !== 'undefined' && (window as PackagePage).VOSK_LOCAL_PACKAGE) installVoskLobbyRenderer(window);
