import { DomainError } from '../../src/primitives';

/** What the `index.ts` of each large part exports: it binds the part's calls, and is run once. */
interface Part {
  bindPart(): void;
}

export type PartName = 'hall' | 'battle' | 'bridges';

const MODULES = import.meta.glob<Part>(['../hall/index.ts', '../battle/index.ts', '../bridges/index.ts']);

const loaded = new Map<PartName, Promise<void>>();

/** Fetches a part of the client when it is first needed. A failed load is tried again at the next call. */
export function loadPart(name: PartName): Promise<void> {
  const known = loaded.get(name);
  if (known) return known;
  const loading = load(name);
  loaded.set(name, loading);
  loading.catch(() => loaded.delete(name));
  return loading;
}

async function load(name: PartName): Promise<void> {
  const fetchModule = MODULES[`../${name}/index.ts`];
  if (!fetchModule) throw new DomainError('FEATURE_NOT_AVAILABLE');
  const part = await fetchModule().catch(() => {
    throw new DomainError('CLIENT_PART_UNREACHABLE');
  });
  part.bindPart();
}
