import { fail } from '../primitives';

/*
 * Animation clips come as ".cconb" files: a header of four words (magic, version, total length, JSON length), a JSON list
 * of objects that refer to each other by {__id__: place}, and from the next multiple of eight on a chunk of packed numbers
 * after its own length.
 */

export const CONTAINER_MAGIC = 0x4e4f4343; // "CCON"
export const CONTAINER_VERSION = 1;
export const HEADER_SIZE = 16;

export type ContainerObject = Readonly<Record<string, unknown>>;

/** The container's objects. The code begins that of a failure, as in all readers of clips. */
export function cconDocument(bytes: Uint8Array, code = 'PACKAGE'): unknown {
  const view = viewOf(bytes);
  const sound =
    bytes.length >= HEADER_SIZE &&
    view.getUint32(0, true) === CONTAINER_MAGIC &&
    view.getUint32(4, true) === CONTAINER_VERSION &&
    view.getUint32(8, true) === bytes.length &&
    view.getUint32(12, true) <= bytes.length - HEADER_SIZE;
  if (!sound) return fail(`${code}_CCON_HEADER`);
  const text = bytes.subarray(HEADER_SIZE, HEADER_SIZE + view.getUint32(12, true));
  return JSON.parse(new TextDecoder('utf-8', { fatal: true }).decode(text));
}

/** The packed numbers, as far as the file holds them; empty where it ends before. */
export function containerChunk(bytes: Uint8Array): Uint8Array {
  const view = viewOf(bytes);
  const start = chunkStart(view.getUint32(12, true));
  const length = start + 4 <= bytes.length ? view.getUint32(start, true) : 0;
  return bytes.subarray(start + 4, start + 4 + length);
}

/** Where the chunk's length stands, after a JSON text of that many bytes. */
export const chunkStart = (jsonLength: number): number => Math.ceil((HEADER_SIZE + jsonLength) / 8) * 8;

/** Follows an {__id__} to its object. Other objects stay, and what is none becomes an empty one. */
export function linked(document: readonly unknown[], value: unknown): ContainerObject {
  const { __id__: place } = record(value);
  return typeof place === 'number' ? record(document[place]) : record(value);
}

const WAY = 'cc.animation.HierarchyPath';

/** The node that a track's steps lead to. */
export function nodePath(document: readonly unknown[], steps: readonly unknown[]): string {
  const { path } = steps.map((step) => linked(document, step)).find(({ __type__: type }) => type === WAY) ?? {};
  return typeof path === 'string' ? fromAnimated(path) : '';
}

/** A path from the animated node. That node's own is empty, though clips may call it "/". */
export const fromAnimated = (path: string): string => path.replace(/^\//, '');

const record = (value: unknown) => (typeof value === 'object' && value !== null ? value : {}) as ContainerObject;

export const viewOf = (bytes: Uint8Array): DataView => new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
