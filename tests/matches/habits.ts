import type { AccountBook } from '../../authority/accounts/account-book';
import type { Room, Seat } from '../../authority/rooms/room';
import { hasFreeSeat } from '../../authority/rooms/seating';
import type { AuthorityMessage } from '../../v2/keel-client/wire-v4';
import type { CorvoRoomEvent } from '../../v2/src/mirror-corvo/room-state';
import { fail, isRecord, type Fields } from '../../v2/src/primitives';
import type { AuthorityRoomEvent, AuthorityRoomState, ServerMs } from '../../v2/src/records/authority';
import type { CatalogGame } from '../../v2/src/records/hall';
import { Wording } from './untold';

/** What another authority does in its own way. All of it is allowed, and nobody's money depends on it. */
interface Habit {
  /** How it tells of a room. */
  readonly state?: (state: AuthorityRoomState) => AuthorityRoomState;
  /** How it answers a shot. */
  readonly answer?: (reply: Fields) => Fields;
  /** Its name for a refusal. */
  readonly refusal?: (code: string) => string;
  /** How it writes down whatever it says. */
  readonly write?: (message: AuthorityMessage) => AuthorityMessage;
  /** For how long it then says nothing of a room that it has shown. */
  readonly restMs?: () => number;
  /** Whether it refuses a step of a bonus game now, without using up its number. */
  readonly isBusy?: () => boolean;
  /** A player whose seat it has ended hears nothing of that, and is shown the room without him. */
  readonly hidesEnds?: true;
  /** What it changes in the rules of a room, and in its books. */
  readonly room?: (room: Room) => void;
  readonly book?: (book: AccountBook) => void;
}

const CLOSING_MS = 9000;
const USUAL_REST_MS = 300;
/** Longer than the client takes for an ordinary one. */
const LONG_REST_MS = 3500;
const RESTS_TO_LONG = 15;

/** Which of its records a message carries. */
const recordOf = (body: Fields): string =>
  Array.isArray(body.fish) ? 'state' : 'featureSeq' in body ? 'feature' : Object.keys(body).join();

/** Its records have all their fields: what one hasn't got is nil. Learns them from what it writes. */
function fixedRecords(): (message: AuthorityMessage) => AuthorityMessage {
  const known = new Map<string, Set<string>>();
  const write = (value: unknown, record: string): unknown => {
    if (Array.isArray(value)) return value.map((each) => write(each, record));
    if (!isRecord(value)) return value;
    const fields = known.get(record) ?? new Set();
    known.set(record, fields);
    for (const field of Object.keys(value)) fields.add(field);
    return Object.fromEntries([...fields].map((field) => [field, write(value[field] ?? null, `${record}.${field}`)]));
  };
  return (message) => {
    const { id = null, ok = null, error = null, event = null, body } = message;
    return { id, ok, error, event, body: isRecord(body) ? write(body, recordOf(body)) : null } as AuthorityMessage;
  };
}

/** Marks who has left, so that nobody finds his old seat who looks for it. */
const OLD = 'old ';

/** Whoever comes back gets another seat while his old one is being closed, if there is one. */
function closeSlowly(room: Room): void {
  const closing = new Set<Seat>();
  room.features.push({
    leave(seat) {
      if (hasFreeSeat(room)) Object.assign(seat, { player: { ...seat.player, userId: `${OLD}${seat.player.userId}` } });
    },
    step() {
      for (const seat of room.seats) {
        if (seat.goneAt === undefined || closing.has(seat)) continue;
        closing.add(seat);
        seat.goneAt += CLOSING_MS;
      }
    },
  });
}

/** Names that no client has to know. */
const OWN_NAMES: Readonly<Record<string, string>> = {
  AUTH_REQUIRED: 'TOKEN_EXPIRED',
  NOT_IN_ROOM: 'SEAT_UNKNOWN',
  SESSION_UNSETTLED: 'SETTLEMENT_PENDING',
  BET_NOT_ALLOWED: 'POWER_NOT_ALLOWED',
  ROOM_FULL: 'NO_SEAT',
};

const inOwnWords = (code: string): string => OWN_NAMES[code] ?? code;

function settleOnce(book: AccountBook): void {
  const told = new Set<string>();
  const settled = book.settled.bind(book);
  book.settled = (userId, sessionId) => {
    if (told.has(sessionId)) fail('NOT_IN_ROOM');
    const entry = settled(userId, sessionId);
    told.add(sessionId);
    return entry;
  };
}

/** For what belongs to nobody. */
const NO_SEAT = 9;
const SEAT_STEP = 1e9;
const BUSY_EVERY = 3;
/** Its clock counts parts of milliseconds. */
const LATER_MS = 0.375;

