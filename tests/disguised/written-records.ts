import type { PackageFiles } from './package-files';

/** A node, a component or another object: the number of its mask, then its values. */
export type Instance = [mask: number, ...values: unknown[]];
/** The references are triples, whose last number is an instance. */
export type AssetRecord = [instances: Instance[], _: unknown, references: number[], ...rest: unknown[]];

/** What all records of a file have in common. */
export interface Shared {
  readonly classes: readonly [kind: string, fields: string[], codes?: string][];
  /** The class, the fields of the values, and one number more. */
  readonly masks: number[][];
}

/** Writes the records of the bundles' assets anew. */
export const changeRecords = (files: PackageFiles, change: (record: AssetRecord, shared: Shared) => void) =>
  new Map(
    Array.from(files, ([path, bytes]) => {
      if (!/\/import\/.*\.json$/.test(path)) return [path, bytes] as const;
      const document = JSON.parse(new TextDecoder().decode(bytes)) as unknown[];
      const [, , , classes, masks, first] = document as [0, 0, 0, Shared['classes'], Shared['masks'], AssetRecord[]];
      if (!Array.isArray(classes) || !Array.isArray(first)) return [path, bytes] as const;
      const records = document.length === 6 ? first : [document.slice(5) as AssetRecord];
      for (const record of records) change(record, { classes, masks });
      return [path, new TextEncoder().encode(JSON.stringify(document))] as const;
    }),
  );

/** By field: the value's place in the object. */
export const placesOf = ([mask]: Instance, { classes, masks }: Shared) => {
  const [kind, ...fields] = masks[mask]?.slice(0, -1) ?? [];
  return new Map(fields.map((field, i) => [classes[kind!]![1][field]!, i + 1]));
};

/** The number of the instance that a value refers to. */
export const indexOf = ([, , references]: AssetRecord, value: number): number =>
  value < 0 ? references[3 * (-value - 1) + 2]! : value;
