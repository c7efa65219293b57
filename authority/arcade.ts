import { fail, requireValue, type Fields } from '../v2/src/primitives';
import type { AuthorityCommand } from '../v2/src/records/commands/authority';
import type { CatalogTier } from '../v2/src/records/hall';
import type { FireReply } from '../v2/src/records/room-packet';
import type { AccountBook, LedgerEntry } from './accounts/account-book';
import type { Clock } from './clock';
import type { Game } from './games';
import type { Random } from './random';
import { openRoom, stepRoom } from './rooms/open-room';
import type { FireOrder, Player, Room, Seat } from './rooms/room';
import { askFeature } from './rooms/requests';
import { hasFreeSeat, leaveSeat, owedTo, seated, takeSeat } from './rooms/seating';
import { fire } from './rooms/shooting';

/** Whoever follows a room from a seat: the player's connection. */
export interface Audience {
  /** The room has moved on. */
  roomMoved(): void;
  /** The seat is taken away; told once before and once after it is settled. */
  seatTaken(phase: 'settling' | 'settled', sessionId: string): void;
}

export interface Placement {
  readonly room: Room;
  readonly seat: Seat;
  readonly audience: Audience;
}

interface Table {
  readonly key: string;
  readonly timer: NodeJS.Timeout;
  /** A part of its room has failed: its players play on, and nobody joins them. */
  isBroken?: true;
}

interface ArcadeOptions {
  games: readonly Game[];
  book: AccountBook;
  clock: Clock;
  random: Random;
  show?: string | undefined;
}

/** All open rooms and who sits where. A player has one seat at a time, wherever he is connected. */
export class Arcade {
  private readonly tables = new Map<Room, Table>();
  private readonly placements = new Map<string, Placement>();
  private readonly started: string;
  private lastId = 0;
  private paused = false;

  constructor(private readonly options: ArcadeOptions) {
    this.started = options.clock().toString(36);
  }

  enter(player: Player, request: AuthorityCommand<'enter'>, audience: Audience): Placement {
    requireValue(!this.paused, 'SERVER_DRAINING');
    const { game, tier } = this.chosen(request);
    const { book } = this.options;
    requireValue(book.current(player.userId).balance >= Number(tier.minimumUnits), 'INSUFFICIENT_BALANCE');
    this.remove(player.userId);

    const sessionId = this.nextId('s');
    const room = this.roomFor(game, tier);
    const purse = book.startPlay(player.userId, sessionId, () => owedTo(room, seat));
    const seat = takeSeat(room, player, sessionId, purse);
    const placement = { room, seat, audience };
    this.placements.set(player.userId, placement);
    return placement;
  }

  /** Ends a stay and settles it. */
  leave({ room, seat }: Placement): LedgerEntry {
    const { userId } = seat.player;
    try {
      leaveSeat(room, seat, this.options.clock());
    } catch (error) {
      // Stakes that still fly are the player's own: the books count them.
      console.error(`Room ${room.id} failed to settle a seat.`, error);
    }
    this.placements.delete(userId);
    this.closeIfEmpty(room);
    return this.options.book.settle(userId, seat.sessionId);
  }

  /** Takes a player's seat away. */
  remove(userId: string): void {
    const placement = this.placements.get(userId);
    if (!placement) return;
    const { seat, audience } = placement;
    audience.seatTaken('settling', seat.sessionId);
    this.leave(placement);
    audience.seatTaken('settled', seat.sessionId);
  }

  fire({ room, seat }: Placement, order: FireOrder): FireReply {
    return fire(room, seat, order, this.catchUp(room));
  }

  feature({ room, seat }: Placement, command: Fields): Fields {
    return askFeature(room, seat, command, this.catchUp(room));
  }

  /** Plays a room on to this very moment. What fails there isn't the fault of whoever asks now. */
  catchUp(room: Room): number {
    const now = this.options.clock();
    this.attempt(room, () => now > room.now && stepRoom(room, now));
    return now;
  }

  /** While paused, nobody enters and nothing is fired; what flies comes down. */
  pause(paused: boolean): void {
    this.paused = paused;
    for (const room of this.tables.keys()) room.paused = paused;
  }

  close(): void {
    for (const userId of this.placements.keys()) this.remove(userId);
  }

  private chosen({ gameId, tierId, expectedContentVersion, expectedRevision }: AuthorityCommand<'enter'>) {
    const game = this.options.games.find(({ published }) => published.gameId === gameId) ?? fail('ROOM_CLOSED');
    const { tiers, contentVersion, revision } = game.published;
    const tier = tiers.find(({ id, enabled }) => enabled && id === tierId) ?? fail('ROOM_CLOSED');
    requireValue(expectedContentVersion === contentVersion && expectedRevision === revision, 'CATALOG_CHANGED');
    return { game, tier };
  }

  /** The fullest room that has a seat: people come to play together. */
  private roomFor({ published, rules }: Game, tier: CatalogTier): Room {
    const key = `${published.gameId} ${tier.id}`;
    const open = [...this.tables].filter(([room, table]) => table.key === key && !table.isBroken && hasFreeSeat(room));
    const [fullest] = open.sort(([a], [b]) => seated(b).length - seated(a).length);
    if (fullest) return fullest[0];

    const { clock, random, show } = this.options;
    const room = openRoom({ id: this.nextId('r'), rules, tier, random, show }, clock());
    const timer = setInterval(() => this.beat(room), rules.pushEveryMs);
    this.tables.set(room, { key, timer });
    return room;
  }

  private beat(room: Room): void {
    this.catchUp(room);
    for (const { player } of seated(room)) {
      this.attempt(room, () => this.placements.get(player.userId)?.audience.roomMoved());
    }
  }

  /** What fails in a room ends neither the others nor this one. */
  private attempt(room: Room, work: () => unknown): void {
    try {
      work();
    } catch (error) {
      const table = this.tables.get(room);
      if (!table || table.isBroken) return;
      table.isBroken = true;
      console.error(`A part of room ${room.id} has failed. It takes nobody in any more.`, error);
    }
  }

  private closeIfEmpty(room: Room): void {
    if (seated(room).length > 0) return;
    clearInterval(this.tables.get(room)?.timer);
    this.tables.delete(room);
  }

  /** Never used twice, not even after a restart. */
  private nextId(prefix: string): string {
    return `${prefix}${this.started}_${++this.lastId}`;
  }
}
