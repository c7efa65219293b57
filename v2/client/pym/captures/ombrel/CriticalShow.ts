import type { SceneNode } from '../../../../../engine/index';
import { backIn, between, clamped } from '../../../../src/presentation/easing';
import { speciesSymbol } from '../../../../src/pym/capture/species';
import type { Point } from '../../../../src/records/geometry';
import type { PymDisplayRecord, PymLabelRecord, PymMovieClipRecord } from '../../../../src/records/pym-art';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import type { Award } from '../../../battle-base/award';
import { dragonAnimationTimeline, dragonSlotImage, dragonSourceArmature, type PymArmatureActor } from '../../art';
import { keepInStep } from '../../staging/keep-in-step';
import { labelLength } from '../../staging/label-length';
import type { Show } from '../../staging/Shows';
import { showAmount } from '../amounts';
import type { CriticalRank } from '../critical';
import { medalFigure } from '../medals/medal-figure';
import { MedalCourse } from '../medals/MedalCourse';
import { placeOverCannon, type MedalSlot } from '../medals/medal-place';
import type { MedalRow } from '../rows';
import { CriticalCoins, criticalVisualRange } from './critical-coins';
import { ARRIVE_SOUND, blastSound, FLY_SOUND, SHAKE, timesFont, timesPicture } from './times-blast';

const ENTER_MS = 500;
/** After the event by which the figure says that it is ready to fly. */
const FLY_AFTER_MS = 1000;
const FLIGHT_MS = 400;
const OTHERS_ALPHA = 0.6;
const OTHERS_MEDAL = 0.7;
const MIDDLE: Point = { x: 640, y: 360 };
/** Where the multiples rest that show at the same time: the first in the middle, the others above and below it. */
const ROWS = [360, 155, 575] as const;
/** From the player's pot, at the left edge, to his medal whose ribbon ends beside it. */
const BESIDE_POT = 235;
/** His medal stands above the buttons of the modes. */
const OVER_MODES = 445;
/** Their criticals shake everybody's sea. */
const SHAKES_ALL: readonly number[] = [101, 900];

export interface CriticalArt {
  readonly blast: PymDisplayRecord;
  readonly medal: MedalRow;
  /** Absent where the critical ends without a medal. */
  readonly medalFigure: PymDisplayRecord | undefined;
  readonly font: PymLabelRecord;
  /** Present where coins burst out. */
  readonly coin: PymMovieClipRecord | undefined;
}

export interface CriticalCues {
  sound(id: number): void;
  shake(key: string, self: boolean): void;
  /** A medal shows. */
  medal(): void;
}

/** The animation of a critical's figure; without its "Fly" event it can't be shown. */
export function criticalMotion({ blast, coin }: CriticalArt) {
  const label = coin ? 'Symbol_101_Critical' : 'SmallFish';
  const { events } = dragonAnimationTimeline(blast, label);
  const fly = events.find(({ name }) => name === 'Fly');
  return fly && { label, events, flyAt: fly.atMs + FLY_AFTER_MS };
}

type Motion = NonNullable<ReturnType<typeof criticalMotion>>;

export interface CriticalPlan {
  /** The same for everybody who sees it. */
  readonly key: string;
  readonly award: Award;
  readonly rank: CriticalRank;
  readonly art: CriticalArt;
  readonly motion: Motion;
  readonly cues: CriticalCues;
  /** Its place among the multiples that show. */
  readonly row: MedalSlot;
  /** The player's pot, where there is one. */
  pot(): Point | undefined;
}

/** One critical: its multiple blasts out of the fish, flies into the cannon, and leaves a medal there. */
export class CriticalShow implements Show {
  private readonly actor: PymArmatureActor;
  private readonly centre: Point;
  private readonly coins: CriticalCoins | undefined;
  private readonly events: Motion['events'][number][];
  private readonly start: number;
  private readonly outAt: number;
  private readonly goneAt: number;
  private phase: 'in' | 'flight' | 'out' = 'in';
  private medal: MedalCourse | undefined;
  private replaced = false;
  /** By how much the medal's end comes early. */
  private early = 0;

