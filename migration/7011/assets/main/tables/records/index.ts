import type { I18nTableData, PrefabTableData } from './resources';
import type { ConfigTableData } from './rooms';

/** The rows of every table by the table's name. */
export interface TableRecords {
  Config: ConfigTableData;
  I18n: I18nTableData;
  Prefab: PrefabTableData;
}

export type TableName = keyof TableRecords;

/** Tables with one row only, which is asked for without an id. */
export type SingleTable = 'Config';

/** Tables whose rows give one of their columns "key0", "key1" …, and may share an id. */
export type MapTable = never;

/** How each table is asked. */
export const TABLES: {
  readonly [Name in TableName]: Name extends SingleTable ? 'single' : Name extends MapTable ? 'map' : 'rows';
} = {
  Config: 'single',
  I18n: 'rows',
  Prefab: 'rows',
};
