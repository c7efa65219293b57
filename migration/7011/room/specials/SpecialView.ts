/*
 * Turns the authority's news about bonus games into plays on the screen, and sends back the
 * player's choices. News comes in through observe() or snapshot() and passes the model; take()
 * then updates the play of that id or makes a new one, which start() and create() load, place and
 * hand on by its kind. tick() has to run with the frames: it runs the steps that are due, closes
 * what has finished and starts panels that wait. A step that throws goes from guard() to
 * abandon(), and close() is the only way out of the map of plays.
 */
import { mirror7011SpecialAsset } from '../../../../v2/src/mirror7011/art';
import type { Mirror7011PanelKind, Mirror7011SpecialKind } from '../../../../v2/src/mirror7011/specials/kinds';
import {
  Mirror7011SpecialModel,
  type Mirror7011SpecialChange,
} from '../../../../v2/src/mirror7011/specials/Mirror7011SpecialModel';
import type { Mirror7011ScoreArea } from '../../../../v2/src/mirror7011/reward-effects';
import { fail } from '../../../../v2/src/primitives';
import { loadAsset } from '../../page/engine/assets';
import { cc } from '../../page/engine/cc';
import type { Prefab } from '../../page/engine/members';
import { makeArt } from '../art/pieces';
import type { RoomParts } from '../parts';
import { fadeMirror7011Art } from '../rewards/fade';
import { showCritical, showGrant } from './boards';
import { playFirecracker } from './firecracker';
import { playHammer } from './hammer';
import { isOmbrelCash, playOmbrelCash } from './ombrel-cash';
import { isPanel, openPanel, revealPanel } from './panel';
import { SpecialPlay, type SpecialHost } from './SpecialPlay';
import { textOf } from '../../page/error-text';

/** How long something may play, or take to load. */
const LONGEST = 60_000;
/**
 * Milliseconds between a failure and the closing of the play, if it has art to fade.
 */
const FADE = 350;
/**
 * Other players' specials outside the sea hang at this height above or below their fort's x, at 52
 * percent of their size; a critical board then looks for a place of its own.
 */
const OTHERS = { y: -125, scale: 0.52 };

/** What plays the art of a kind, once it stands in its place. */
const PLAYERS: Readonly<
  Record<Exclude<Mirror7011SpecialKind, Mirror7011PanelKind>, (play: SpecialPlay) => void | Promise<void>>
> = {
  critical: showCritical,
  'free-grant': showGrant,
  firecracker: playFirecracker,
  hammer: playHammer,
};
/**
 * These stand among the stage's effects, at the point where they were won. All other kinds go onto
 * the screen.
 */
const inSea = (kind: string) => kind === 'firecracker' || kind === 'hammer';

export interface SpecialHooks {
  stopFire(): void;
  /** A panel of the player's own takes the place of all menus. */
  panelStart(): void;
}

/** Shows every bonus game that the authority grants. All that it can ask for is the player's choice. */
export class Mirror7011SpecialView implements SpecialHost {
  readonly diagnostics = {
    started: 0,
    completed: 0,
    duplicates: 0,
    choices: 0,
    errors: [] as string[],
    localAwarding: false,
  };
  readonly stopFire: () => void;
  private readonly model: Mirror7011SpecialModel;
  /**
   * By the special's id. The order of insertion matters: it decides which waiting panel comes
   * next.
   */
  private readonly plays = new Map<string, SpecialPlay>();
  /**
   * Times on the play's own clock. A play without an entry has no time limit, such as a panel that
   * waits for a choice, but it goes as soon as the model has dropped it.
   */
  private readonly deadlines = new Map<SpecialPlay, number>();
  private closed = false;

  constructor(
    readonly parts: RoomParts,
    private readonly hooks: SpecialHooks,
  ) {
    const { roomId, epoch, selfSeat } = parts.model.init;
    this.model = new Mirror7011SpecialModel(roomId, epoch, selfSeat);
    this.stopFire = hooks.stopFire;
  }

  /** True while a panel of the player's own is open. */
  get blocksFire(): boolean {
    // Panels that are loading or queued count too, so there is no firing between one panel and the
    // next.
    return [...this.plays.values()].some((play) => play.isOpen && play.self && isPanel(play.value.kind));
  }

