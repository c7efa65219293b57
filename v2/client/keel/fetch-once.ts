import { DomainError } from '../../src/primitives';

/**
 * A module of the client that is fetched when it is first needed, and what `use` makes of it. A failed fetch is tried
 * again at the next call.
 */
export function fetchOnce<Module, Value>(
  fetch: () => Promise<Module>,
  use: (module: Module) => Value,
): () => Promise<Value> {
  let fetched: Promise<Value> | undefined;
  const start = async () => {
    const module = await fetch()
      .catch(importAnew<Module>)
      .catch(() => {
        throw new DomainError('CLIENT_PART_UNREACHABLE');
      });
    return use(module);
  };
  return () => {
    fetched ??= start().catch((error: unknown) => {
      fetched = undefined;
      throw error;
    });
    return fetched;
  };
}

/**
 * A browser that could not fetch a module remembers that for the page's life. Under another address it asks again; the
 * failed one stands in the error.
 */
async function importAnew<Module>(error: unknown): Promise<Module> {
  const address = /https?:\/\/\S+\.js/.exec(String(error))?.[0] ?? '';
  if (!address.startsWith(`${location.origin}/`)) throw error;
  return import(/* @vite-ignore */ `${address}?again=${Date.now()}`) as Promise<Module>;
}
