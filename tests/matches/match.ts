import { openPurse, owned, type Purse } from '../../authority/accounts/purse';
import { allGames } from '../../authority/games';
import { seededRandom, type Random } from '../../authority/random';
import { openRoom, stepRoom } from '../../authority/rooms/open-room';
import type { Room, Seat } from '../../authority/rooms/room';
import { hasFreeSeat, leaveSeat, owedTo, seated, takeSeat } from '../../authority/rooms/seating';
import { fire } from '../../authority/rooms/shooting';
import { firstStateFor, stateFor } from '../../authority/rooms/state';
import { askFeature } from '../../authority/rooms/requests';
import { FeatureSequence } from '../../authority/wire/feature-sequence';
import { readFireOrder } from '../../authority/wire/fire-order';
import { readFeatureReply } from '../../v2/client/keel/connection/feature-reply';
import { shotRequest } from '../../v2/client/keel/gateway/shot-request';
import { readState } from '../../v2/client/keel/gateway/read-state';
import { hallRooms } from '../../v2/client/keel/KeelCatalog';
import type { ProjectionGateway } from '../../v2/client/keel/gateway/projection-port';
import { decodeFrame, encodeFrame } from '../../v2/keel-client/wire-v4';
import { wholeHundredths } from '../../v2/src/numeric/money';
import { DomainError, fail, type Fields } from '../../v2/src/primitives';
import type { AuthorityRoomState, RoomScope } from '../../v2/src/records/authority';
import type { CatalogGame, HallRoom } from '../../v2/src/records/hall';
import type { AuthorityReply, FeatureCommand, FireReply, GatewayFireCommand } from '../../v2/src/records/room-packet';
import { OtherAuthority, type HabitName } from './habits';
import { SHOWS } from './shows';

const games = new Map(allGames().map((game) => [game.published.sourceId, game]));

export const START_UNITS = 10 ** 12;
const BEAT_MS = 50;
const CALM_BEAT_MS = 100;
const SHOWN_MS = 12_000;
/** A match that still lacks something goes on by so much at a time, up to so many times its length. */
const OVERTIME_MS = 10_000;
const LONGEST = 4;
/** States are repeated until they are acknowledged, which takes up to so many of them. */
const LATEST_ACK = 6;
const TERSE: readonly HabitName[] = ['numbers no events', 'tells no more than it must'];

/** Everything crosses the wire, so that a projection gets the records that it will get in play. */
const overWire = <Value>(value: Value): Value => decodeFrame(encodeFrame(value)) as Value;

/** A player's room gateway that is tied to the authority's room in place of a connection. */
export class MatchGateway implements ProjectionGateway {
  readonly scope: RoomScope;
  readonly identity;
  readonly game: CatalogGame;
  readonly selected: HallRoom;
  room: AuthorityRoomState | undefined;
  private shots = 0;
  private operations = 0;
  private readonly sequence = new FeatureSequence();
  private readonly authority: OtherAuthority;

  constructor(
    readonly table: Room,
    readonly seat: Seat,
    sourceId: number,
    private readonly clock: () => number,
    /** What his authority does otherwise than ours. */
    readonly habits: readonly HabitName[] = [],
  ) {
    this.scope = { roomId: table.id, epoch: table.epoch, sessionId: seat.sessionId };
    this.identity = { ...seat.player };
    this.game = structuredClone(games.get(sourceId)!.published);
    this.authority = new OtherAuthority(this.game, habits);
    this.selected = hallRooms({ schema: 3, amountScale: 10000, games: [this.game] })[0]!;
  }

  async fire(command: GatewayFireCommand, onSequence?: (seq: number) => void): Promise<FireReply> {
    const seq = ++this.shots;
    onSequence?.(seq);
    const order = readFireOrder(overWire({ ...shotRequest(this.scope, seq, command) }));
    return this.hear(overWire({ ...fire(this.table, this.seat, order, this.clock()) })) as Fields & FireReply;
  }

