import type { AssetRecord } from '../../../../../src/packages';
import { componentsOf } from '../../../../../src/packages/model/prefab/prefab';
import { isFinite, type Fields } from '../../../../../src/packages/model/records';
import { fail } from '../../../../../src/primitives';

export const emitterOf = (document: AssetRecord, node: Fields | undefined): Fields | undefined =>
  componentsOf(document, node, 'cc.ParticleSystem2D')[0]?.data;

/** Reads the settings of an emitter. Only what is absent has a default: a broken number isn't to be guessed. */
export const settingsOf =
  (data: Fields, code: string) =>
  (key: string, otherwise: number): number => {
    const value = data[key] ?? otherwise;
    return isFinite(value) ? value : fail(code + key);
  };

/** A value and how far it may be off, to either side. */
export type Spread = readonly [value: number, spread: number];

export const spreadWith =
  (read: (key: string, otherwise: number) => number) =>
  (key: string, value: number, spread = 0): Spread => [read(key, value), read(`${key}Var`, spread)];

/** One draw of such a value. */
export const drawn = ([value, spread]: Spread, random: () => number): number => value + (2 * random() - 1) * spread;
