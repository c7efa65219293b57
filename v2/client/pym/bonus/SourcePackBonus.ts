/*
 * Plays queued bonus games one at a time on a single layer, which hangs under the parent while
 * something is shown. States come in through sync and capture. From there tick drives the showing:
 * it starts the next game, moves it on by stages, puts up the summary once the authority reports
 * the showing finished, and clears the screen for the next one. Steps that a view asks for go
 * through StepRelay, and the queue's current playback holds both the confirmed and the visual
 * state. The generation number and the current playback together tell a late reply from one that
 * still counts.
 */
import { DIALOG_NAME } from '../../../../client/src/ui/cover';
import { text } from '../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../engine/index';
import { requireValue } from '../../../src/primitives';
import type { ServerMs } from '../../../src/records/authority';
import type { PymViewState, SourceBonusState } from '../../../src/records/pym-bonus';
import type { PymCapture } from '../../../src/records/pym-capture';
import type { ShakeCue } from '../scene/shake/PymBackgroundShake';
import { Curtain } from '../staging/Curtain';
import { FinishTries } from '../staging/FinishTries';
import { SourceBonusFinishButton } from '../staging/SourceBonusFinishButton';
import { makeBonusView, openingArt } from './bonus-views';
import { OmbrelLuckyDrawView } from './lucky-draw/OmbrelLuckyDrawView';
import { RouletteView } from './roulette/RouletteView';
import { SourceBonusFinishView } from './SourceBonusFinishView';
import type { SourceBonusPlayback } from './SourceBonusPlayback';
import { SourceBonusQueue } from './SourceBonusQueue';
import type { BonusRoom, BonusView } from './stage/BonusView';
import { overlay } from './stage/overlay';
import { steadyClock } from './stage/steady-clock';
import { StepRelay, type BonusReply, type StepAction } from './StepRelay';
import { TorvaneBonusView } from './torvane/TorvaneBonusView';
import { TreasureBowlView } from './treasure/TreasureBowlView';
import { TEXTS } from './texts';

/**
 * Milliseconds added to a game's start before it can be ended early: a game started at 10000 hands
 * 10250 to its FinishTries, whose readyAt gates the finish button.
 */
const OPENING_MS = 250;
export interface BonusAuthority {
  /**
   * The session the player is in now. It is compared with the sessionId of the current game, and a
   * mismatch ends that game at the next tick.
   */
  own(): string | undefined;
  readonly action: StepAction;
  /** Ends the showing at once. Without it a bonus can only be watched to its end. */
  finish?(state: SourceBonusState): BonusReply;
  /** The player leaves a game that the authority couldn't end. */
  abandon?(state: SourceBonusState): void;
  stop(): void;
  /** Takes an error, or a sentence for the player. */
  fail(error: unknown): void;
  clock(): ServerMs;
  readonly shake?: ShakeCue;
}

/**
 * Shows the player's own bonus games of 7003 and 7004, one after the other. Every total is settled before its game begins:
 * this paces the showing, asks the authority for the next stage, and shows what that confirms.
 */
export class SourcePackBonus {
  private readonly queue = new SourceBonusQueue();
  private readonly layer = new SceneNode('source-bonus');
  /**
   * The relay, the room and the summary all read this one clock, so their times can be compared
   * with each other.
   */
  private readonly clock: () => ServerMs;
  private readonly relay: StepRelay;
  private readonly curtain = new Curtain();
  private readonly room: BonusRoom;
  /**
   * At most one of view, summary and fallback is set, because clearScreen runs before any of them
   * is made.
   */
  private view: BonusView | undefined;
  private summary: SourceBonusFinishView | undefined;
  /** Stands in for a game that couldn't be shown. */
  private fallback: SceneNode | undefined;
  private finishButton: SourceBonusFinishButton | undefined;
  /**
   * While this is true the relay refuses steps, the room isn't interactive, and tick neither
   * advances the game nor shows the summary: finish() alone decides what comes next.
   */
  private finishing = false;
  private tries = new FinishTries(0);
  /** Another number, another screen: what was asked for the one before changes nothing. */
  private generation = 0;

