/*
 * Feeds the authority's pushes through the game's own translation into its model, and keeps a
 * tally of each seat's coins beside it. A push is validated first and then handled through the
 * model's gate. Prop clocks are set both before and after the model learns of a use, and a hit
 * reaches the model only if the carriers accept its capture.
 */
import { nameOfMember } from '../../../src/packages/free-names';
import { fail, type Fields } from '../../../src/primitives';
import { pelkoDisplayBalance, validatePelkoSource } from '../../../src/vosk/bridge';
import type { ConnectStrategy } from '../hosted/game';
import type { CaptureCarriers } from '../syncs/captures/carriers';
import type { PelkoPush } from './PelkoDriver';
import type { PropClocks, PropUse } from './props/PropClocks';
import type { ClickCredit } from './room/ClickCredit';
import type { HostedRoom } from './room/HostedRoom';
import type { ModelGate } from './room/ModelGate';

/** The messages that say what a seat has: its balance, a shot, its return, and a hit. */
const PAID: readonly number[] = [9, 14, 15, 16];
const SEATS = 5;
const LEFT = 10;
const HIT = 16;
const PROP = 19;

/** Gives the game the authority's word as that of its own server, so that it shows it by its own code. */
export class Pushes {
  /** What each seat has, in coins. */
  private readonly credits: Map<number, number>;
  private readonly translate: keyof ConnectStrategy;

  constructor(
    private readonly room: HostedRoom,
    private readonly strategy: ConnectStrategy,
    private readonly gate: ModelGate,
    private readonly carriers: CaptureCarriers,
    private readonly props: PropClocks,
    private readonly click: ClickCredit,
  ) {
    // The end of the method's name differs between builds, so it is looked up once here. A
    // strategy without such a method fails now, not at the first push.
    const translator = nameOfMember(strategy, 'strategyConnectDataFromRoutes', /^strategyConnectDataFrom/);
    this.translate = (translator ?? fail('PELKO_STRATEGY')) as keyof ConnectStrategy;
    // Filled from the start, since `keepCredits` reads the own seat after every push, even before
    // one has brought a balance.
    this.credits = new Map(room.init.members.map(({ seat, balance }) => [seat, pelkoDisplayBalance(balance)]));
  }

  readonly show = (push: PelkoPush): void => {
    validatePelkoSource(push, this.room.init);
    this.gate.pass(() => this.pass(push));
  };

  private pass(push: PelkoPush): void {
    const { room, props } = this;
    const { opcode, payload, capture } = push;
    const use = propUse(push);
    if (use) props.prepare(use);
    const result = this.strategy[this.translate]!(String(opcode), payload);
    // A hit that the carriers turn down is kept from the model, but its balance is still noted
    // below.
    if (opcode !== HIT || this.carriers.register(result.sendObject, capture)) room.model.serverResBack(result);
    this.keepCredits(opcode, payload);
    const isOwn = payload.s === room.ownSeat;
    if (isOwn && (PAID.includes(opcode) || opcode === LEFT)) this.click.sync();
    // Has to follow the model's turn, as it corrects a count that the game has just begun. With a
    // cooldown of 10000 ms used 3000 ms ago, `prepare` sets the own run's `time` to 10 and this
    // sets its `timeCount` to 3.
    if (use) props.used(use);
  }

  private keepCredits(opcode: number, payload: Fields): void {
    const { credits, room } = this;
    if (PAID.includes(opcode)) credits.set(payload.s as number, payload.p as number);
    if (opcode === SEATS) {
      for (const { s, po } of Object.values(payload) as Fields[]) credits.set(s as number, po as number);
    }
    room.setting.Credit = credits.get(room.ownSeat)!;
  }
}

/** A prop that was used indeed; one that was refused changes nothing. */
function propUse({ opcode, payload, authority }: PelkoPush): PropUse | undefined {
  if (opcode !== PROP || payload.error != null) return undefined;
  const { s, p, st, pt } = payload as Record<string, number>;
  // The authority's times come last and so win over the payload's. Without `activeUntil`,
  // `PropClocks.used` takes the end of the cooldown.
  return { seat: s!, type: p!, at: st!, cooldownMs: pt!, ...authority };
}
