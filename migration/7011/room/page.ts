/*
 * Ties one message port to one room: the init message starts the room, and later messages go
 * straight to it. Until it stands they wait in the queue. The first failure is reported to the
 * client and closes the connection for everything but its dispose message.
 */
import type { Fields } from '../../../v2/src/primitives';
import { acceptPort } from '../../../v2/client/parent-port';
import { listen, type Post } from '../page/port';
import { Mirror7011BootQueue } from './BootQueue';
import type { Room } from './start';
import { textOf } from '../page/error-text';

/** Waits for the client, and shows the room that it names. What comes before the room is there is played after it. */
export function installMirror7011Room(page: Window): void {
  acceptPort(page, { type: 'mirror7011.room.connect' }, (port) => {
    const connection = new RoomConnection(port);
    listen(port, (message) => void connection.take(message));
    port.postMessage({ type: 'mirror7011.room.connected' });
  });
}

class RoomConnection {
  private readonly queue = new Mirror7011BootQueue();
  private readonly boot = new AbortController();
  private room: Room | undefined;
  private starting = false;
  private closed = false;

  constructor(private readonly port: MessagePort) {}

  async take(message: Fields): Promise<void> {
    // Stands before the check of `closed`, so that the client can still release the room and the
    // port after a failure.
    if (message.type === 'mirror7011.dispose') return this.dispose();
    if (this.closed) return;
    try {
      if (message.type === 'mirror7011.room.init' && !this.starting) await this.start(message);
      else if (this.room) this.room.receive(message);
      else this.queue.push(message);
    } catch (error) {
      this.fail(error);
    }
  }

  private async start(init: Fields): Promise<void> {
    this.starting = true;
    const { startMirror7011Room } = await import('./start');
    const room = await startMirror7011Room(init, this.post, this.boot.signal);
    // The connection can have closed during the two waits above, when there was no room yet to
    // dispose of. The new room is therefore disposed of here.
    if (this.closed) return room.dispose();
    // No wait lies between this and the draining, so no message can slip in between the queue and
    // the room.
    this.room = room;
    for (const message of this.queue.drain()) room.receive(message);
  }

  private readonly post: Post = (message) => {
    if (!this.closed) this.port.postMessage(message);
  };

  private fail(error: unknown): void {
    this.boot.abort();
    this.queue.clear();
    // Errors that follow the closing, such as one from an aborted start, are not reported.
    if (this.closed) return;
    const code = textOf(error);
    const detail = { code, stack: (error instanceof Error && error.stack) || '' };
    const { __mirror7011Room: diagnostics } = window as { __mirror7011Room?: { errors: string[]; lastError?: object } };
    diagnostics?.errors.push(code);
    if (diagnostics) diagnostics.lastError = detail;
    console.error('MIRROR7011_ROOM_BOOT', detail);
    // Sent before `closed` is set, because `post` drops everything afterwards.
    this.post({ type: 'mirror7011.room.error', code });
    this.closed = true;
  }

  private dispose(): void {
    this.closed = true;
    this.queue.clear();
    this.boot.abort();
    this.room?.dispose();
    // The engine, where it has been loaded.
    (window as { cc?: { game: { pause(): void } } }).cc?.game.pause();
    this.port.close();
  }
}
