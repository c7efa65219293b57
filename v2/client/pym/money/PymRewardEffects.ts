/*
 * Turns won money into numbers that rise over the field and vanish when their life is over. A shot
 * with captures gets its numbers from the pack's score plans, while one without them can get a
 * single total at its cannon. Both ways end in one queue that owns the nodes, and the tick holds
 * back, poses and disposes what is in it. Shots are ignored until a pack is set, and changing the
 * pack empties the queue and the memory of shots shown. The times given when playing and when
 * ticking must come from the same clock.
 */
import { startedStage } from '../../../../client/src/platform/RuntimeHost';
import { FishingPerspective } from '../../../../client/src/room/FishingPerspective';
import { SceneNode } from '../../../../engine/index';
import { cannonPosition } from '../../../src/combat/domain';
import { isInteger } from '../../../src/primitives';
import { RecentMap } from '../../../src/projection/recent';
import type { Point } from '../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import type { ShotEvent } from '../../battle-base/shot-event';
import { dragonData } from '../art';
import { findPymGame } from '../games';
import { formatPymCredits } from '../PymCurrency';
import { nativePort, type PymMoneyPort } from './money-port';
import { planScores, type PymRewardNotice, type PymScorePlan } from './score-plans';
import { seasonScore } from './season-score';
import { WIN_MOTIONS } from './win-motion';

const MOST_WINS = 64;
const MOST_KEYS = 1024;

/**
 * Milliseconds, matched to the motions: a plain number springs for 1000 and leaves in the last
 * 500, and a bullet number arrives in 300 and drifts for 800.
 */
const LIFE = { plain: 1500, bullet: 1100, total: 1800, fish: 1400 } as const;
const MOST_WIDTH = { total: 280, fish: 200 } as const;
const MOST_HEIGHT = 50;

/** A number on its way. */
interface Win {
  readonly node: SceneNode;
  readonly motion: keyof typeof WIN_MOTIONS;
  /** World point. */
  readonly point: Point;
  /**
   * Added after the perspective has been applied, so it shifts the number the same way on screen
   * for each seat.
   */
  readonly scatter: Point;
  readonly scale: number;
  readonly startAlpha: number;
  readonly life: number;
  /**
   * Not readonly, because a win that was held back gets a new start when it is uncovered.
   */
  startAt: number;
  /** It must not begin while something covers it. */
  waits: boolean;
  dispose(): void;
}

/** The start of what has been held back. */
const HELD = Infinity;
const NO_SCATTER: Point = { x: 0, y: 0 };

/** The numbers of won money that spring up in the field. They show exactly what the authority has paid. */
export class PymRewardEffects {
  private readonly root = new SceneNode('PymRewardEffects');
  /**
   * Zero means that no pack is set, and play then shows nothing.
   */
  private pack = 0;
  private perspective = new FishingPerspective();
  /** The oldest first. */
  private wins: Win[] = [];
  /** Shots that have been shown. */
  private readonly seen = new RecentMap<string, true>(MOST_KEYS);

  constructor(
    parent: SceneNode,
    /** Hears of each win when it is queued. */
    private readonly notify: (notice: PymRewardNotice) => void = () => {},
    private readonly port: PymMoneyPort = nativePort,
    private readonly rewardObscured: () => boolean = () => false,
  ) {
    this.root.input = 'off';
    parent.add(this.root);
  }

  get size(): number {
    return this.wins.length;
  }

  setPack(pack: number): void {
    if (pack !== this.pack) this.clear();
    this.pack = pack;
  }

  configure({ pack }: { pack: number }): void {
    this.setPack(pack);
  }

  /**
   * Queued wins keep world points, so the next tick already places them as the new seat sees them.
   */
  setPerspective(ownSeat: number): void {
    this.perspective = new FishingPerspective(ownSeat);
  }

  members({ ownSeat }: { ownSeat: number }): void {
    this.setPerspective(ownSeat);
  }

  /** Shows what a shot has won, once: at each fish, or beside the cannon when no fish is told. */
  play(event: ShotEvent, ownUserId: string, now: number): void {
    const { userId, seat, shot } = event;
    const { operationId, captures, reward, caught, totalAtMs } = shot;
    // The user is part of the key, so equal operation ids of two players don't hide each other's
    // wins.
    const key = `${userId} ${operationId}`;
    if (!this.pack || !operationId || this.seen.has(key)) return;
    // Noted before anything is planned, so a shot that yields no number isn't tried again either.
    this.seen.set(key, true);
    if (captures.length > 0) return this.playSourceScores(this.pack, event, ownUserId, now);
    if (caught && isInteger(reward, 1)) {
      // A time that is negative or not finite counts as no delay.
      const delay = Number.isFinite(totalAtMs) ? Math.max(0, totalAtMs) : 0;
      const notice = { operationId, userId, seat, amount: reward, kind: 'total' } as const;
      this.add(notice, cannonPosition(seat), now + delay, ownUserId);
    }
    this.tick(now);
  }

  /**
   * The check for repeated shots is in play, so calling this directly shows the same event again.
   */
  playSourceScores(pack: number, event: ShotEvent, ownUserId: string, now: number): void {
    for (const plan of planScores(pack, event, ownUserId, now, dragonData())) {
      const win = plan.kind === 'season' ? this.seasonWin(plan) : this.numberWin(pack, plan);
      if (!win) continue;
      this.queue(win);
      // The amount of a bullet win counts shots, not money units, so it isn't announced.
      if (plan.kind !== 'bullet') this.notify(plan.notice);
    }
    this.tick(now);
  }

