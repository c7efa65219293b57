import { constants, DeflateRaw, InflateRaw } from 'minizlib';
import type { WebSocket } from 'ws';
import { MAX_FRAME_BYTES } from '../../v2/keel-client/wire-v4';

/** What ends each message, and doesn't travel. */
const TAIL = Buffer.from([0, 0, 0xff, 0xff]);
const AT_ONCE = { flush: constants.Z_SYNC_FLUSH };
/**
 * A room's state repeats most of the one before it: a deflater that remembers sends an eighth of the bytes, for 200 kB
 * of memory a player. More effort would save little more.
 */
const OUTWARD = { ...AT_ONCE, level: 2, memLevel: 6 };
const INWARD = { ...AT_ONCE, maxOutputLength: MAX_FRAME_BYTES + 1024 };

type Done = (error: unknown, bytes?: Buffer) => void;

/** The part of `ws` that does the work, one for each socket. */
interface Compression {
  readonly params: { readonly server_no_context_takeover?: true; readonly server_max_window_bits?: number };
  compress(message: Buffer, isWhole: boolean, done: Done): void;
  decompress(piece: Buffer, isLast: boolean, done: Done): void;
}

/**
 * Has a socket's messages compressed on the spot. `ws` hands each to other threads, in several steps: with messages as
 * short and many as ours, the way there and back costs several times the work itself.
 */
export function compressAtOnce(socket: WebSocket): void {
  const { _extensions: extensions } = socket as unknown as { _extensions?: Record<string, Compression | undefined> };
  const own = extensions?.['permessage-deflate'];
  // A client that remembers less than others is left to `ws`.
  if (!own || own.params.server_no_context_takeover || own.params.server_max_window_bits) return;

  const deflater = new DeflateRaw(OUTWARD);
  const inflater = new InflateRaw(INWARD);
  own.compress = (message, _isWhole, done) => {
    deflater.write(message);
    done(null, deflater.read()!.subarray(0, -TAIL.length));
  };
  own.decompress = (piece, isLast, done) => {
    // `ws` isn't ready for an answer before it has asked.
    queueMicrotask(() => {
      try {
        inflater.write(isLast ? Buffer.concat([piece, TAIL]) : piece);
      } catch (error) {
        return done(error);
      }
      return done(null, inflater.read() ?? Buffer.alloc(0));
    });
  };
  socket.on('close', () => [deflater, inflater].forEach((stream) => stream.close()));
}
