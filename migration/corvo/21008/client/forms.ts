import { isRecord, type Fields } from '../../../../v2/src/primitives';

/*
 * Games keep the same things in different forms, and call some of their parts as they like.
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

/** A part by the name that we know it by, or else the first that can do that. */
export function partOf<Part extends object>(
  owner: object | null | undefined,
  name: string,
  ability: keyof Part & string,
): Part | undefined {
  if (!owner) return undefined;
  const can = (part: unknown): part is Part & Fields => isRecord(part) && ability in part;
  const known = (owner as Fields)[name];
  return can(known) ? known : Object.values(owner).find(can);
}