  takenAreas(): Mirror7011ScoreArea[] {
    return [...this.plays.values()].flatMap(({ area }) => area ?? []);
  }

  // ── News ───────────────────────────────────────────────────────────────────────────────────────────────────────

  observe(values: readonly unknown[]): void {
    for (const value of values) {
      const change = this.model.observe(value, this.parts.clock.now());
      if (change) this.take(change);
      else this.diagnostics.duplicates++;
    }
  }

  snapshot(values: unknown): void {
    const { clock, model } = this.parts;
    // The changes are taken first, so that plays hold their latest phase when prune() decides
    // which of them may go on without the model.
    for (const change of this.model.snapshot(values, clock.now(), model.at)) this.take(change);
    this.prune();
  }

  /** True when one of the player's choices had that id. */
  result(operationId: string, error: unknown): boolean {
    return this.model.result(operationId, error);
  }

  private take({ value }: Mirror7011SpecialChange): void {
    const known = this.plays.get(value.id);
    if (known) {
      // While the art is loading or the panel is queued, this is all that happens; the panel reads
      // the new value once it opens.
      known.value = value;
      // He sees what he has won, also when he has looked elsewhere meanwhile.
      if (known.self && value.phase === 'ended' && !this.deadlines.has(known)) this.limit(known);
      if (!known.loading && isPanel(value.kind)) this.guard(known, () => revealPanel(known));
      return;
    }
    const play = new SpecialPlay(this, value);
    if (play.self && isPanel(value.kind)) {
      this.hooks.panelStart();
      // Asked before the play joins the map, or it would find itself there and wait for itself.
      play.queued = this.hasOwnPanel();
    }
    this.plays.set(value.id, play);
    if (!play.queued) this.start(play);
  }

  /** One panel at a time: the next waits in the order in which they came. */
  private hasOwnPanel(): boolean {
    return [...this.plays.values()].some(
      (play) => play.isOpen && !play.queued && play.self && isPanel(play.value.kind),
    );
  }

  // ── Playing ────────────────────────────────────────────────────────────────────────────────────────────────────

  private start(play: SpecialPlay): void {
    // A panel that awaits choices gets no limit here; take() sets one when an own panel has ended.
    // Jackpots and everything that plays by itself are limited from the start.
    if (!isPanel(play.value.kind) || play.jackpot) this.limit(play);
    // create() is async, so what it throws before its first await lands in this catch as well.
    this.create(play).catch((error: unknown) => this.abandon(play, error));
  }

  private limit(play: SpecialPlay): void {
    this.deadlines.set(play, play.now + LONGEST);
  }

  private async create(play: SpecialPlay): Promise<void> {
    const { value, self } = play;
    // This one needs no prefab, so it skips loading and placing.
    if (isOmbrelCash(value)) {
      play.loading = false;
      this.diagnostics.started++;
      return playOmbrelCash(play);
    }
    const { cardType } = value.sourceResult;
    const key = mirror7011SpecialAsset(value.kind, self, cardType) ?? fail('MIRROR7011_SPECIAL_ART_KIND');
    const asset = this.parts.art.table.specialAssets?.[key] ?? fail(`MIRROR7011_SPECIAL_ART_MISSING:${key}`);
    const prefab = await loadAsset(asset, cc.Prefab);
    // The play may have been closed, or the whole view disposed, while the prefab was loading.
    if (!play.isOpen || this.closed) return;
    this.place(play, prefab);
    this.diagnostics.started++;
    // Cleared before the panel opens: from here on take() passes news straight to revealPanel().
    play.loading = false;
    if (isPanel(value.kind)) openPanel(play);
    else await PLAYERS[value.kind](play);
  }

  private place(play: SpecialPlay, prefab: Prefab): void {
    const { screen, stage } = this.parts;
    const { self, value } = play;
    const node = play.act.own(makeArt(prefab, self && value.kind === 'scratch'));
    play.node = node;
    if (inSea(value.kind)) {
      stage.effects.addChild(node);
      const { x, y, z } = play.position;
      node.setPosition(x, y, z);
    } else {
      (self ? screen.bonus : screen.others).addChild(node);
      if (!self) {
        node.setPosition(screen.pointOf(stage.forts[value.ownerSeat]!.worldPosition).x, OTHERS.y);
        node.setScale(OTHERS.scale, OTHERS.scale);
      }
    }
    node.active = true;
  }

