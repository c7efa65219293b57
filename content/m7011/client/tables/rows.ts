import type { TableName, TableRecords, TableValues } from '../../../../migration/7011/assets/main/tables/records';

/** What the rows have in common, then each row with the rest and with what it has different. */
export const table = <Name extends TableName, Common extends Partial<TableRecords[Name]>>(
  name: Name,
  common: Common,
  rows: readonly (Omit<TableRecords[Name], keyof Common> & Partial<TableRecords[Name]>)[],
): TableValues => ({ [name]: rows.map((row) => ({ ...common, ...row })) });

/** Rows under the names that an enumeration gives their ids: one for each. */
export const named = <
  const Ids extends Readonly<Record<string, number>>,
  const Rows extends { readonly [Name in keyof Ids]: object },
>(
  ids: Ids,
  rows: Rows,
): (Rows[keyof Rows] & { readonly id: number; readonly enumName: string })[] =>
  Object.entries(rows).map(([name, cells]) => ({ ...(cells as Rows[keyof Rows]), id: ids[name]!, enumName: name }));
