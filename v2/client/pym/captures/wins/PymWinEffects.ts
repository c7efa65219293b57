/*
 * Turns a caught fish into what the pack's tables list for it: effects at the fish and medals at
 * the winner's seat. `play` drops captures it has seen, starts the effects at once and queues the
 * medals, which `WinMedals` starts later from `tick`. Effect pieces and the plain amounts that
 * replace failed medals share one limited list of shows. Art that fails is counted and does not
 * stop the rest of the capture.
 */
import { Label, type SceneNode } from '../../../../../engine/index';
import { clamped } from '../../../../src/presentation/easing';
import { RecentMap } from '../../../../src/projection/recent';
import type { Point } from '../../../../src/records/geometry';
import type { Award } from '../../../battle-base/award';
import type { BattlePart } from '../../../battle-base/part';
import { dragonData } from '../../art';
import { formatPymCredits } from '../../PymCurrency';
import { Shows } from '../../staging/Shows';
import { captureRow, type EffectRow } from '../rows';
import { effectPieces } from './effect-pieces';
import { medalJobs, type MedalJob } from './medal-jobs';
import { showPiece } from './piece';
import { winEffectPlans } from './win-plans';
import { WinMedals } from './WinMedals';

const MOST_AWARDS = 2048;
const MOST_EFFECTS = 4096;
const MOST_PIECES = 96;
const OTHERS_ALPHA = 0.5;
/** Symbols from here on show their worth otherwise. */
const TOKENS = 900;

/** A plain amount's life, and how it fades in and out. */
const AMOUNT_MS = 800;
const AMOUNT_IN_MS = 1000 / 7;
const AMOUNT_OUT_MS = 250;

export type ShakeCue = (effect: number, key: string, self: boolean, at: number) => void;

/** The packs' own celebration of a capture: bursts in the field, and medals beside the winner's cannon. */
export class PymWinEffects implements BattlePart {
  private readonly seen = new RecentMap<string, true>(MOST_AWARDS);
  /**
   * Kept apart from `seen` because `playEffect` reaches the effects without passing through that
   * check.
   */
  private readonly effectSeen = new RecentMap<string, true>(MOST_EFFECTS);
  /**
   * Totals for `evidence`; `clear` leaves them as they are.
   */
  private readonly counts = {
    effects: 0,
    movies: 0,
    rigs: 0,
    particles: 0,
    unsupported: 0,
    medals: 0,
    resourceFailures: 0,
  };
  private readonly pieces = new Shows(MOST_PIECES, () => this.fail());
  private readonly medals: WinMedals;

  constructor(
    /** In the world. */
    private readonly parent: SceneNode,
    private readonly shake: ShakeCue,
    /** As the player sees it. */
    private readonly medalParent: SceneNode,
    rewardObscured: () => boolean,
  ) {
    this.medals = new WinMedals(medalParent, rewardObscured, {
      failed: () => this.fail(),
      showAmount: (...lost) => this.showAmount(...lost),
    });
  }

  /** True when the capture brings a medal. */
  play(award: Award): boolean {
    const { capture, awardKey, now } = award;
    const { fishId, survives } = capture;
    // A fish that survives can be hit again, so its key includes the award. One that dies counts
    // once under its own id, whatever award reports it.
    const key = survives ? `${awardKey}:${fishId}` : fishId;
    if (this.seen.has(key)) return false;
    // Marked before anything is built, so a capture whose art fails is not tried again.
    this.seen.set(key, true);
    const tables = dragonData();
    for (const { effect, delay } of winEffectPlans(tables, award)) this.renderEffect(effect, award, now + delay);
    // The filter also does the queueing. Jobs refused by a full queue are neither counted nor
    // reported, so `play` answers false if none got in.
    const queued = medalJobs(tables, award).filter((job) => this.medals.queue(job));
    this.counts.medals += queued.length;
    return queued.length > 0;
  }

  /** One more effect of a capture, at once. */
  playEffect(effectId: number, award: Award): void {
    const effect = captureRow(dragonData(), 'Effect', effectId);
    if (effect) this.renderEffect(effect, award, award.now);
  }

  tick(now: number): void {
    // Medals go first: one that fails here may add a plain amount, which then gets its first tick
    // in the same frame.
    this.medals.tick(now);
    this.pieces.tick(now);
  }

  /**
   * Forgets the captures as well, so the same one could play again afterwards.
   */
  clear(): void {
    this.pieces.clear();
    this.medals.clear();
    this.seen.clear();
    this.effectSeen.clear();
  }

  evidence() {
    return { ...this.counts };
  }

  private renderEffect(effect: EffectRow, { capture, own, awardKey }: Award, at: number): void {
    const key = `${awardKey}:${capture.fishId}`;
    // The start time is part of the key, so one effect may play twice for a capture at different
    // times, but not twice at the same time.
    const moment = `${key}:${effect.id}:${at}`;
    if ((!own && !effect.isShowByOther) || this.effectSeen.has(moment)) return;
    this.effectSeen.set(moment, true);
    this.counts.effects += 1;
    // Asked for before any piece is made, so the shake comes even if the art fails or there is no
    // room.
    this.shake(effect.id, key, own, at);
    const alpha = !own && effect.isAlphaByOther ? OTHERS_ALPHA : 1;
    for (const { kind, delay, make } of effectPieces(dragonData(), effect, own, key)) {
      // Ends the whole effect, since no later piece would find room either.
      if (this.pieces.full) return;
      try {
        const made = make();
        // Art that can't be made is counted under `unsupported`, apart from art that throws.
        this.counts[made ? kind : 'unsupported'] += 1;
        if (!made) continue;
        const { node } = made.piece;
        // The node's own offset is read before it is moved, so a piece drawn off its centre stays
        // so around the fish.
        this.parent.add(node).at(capture.x + node.x, capture.y + node.y).alpha = alpha;
        this.pieces.add(showPiece(made.piece, at + delay, made.duration));
      } catch {
        this.fail();
      }
    }
  }

  /** A plain amount stands in for a medal that the pack can't build. */
  private showAmount({ award, symbol }: MedalJob, { x, y }: Point, now: number): void {
    if (symbol >= TOKENS || this.pieces.full) return;
    const label = new Label(`+${formatPymCredits(award.capture.reward)}`, {
      size: 30,
      color: '#fff2b3',
      outline: { color: '#392416', width: 3 },
      align: 'center',
      valign: 'middle',
      width: 260,
      height: 44,
    });
    const strength = award.own ? 1 : OTHERS_ALPHA;
    // Half of 260 by 44, which puts the label's middle on the medal's place.
    this.medalParent.add(label).at(x - 130, y - 22);
    const tick = (ms: number) => {
      // The weaker of the two fades rules. At 675 ms the end gives (800 - 675) / 250 = 0.5, so the
      // winner sees half strength and others a quarter.
      label.alpha = strength * clamped(Math.min(ms / AMOUNT_IN_MS, (AMOUNT_MS - ms) / AMOUNT_OUT_MS));
    };
    this.pieces.add(showPiece({ node: label, tick, dispose: () => label.destroy() }, now, AMOUNT_MS));
  }

  private fail(): void {
    this.counts.resourceFailures += 1;
  }
}