  choose(play: SpecialPlay, choice: number): void {
    // busyUntil is in the play's frame time, while expiresAt below is compared with the shared
    // clock; the two must not be mixed.
    if (!play.isOpen || play.now < play.busyUntil) return;
    const { session, operation, emit, clock } = this.parts;
    // The authority has chosen for him.
    if (play.value.expiresAt <= clock.now()) return;
    // The id goes out with the command, and result() is later asked with such an id. Without a
    // command from the model nothing is sent, and the fire goes on.
    const command = this.model.choose(play.value.id, choice, `m7011s_${session}_${operation()}`);
    if (!command) return;
    this.stopFire();
    this.diagnostics.choices++;
    emit({ type: 'mirror7011.intent.special', ...command });
  }

  // ── Frames ─────────────────────────────────────────────────────────────────────────────────────────────────────

  tick(): void {
    if (this.closed) return;
    // By what was told last: after a hidden page is seen again, the end of a game may be yet to come.
    this.model.expire(this.parts.model.at);
    this.prune();
    // A copy, since close() takes plays out of the map during the walk.
    for (const play of Array.from(this.plays.values())) {
      for (const run of play.act.due()) this.guard(play, run);
      // Tests closed and not isOpen: a failed play is no longer open, but still has to be closed
      // when its fade is over.
      if (!play.closed && play.now >= play.finishAt) this.close(play);
      if (!play.queued || play.closed || this.hasOwnPanel()) continue;
      // Cleared before the start, so that hasOwnPanel() sees this panel and a second one in the
      // queue stays there in the same walk.
      play.queued = false;
      this.start(play);
    }
  }

  /** Ends what the authority has dropped. What happens in the sea, and what the player has won, plays to its end all the same. */
  private prune(): void {
    for (const play of Array.from(this.plays.values())) {
      const deadline = this.deadlines.get(play);
      // A play limited at 5000 is closed from 65000 on, whatever the model still knows of it.
      if (deadline !== undefined && play.now >= deadline) {
        this.report(`MIRROR7011_${play.value.kind.toUpperCase()}_PRESENTATION_TIMEOUT`);
        this.close(play);
      } else if (!this.model.get(play.value.id) && !(deadline !== undefined && play.value.phase === 'ended')) {
        this.close(play);
      }
    }
  }

  /**
   * Steps of a closed or failed play are dropped silently, so late timers and callbacks may call
   * this without asking first.
   */
  guard(play: SpecialPlay, run: () => void): void {
    if (!play.isOpen) return;
    try {
      run();
    } catch (error) {
      this.abandon(play, error);
    }
  }

  /** What has failed fades away: its money is paid already. */
  private abandon(play: SpecialPlay, error: unknown): void {
    this.report(error);
    if (!play.isOpen) return;
    // From here isOpen is false: guarded steps and sounds stop, and the next own panel need not
    // wait for the fade.
    play.failing = true;
    play.loading = false;
    for (const each of play.act.halt()) this.report(each);
    for (const node of play.act.roots) fadeMirror7011Art(node);
    play.finishIn(play.act.roots.length > 0 ? FADE : 0);
  }

  private close(play: SpecialPlay): void {
    if (play.closed) return;
    play.closed = true;
    // Errors of the cleanup are only reported, so the play leaves both maps all the same.
    for (const error of play.act.end()) this.report(`MIRROR7011_SPECIAL_CLEANUP:${error}`);
    this.plays.delete(play.value.id);
    this.deadlines.delete(play);
    this.diagnostics.completed++;
  }

  report(error: unknown): void {
    const code = textOf(error);
    if (this.closed) return;
    if (error instanceof Error) console.warn(error);
    this.diagnostics.errors.push(code);
    this.parts.reports.add(code);
  }

  /**
   * The plays are closed before the flag is set, because report() drops everything once the view
   * is closed.
   */
  dispose(): void {
    for (const play of Array.from(this.plays.values())) this.close(play);
    this.closed = true;
    this.model.dispose();
  }
}
