import type { Socket } from 'node:net';
import { setTimeout as sleep } from 'node:timers/promises';

export interface LineSpeed {
  /** For all connections together, each way. */
  readonly bytesPerSecond: number;
  /** There and back. */
  readonly journeyMs: number;
}

/** A phone's line on an ordinary evening. */
export const PHONE_LINE: LineSpeed = { bytesPerSecond: 200_000, journeyMs: 300 };

/** Short, so that a small message soon finds its place between large files. */
const PIECE_BYTES = 4000;
/** Timers wake late, which must not slow the line. */
const LATE_MS = 20;

/** One direction of a line. Connections take turns on it, and what they send needs its time. */
export class SharedLine {
  /** What it has carried. */
  bytes = 0;
  private freeAt = 0;
  private turns: Promise<void> = Promise.resolve();
  private silence: { readonly over: Promise<void>; readonly end: () => void } | undefined;

  constructor(public speed: LineSpeed) {}

  quiet(): void {
    let end = () => {};
    const over = new Promise<void>((resolve) => (end = resolve));
    this.silence ??= { over, end };
  }

  restore(): void {
    this.silence?.end();
    this.silence = undefined;
  }

  /** Waits until all is on its way. */
  async carry(bytes: Buffer, to: Socket): Promise<void> {
    for (let at = 0; at < bytes.length && !to.destroyed; at += PIECE_BYTES) {
      const piece = bytes.subarray(at, at + PIECE_BYTES);
      await (this.turns = this.turns.then(() => this.send(piece.length)));
      this.arrive(() => to.write(piece));
    }
  }

  /** Does it when what was sent before has arrived. */
  arrive(work: () => void): void {
    setTimeout(work, this.speed.journeyMs / 2);
  }

  private async send(bytes: number): Promise<void> {
    await this.silence?.over;
    const now = performance.now();
    this.freeAt = Math.max(this.freeAt, now - LATE_MS) + (bytes / this.speed.bytesPerSecond) * 1000;
    if (this.freeAt > now) await sleep(this.freeAt - now);
    this.bytes += bytes;
  }
}