  private seasonWin(plan: PymScorePlan): Win | undefined {
    const figure = seasonScore(plan);
    if (!figure) return undefined;
    const { actor, scale, life } = figure;
    // The node belongs to the actor, so the win ends by disposing the actor and not the node
    // alone.
    return { ...placeOf(plan), node: actor.node, scale, life, waits: false, dispose: () => actor.dispose() };
  }

  private numberWin(pack: number, plan: PymScorePlan): Win {
    const { kind, notice, label, capture } = plan;
    const text = kind === 'bullet' ? `+${notice.amount}` : formatPymCredits(notice.amount);
    const node = this.port.number(pack, text, label.name, label.letterSpacing);
    // Rounded to tenths: a label 100 wide with a text of 130 gives 0.769 and so 0.8. The limits
    // below keep the result from 0.1 to 1, so short texts are never enlarged.
    const fit = Math.round((label.width / node.width) * 10) / 10;
    const waits = kind === 'plain' && capture.waitForView === true;
    const life = kind === 'bullet' ? LIFE.bullet : LIFE.plain;
    const scale = SOURCE_SCALE * Math.min(1, Math.max(0.1, fit));
    return { ...placeOf(plan), node, scale, life, waits, dispose: () => node.destroy() };
  }

  /** Shows one win at a world point, from a time on. */
  add(notice: PymRewardNotice, point: Point, at: number, ownUserId: string): void {
    const money = findPymGame(this.pack)?.money;
    if (!money) return;
    const { fonts, spacing } = money;
    const { kind, userId, amount } = notice;
    const font = userId === ownUserId ? fonts.own : fonts.other;
    const node = this.port.number(this.pack, `+${formatPymCredits(amount)}`, font, spacing);
    // The tightest limit wins: a total 400 wide and 50 high gets min(1, 0.7, 1) = 0.7.
    const scale = Math.min(1, MOST_WIDTH[kind] / node.width, MOST_HEIGHT / node.height);
    this.queue({
      node,
      motion: kind,
      point: { x: this.onScreen(point.x, (node.width * scale) / 2), y: point.y },
      scatter: NO_SCATTER,
      scale,
      startAlpha: 1,
      life: LIFE[kind],
      startAt: at,
      waits: false,
      dispose: () => node.destroy(),
    });
    this.notify(notice);
  }

  /** On narrow screens a cannon stands so close to the edge that its number would be cut off. */
  private onScreen(x: number, half: number): number {
    const stage = startedStage();
    if (!stage || !this.root.displayed) return x;
    const edge = (stageX: number) => this.root.fromStage({ x: stageX, y: 0 }).x;
    // With edges at 0 and 1280 and half a width of 70, an x of 40 becomes 70. The left edge is
    // applied last, so it wins if the number is wider than the stage.
    return Math.max(edge(0) + half, Math.min(x, edge(stage.width) - half));
  }

  private queue(win: Win): void {
    // A full queue gives up its oldest win, even one that hasn't begun yet.
    while (this.wins.length >= MOST_WINS) this.wins.shift()!.dispose();
    const { node, motion } = win;
    // Numbers grow and shrink about their middle; a season's figure keeps the origin of its own
    // rig.
    if (motion !== 'season') node.pivot(node.width / 2, node.height / 2);
    // Hidden until a tick has posed it, or it would show for a moment at the wrong place.
    node.visible = false;
    this.root.add(node);
    this.wins.push(win);
  }

  tick(now: number): void {
    const covered = this.wins.length > 0 && this.rewardObscured();
    this.wins = this.wins.filter((win) => {
      // Must come before the age is taken, since it can move the start. A held win starts at
      // Infinity, so its age is -Infinity: it neither shows nor expires.
      if (win.waits) holdBack(win, covered, now);
      const age = now - win.startAt;
      if (age >= win.life) {
        win.dispose();
        return false;
      }
      win.node.visible = age >= 0 && !win.waits;
      if (win.node.visible) this.pose(win, age);
      return true;
    });
  }

  private pose({ node, motion, point, scatter, scale, startAlpha, life }: Win, age: number): void {
    const shown = this.perspective.point(point);
    const pose = WIN_MOTIONS[motion](age, life - age, startAlpha);
    // A whole win stands on the field's side of its cannon.
    const down = motion === 'total' && shown.y < 360 ? 1 : -1;
    // Rise is taken off y, except for a total in the upper half: one at y 650 stands at 550, one
    // at y 70 at 170.
    node.at(shown.x + scatter.x, shown.y + scatter.y + down * pose.rise).scale(scale * pose.scale);
    node.alpha = pose.alpha;
  }

  /**
   * Forgets the shown shots too, so a shot that is told again afterwards plays again.
   */
  clear(): void {
    for (const win of this.wins) win.dispose();
    this.wins = [];
    this.seen.clear();
  }
}

/** What is due while something covers it begins when that has gone, and plays its whole life. */
function holdBack(win: Win, covered: boolean, now: number): void {
  // Due at 1000 and covered, a win is parked; uncovered at 3000, it starts at 3000. Once it has
  // begun, waits stays false and a later cover doesn't stop it.
  const isHeld = win.startAt === HELD;
  if (!isHeld && now < win.startAt) return;
  win.waits = covered;
  if (covered) win.startAt = HELD;
  else if (isHeld) win.startAt = now;
}

const placeOf = ({ kind, capture, scatter, startAlpha, startAt }: PymScorePlan) => ({
  motion: kind,
  point: { x: capture.x, y: capture.y },
  scatter,
  startAlpha,
  startAt,
});
