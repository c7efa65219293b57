import { Decoder, Encoder } from '@msgpack/msgpack';
import { fail } from '../src/primitives';
import { cleanData } from './clean-data';
import { checkFrameStructure, MAX_FRAME_DEPTH } from './frame-structure';

/** The largest message that either side accepts. */
export const MAX_FRAME_BYTES = 1024 * 1024;

// An absent field must stay absent: encoded as nil it would come back as null.
const encoder = new Encoder({ ignoreUndefined: true, maxDepth: MAX_FRAME_DEPTH });
const decoder = new Decoder();

/** One value as the bytes of one binary message. */
export function encodeFrame(value: unknown): Uint8Array<ArrayBuffer> {
  return encoder.encode(value);
}

/** One binary message read as plain data; refuses what is too large, too deep or malformed. */
export function decodeFrame(data: ArrayBuffer | Uint8Array): unknown {
  if (data.byteLength > MAX_FRAME_BYTES) fail('WIRE_FRAME_TOO_LARGE');
  const bytes = data instanceof Uint8Array ? data : new Uint8Array(data);
  checkFrameStructure(bytes);
  try {
    return cleanData(decoder.decode(bytes));
  } catch {
    return fail('WIRE_PROTOCOL_INVALID');
  }
}
