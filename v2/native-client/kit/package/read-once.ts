interface Known<Key, Value> {
  get(key: Key): Promise<Value> | undefined;
  set(key: Key, pending: Promise<Value>): unknown;
  delete(key: Key): unknown;
}

/** The pending result under a key, begun once for all who ask. A failed one is forgotten: the next one to ask tries again. */
export function readOnce<Key, Value>(known: Known<Key, Value>, key: Key, begin: () => Promise<Value>): Promise<Value> {
  let pending = known.get(key);
  if (!pending) {
    known.set(key, (pending = begin()));
    pending.catch(() => known.delete(key));
  }
  return pending;
}
