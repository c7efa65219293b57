import { BaseProxy } from '../framework/mvc';
import { Logger } from '../util/Logger';
import {
  TABLES,
  type MapTable,
  type SingleTable,
  type Table,
  type TableName,
  type TableRecords,
  type TableValues,
} from './records';

type ById = Exclude<TableName, SingleTable | MapTable>;

/** All rows of each table, in their order. Whoever changes a row changes it for all. */
type TableRows = { [Name in TableName as `${Uncapitalize<Name>}TableDataArray`]: TableRecords[Name][] };

type Cell<Row> = Row[Extract<keyof Row, `key${number}`>];

/** One for each table; the first row of an id counts. */
type TableGetters = {
  readonly [Name in ById as `get${Name}TableData`]: (id: number) => TableRecords[Name] | null;
} & {
  readonly [Name in SingleTable as `get${Name}TableData`]: () => TableRecords[Name];
} & {
  readonly [Name in MapTable as `get${Name}TableData`]: (id: number, key: number) => Cell<TableRecords[Name]> | null;
};

export type Tables = TableProxy & TableRows & TableGetters;

type AnyRow = Readonly<Record<string, unknown>>;

const arrayName = (table: string) => `${table[0]!.toLowerCase()}${table.slice(1)}TableDataArray`;

/** The game's tables, which say what everything in it is like. They can be read once "AssetEvent.ON_TABLE_INJECTED" is sent. */
export class TableProxy extends BaseProxy {
  static override readonly NAME = 'BaseTableProxy';

  /** The tables as the package has them, by their names. */
  obj: Readonly<Record<string, readonly AnyRow[] | undefined>> = {};

  constructor() {
    super();
    const getters = Object.entries(TABLES).map(([table, { shape }]) => [
      `get${table}TableData`,
      this.getter(table, shape),
    ]);
    Object.assign(this, Object.fromEntries(getters));
    this.injectData();
  }

  injectData(): void {
    for (const table of Object.keys(TABLES)) Object.assign(this, { [arrayName(table)]: [...(this.obj[table] ?? [])] });
  }

  /** Rows that aren't in the package. */
  add(values: TableValues): void {
    for (const [table, rows] of Object.entries(values))
      this.rows(table).push(...(rows as readonly object[] as AnyRow[]));
  }

  private rows(table: string): AnyRow[] {
    return (this as unknown as Record<string, AnyRow[]>)[arrayName(table)]!;
  }

  /** Looks through the rows each time: some are added while the game runs. */
  private getter(table: string, shape: Table<unknown>['shape']) {
    const missing = (what: string) => {
      Logger.e(`get${table}TableData ${what} is not exist`, this);
      return null;
    };
    if (shape === 'single') return () => this.rows(table)[0];
    if (shape === 'rows') {
      return (id: number) => this.rows(table).find((row) => row.id === id) ?? missing(`id:${id}`);
    }
    return (id: number, key: number) =>
      this.rows(table)
        .filter((row) => row.id === id)
        .map((row) => row[`key${key}`])
        .find((value) => value !== null && value !== undefined) ?? missing(`key:${id}_${key}`);
  }
}

export const tables = (): Tables => TableProxy.getInstance() as Tables;

export const TableUtil = {
  /** A cell that says that there is nothing. Packages may leave it out. */
  isNull: (text: string | undefined): boolean => text === undefined || text.toLowerCase() === 'null',
  isZero: (value: unknown): boolean => value === 0,
};
