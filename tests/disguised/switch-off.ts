/*
 * Turns off the sprites below a named panel by writing a false "_enabled" into their records. The
 * first instance with the panel's name is the root, and a record without one stays as it is. From
 * there the walk goes down through children and components, extending the shared classes and masks
 * as needed.
 */
import type { Disguise } from './package-files';
import { changeRecords, indexOf, placesOf, type AssetRecord, type Instance, type Shared } from './written-records';

/** Switches off the pictures of a panel, which shows them all the same. */
export const switchOff =
  (panel: string): Disguise =>
  (files) =>
    changeRecords(files, (record, shared) => {
      const root = record[0].find((each) => Array.isArray(each) && valueOf(each, '_name', shared) === panel);
      if (root) switchOffBelow(root, record, shared);
    });

/**
 * A field that the instance doesn't write has no place, and index -1 then gives undefined.
 */
const valueOf = (object: Instance, field: string, shared: Shared) => object[placesOf(object, shared).get(field) ?? -1];

function switchOffBelow(node: Instance, record: AssetRecord, shared: Shared): void {
  const listed = (field: string) =>
    ((valueOf(node, field, shared) ?? []) as readonly (number | Instance)[]).map((each) =>
      typeof each === 'number' ? record[0][indexOf(record, each)]! : each,
    );
  for (const child of listed('_children')) switchOffBelow(child, record, shared);
  for (const part of listed('_components')) {
    const mask = shared.masks[part[0]]!;
    const type = shared.classes[mask[0]!]!;
    // Leaves alone what isn't a sprite, and sprites that already write the field, whatever its
    // value.
    if (type[0] !== 'cc.Sprite' || placesOf(part, shared).has('_enabled')) continue;
    if (!type[1].includes('_enabled')) {
      // Added at the end, so the field numbers in existing masks keep their meaning.
      type[1].push('_enabled');
      if (type[2] !== undefined) type[2] += 'd';
    }
    // Other instances may use the old mask, so a new one is appended. With "_enabled" as field 5,
    // [3, 0, 1, 3] becomes [3, 0, 1, 5, 3]; as the ninth mask it gets index 8. The field comes
    // last among the fields because its value is pushed last onto the part.
    part[0] = shared.masks.push([...mask.slice(0, -1), type[1].indexOf('_enabled'), mask.at(-1)!]) - 1;
    part.push(false);
  }
}