  async feature(command: FeatureCommand): Promise<AuthorityReply> {
    const featureSeq = ++this.operations;
    const body = overWire({ ...command, featureSeq }) as Fields;
    const answer = this.sequence.answerTo(body, () => askFeature(this.table, this.seat, body, this.clock()));
    const reply = this.hear(overWire(answer));
    const refusal = readFeatureReply(reply, featureSeq);
    if (refusal) throw refusal;
    return reply;
  }

  /** What the authority would send now. */
  state(after: number): AuthorityRoomState {
    return this.told(overWire(stateFor(this.table, this.seat, after)));
  }

  /** A state as this player's authority tells it, and his client reads it. */
  told(state: AuthorityRoomState): AuthorityRoomState {
    return readState(this.hear({ ...state }), this.seat.sessionId);
  }

  /** Whether his authority shows the room at this moment. */
  sees = (): boolean => this.authority.shows(this.clock());

  /** In the words of his authority, and once more over the wire where it writes otherwise. */
  private hear(body: Fields): Fields {
    const said = this.authority.say({ body }).body as Fields;
    return this.authority.isWrittenAnew ? overWire(said) : said;
  }

  now = async () => this.clock();
  readSnapshot = async () => this.state(this.table.lastEvent);
  snapshot = async () => this.room!;
  walletUnits = () => String(this.seat.purse.balance);
  selectTier = () => fail('KEEL_SESSION_UNSETTLED');
  join = async () => ({ ...this.scope });
  leave = async () => fail('NOT_IN_MATCH');
}

/** A player with his family's real projection. */
export interface MatchPlayer {
  receive(state: AuthorityRoomState): void;
  /** Plays one moment. What the authority refuses may be thrown. */
  act(now: number): Promise<unknown>;
}

export interface Match<Player> {
  readonly room: Room;
  readonly purses: readonly Purse[];
  /** The players who stayed to the end. */
  readonly players: readonly Player[];
  /** How often the authority refused something, by code. */
  readonly refusals: ReadonlyMap<string, number>;
}

interface Plan<Player> {
  readonly sourceId: number;
  readonly seed: number;
  readonly minutes: number;
  /** Afterwards nobody acts for so long: all that is still open comes to its end. */
  readonly calmMinutes?: number;
  /** Features that the room brings up one after the other; all of the game when absent. */
  readonly shows?: readonly string[];
  /** What this authority does otherwise than ours. Without any, every second player is told no more than he must be. */
  readonly habits?: readonly HabitName[];
  /** Players leave at any moment, several at once, and some are back before anybody has seen them go. */
  readonly isRestless?: boolean;
  /** Whether all has come up that the match is played for. Chance may want more time for it. */
  isComplete?(): boolean;
  join(gateway: MatchGateway, random: Random): Player;
}

interface Visitor<Player> {
  readonly gateway: MatchGateway;
  readonly player: Player;
  /** The last event that the authority knows to be shown, and those of the states on their way back. */
  shown: number;
  readonly acks: number[];
}

/**
 * Plays a room in virtual time with up to four players who come, fire and leave. Acknowledgements are late,
 * so states repeat their events; some states come twice and some are passed over, and now and then the room pauses.
 */
