import { DomainError } from '../../src/primitives';

/** What the `index.ts` of each large part exports: it binds the part's calls, and is run once. */
interface Part {
  bindPart(): void;
}

const PARTS = {
  hall: (): Promise<Part> => import('../hall'),
  battle: (): Promise<Part> => import('../battle-driver'),
  bridges: (): Promise<Part> => import('../bridges'),
};

export type PartName = keyof typeof PARTS;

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
  const part = await PARTS[name]()
    .catch(importAnew)
    .catch(() => {
      throw new DomainError('CLIENT_PART_UNREACHABLE');
    });
  part.bindPart();
}

/**
 * A browser that could not fetch a module remembers that for the page's life. Under another address it asks again; the
 * failed one stands in the error.
 */
async function importAnew(error: unknown): Promise<Part> {
  const address = /https?:\/\/\S+\.js/.exec(String(error))?.[0] ?? '';
  if (!address.startsWith(`${location.origin}/`)) throw error;
  return import(/* @vite-ignore */ `${address}?again=${Date.now()}`);
}
