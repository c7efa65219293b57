import type { Disguise } from './package-files';
import { changeRecords, indexOf, placesOf, type AssetRecord, type Instance, type Shared } from './written-records';

/** What has been moved into a list has no values left. */
const MOVED: Instance = [-1];

/**
 * Writes nodes that stand for other prefabs into their parents' lists of children, where these begin with one. They have no
 * names there, and so look like a list themselves.
 */
export const nestCopies: Disguise = (files) => changeRecords(files, nestIn);

function nestIn(record: AssetRecord, shared: Shared): void {
  const [instances, , references] = record;
  for (const parent of instances) {
    if (!Array.isArray(parent) || typeof parent[0] !== 'number') continue;
    const children = parent[placesOf(parent, shared).get('_children') ?? -1];
    const reference: unknown = Array.isArray(children) ? children[0] : undefined;
    if (typeof reference !== 'number') continue;
    const index = indexOf(record, reference);
    const copy = instances[index]!;
    const places = placesOf(copy, shared);
    const info = instances[copy[places.get('_prefab') ?? -1] as number];
    const isShared = references.filter((each, i) => i % 3 === 2 && each === index).length > 1;
    if (!info || !placesOf(info, shared).has('instance') || isShared) continue;
    const kept = [...places].filter(([, i]) => typeof copy[i] === 'number' || Array.isArray(copy[i]));
    const mask = shared.masks[copy[0]]!;
    const other = [mask[0]!, ...kept.map(([, i]) => mask[i]!), 0];
    (children as unknown[])[0] = [shared.masks.push(other) - 1, ...kept.map(([, i]) => copy[i])];
    instances[index] = MOVED;
  }
}
