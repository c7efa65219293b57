/*
 * Serves one player's socket from authentication to the settling of his seat. `receive` sorts each
 * frame: an acknowledgement goes to the packet line, anything else through `answer` and `reply`,
 * which run the work and send its result or its refusal. The methods share `placement` and
 * `watching`: `enter` sets the first, the first `snapshot` the second, and `forgetRoom` clears
 * both, so `watching` implies a placement. From that snapshot on the arcade's calls to `roomMoved`
 * push states, as far as the client keeps up.
 */
import {
  decodeFrame,
  FINANCE_VERSION,
  PRESENTATION_VERSION,
  readClientFrame,
  WIRE_EXTENSIONS,
  WIRE_VERSION,
  type AuthFrame,
  type AuthorityMessage,
} from '../../v2/keel-client/wire-v4';
import { AMOUNT_SCALE } from '../../v2/src/numeric/money';
import { codeOf, DomainError, fail, requireValue, type Fields } from '../../v2/src/primitives';
import {
  isAuthorityCommand,
  readAuthorityCommand,
  type AuthorityCommandName,
} from '../../v2/src/records/commands/authority';
import { RecentMap } from '../../v2/src/projection/recent';
import { ledgerRow, type AccountBook, type LedgerEntry } from '../accounts/account-book';
import type { Sessions } from '../accounts/sessions';
import type { Arcade, Audience, Placement } from '../arcade';
import type { Clock } from '../clock';
import type { Player } from '../rooms/room';
import { firstStateFor, stateFor } from '../rooms/state';
import { FeatureSequence } from './feature-sequence';
import { readFireOrder } from './fire-order';
import { PacketLine, type Wire } from './packet-line';
import type { Pass } from './tickets';

export interface LinkServices {
  arcade: Arcade;
  book: AccountBook;
  sessions: Sessions;
  clock: Clock;
}

export interface PlayerWire extends Wire {
  close(code: number, reason: string): void;
}

/**
 * May throw or reject with a `DomainError` to refuse; `answerOf` turns either into a reply.
 */
type Method = (body: Fields) => Fields | Promise<Fields>;

/** One player's connection: reads his requests, answers them and shows him his room. */
export class PlayerLink implements Audience {
  private readonly line: PacketLine;
  private player: Player | undefined;
  private token = '';
  private placement: Placement | undefined;
  /**
   * Replaced at each `enter`, so every admission numbers its features from 1.
   */
  private features = new FeatureSequence();
  /** States go out only after the first snapshot: before it the client knows no fish. */
  private watching = false;
  /** Answers to requests that change something. A request that comes twice is carried out once. */
  private readonly answers = new RecentMap<string, Promise<AuthorityMessage>>(256);

  constructor(
    private readonly wire: PlayerWire,
    private readonly services: LinkServices,
    /** Of a socket that serves one product; any other serves them all. */
    private readonly pass?: Pass,
  ) {
    this.line = new PacketLine(wire);
  }

  get isKnown(): boolean {
    return this.player !== undefined;
  }

  /** One message of the socket. What can't be read as a frame ends the connection with its code. */
  receive(data: Uint8Array, binary: boolean): void {
    try {
      requireValue(binary, 'BINARY_REQUIRED');
      const { kind, frame } = readClientFrame(decodeFrame(data));
      if (kind === 'ack') this.line.acknowledge(frame.ack);
      else if (kind === 'auth') this.answer(frame.id, 'auth', () => this.authenticate(frame));
      else this.answer(frame.id, frame.method, () => this.carryOut(frame.method, frame.body));
    } catch (error) {
      this.wire.close(1008, codeOf(error, 'WIRE_PROTOCOL_INVALID'));
    }
  }

  /**
   * Does nothing after a leave or a settled kick, since both have cleared the placement; no seat
   * is given up twice.
   */
  closed(): void {
    if (this.placement) this.leave(this.placement);
  }

  /**
   * A state skipped here isn't queued. The next one is built from the room as it stands then and
   * from the last event acknowledged.
   */
  roomMoved(): void {
    if (this.watching && this.line.isFree) this.showRoom();
  }

