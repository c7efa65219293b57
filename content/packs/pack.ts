import type { Output } from '../kit';
import type { SourcePackId } from '../../v2/src/records/source-pack';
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

/** The package's manifest. */
export function packMeta({ id, pieces, tables }: Pack): object {
  const place = fromTop(id);
  const resources = pieces.flatMap((piece) =>
    Object.entries(piece.resources).map(([name, file]) => [name, place(file)]),
  );
  const sheets = pieces.flatMap(({ sheet }) =>
    sheet ? [{ keys: sheet.keys, json: place(sheet.json), png: place(sheet.png) }] : [],
  );
  return { resources: Object.fromEntries(resources), sheets, tables, lang: 'cn' };
}

/** The same output, one folder deeper. */
export function below(folder: string, output: Output): Output {
  return {
    image: (file, canvas) => output.image(`${folder}/${file}`, canvas),
    json: (file, value) => output.json(`${folder}/${file}`, value),
    text: (file, text) => output.text(`${folder}/${file}`, text),
    sound: (file, samples) => output.sound(`${folder}/${file}`, samples),
  };
}
