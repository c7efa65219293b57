/**
 * A part of the client that is fetched when it is first needed, and what `use` makes of it. After a failure the next call
 * begins anew.
 */
export function fetchOnce<Module, Value>(
  fetch: () => Promise<Module>,
  use: (module: Module) => Value,
): () => Promise<Value> {
  let fetched: Promise<Value> | undefined;
  return () => {
    fetched ??= fetch()
      .then(use)
      .catch((error: unknown) => {
        fetched = undefined;
        throw error;
      });
    return fetched;
  };
}
