/** A map that forgets its oldest entries beyond a limit. Writing a known key keeps its place. */
export class RecentMap<Key, Value> extends Map<Key, Value> {
  constructor(private readonly limit: number) {
    super();
  }

  override set(key: Key, value: Value): this {
    super.set(key, value);
    if (this.size > this.limit) this.delete(this.keys().next().value as Key);
    return this;
  }
}

/** Makes room in a store that may only lose what has ended. False when nothing has. */
export function forgetOldestEnded<Key, Value>(store: Map<Key, Value>, ended: (value: Value) => boolean): boolean {
  for (const [key, value] of store) {
    if (ended(value)) return store.delete(key);
  }
  return false;
}
