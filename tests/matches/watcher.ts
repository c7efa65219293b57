/*
 * Shows a player's room to further projections that miss some of its states. Watcher stores the
 * events as they come, keeps to those the table still lists and offers them to its lines. A line
 * ignores states while it is silent; later it gets what it missed, by the last event number it was
 * shown, and passes it through its RoomNews to the family.
 */
import { between, type Random } from '../../authority/random';
import type { FamilyRoom } from '../../v2/client/keel/gateway/family-room';
import type { fetchProjection } from '../../v2/client/keel/gateway/projections';
import { RoomNews } from '../../v2/client/keel/gateway/RoomNews';
import type { AuthorityRoomEvent, AuthorityRoomState, ServerMs } from '../../v2/src/records/authority';
import type { MatchGateway, MatchPlayer } from './match';

type Project = Awaited<ReturnType<typeof fetchProjection>>;

/** The authority remembers its events for less. */
const LONGEST_SILENCE_MS = 14_000;
const LOOK_MS = 5000;

/** One way to see the room. It stands still now and then, and some aren't looked at all the time. */
class Line {
  private readonly news: RoomNews;
  private readonly gateway: MatchGateway;
  private readonly family: FamilyRoom;
  private shown: number;
  private silentUntil: ServerMs = 0;

  constructor(
    gateway: MatchGateway,
    private readonly random: Random,
    project: Project,
  ) {
    const looksAway = random() < 0.3;
    // Looks away in every second stretch, such as from 5000 to 9999 ms. The callback needs
    // this.gateway, so it mustn't be called before that is set below.
    this.news = new RoomNews(() => looksAway && Math.floor(this.gateway.room!.at / LOOK_MS) % 2 === 1);
    this.shown = gateway.table.lastEvent;
    // Inherits all but the room, so that a line can lag behind without changing what the player
    // sees. Without writable the assignment in receive would throw.
    this.gateway = Object.create(gateway, { room: { value: gateway.room, writable: true } }) as MatchGateway;
    this.family = project(this.gateway, () => {});
    this.family.admission?.(gateway.room!);
  }

  receive(state: AuthorityRoomState, kept: readonly AuthorityRoomEvent[]): void {
    // Leaves shown as it is: a line that stopped at 12 and wakes at 16 is given 13 to 16, if the
    // table still has them.
    if (state.at < this.silentUntil) return;
    const own = { ...state, events: kept.filter(({ eventSeq }) => eventSeq > this.shown) };
    this.gateway.room = own;
    for (const each of this.news.take(own, this.gateway.scope)) this.family.receive(each, each);
    this.shown = state.events.at(-1)?.eventSeq ?? this.shown;
    if (this.random() < 0.05) this.silentUntil = state.at + between(this.random, 200, LONGEST_SILENCE_MS);
  }
}

/** Sees the room of a player over several lines beside his own. */
export class Watcher implements MatchPlayer {
  private readonly lines: readonly Line[];
  private readonly events = new Map<number, AuthorityRoomEvent>();

  constructor(
    private readonly player: MatchPlayer,
    private readonly gateway: MatchGateway,
    random: Random,
    project: Project,
    lines = 2,
  ) {
    this.lines = Array.from({ length: lines }, () => new Line(gateway, random, project));
  }

  receive(state: AuthorityRoomState): void {
    this.player.receive(state);
    for (const event of state.events) this.events.set(event.eventSeq, event);
    // An event that this player was never given becomes an empty list, which flatMap drops.
    const kept = this.gateway.table.events.flatMap(({ eventSeq }) => this.events.get(eventSeq) ?? []);
    for (const line of this.lines) line.receive(state, kept);
  }

  act(now: ServerMs): Promise<unknown> {
    return this.player.act(now);
  }
}