  constructor(
    private readonly layer: SceneNode,
    readonly plan: CriticalPlan,
  ) {
    const { key, award, rank, art, motion, row } = plan;
    const { own, now, shown, capture } = award;
    const alpha = own ? 1 : OTHERS_ALPHA;
    this.start = now;
    this.centre = { x: MIDDLE.x, y: ROWS[row] };
    this.events = [...motion.events];
    this.outAt = motion.flyAt + FLIGHT_MS;
    this.actor = dragonSourceArmature(art.blast, motion.label);
    const { armature, node } = this.actor;
    this.goneAt = this.outAt + labelLength(armature, 'Out');
    layer.add(node).at(shown.x, shown.y).scale(SOURCE_SCALE).input = 'off';
    node.alpha = alpha;
    try {
      this.actor.play(motion.label, 1);
      showAmount(this.actor, 'FNT', capture.reward, timesFont(rank.index));
      dragonSlotImage(armature, 'MSG', timesPicture(rank.multiple));
      if (!art.coin) return;
      const draw = criticalVisualRange(key);
      this.centre = { x: draw(280, 680) * SOURCE_SCALE, y: draw(170, 370) * SOURCE_SCALE };
      this.coins = new CriticalCoins(layer, art.coin, this.centre, { multiple: capture.payout.multiple, alpha, draw });
    } catch (error) {
      this.dispose();
      throw error;
    }
  }

  /** Its multiple hasn't left for the cannon yet. */
  get rests(): boolean {
    return this.phase === 'in';
  }

  /** A newer medal takes the place of this one's, which ends at once. */
  giveWay(): void {
    this.replaced = this.medal !== undefined;
  }

  /** False once all of it is over. */
  tick(now: number): boolean {
    const age = now - this.start;
    this.coins?.tick(age < this.outAt ? age - ENTER_MS : -1);
    if (age >= this.goneAt) return this.tickMedal(age - this.goneAt);
    this.cue(age);
    keepInStep(this.actor, age < this.outAt ? age : age - this.outAt);
    this.fly(age);
    return true;
  }

  dispose(): void {
    this.coins?.dispose();
    this.actor.dispose();
    this.medal?.actor.dispose();
  }

  private cue(age: number): void {
    const { key, award, rank, cues } = this.plan;
    while (this.events[0] && this.events[0].atMs <= age) {
      const { name, atMs } = this.events.shift()!;
      if (name !== SHAKE) cues.sound(blastSound(name, rank.index));
      else {
        const forAll = SHAKES_ALL.includes(speciesSymbol(award.capture.species));
        cues.shake(`${key}:critical:${atMs}`, forAll || award.own);
      }
    }
  }

  private fly(age: number): void {
    const { actor, centre, outAt, plan } = this;
    const { shown, shownSeatPoint: seat } = plan.award;
    const phase = age >= outAt ? 'out' : age >= plan.motion.flyAt ? 'flight' : 'in';
    if (phase !== this.phase) {
      this.phase = phase;
      if (phase === 'out') actor.play('Out', 1);
      plan.cues.sound(phase === 'out' ? ARRIVE_SOUND : FLY_SOUND);
    }
    const flown = clamped((age - plan.motion.flyAt) / FLIGHT_MS);
    const { x, y } =
      phase === 'in'
        ? between(shown, centre, clamped(age / ENTER_MS))
        : between(centre, seat, flown, phase === 'out' ? 1 : backIn(flown));
    actor.node.at(x, y);
  }

  private tickMedal(age: number): boolean {
    const figure = this.plan.art.medalFigure;
    if (!figure) return false;
    this.actor.node.visible = false;
    this.medal ??= this.showMedal(figure);
    if (this.replaced) this.early ||= Math.max(0, this.medal.startOf('End') - age);
    return this.medal.tick(age + this.early);
  }

  private showMedal(figure: PymDisplayRecord): MedalCourse {
    const { award, art, rank, cues } = this.plan;
    const { own, capture, shownSeatPoint: seat } = award;
    const pot = own ? this.plan.pot() : undefined;
    const shown = { amount: capture.reward, symbol: speciesSymbol(capture.species) };
    const medal = medalFigure({ medal: art.medal, figure, font: art.font }, shown, ({ armature }) =>
      dragonSlotImage(armature, 'MSG', `Battle_Medal_${rank.multiple}X_MSG_cn`),
    );
    const { x, y } = pot ? besidePot(seat, pot) : placeOverCannon(seat);
    this.layer
      .add(medal.node)
      .at(x, y)
      .scale(own ? SOURCE_SCALE : SOURCE_SCALE * OTHERS_MEDAL).input = 'off';
    cues.sound(art.medal.soundID);
    cues.medal();
    return new MedalCourse(medal);
  }
}

/** Over the cannon, but clear of the pot, and as far from the paid cannons at the other edge. */
function besidePot(seat: Point, pot: Point): Point {
  const left = pot.x + BESIDE_POT;
  return { x: Math.min(Math.max(seat.x, left), 2 * MIDDLE.x - left), y: OVER_MODES };
}
