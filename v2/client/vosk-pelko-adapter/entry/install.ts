import { requireValue } from '../../../src/primitives';
import { PELKO_GAME } from '../../../src/vosk/bridge';
import type { PackagePage } from '../../vosk-page/page';
import { disablePelkoPropUnlock } from '../hooks/prop-unlock';
import { PelkoPage } from './PelkoPage';

/** What ends the page of each window. */
const pelkoInstallations = new WeakMap<PackagePage, () => void>();

/** Waits in the game's own page for the client to connect. Returns what ends it. */
export function installVoskPelkoAdapter(page: PackagePage): () => void {
  const { sourceIds } = page.VOSK_LOCAL_PACKAGE ?? {};
  requireValue(sourceIds?.length === 1 && sourceIds[0] === PELKO_GAME, 'PELKO_PACKAGE');
  const known = pelkoInstallations.get(page);
  if (known) return known;
  disablePelkoPropUnlock(page);
  const { dispose } = new PelkoPage(page, () => pelkoInstallations.delete(page));
  pelkoInstallations.set(page, dispose);
  return dispose;
}