  constructor(
    private readonly parent: SceneNode,
    private readonly authority: BonusAuthority,
  ) {
    const { queue } = this;
    this.clock = steadyClock(() => authority.clock());
    this.relay = new StepRelay(queue, authority.action, this.clock, () => this.finishing);
    this.room = {
      own: () => authority.own(),
      action: (_, stage, choice) => this.relay.presentAction(stage, choice),
      stop: () => authority.stop(),
      fail: (error) => authority.fail(error),
      clock: this.clock,
      // Asked afresh at each call, so a view stops taking input as soon as the ending begins.
      interactive: () => !this.finishing && queue.current?.interactive === true,
      shake: authority.shake,
    };
  }

  get presenting(): boolean {
    return Boolean(this.view ?? this.summary ?? this.fallback);
  }

  /**
   * A summary blocks whatever the session, a game when its view says so, and a fallback while the
   * game still belongs to the player's session.
   */
  get blocking(): boolean {
    const { summary, view, fallback } = this;
    return summary !== undefined || view?.blocking === true || (fallback !== undefined && this.isOwn);
  }

  /** What the player has won in games that he hasn't seen to their end, in money units. */
  get unseen(): number {
    return this.queue.reward;
  }

  /**
   * Without a current game this compares undefined with own(), so tick and finish test for a
   * current game first.
   */
  private get isOwn(): boolean {
    return this.queue.current?.authority.sessionId === this.authority.own();
  }

  /**
   * Without states this still tries to start what is already waiting in the queue.
   */
  sync(states: readonly (PymViewState | undefined)[] = []): void {
    this.queue.receive(states, this.authority.own() ?? '');
    this.startNext();
  }

  capture({ payout }: Pick<PymCapture, 'payout'>): void {
    if (payout.sourceBonus) this.sync([payout.sourceBonus]);
  }

  tick(): void {
    const now = this.clock();
    const { current } = this.queue;
    // The room has been entered anew: a bonus of the session before can neither go on nor be ended.
    if (current && !this.isOwn) return this.endCurrent();
    // Comes before the view's tick, so a finished game gets no further frame. During an early
    // ending it is skipped, as finish() shows the summary itself.
    if (current?.authority.presentationFinished && !this.summary && !this.finishing) this.showSummary(current);
    this.finishButton?.setEnabled(!this.finishing && now >= this.tries.readyAt);
    if (this.summary) {
      this.summary.tick();
      if (this.summary.complete) this.endCurrent();
      return;
    }
    if (this.fallback) return;
    try {
      // The visual state moves one stage at a time, from -1 to 0 and so on, even when the
      // authority is further ahead.
      if (current && !this.finishing && current.ready(now)) this.show(current.advance(current.visual.stage + 1, now));
      this.view?.tick();
    } catch (error) {
      return this.fallBack(error);
    }
    if (this.view?.complete) this.endCurrent();
    else this.startNext();
  }

  clear(): void {
    this.clearScreen();
    this.queue.clear();
  }

  // ── Screens ────────────────────────────────────────────────────────────────────────────────────────────────────

  private startNext(): void {
    const { next } = this.queue;
    const now = this.clock();
    // Nothing starts over a screen that is still up. While the curtain isn't up for the next
    // game's opening art, this returns, and a later tick asks again.
    if (this.presenting || (next && !this.curtain.isUp(next.id, openingArt(next), now))) return;
    const playback = this.queue.start(now);
    if (!playback) return;
    // Nothing of the game is left to play, so its summary comes at once.
    if (playback.authority.presentationFinished) return this.showSummary(playback);
    this.tries = new FinishTries(now + OPENING_MS);
    try {
      this.show(playback.visual);
    } catch (error) {
      return this.fallBack(error);
    }
    this.offerFinish(this.view!.root);
  }

  /**
   * The screen goes before the queue moves on, since startNext does nothing while something is
   * still presented.
   */
  private endCurrent(): void {
    this.clearScreen();
    this.queue.finish();
    this.startNext();
  }

  private show(visual: SourceBonusState): void {
    // The same game keeps its view and is only given the new state. Another id gets a fresh
    // screen.
    if (this.view?.id === visual.id) return this.view.sync(visual);
    this.clearScreen();
    this.parent.add(this.layer);
    this.view = makeBonusView(this.layer, visual, this.room);
  }

