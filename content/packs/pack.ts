import type { Output } from '../kit';
import type { SourcePackId } from '../../v2/src/records/source-pack';
import { latePieces } from './late';
import type { Piece } from './piece';

export type Row = Readonly<Record<string, unknown>>;
export type Tables = Readonly<Record<string, readonly Row[]>>;

/** Everything that one game package holds. Adding art or data is adding a row. */
export interface Pack {
  readonly id: SourcePackId;
  readonly pieces: readonly Piece[];
  /** Files at fixed places, which the client opens without the manifest. */
  readonly placed: readonly Piece[];
  readonly tables: Tables;
}

export const packFolder = (id: SourcePackId) => `games/${id}/dragon${id}`;

/** Names a pack's files as the client asks for them: from the package's own top. */
const fromTop = (id: SourcePackId) => (file: string) => `dragon${id}/${file}`;

/** Width and height by file. */
export type Sizes = Readonly<Record<string, readonly [width: number, height: number]>>;

/** The package's manifest. */
export function packMeta({ id, pieces, placed, tables }: Pack, sizes: Sizes): object {
  const place = fromTop(id);
  const resources = pieces.flatMap((piece) =>
    Object.entries(piece.resources).map(([name, file]) => [name, place(file)]),
  );
  const sheets = pieces.flatMap(({ sheet }) =>
    sheet ? [{ keys: sheet.keys, json: place(sheet.json), png: place(sheet.png) }] : [],
  );
  // The client looks for the lobby's pictures at fixed places that end in ".png".
  const instead = placed.flatMap((piece) =>
    Object.values(piece.resources)
      .filter((file) => file.endsWith('.webp'))
      .map((file) => [file.replace(/webp$/, 'png'), place(file)]),
  );
  const late = latePieces(id, pieces).flatMap((piece) =>
    Object.entries(piece.resources).flatMap(([name, file]) => (sizes[file] ? [[name, sizes[file]]] : [])),
  );
  return {
    resources: Object.fromEntries([...resources, ...instead]),
    sheets,
    late: Object.fromEntries(late),
    tables,
    lang: 'cn',
  };
}

/** The same output, one folder deeper. */
export function below(folder: string, output: Output): Output {
  return {
    image: (file, canvas) => output.image(`${folder}/${file}`, canvas),
    json: (file, value) => output.json(`${folder}/${file}`, value),
    text: (file, text) => output.text(`${folder}/${file}`, text),
    sound: (file, samples) => output.sound(`${folder}/${file}`, samples, 'turnedDown'),
  };
}
