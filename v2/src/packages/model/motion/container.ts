/*
 * Opens a binary clip file: a header, JSON text and then a chunk of packed numbers. Each length is
 * checked before the part it measures is used. The view that comes back keeps the given bytes
 * themselves, not a copy, and its deref looks objects up in the parsed document.
 */
import { requireValue } from '../../../primitives';
import {
  chunkStart,
  CONTAINER_MAGIC,
  CONTAINER_VERSION,
  containerChunk,
  HEADER_SIZE,
  linked,
  viewOf,
  type ContainerObject,
} from '../../clip-container';
import { isFinite } from '../records';

/** An opened ".cconb" file of a clip. */
export interface M7011CconView {
  readonly view: Uint8Array;
  /** The clip itself. */
  readonly top: ContainerObject;
  /** Seconds. */
  readonly duration: number;
  /** The packed numbers that objects refer to. */
  readonly chunk: Uint8Array;
  readonly document: readonly unknown[];
  /** Follows an {__id__} to its object. */
  deref(value: unknown): ContainerObject;
}

export function readM7011Ccon(bytes: Uint8Array): M7011CconView {
  const view = viewOf(bytes);
  // The size is tested first, because reading a header from fewer bytes would throw a RangeError
  // instead of the clip's own code.
  const isContainer =
    bytes.length >= HEADER_SIZE &&
    view.getUint32(0, true) === CONTAINER_MAGIC &&
    view.getUint32(4, true) === CONTAINER_VERSION &&
    view.getUint32(8, true) === bytes.length;
  requireValue(isContainer, 'M7011_CLIP_HEADER');
  const jsonLength = view.getUint32(12, true);
  requireValue(HEADER_SIZE + jsonLength <= bytes.length, 'M7011_CLIP_JSON');
  const text = bytes.subarray(HEADER_SIZE, HEADER_SIZE + jsonLength);
  // Text that isn't valid JSON fails with the parser's own error.
  const parsed: unknown = JSON.parse(new TextDecoder().decode(text));
  const document = Array.isArray(parsed) ? parsed : [];
  const top = linked(document, document[0]);
  const { __type__: type, _duration: duration } = top;
  requireValue(type === 'cc.AnimationClip' && isFinite(duration) && duration > 0, 'M7011_CLIP_TYPE');
  // The chunk starts with its length in four bytes: if it starts at 200 and claims 40, the file
  // needs at least 244 bytes.
  const start = chunkStart(jsonLength);
  // Clips without packed numbers end with their text.
  const isWhole =
    start >= bytes.length || (start + 4 <= bytes.length && start + 4 + view.getUint32(start, true) <= bytes.length);
  requireValue(isWhole, 'M7011_CLIP_CHUNK');
  return {
    view: bytes,
    top,
    duration,
    chunk: containerChunk(bytes),
    document,
    deref: (value) => linked(document, value),
  };
}
