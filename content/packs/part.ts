import type { Recording } from '../rig/movie';
import type { Pack, Row, Tables } from './pack';
import { movie, type Piece } from './piece';

/** What one subject adds to a package: its scene, its captures, a bonus game. */
export interface PackPart {
  readonly pieces?: readonly Piece[];
  /** Clips by the frame movie that holds them. Parts may share a movie. */
  readonly movies?: Readonly<Record<string, () => readonly Recording[]>>;
  readonly tables?: Tables;
}

/** The package with all that its parts add. Rows of one table with the same id become one row, pieces of one name one piece. */
export function withParts(pack: Pack, parts: readonly PackPart[]): Pack {
  const pieces = [...pack.pieces, ...parts.flatMap((part) => part.pieces ?? []), ...movies(parts)];
  return {
    ...pack,
    pieces: [...new Map(pieces.map((piece) => [piece.name, piece])).values()],
    tables: joined([pack.tables, ...parts.map(({ tables = {} }) => tables)]),
  };
}

function movies(parts: readonly PackPart[]): Piece[] {
  const names = new Set(parts.flatMap((part) => Object.keys(part.movies ?? {})));
  return [...names].map((name) => movie(name, () => parts.flatMap((part) => part.movies?.[name]?.() ?? [])));
}

function joined(all: readonly Tables[]): Tables {
  const tables: Record<string, Row[]> = {};
  for (const [name, rows] of all.flatMap((each) => Object.entries(each))) {
    const table = (tables[name] ??= []);
    for (const row of rows) {
      const known = table.findIndex(({ id }) => id === row.id);
      if (known < 0) table.push(row);
      else table[known] = { ...table[known], ...row };
    }
  }
  return tables;
}
