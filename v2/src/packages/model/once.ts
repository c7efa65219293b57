/** The pending result under a key, begun once. A failure stays with its key. */
export function once<Key, Value>(
  known: Map<Key, Promise<Value>>,
  key: Key,
  begin: () => Promise<Value>,
): Promise<Value> {
  let pending = known.get(key);
  if (!pending) known.set(key, (pending = begin()));
  return pending;
}
