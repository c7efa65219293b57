/*
 * Shows bombs thrown from a backpack, from receipts that come in through `follow`. One that starts
 * is checked and handed to `throwBomb`; one that lands shows its blast, then its captured fish,
 * then its prize. The set of receipts already taken is shared by both phases and is asked first,
 * so a repeated receipt draws and pays nothing twice.
 */
import { SeenEvents } from '../../../../src/projection/seen-events';
import { isFiniteNumber, isPoint } from '../../../../src/vosk/numbers';
import type { VoskHit, VoskRoomEvent } from '../../../../src/vosk/records';
import type { VoskPond } from '../../room/VoskPond';
import type { Awards } from '../awards/Awards';
import type { Captures } from '../captures/Captures';
import { showBlast, soundHops, throwBomb } from './hops';

const HOP_MS = { usual: 1000, most: 5000 };
const MOST_RECEIPTS = 256;

/** A bomb from a backpack is thrown, or has landed on its fish. */
export interface BombReceipt extends VoskRoomEvent {
  readonly phase: 'started' | 'landed';
  readonly at: number;
  readonly seat: number;
  readonly grantId: string;
  readonly stage?: number;
  readonly eventSeq?: number;
  readonly final: boolean;
  readonly reason?: string;
  readonly position?: unknown;
  readonly presentation?: { readonly p?: unknown };
  readonly flightMs?: unknown;
  readonly bombStartedAt?: unknown;
  readonly tailReward?: unknown;
  readonly hits: readonly VoskHit[];
}

/** Bombs from the backpacks of games 38001 and 38002. */
export class ItemBombs {
  private readonly seen = new SeenEvents(MOST_RECEIPTS);

  constructor(
    private readonly room: VoskPond,
    private readonly captures: Captures,
    private readonly awards: Awards,
  ) {}

  follow(receipt: BombReceipt, resume: boolean): void {
    const { eventSeq, grantId, stage, phase } = receipt;
    // The key is `eventSeq`, or else grant and stage, as in `g7:1`.
    if (!this.seen.take(eventSeq ?? `${grantId}:${stage}`)) return;
    if (phase === 'started') this.fly(receipt, resume);
    else this.land(receipt);
  }

  private fly({ presentation, flightMs, bombStartedAt, at }: BombReceipt, resume: boolean): void {
    const hops = soundHops(presentation?.p);
    if (!hops) return;
    // Missing or zero flight time gives 1000 ms a hop, and 8000 is cut to 5000.
    const hopMs = isFiniteNumber(flightMs, Number.MIN_VALUE) ? Math.min(HOP_MS.most, flightMs) : HOP_MS.usual;
    // Both times come from the receipt, so the device's clock plays no part. Resumed at 5200 after
    // a start at 4000, a bomb with hops of 1000 ms appears 200 ms into its second hop.
    const elapsedMs = resume && isFiniteNumber(bombStartedAt) ? Math.max(0, at - bombStartedAt) : 0;
    throwBomb(this.room, hops, { hopMs, elapsedMs });
  }

  private land({ reason, position, hits, seat, final, tailReward }: BombReceipt): void {
    // An expired bomb has no blast, but its hits and prize are still handled below.
    if (reason !== 'expiry' && isPoint(position)) showBlast(this.room, position);
    const caught = hits.filter(({ captured, fish }) => captured && isPoint(fish.vosk.position));
    if (caught.length > 0) this.captures.show({ seat, hits: caught });
    if (final) this.awards.showAtSeat(tailReward, seat);
  }
}
