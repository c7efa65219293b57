import { fail } from '../../../v2/src/primitives';

/** Owns what a start makes, and takes it all back, the newest first: when the room ends, or when the start is called off. */
export class Mirror7011BootScope {
  closed = false;
  private cleanups: (() => void)[] = [];
  private readonly abort = () => this.dispose();

  constructor(private readonly signal?: AbortSignal) {
    signal?.addEventListener('abort', this.abort, { once: true });
    if (signal?.aborted) this.dispose();
  }

  /** After each wait. */
  check(): void {
    if (this.closed) fail('MIRROR7011_BOOT_ABORTED');
  }

  own(cleanup: () => void): void {
    if (this.closed) cleanup();
    else this.cleanups.push(cleanup);
    this.check();
  }

  dispose(): void {
    if (this.closed) return;
    this.closed = true;
    this.signal?.removeEventListener('abort', this.abort);
    for (const cleanup of this.cleanups.splice(0).reverse()) {
      try {
        cleanup();
      } catch (error) {
        reportError(error);
      }
    }
  }
}