  /**
   * While the seat is settling the placement stays. Once settled it is dropped without
   * `arcade.leave`, as there is nothing left to give up.
   */
  seatTaken(phase: 'settling' | 'settled', sessionId: string): void {
    const userId = this.player!.userId;
    if (phase === 'settled') this.forgetRoom();
    this.tell('kicked', { userId, phase, ...(phase === 'settled' && { settlement: { sessionId } }) });
  }

  tell(event: string, body: Fields): void {
    this.line.send({ event, body });
  }

  /**
   * Refusals and failures of the work itself have become replies by now. What lands here failed on
   * the way out, while building a state or sending.
   */
  private answer(id: string, method: string, work: () => Fields | Promise<Fields>): void {
    this.reply(id, method, work).catch((error: unknown) => {
      console.error(error);
      this.wire.close(1011, 'INTERNAL_ERROR');
    });
  }

  private async reply(id: string, method: string, work: () => Fields | Promise<Fields>): Promise<void> {
    const once = ONCE.has(method);
    const known = once ? this.answers.get(id) : undefined;
    const answer = known ?? answerOf(id, work);
    // The promise is stored before it is awaited, so a repeat that comes while the first is still
    // running shares its result. Two "fire" frames with the id "request_7" cost one shot. Refusals
    // are kept too: whoever wants a new try needs a new id.
    if (once) this.answers.set(id, answer);
    const message = await answer;
    // The shot shows in the same packet, so that the player sees it as soon as he hears that it counts.
    if (method === 'fire' && message.ok && this.watching) this.showRoom(message);
    else this.line.send(message);
    // Nothing that he asks for is done any more: the end of the connection settles his seat.
    if (message.error === 'AUTH_REQUIRED' && this.placement) this.wire.close(1008, 'AUTH_REQUIRED');
  }

  private carryOut(method: string, body: Fields): Fields | Promise<Fields> {
    requireValue(this.player, 'AUTH_REQUIRED');
    // Whoever sat down may stand up, even when his login has ended meanwhile.
    if (method !== 'leave') this.services.sessions.userOf(this.token);
    // "auth" has a frame kind of its own and no entry in `methods`, so as a plain request it is
    // unknown.
    return isAuthorityCommand(method) && method !== 'auth' ? this.methods[method](body) : fail('METHOD_UNKNOWN');
  }

  /**
   * The player is set only after every check has passed. After a refusal he is still unknown and
   * may try again under another id, until the time for strangers runs out.
   */
  private authenticate({ token, transport, financeVersion, presentationVersion, wireExtensions }: AuthFrame): Fields {
    requireValue(!this.player, 'AUTH_REPEATED');
    requireValue(transport === WIRE_VERSION && financeVersion === FINANCE_VERSION, 'CLIENT_OUTDATED');
    requireValue(presentationVersion === PRESENTATION_VERSION, 'CLIENT_OUTDATED');
    const wanted: unknown = wireExtensions;
    requireValue(
      Array.isArray(wanted) && wanted.every((name) => WIRE_EXTENSIONS.includes(name as string)),
      'WIRE_EXTENSIONS_REQUIRED',
    );
    requireValue(!this.pass || this.pass.token === token, 'AUTH_REQUIRED');
    const { userId, displayId, nickname } = this.services.book.byUser(this.services.sessions.userOf(token));
    this.token = token;
    this.player = { userId, displayId, nickname };
    return {
      ...this.player,
      transport: WIRE_VERSION,
      financeVersion: FINANCE_VERSION,
      presentationVersion: PRESENTATION_VERSION,
      amountScale: AMOUNT_SCALE,
      wireExtensions: WIRE_EXTENSIONS,
    };
  }

