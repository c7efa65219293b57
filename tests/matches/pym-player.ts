/*
 * Drives a KeelPymAdapter by chance and keeps its own sum of prizes, to be compared with the
 * purse. States come in through receive, which turns them into packets and hands these to see;
 * that updates the view, the wheel and the notes on what was told. act works from what see left
 * behind, and fires, turns a wheel, collects or does nothing.
 */
import { between, oneOf, type Random } from '../../authority/random';
import { KeelPymAdapter } from '../../v2/client/keel/pym';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import type { PymCapture, PymEntrySnapshot, PymRoomPacket, PymWheelView } from '../../v2/src/records/pym';
import type { MatchGateway, MatchPlayer } from './match';

/** Plays the second family's games as the battle view does, and adds up the prizes that he is shown. */
export class PymPlayer implements MatchPlayer {
  readonly adapter: KeelPymAdapter;
  /** The room as he sees it. */
  view: Pick<PymEntrySnapshot, 'room' | 'fish'>;
  shownPrizes = 0;
  /**
   * The wheel last heard of: from his own capture, a feature packet or the answer to a turn. A
   * finished one stays here, and turnWheel then asks for nothing.
   */
  private wheel: PymWheelView | undefined;
  private shots = 0;
  private operations = 0;

  constructor(
    readonly gateway: MatchGateway,
    private readonly random: Random,
    /** What anybody was told: kinds of packets, and what captures brought. */
    private readonly told: Set<string>,
  ) {
    this.adapter = new KeelPymAdapter(gateway);
    this.view = this.adapter.snapshot();
  }

  receive(state: AuthorityRoomState): void {
    for (const packet of this.adapter.receive(state)) this.see(packet);
  }

  /**
   * One draw settles the move: below 0.25 he fires, below 0.27 he turns a wheel if he has one. A
   * draw of 0.26 without a wheel reaches the last line, so in 7003 he collects instead.
   */
  async act(): Promise<unknown> {
    const chance = this.random();
    if (chance < 0.25) return this.fire();
    if (chance < 0.27 && this.wheel) return this.turnWheel(this.wheel);
    return chance < 0.275 && this.gateway.selected.keel!.sourceId === 7003 ? this.collect() : undefined;
  }

  get balanceUnits(): string {
    return this.seat.balance;
  }

  private get seat() {
    return this.view.room.members.find(({ sessionId }) => sessionId === this.gateway.scope.sessionId)!;
  }

  /**
   * Packets about others count for what was told but leave his sum and his wheel alone, hence the
   * comparisons with sessionId.
   */
  private see(packet: PymRoomPacket): void {
    const { sessionId } = this.gateway.scope;
    this.told.add(packet.event);
    if (packet.event === 'poses') this.view = packet.body;
    if (packet.event === 'feature' && packet.body.sessionId === sessionId) this.wheel = packet.body as PymWheelView;
    if (packet.event !== 'impact') return;
    if (packet.body.combat.mechanic.pymTargetLost) this.told.add('target lost');
    for (const capture of packet.body.combat.captures) {
      for (const brought of Object.keys(capture.payout)) this.told.add(brought);
      if (capture.payout.sourceBonus) this.told.add(`${capture.species} ${capture.payout.sourceBonus.code}`);
      if (capture.payout.sourceSpecialResult?.lantern?.flagPurple) this.told.add('purple lantern');
      if (packet.body.sessionId === sessionId) this.win(capture);
    }
  }

  private win({ reward, payout }: PymCapture): void {
    this.shownPrizes += reward;
    if (payout.wheel) this.wheel = payout.wheel;
  }

  private fire(): Promise<unknown> {
    const { random, gateway } = this;
    // About three shots in ten lock on a fish and carry its id and generation; the others leave
    // both keys out of the order.
    const target = random() < 0.3 ? oneOf(random, this.view.fish) : undefined;
    const paid = [0, ...gateway.game.presentation.paidBulletTypes!];
    // A magazine in hand settles the type, so a paid type is drawn just when there is none.
    const bulletType = this.seat.magazine?.type ?? oneOf(random, paid);
    return this.adapter.fire({
      seq: ++this.shots,
      cannonId: '1',
      power: oneOf(random, gateway.selected.powers),
      aimX: between(random, 0, 1280),
      aimY: between(random, 0, 720),
      bulletType,
      pymMode: target ? 'lock' : 'normal',
      ...(target && { targetFishId: target.id, targetGeneration: target.generation }),
    });
  }

  private async turnWheel({ id, stage, done }: PymWheelView): Promise<void> {
    if (done) return;
    const action = this.random() < 0.2 ? ('finish' as const) : undefined;
    // The counter makes each id new, even when a stage is asked for twice: wheel 7 at stage 0 may
    // give wheel_7_1_3 and later wheel_7_1_4.
    const operationId = `${action ?? 'wheel'}_${id}_${stage + 1}_${++this.operations}`;
    const step = { featureId: id, operationId, stage: stage + 1, ...(action && { action }) };
    this.wheel = ((await this.adapter.feature(step)) as { state: PymWheelView }).state;
  }

  private async collect(): Promise<void> {
    // The amount is read off the purse before and after, since the answer isn't used. This holds
    // as long as no other win is booked during the wait.
    const before = this.gateway.seat.purse.won;
    await this.adapter.collect({ operationId: `accumulator_${++this.operations}` });
    this.shownPrizes += this.gateway.seat.purse.won - before;
    this.told.add('collection');
  }
}
