import type { SourcePackId } from '../records/source-pack';

/** A table with a row for every game of the second family: the compiler names it when a new game has none. */
export const byGame = <Row>(rows: Readonly<Record<SourcePackId, Row>>): ReadonlyMap<number, Row> =>
  new Map(Object.entries<Row>(rows).map(([pack, row]) => [Number(pack), row]));
