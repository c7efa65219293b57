/** The pending result under a key, begun once for all who ask. A failed one is forgotten: the next one to ask tries again. */
export function readOnce<Key, Value>(
  known: Map<Key, Promise<Value>>,
  key: Key,
  begin: () => Promise<Value>,
): Promise<Value> {
  let pending = known.get(key);
  if (!pending) {
    known.set(key, (pending = begin()));
    pending.catch(() => known.delete(key));
  }
  return pending;
}
