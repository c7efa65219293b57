import { loadSourcePack } from '../pym/art';

/** What a second-family room draws with: first the pack itself, then what comes out of it. */
const LOADERS: readonly ((sourceId: number) => Promise<unknown>)[] = [loadSourcePack];

export async function loadPymPack(sourceId: number): Promise<void> {
  for (const load of LOADERS) await load(sourceId);
}
