import { loadSourcePack } from '../pym/art';
import { loadPymNativeCannonControls } from '../pym/controls';
import { loadPymMoneyView } from '../pym/money';

/** What a second-family room draws with: first the pack itself, then what comes out of it. */
const LOADERS: readonly ((sourceId: number) => Promise<unknown>)[] = [
  loadSourcePack,
  loadPymNativeCannonControls,
  loadPymMoneyView,
];

export async function loadPymPack(sourceId: number): Promise<void> {
  for (const load of LOADERS) await load(sourceId);
}
