/*
 * Queues packets and applies them later, in the order they came. The first one waiting schedules a
 * run through `soon`, later ones join it, and `clear` calls it off. An error from `apply` ends the
 * run and goes to `failed` as a code.
 */
import { codeOf, requireValue } from '../../../src/primitives';
import type { Platform } from '../platform';

export interface ReadPacket {
  readonly seq: number;
  readonly events: readonly { event: string; body: unknown }[];
}

const MAX_WAITING = 32;

/** Holds packets back until the replies that they carried have reached their callers. */
export class PacketDelivery {
  private readonly waiting: ReadPacket[] = [];
  private disarm: (() => void) | undefined;

  constructor(
    private readonly soon: Platform['soon'],
    private readonly apply: (packet: ReadPacket) => void,
    private readonly failed: (reason: string) => void,
  ) {}

  add(packet: ReadPacket): void {
    requireValue(this.waiting.length < MAX_WAITING, 'CLIENT_PRESENTATION_BACKPRESSURE');
    this.waiting.push(packet);
    this.disarm ??= this.soon(() => this.flush());
  }

  clear(): void {
    this.waiting.length = 0;
    this.disarm?.();
    this.disarm = undefined;
  }

  private flush(): void {
    // Reset before the loop, so that a packet added from within `apply` can schedule a run again.
    this.disarm = undefined;
    try {
      // A packet leaves the queue before it is applied, so one that throws isn't applied twice.
      for (let packet = this.waiting.shift(); packet; packet = this.waiting.shift()) this.apply(packet);
    } catch (error) {
      this.failed(codeOf(error, 'PRESENTATION_PROTOCOL_INVALID'));
    }
  }
}