  private readonly methods: Record<Exclude<AuthorityCommandName, 'auth'>, Method> = {
    ping: () => ({ pong: true }),

    'time.probe': (body) => ({ ...readAuthorityCommand('time.probe', body), serverSendMonoMs: this.services.clock() }),

    // The wish is read and checked before the old seat is given up, so a malformed one costs
    // nothing. A refusal by the arcade comes after that and leaves the player without a seat.
    enter: (body) => {
      const wish = readAuthorityCommand('enter', body);
      requireValue(!this.pass || this.pass.productId === wish.gameId, 'PRODUCT_SOCKET_SCOPE');
      // A seat from an entry whose reply got lost is given up first.
      if (this.placement) this.leave(this.placement);
      this.placement = this.services.arcade.enter(this.player!, wish, this);
      this.features = new FeatureSequence();
      return this.scope();
    },

    // The first snapshot in a room starts the event count at the room's last event and opens the
    // way for pushed states. Later ones build on what the client has acknowledged.
    snapshot: (body) => {
      const { room, seat } = this.placed(body);
      this.services.arcade.catchUp(room);
      if (this.watching) return { ...stateFor(room, seat, this.line.shownEvent) };
      this.watching = true;
      this.line.startRoom(room.lastEvent);
      return { ...firstStateFor(room, seat) };
    },

    fire: (body) => ({ ...this.services.arcade.fire(this.placed(body), readFireOrder(body)) }),

    feature: (body) => {
      // Checked outside the sequence, so a request for a stale room uses up no feature number.
      const placement = this.placed(body);
      return this.features.answerTo(body, () => this.services.arcade.feature(placement, body));
    },

    leave: async ({ sessionId }) => {
      requireValue(typeof sessionId === 'string', 'NOT_IN_ROOM');
      const { book } = this.services;
      const { userId } = this.player!;
      const own = this.placement?.seat.sessionId === sessionId ? this.placement : undefined;
      // A leave that is repeated, because its reply came too late, gets the same settlement.
      const entry = own ? this.leave(own) : book.settled(userId, sessionId);
      // The reply waits for the book to be saved, so the client hears of no settlement that isn't.
      await book.saved();
      const balanceUnits = String(entry.after);
      if (own) this.tell('ledger.applied', { userId, ...ledgerRow(entry), balanceUnits });
      const { spent = 0, won = 0 } = entry;
      // One coin for each full 100 spent, rounded down: 250 times `AMOUNT_SCALE` gives "2".
      const cashback = { delivery: 'pending', coins: String(Math.floor(spent / 100 / AMOUNT_SCALE)) };
      return { sessionId, balanceUnits, spentUnits: String(spent), wonUnits: String(won), cashback };
    },
  };

  /** The player's place; a request that names another room or session is refused. */
  private placed(body: Fields): Placement {
    const placement = this.placement ?? fail('NOT_IN_ROOM');
    const scope = this.scope();
    // Only the fields that the request carries are compared; one without any passes for whichever
    // room he is in.
    const named = (['roomId', 'sessionId', 'epoch'] as const).filter((key) => body[key] !== undefined);
    requireValue(
      named.every((key) => body[key] === scope[key]),
      'STALE_ROUTE',
    );
    return placement;
  }

  private scope() {
    const { room, seat } = this.placement!;
    return { roomId: room.id, sessionId: seat.sessionId, epoch: room.epoch };
  }

  /**
   * Forgets the room first, so a `roomMoved` during the settlement pushes nothing, and a
   * settlement that throws isn't tried again when the socket closes.
   */
  private leave(placement: Placement): LedgerEntry {
    this.forgetRoom();
    return this.services.arcade.leave(placement);
  }

  private forgetRoom(): void {
    this.placement = undefined;
    this.watching = false;
  }

  private showRoom(...messages: AuthorityMessage[]): void {
    const { room, seat } = this.placement!;
    this.line.sendState(stateFor(room, seat, this.line.shownEvent), ...messages);
  }
}

/**
 * "ping", "time.probe" and "snapshot" are missing on purpose: a repeat of those is worked out
 * afresh.
 */
const ONCE = new Set(['auth', 'enter', 'fire', 'feature', 'leave']);

/**
 * Awaits inside the `try`, so a thrown error and a rejected promise end alike. The client gets the
 * code of a `DomainError`; anything else is logged and goes out as "REQUEST_FAILED".
 */
async function answerOf(id: string, work: () => Fields | Promise<Fields>): Promise<AuthorityMessage> {
  try {
    return { id, ok: true, body: await work() };
  } catch (error) {
    if (!(error instanceof DomainError)) console.error(error);
    return { id, ok: false, error: error instanceof DomainError ? error.code : 'REQUEST_FAILED' };
  }
}