const numbered = (number: (event: AuthorityRoomEvent) => number | undefined): Habit => ({
  state: (state) => ({
    ...state,
    events: state.events.map((event) => ({ ...event, eventSeq: number(event) }) as AuthorityRoomEvent),
  }),
});

export const HABITS = {
  'leaves gaps in its event numbers': () => numbered(({ eventSeq }) => 3 * eventSeq),
  'numbers events by seat': () => numbered(({ eventSeq, seat = NO_SEAT }) => (seat + 1) * SEAT_STEP + eventSeq),
  'numbers no events': () => numbered(() => undefined),
  'shows its rooms rarely': () => {
    let rests = 0;
    return { restMs: () => (++rests % RESTS_TO_LONG === 0 ? LONG_REST_MS : USUAL_REST_MS) };
  },
  'says nothing when a won weapon ends': () => ({
    state: (state) => ({
      ...state,
      events: state.events.filter((event) => (event as CorvoRoomEvent).lightning?.phase !== 'finish'),
    }),
  }),
  'closes seats slowly': () => ({
    room: closeSlowly,
    state: (state) => ({
      ...state,
      players: state.players.map((player) => ({ ...player, userId: player.userId.replace(OLD, '') })),
    }),
  }),
  'gives a second bonus game to bullets in flight': () => ({
    room: ({ features }) => features.forEach((feature) => Object.assign(feature, { isInGame: () => false })),
  }),
  'has times with fractions': () => ({
    state: (state) => ({
      ...state,
      at: state.at + LATER_MS,
      events: state.events.map((event) => ({ ...event, at: event.at + LATER_MS })),
    }),
  }),
  'refuses some bonus steps in passing': () => {
    let steps = 0;
    return { isBusy: () => ++steps % BUSY_EVERY === 1 };
  },
  'ends seats without a word and goes on showing the room': () => ({
    hidesEnds: true,
    refusal: inOwnWords,
    book: settleOnce,
  }),
  'tells each settlement once': () => ({ book: settleOnce }),
  'has names of its own for refusals': () => ({ refusal: inOwnWords }),
  'tells no more than it must': (game) => {
    const { least: state, answer } = new Wording(game, true);
    return { state, answer };
  },
  'writes nil for what is absent': () => ({ write: fixedRecords() }),
} as const satisfies Record<string, (game: CatalogGame) => Habit>;

export type HabitName = keyof typeof HABITS;

/** An authority with such habits, as one of its players meets it: it stands between ours and his client. */
export class OtherAuthority {
  private readonly habits: readonly Habit[];
  private silentUntil: ServerMs = 0;
  /** Once it has so long no time for any bonus game's step. */
  busyForMs = 0;
  private busySince: number | undefined;

  constructor(game: CatalogGame, names: readonly HabitName[]) {
    this.habits = names.map((name) => HABITS[name](game));
  }

  /** Puts our authority's rules into its way. */
  change({ room, book }: { readonly room?: Room; readonly book?: AccountBook }): void {
    for (const habit of this.habits) {
      if (room) habit.room?.(room);
      if (book) habit.book?.(book);
    }
  }

  /** Whether its records look otherwise on the wire. */
  get isWrittenAnew(): boolean {
    return this.habits.some(({ write }) => write);
  }

  /** Whether it shows a room at this moment. */
  shows(at: ServerMs): boolean {
    if (at < this.silentUntil) return false;
    this.silentUntil = at + Math.max(0, ...this.habits.map(({ restMs }) => restMs?.() ?? 0));
    return true;
  }

  /** Whether it has no time for a bonus game's step. */
  isBusy = (): boolean => {
    this.busySince ??= performance.now();
    return performance.now() < this.busySince + this.busyForMs || this.habits.some(({ isBusy }) => isBusy?.());
  };

  get hidesEnds(): boolean {
    return this.habits.some(({ hidesEnds }) => hidesEnds);
  }

  /** What our authority says, in the words of the other one. */
  say = (message: AuthorityMessage): AuthorityMessage => {
    const { error, body } = message;
    const said = {
      ...message,
      ...(error !== undefined && { error: this.through('refusal', error) }),
      ...(isRecord(body) && { body: this.reword(body) }),
    };
    return this.through('write', said);
  };

  private reword(body: Fields): Fields {
    const { fish, costUnits, featureError } = body;
    if (Array.isArray(fish)) return { ...this.through('state', body as Fields & AuthorityRoomState) };
    if (costUnits !== undefined) return this.through('answer', body);
    return featureError === undefined
      ? body
      : { ...body, featureError: this.through('refusal', featureError as string) };
  }

  private through<Kind extends 'state' | 'answer' | 'refusal' | 'write', Value>(kind: Kind, value: Value): Value {
    return this.habits.reduce(
      (told, habit) => (habit[kind] as ((told: Value) => Value) | undefined)?.(told) ?? told,
      value,
    );
  }
}
