/*
 * Decides what the player sees next when his hits bring cards or open bowls. A hit raises the
 * levels in `BowlSequence` at once and stores them, while the clips follow later through the
 * layer. A card or an opening takes the seat, which puts a handler of its own into BonusProxy;
 * from then on `next` picks cards first, then lets the bowls move. An open bowl leads through
 * `opened`, if need be a duel, and `show` to `close`, and once no prize is left the seat goes back
 * to the usual handler.
 */
import type { Vec3 } from '../../../../../../hosted/engine';
import { AttackTargetEvent } from '../../battle/attack/events';
import { whileInBattle } from '../../battle/BattleProxy';
import { LayeredProxy } from '../../battle/LayeredProxy';
import { SeatProxy } from '../../battle/seats/SeatProxy';
import { openDuel, type Duel } from '../../boards/duel/duel';
import { ErrorMessageEvent } from '../../errors/events';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { ProtocolEvent } from '../../protocol/events';
import { ProtocolProxy } from '../../protocol/ProtocolProxy';
import type { SCSyncProtocolData } from '../../protocol/sync';
import { drawsAndWheels, scratchCard, type BonusData } from '../bonus/boards';
import { BonusHandle, BonusProxy } from '../bonus/BonusProxy';
import { Coin3DEvent, type Coin3DData } from '../events';
import { holdWin } from '../held-wins';
import type { JackpotBonusData } from '../jackpot/amounts';
import { JackpotEvent } from '../jackpot/events';
import { JackpotProxy } from '../jackpot/JackpotProxy';
import type { LockLayer } from '../lock-layer';
import { BowlSequence, type Opening } from './BowlSequence';
import { flyToBowl, sideFilledBy } from './coins';
import { JuBaoPenEvent } from './events';
import type { JuBaoPenLayerComponent } from './JuBaoPenLayer';
import { outcomeOf, type Levels, type Side } from './outcome';
import { areLevels, StoredLevels } from './stored-levels';
import { TestRun } from './TestRun';

/** The player gets one of these. Where there are two he chooses. */
interface Prize extends Opening {
  /**
   * Empty where the hit brought no draw or wheel: the bowls then open and come back without a
   * board.
   */
  readonly boards: readonly BonusData[];
}

type Failure = readonly [kind: number, value: number, text?: string];

/** What the server sends before the bowls are there counts them so. */
const UNKNOWN = [1, 1] as const;

/**
 * The player's two treasure bowls, and his scratch cards. Hits fill the bowls and open them; cards, and what opened bowls bring,
 * are played one after the other, each card before the next bowl.
 */
export class JuBaoPenProxy extends LayeredProxy<JuBaoPenLayerComponent> {
  static override readonly NAME = 'JuBaoPenProxy';

  private readonly stored = new StoredLevels();
  private bowls: BowlSequence<Prize> | undefined;
  private readonly cards: BonusData[] = [];
  /** Bowls that are to open, or are open. */
  private prizes = 0;
  /**
   * Set from the moment a bowl begins to open, or a card is shown, until the board is over. `next`
   * starts nothing meanwhile.
   */
  private isShowing = false;
  private hasSeat = false;
  private lockLayer: LockLayer | undefined;
  private duel: Duel | undefined;
  /** While he chooses and plays one of two prizes, the first failure waits. */
  private isDouble = false;
  private heldFailure: Failure | undefined;
  /**
   * The second callback sets the levels to what they already are. That drops unfinished steps and
   * puts both bowls to rest at the level they were heading for.
   */
  private readonly testRun = new TestRun(
    (clip, ended) => this.layer?.playBoth(clip, ended),
    () => this.bowls?.setLevels(this.bowls.levels),
  );

  // ── What others ask ────────────────────────────────────────────────────────────────────────────────────────────────

  canFire(): boolean {
    return !this.hasSeat;
  }

  hasPendingBonusOrInOpenProcess(): boolean {
    return this.hasSeat;
  }

  isDoubleErrorState(): boolean {
    return this.isDouble;
  }

  /**
   * The order is the reverse of `Levels`: blue at 5 and green at 3 are returned as [3, 5].
   */
  getJuBaoPenLevelsForProtocol(): readonly [green: number, blue: number] {
    if (!this.bowls) return UNKNOWN;
    const [blue, green] = this.bowls.levels;
    return [green, blue];
  }

  getCurrentRoomType(): number | undefined {
    const login = ProtocolProxy.getInstance().scRoomLogin;
    return login?.iRoomNum === undefined ? undefined : login.iRoomType;
  }

  getRoomJuBaoPenLevels(roomType: number): Levels {
    return this.stored.get(roomType);
  }

