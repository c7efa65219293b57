import { isRecord, type Fields } from '../../src/primitives';

const decoder = new TextDecoder('utf-8', { fatal: true });

/** Strict: a file that isn't UTF-8 is a broken one. A leading byte-order mark is dropped. */
export const decodeUtf8 = (bytes: ArrayBuffer | Uint8Array): string => decoder.decode(bytes);

export const encodeUtf8 = (text: string): Uint8Array<ArrayBuffer> => new TextEncoder().encode(text);

/** What the shell answers for a file, as a buffer of exactly its bytes. Nothing where that is empty or no bytes at all. */
export function wholeBuffer(answer: unknown): ArrayBuffer | undefined {
  const bytes = ArrayBuffer.isView(answer)
    ? new Uint8Array(answer.buffer, answer.byteOffset, answer.byteLength).slice().buffer
    : answer;
  return bytes instanceof ArrayBuffer && bytes.byteLength > 0 ? bytes : undefined;
}

/** The JSON record in a text or a file; nothing where there is none. */
export function parseRecord(content: unknown): Fields | undefined {
  try {
    const value: unknown = JSON.parse(content instanceof ArrayBuffer ? decodeUtf8(content) : String(content));
    return isRecord(value) ? value : undefined;
  } catch {
    return undefined;
  }
}
