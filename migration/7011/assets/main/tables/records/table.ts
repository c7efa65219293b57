/** A table by how it is asked: for a row by its id, for its only row, or for a cell by id and number of the column. */
export interface Table<Type, Shape extends 'rows' | 'single' | 'map' = 'rows' | 'single' | 'map'> {
  readonly shape: Shape;
  /** Never there: it tells the compiler what the rows are like. */
  readonly row?: Type;
}

export const rows = <Type>(): Table<Type, 'rows'> => ({ shape: 'rows' });
export const single = <Type>(): Table<Type, 'single'> => ({ shape: 'single' });
/** Its columns are "key0", "key1" …, and rows may share an id. */
export const map = <Type>(): Table<Type, 'map'> => ({ shape: 'map' });

/** The first name that an enumeration has for a value. */
export const memberName = (enumeration: Readonly<Record<string, unknown>>, value: unknown): string | undefined =>
  Object.keys(enumeration).find((name) => enumeration[name] === value);

export interface NotedRow {
  readonly id: number;
  /** For those who write the tables. */
  readonly enumNote?: string;
}

export interface Row extends NotedRow {
  readonly enumName: string;
}

/** Names a registered class. */
export interface ClassRow extends Row {
  readonly className: string;
}

export interface NotedClassRow extends NotedRow {
  readonly className: string;
}

/** Shown by the component `componentName`, from the skeleton or prefab `resID` (`BaseResourceTypeEnum` says which it is). */
export interface ArtRow extends Row {
  readonly componentName: string;
  readonly resType: number;
  readonly resID: number;
}

/** How many nodes a pool keeps for later, if it is limited at all. */
export interface PoolRow {
  readonly id: number;
  readonly enableRecycleLimit: boolean;
  readonly moduleLimit: number;
}

/** A field of the sea. */
export interface FieldRow extends NotedRow {
  readonly top: number;
  readonly down: number;
  readonly left: number;
  readonly right: number;
}
