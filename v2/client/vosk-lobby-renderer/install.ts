import type { PackagePage } from '../vosk-page/page';
import { LobbyPage } from './LobbyPage';

/** Waits in a game's lobby page for the client to connect. Returns what ends it. */
export const installVoskLobbyRenderer = (page: PackagePage): (() => void) => new LobbyPage(page).dispose;
