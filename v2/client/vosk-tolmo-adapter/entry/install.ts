import { AdapterPage } from './AdapterPage';
import type { PackagePage } from './page';

/** Waits in a game's own page for the client to connect. Returns what ends it. */
export const installVoskTolmoAdapter = (page: PackagePage): (() => void) => new AdapterPage(page).dispose;
