import { fieldsOf, isFinite, list, numberOr } from '../../../src/packages/model/records';
import { type Fields, hexOf, isRecord } from '../../../src/primitives';

/** A scene's or prefab's records, which point at each other by their place in the list. */
export type Rows = readonly unknown[];

/** A name for an asset: its id, short or long, or its place in the settings' list of ids. */
export type AssetRef = string | number;

/** The record that a link points to, or the one that stands in its place. */
export function resolve(rows: Rows, item: unknown): Fields | undefined {
  const { __id__: place } = fieldsOf(item);
  const found = typeof place === 'number' ? rows[place] : item;
  return isRecord(found) ? found : undefined;
}

const linked = (rows: Rows, links: unknown): Fields[] =>
  list(links).flatMap((link) => {
    const record = resolve(rows, link);
    return record ? [record] : [];
  });

export const isNode = (record: unknown): record is Fields => isRecord(record) && record.__type__ === 'cc.Node';

export const childrenOf = (rows: Rows, node: Fields): Fields[] => linked(rows, node._children).filter(isNode);

/** A node's components, or those of one type; what is switched off doesn't count. */
export function componentsOf(rows: Rows, node: Fields, type?: string): Fields[] {
  return type ? partsOf(rows, node, type).filter(({ _enabled }) => _enabled !== false) : linked(rows, node._components);
}

/** The same with those that are switched off: they still tell how something looks that scripts show. */
export const partsOf = (rows: Rows, node: Fields, type: string): Fields[] =>
  componentsOf(rows, node).filter((part) => part.__type__ === type);

export const nodeNamed = (rows: Rows, name: string): Fields | undefined =>
  rows.filter(isNode).find((node) => node._name === name);

/** The asset that a field names. */
export function refOf(value: unknown): AssetRef | undefined {
  const { __uuid__: id } = fieldsOf(value);
  return typeof id === 'number' || (typeof id === 'string' && id) ? id : undefined;
}

/** A record's colour as "#rrggbb". */
export function colorOf(value: unknown, otherwise: string): string {
  const { r, g, b } = fieldsOf(value);
  if (![r, g, b].some(isFinite)) return otherwise;
  const channel = (number: unknown) => Math.min(255, Math.max(0, Math.round(numberOr(number, 255))));
  return `#${hexOf([r, g, b].map(channel))}`;
}

/** The root of a prefab's records. */
export function prefabRoot(rows: Rows): Fields | undefined {
  const [prefab] = rows;
  return isPrefab(rows) ? resolve(rows, fieldsOf(prefab).data) : undefined;
}

export const isPrefab = (rows: unknown): rows is Rows =>
  Array.isArray(rows) && fieldsOf(rows[0]).__type__ === 'cc.Prefab';