  private offerFinish(screen: SceneNode): void {
    // An authority that can't end a game gets no button, which is why finish() may rely on the
    // method being there.
    if (this.authority.finish) this.finishButton = new SourceBonusFinishButton(screen, () => void this.finish(), true);
  }

  private showSummary({ authority: state }: SourceBonusPlayback): void {
    this.clearScreen();
    this.authority.stop();
    this.parent.add(this.layer);
    this.summary = new SourceBonusFinishView(this.layer, state, this.clock);
  }

  /** The game can't be shown, and the player must get on. */
  private fallBack(error: unknown): void {
    const { current } = this.queue;
    this.clearScreen();
    this.authority.fail(error);
    if (!current) return;
    // The result is confirmed already, so the summary can take the place of the missing game.
    if (current.authority.done) return this.showSummary(current);
    // There is no way to end the game from a fallback screen here, so it leaves the queue and a
    // later tick starts the next.
    if (!this.authority.finish) return this.queue.finish();
    this.parent.add(this.layer);
    this.fallback = overlay(this.layer, DIALOG_NAME, '#001525c9', () => this.authority.stop());
    const message = text(this.fallback, TEXTS.artMissing, 240, 334, 26, undefined, 800);
    message.restyle({ align: 'center', valign: 'middle' }).height = 52;
    this.offerFinish(this.fallback);
  }

  private clearScreen(): void {
    // Makes every finish() that is still waiting stale, so its reply can't put a summary over the
    // next screen. Resetting finishing as well keeps the next game from being locked.
    this.generation += 1;
    this.finishing = false;
    this.finishButton?.dispose();
    this.summary?.dispose();
    this.view?.dispose();
    this.finishButton = this.summary = this.view = this.fallback = undefined;
    this.layer.destroyChildren();
    this.layer.detach();
  }

  // ── Ending early ───────────────────────────────────────────────────────────────────────────────────────────────

  private async finish(): Promise<void> {
    const { current } = this.queue;
    // The time and the session are tested here too, since the button's state dates from the last
    // tick.
    if (!current || this.summary || this.finishing || this.clock() < this.tries.readyAt || !this.isOwn) return;
    this.finishing = true;
    this.authority.stop();
    this.finishButton?.setEnabled(false);
    const { generation } = this;
    const isStale = () => generation !== this.generation || this.queue.current !== current;
    try {
      // The authority has to get the operations of one bonus in order.
      await this.relay.inFlight;
      // The step just awaited may have completed the bonus itself; then there is nothing left to
      // ask for.
      if (!isStale() && !current.authority.done) {
        const { state } = await this.authority.finish!(current.authority);
        if (!isStale()) current.receive(state);
      }
      if (isStale()) return;
      // A reply that leaves the game unfinished counts as a refusal: the error lands in the catch
      // below.
      requireValue(current.authority.done, 'SOURCE_PRESENTATION_NOT_FINISHED');
      this.showSummary(current);
    } catch (error) {
      if (!isStale()) this.refused(error, current);
    }
  }

  /**
   * Lets the player try again until the tries are over. Then the authority is told that the game
   * is abandoned, and the summary is shown from the state known so far.
   */
  private refused(error: unknown, current: SourceBonusPlayback): void {
    const { authority, tries } = this;
    this.finishing = false;
    authority.fail(tries.refused(error, this.clock()));
    if (!tries.isOver) return;
    authority.abandon?.(current.authority);
    this.showSummary(current);
  }

  // ── Diagnostics ────────────────────────────────────────────────────────────────────────────────────────────────

  evidence() {
    const { queue, finishing, summary, view } = this;
    const { current, waiting } = queue;
    // Gives the view's evidence if the view is one of these games, otherwise null, so at most one
    // of the three entries below is filled.
    const shown = (...games: readonly (typeof BonusView)[]) =>
      view && games.some((game) => view instanceof game) ? { featureId: view.id, ...view.evidence } : null;
    return {
      bonusQueue: {
        ...queue.evidence,
        waiting,
        active: current?.id,
        visualStage: current?.visual.stage,
        confirmedStage: current?.authority.stage,
        finishing,
        summary: summary?.evidence,
      },
      sequence: shown(TorvaneBonusView, OmbrelLuckyDrawView),
      treasure: shown(TreasureBowlView),
      roulette: shown(RouletteView),
    };
  }
}