  getCollectPoint(side: Side): Vec3 | undefined {
    return this.layer?.getCollectPoint(side);
  }

  setLockLayer(layer: LockLayer): void {
    this.lockLayer = layer;
  }

  onLockLayerDestroy(layer: LockLayer): void {
    // A layer that goes after its successor has been set must not take the new one away.
    if (this.lockLayer === layer) this.lockLayer = undefined;
  }

  // ── In and out of the room ─────────────────────────────────────────────────────────────────────────────────────────

  protected override begin(): void {
    const layer = this.layer!;
    this.bowls = new BowlSequence(
      {
        idle: (side, level) => layer.idle(side, level),
        upgrade: (side, level, isHeard, ended) => layer.upgrade(side, level, isHeard, ended),
        comeBack: (side, ended) => layer.comeBack(side, ended),
        open: (side, ended) => {
          // This comes before the clip, so that a card won during the opening waits in `cards`
          // until the prize has been closed.
          this.isShowing = true;
          this.lockLayer?.setLockButtonEnabled(true);
          layer.open(side, ended);
        },
      },
      (prize) => this.opened(prize),
    );
    const roomType = this.getCurrentRoomType();
    // Without a room there is no key for stored levels, so the bowls stay at 0 and nothing is
    // saved.
    if (roomType === undefined) return;
    this.bowls.setLevels(this.stored.get(roomType));
    this.save();
  }

  protected override end(): void {
    this.testRun.stop();
    // Clips that are still scheduled would otherwise call back into a room that has been left. A
    // layer that is no longer valid is passed over.
    if (this.layer?.isValid) this.layer.halt();
    this.bowls = undefined;
    this.cards.length = this.prizes = 0;
    this.isShowing = this.hasSeat = this.isDouble = false;
    this.heldFailure = undefined;
    this.duel?.close();
    this.duel = undefined;
    this.lockLayer?.setLockButtonEnabled(false);
  }

  /** Hits that are still to be shown count already: nothing is lost with whoever leaves. */
  private save(): void {
    const roomType = this.getCurrentRoomType();
    if (roomType !== undefined && this.bowls) this.stored.set(roomType, this.bowls.levels);
  }

  // ── Hits ───────────────────────────────────────────────────────────────────────────────────────────────────────────

  onSCSyncDone(sync: SCSyncProtocolData): void {
    const { bowls } = this;
    if (!this.activity || !bowls || !sync.isSelf) return;
    const { grows, opens } = outcomeOf(sync);
    const card = scratchCard(sync);
    // It has to come before the bowls grow or open, because it makes them rest. Otherwise a bowl
    // of this hit could start to move ahead of the card.
    if (card || opens.length > 0) this.takeSeat();
    if (card) {
      holdWin(sync);
      this.cards.push(card);
    }
    // Growth goes before the opening. With blue at 5, a hit that does both takes it to 6 and the
    // opening runs on from there; the other way round the step would count for the emptied bowl.
    // What `flyToBowl` returns tells the bowl whether to wait for coins, until `onCoinsCollected`
    // reports them.
    for (const side of grows) bowls.grow(side, flyToBowl(sync, side, this.getCollectPoint(side)));
    if (opens.length > 0) {
      const boards = drawsAndWheels(sync);
      // Without a board nothing would be played that could give a held win back.
      if (boards[0]) holdWin(sync);
      this.prizes++;
      bowls.open({ opens, boards });
    }
    if (grows.length > 0 || opens.length > 0) this.save();
    this.next();
  }

  onCoinsCollected(coin: Coin3DData): void {
    const side = coin.config.isJuBaoPen ? sideFilledBy(coin) : undefined;
    if (side) this.bowls?.filled(side);
  }

  /** No other board opens for him, and he doesn't shoot, until all is over. The bowls rest until it is clear what comes first. */
  private takeSeat(): void {
    // Done even if the seat is already taken: a new card also goes before bowls that are still on
    // their way up. `next` lifts it again.
    this.bowls?.rest(true);
    if (this.hasSeat) return;
    this.hasSeat = true;
    // While the seat is taken, a request to play the next board comes here instead of going to the
    // seat's queue.
    BonusProxy.getInstance().setHandler({ checkAndPlay: () => this.next() });
    SeatProxy.getInstance().getSelfSeatData()?.setInBonus(true);
    notify(AttackTargetEvent.SET_RELEASE_LOCK_TARGET);
  }

