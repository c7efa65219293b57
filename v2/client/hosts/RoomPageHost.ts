import { requireValue } from '../../src/primitives';
import { coverRoom } from '../keel/gateway/room-covers';
import type { PageMessage, RoomDialect } from './dialects';
import { PageHost, type PagePlace } from './PageHost';

const MOST_WAITING = 512;

/** The parent's end of a page that shows a room: what happens there is kept for the page until it has connected. */
export class RoomPageHost extends PageHost<RoomDialect> {
  protected readonly waiting: PageMessage[] = [];

  constructor(
    place: PagePlace,
    dialect: RoomDialect,
    private readonly init: PageMessage,
    protected readonly onMessage: (message: unknown) => void,
  ) {
    super(place, dialect);
    const uncover = coverRoom();
    this.ready.then(uncover, uncover);
  }

  /** Sends the page a message, or keeps it until the page has connected. */
  receive(message: PageMessage): void {
    requireValue(!this.closed, this.dialect.codes.closed);
    this.dialect.assertPublic(message);
    if (this.connected) this.post(message);
    else this.keep(message);
  }

  override dispose(): void {
    this.waiting.length = 0;
    super.dispose();
  }

  protected keep(message: PageMessage): void {
    requireValue(this.waiting.length < MOST_WAITING, this.dialect.codes.queue);
    this.waiting.push(message);
  }

  protected override greeting(): PageMessage[] {
    return [this.init, ...this.waiting.splice(0)];
  }

  protected override hear(message: unknown): void {
    this.onMessage(message);
  }
}
