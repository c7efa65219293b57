import { isRecord } from '../../../src/primitives';
import type { PackTables } from '../../../src/pym/capture/dispatch';

/** A game pack's manifest, its files turned into addresses. */
export interface PymPackMeta {
  /** Resource name to address. A name is the file's base name and its extension: "Symbol_102_ske_json". */
  readonly resources: Readonly<Record<string, string>>;
  readonly sheets: readonly PymSheet[];
  readonly tables: PackTables;
  /**
   * Pictures that a room can begin without: resource name to width and height, in the order in which players may need
   * them.
   */
  readonly late?: Readonly<Record<string, readonly [width: number, height: number]>>;
  /** Stands in names for "{0}". */
  readonly lang?: string;
  /** Season word; stands in names for "{1}". Without one the pack has its ordinary look. */
  readonly holiday?: string;
}

export const isPackMeta = (value: unknown): value is PymPackMeta =>
  isRecord(value) && isRecord(value.resources) && Array.isArray(value.sheets);

/** Many images in one, each under a name of its own. */
export interface PymSheet {
  /** The names. */
  readonly keys: readonly string[];
  readonly json: string;
  readonly png: string;
}

/** A part of a sheet or font image. */
export interface PymFrame {
  readonly x: number;
  readonly y: number;
  readonly w: number;
  readonly h: number;
  /** Where the part lay in the picture before its empty edges were cut off, and that picture's size. */
  readonly offX?: number;
  readonly offY?: number;
  readonly sourceW?: number;
  readonly sourceH?: number;
}