  private next(): void {
    const bonus = BonusProxy.getInstance();
    // Any of these means that there is nothing to begin: no seat taken, a card or prize on screen,
    // or a board still playing that was open before.
    if (!this.hasSeat || this.isShowing || bonus.isPlaying) return;
    const card = this.cards.shift();
    if (card) return this.show(card, () => notify(JuBaoPenEvent.SCRATCH_COMPLETED));
    this.bowls?.rest(false);
    // A prize counts from its hit until it is closed, so the seat is also kept while its bowls are
    // still running up or waiting for coins.
    if (this.prizes > 0) return;
    this.hasSeat = false;
    bonus.setHandler(BonusHandle);
    // Boards that have been queued at the seat meanwhile get their turn now.
    bonus.checkAndPlay();
  }

  private show(board: BonusData, done: () => void): void {
    this.isShowing = true;
    BonusProxy.getInstance().open({
      ...board,
      done: () => {
        // Cleared before `done`, which for a prize leads to `close` and on to `next`.
        this.isShowing = false;
        done();
      },
    });
  }

  // ── Prizes ─────────────────────────────────────────────────────────────────────────────────────────────────────────

  private opened(prize: Prize): void {
    this.lockLayer?.setLockButtonEnabled(false);
    notify(JuBaoPenEvent.OPEN_COMPLETED);
    const [first] = prize.boards;
    if (!first) return this.close(prize);
    // Both boards of a prize come from one hit, so the first gives the bet for either.
    const { credit: betCent } = first.syncData.spinRequest.bulletInfo;
    const bonus: JackpotBonusData = { ...JackpotProxy.getInstance().getJackpotValuesForProtocol(), betCent };
    notify(JackpotEvent.NOTIFY_BONUS_JP_DATA, bonus);
    notify(JackpotEvent.ON_BONUS_SHOW);
    // One bowl has nothing to choose from and plays its board directly. Two bowls open a duel
    // first, whose result is the index of the board.
    if (prize.opens.length < 2) return this.show(first, () => this.close(prize));
    this.isDouble = true;
    this.choose((choice) => {
      // The server has paid the same for either.
      const chosen = { ...(prize.boards[choice] ?? first), winCent: first.winCent };
      this.show(chosen, () => this.close(prize));
    });
  }

  private choose(chosen: (choice: number) => void): void {
    const bonus = BonusProxy.getInstance();
    bonus.whenLoaded(() => {
      this.duel = openDuel(bonus.getLayer()?.getRootNode(), (choice) => {
        // Forgotten before the choice is passed on, so `end` doesn't close a duel that is already
        // over.
        this.duel = undefined;
        chosen(choice);
      });
    });
  }

  private close(prize: Prize): void {
    // With one prize left this makes 0, and `next` below can give the seat back. With two, the
    // seat stays taken for the other.
    this.prizes--;
    this.isShowing = this.isDouble = false;
    // The sequence has been resting since the bowls opened, so they only come back here. Further
    // steps begin when `next` finds no card and ends the rest.
    this.bowls?.close(prize);
    notify(JackpotEvent.ON_BONUS_HIDE);
    notify(JackpotEvent.ON_BONUS_END);
    const { heldFailure } = this;
    this.heldFailure = undefined;
    // `isDouble` is false by now, so this failure is not held a second time.
    if (heldFailure) notify(ErrorMessageEvent.SHOW_ERROR, heldFailure);
    this.next();
  }

  onShowErrorMsg(failure: Failure): void {
    // Later failures don't replace the first, and outside a double prize none is held.
    if (this.isDouble) this.heldFailure ??= failure;
  }

  // ── For developers ─────────────────────────────────────────────────────────────────────────────────────────────────

  isTestSequencePlaying(): boolean {
    return this.testRun.isPlaying;
  }

  playAnimationSequence(): void {
    if (this.activity) this.testRun.start();
  }

  stopAnimationSequence(): void {
    this.testRun.stop();
  }

  setTestLevels(blue: number, green: number): void {
    if (!areLevels([blue, green])) return;
    // This replaces both bowls, so steps and openings that were still to be shown are dropped.
    this.bowls?.setLevels([blue, green]);
    this.save();
  }

  testDuelGame(): void {
    if (this.activity && !this.duel) this.choose(() => {});
  }
}

export class JuBaoPenMediator extends RootMediator {
  static override readonly NAME = 'JuBaoPenMediator';

  override registerNotification(): EventMap {
    const bowls = () => JuBaoPenProxy.getInstance();
    return {
      ...whileInBattle(bowls),
      [ProtocolEvent.ON_SET_SC_SYNC_DONE]: (sync: SCSyncProtocolData) => bowls().onSCSyncDone(sync),
      [Coin3DEvent.ON_ALL_COLLECT_DONE]: (coin: Coin3DData) => bowls().onCoinsCollected(coin),
      [JuBaoPenEvent.ON_SHOW_ERROR_MSG]: (failure: Failure) => bowls().onShowErrorMsg(failure),
    };
  }
}
