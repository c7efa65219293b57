import { fail, isRecord, type Fields } from '../../../v2/src/primitives';

const MOST_MESSAGES = 512;

const timeOf = (record: unknown): number | undefined => (isRecord(record) ? (record.at as number) : undefined);

/** Keeps what comes before the room is there: the newest state, and all else that came after it. */
export class Mirror7011BootQueue {
  private latest: Fields | undefined;
  private events: Fields[] = [];

  get size(): number {
    return this.events.length + (this.latest ? 1 : 0);
  }

  push(message: Fields): void {
    if (message.type === 'mirror7011.room.snapshot') return this.keep(message);
    if (this.latest && isOlder(message, this.latest)) return;
    if (this.events.length >= MOST_MESSAGES) fail('MIRROR7011_BOOT_QUEUE_LIMIT');
    this.events.push(message);
  }

  private keep(snapshot: Fields): void {
    if (this.latest && timeOf(snapshot.snapshot)! < timeOf(this.latest.snapshot)!) return;
    this.latest = snapshot;
    this.events = this.events.filter((message) => !isOlder(message, snapshot));
  }

  /** The state first. */
  drain(): Fields[] {
    const messages = [...(this.latest ? [this.latest] : []), ...this.events];
    this.clear();
    return messages;
  }

  clear(): void {
    this.latest = undefined;
    this.events = [];
  }
}

/** The state tells already what the event would. */
const isOlder = ({ type, event }: Fields, { snapshot }: Fields) =>
  type === 'mirror7011.room.event' && timeOf(event)! <= timeOf(snapshot)!;
