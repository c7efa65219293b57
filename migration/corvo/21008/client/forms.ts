/*
 * Games keep the same things in different forms.
 */

type Key = string | number;

/** What a game keeps by names or numbers: in a map, or in a plain record. */
export type Table<Value> =
  | {
      get(key: never): Value | undefined;
      delete(key: never): boolean;
      values(): Iterable<Value>;
    }
  | Readonly<Record<Key, Value>>;

type TableMap<Value> = Pick<Map<Key, Value>, 'get' | 'delete' | 'values'>;

const asMap = <Value>(table: Table<Value>): TableMap<Value> | undefined =>
  typeof table.get === 'function' ? (table as unknown as TableMap<Value>) : undefined;

export function valueAt<Value>(table: Table<Value> | undefined, key: Key): Value | undefined {
  if (!table) return undefined;
  const map = asMap(table);
  return map ? (map.get(key) ?? map.get(String(key))) : (table as Readonly<Record<Key, Value>>)[key];
}

export function dropAt(table: Table<unknown>, key: Key): void {
  const map = asMap(table);
  if (map) map.delete(key);
  else delete (table as Record<Key, unknown>)[key];
}

export const valuesOf = <Value>(table: Table<Value>): Value[] =>
  Array.from(asMap(table)?.values() ?? (Object.values(table) as Value[]));