export async function playMatch<Player extends MatchPlayer>({
  sourceId,
  seed,
  minutes,
  calmMinutes = 0,
  shows = SHOWS[sourceId]!,
  habits,
  isComplete = () => true,
  isRestless = false,
  join,
}: Plan<Player>): Promise<Match<Player>> {
  const { rules, published } = games.get(sourceId)!;
  const random = seededRandom(seed);
  let now = 1_000_000;
  const room = openRoom({ id: 'room_1', rules, tier: published.tiers[0]!, random }, now);
  new OtherAuthority(published, habits ?? []).change({ room });
  const visitors = new Map<Seat, Visitor<Player>>();
  const purses: Purse[] = [];
  const refusals = new Map<string, number>();
  let calmAt = now + minutes * 60_000;
  const latestCalmAt = now + LONGEST * minutes * 60_000;
  let pushAt = now;

  const sitDown = (known?: Seat['player']) => {
    const number = purses.push(openPurse(START_UNITS));
    const seat = takeSeat(room, known ?? playerOf(number), `session_${number}`, purses.at(-1)!);
    const gateway = new MatchGateway(room, seat, sourceId, () => now, habits ?? (number % 2 === 0 ? TERSE : []));
    gateway.room = gateway.told(overWire(firstStateFor(room, seat)));
    visitors.set(seat, { gateway, player: join(gateway, random), shown: room.lastEvent, acks: [] });
  };
  const act = async ({ player }: Visitor<Player>) => {
    try {
      await player.act(now);
    } catch (error) {
      if (!(error instanceof DomainError)) throw error;
      refusals.set(error.code, (refusals.get(error.code) ?? 0) + 1);
    }
  };

  while (now < calmAt + calmMinutes * 60_000) {
    const isCalm = now >= calmAt;
    now += isCalm ? CALM_BEAT_MS : BEAT_MS;
    Object.assign(room, { show: isCalm ? undefined : shows[Math.floor((now / SHOWN_MS) % shows.length)] });
    stepRoom(room, now);
    room.paused = !isCalm && now % 70_000 < 1500;
    if (!isCalm && hasFreeSeat(room) && random() < 0.05) sitDown();
    const here = seated(room).map((seat) => visitors.get(seat)!);
    if (now >= pushAt) {
      pushAt = now + rules.pushEveryMs;
      push(room, here, random);
    }
    const isExodus = isRestless && random() < 0.01;
    for (const visitor of isCalm ? [] : here) {
      await act(visitor);
      const { seat } = visitor.gateway;
      const urge = isRestless ? urgeToLeave(room, seat) : 0.0004;
      if (random() >= (isExodus ? 0.5 : urge)) continue;
      const { player: known } = seat;
      leave(room, seat, now);
      if (isRestless && random() < 0.3) sitDown(known);
    }
    if (!isCalm && now >= calmAt && now < latestCalmAt && !isComplete()) calmAt = now + OVERTIME_MS;
  }
  return { room, purses, players: seated(room).map((seat) => visitors.get(seat)!.player), refusals };
}

const playerOf = (number: number): Seat['player'] => ({
  userId: `user_${number}`,
  displayId: String(100_000 + number),
  nickname: `Player ${number}`,
});

/** Restless players like to go while something of theirs is still to be shown. */
function urgeToLeave(room: Room, seat: Seat): number {
  const last = room.events.at(-1);
  if (last?.sessionId === seat.sessionId && last.captured) return 0.1;
  return owedTo(room, seat) > 0 ? 0.01 : 0.002;
}

/** Whoever leaves gets what the books would have given him after a kill, in whole hundredths of a coin. */
function leave(room: Room, seat: Seat, now: number): void {
  const { purse } = seat;
  const promised = wholeHundredths(owned(purse) + purse.change + owedTo(room, seat));
  leaveSeat(room, seat, now);
  const isPaid = owned(purse) === promised && owedTo(room, seat) === 0;
  if (!isPaid) throw new Error(`${room.rules.sourceId} has promised ${promised} and paid ${owned(purse)}`);
}

/** Shows the room to everybody in it, to each from the event on that he hasn't acknowledged. */
function push(room: Room, visitors: readonly Visitor<MatchPlayer>[], random: Random): void {
  const [first] = visitors;
  if (!first) return;
  const { table, seat } = first.gateway;
  const common = overWire(stateFor(table, seat, Math.min(...visitors.map(({ shown }) => shown))));
  for (const visitor of visitors) {
    const { gateway, player, acks, shown } = visitor;
    if (!gateway.sees()) continue;
    const events = common.events.filter(({ eventSeq }) => eventSeq > shown);
    const state = gateway.told({ ...common, mySessionId: gateway.scope.sessionId, events });
    gateway.room = state;
    // A snapshot takes a state's place before its events are shown.
    if (random() < 0.02) continue;
    player.receive(state);
    if (random() < 0.03) player.receive(state);
    acks.push(room.lastEvent);
    if (acks.length > random() * LATEST_ACK) visitor.shown = acks.shift()!;
  }
}
