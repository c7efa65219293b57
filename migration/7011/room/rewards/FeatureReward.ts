/*
 * Shows the payout of a firecracker or hammer: each burst flings coins and pops a score, and
 * `collect` sends them home once the last coin has landed. Without a multiplier they fly to the
 * owner's seat and the reward is done. With one they fly into the bag, which shows the total and
 * then flies to the fort itself. The phase only moves forward, and delayed steps check it or
 * whether the play is still open, so one that comes too late does nothing. Pieces, tweens and
 * listeners are handed to the play's act, which clears them up.
 */
import type { M7011CoinStyle } from '../../../../v2/src/mirror7011/art';
import { mirror7011RayPlane } from '../../../../v2/src/mirror7011/fire-rules';
import type { Mirror7011Point } from '../../../../v2/src/mirror7011/records';
import {
  MIRROR7011_CRITICAL_SIZE,
  mirror7011CoinLanding,
  mirror7011CoinStyle,
  mirror7011CriticalVoice,
  mirror7011PlaceHammerScore,
  type Mirror7011ScoreArea,
} from '../../../../v2/src/mirror7011/reward-effects';
import { MIRROR7011_SEATS } from '../../../../v2/src/mirror7011/world/sea';
import { MIRROR7011_READABLE } from '../../../../v2/src/mirror7011/screen';
import { addNode, setBox, write } from '../../page/engine/build';
import { cc } from '../../page/engine/cc';
import type { BitmapFont, Figure, Node, Prefab, Tween } from '../../page/engine/members';
import { besides } from '../../page/engine/places';
import { componentsIn, nodeNamed } from '../../page/engine/tree';
import { clipDuration, mirror7011PlayAnimation, placeArt } from '../art/pieces';
import { writeLabels, type SpecialPlay } from '../specials/SpecialPlay';
import { fadeMirror7011Art } from './fade';
import { BOUNCE, fling } from './fling';
import { mirror7011ScoreSize, popScore, type ScoreArt } from './score';

/**
 * What is undefined is left out: no coins, no scores, or no bag, in which case a multiplied win
 * fades away instead of being gathered.
 */
export interface FeatureArt {
  readonly theme: 'Fire' | 'Crab';
  readonly styles: readonly M7011CoinStyle[];
  readonly coin: Prefab | undefined;
  readonly score: ScoreArt | undefined;
  /** The lucky bag that multiplies a critical hit. */
  readonly bag: Prefab | undefined;
  readonly bagFigure: object | undefined;
  readonly multiplierFont: BitmapFont | undefined;
}

type Phase = 'land' | 'collect' | 'critical' | 'return' | 'done';

/**
 * Seconds, for a style whose own fling time is 0.
 */
const FLING = 0.8;
/**
 * Seconds that coins, scores and the bag each take on their way home.
 */
const FLIGHT = 0.5;
const COINS = 1601;
const BAG = 2001;
const VOICES: readonly unknown[] = [2003, 2004, 2005, 2006];

/** What a firecracker or hammer pays: coins and a score for each of its stages, and the bag that multiplies them in the end. */
export class Mirror7011FirecrackerReward {
  phase: Phase = 'land';
  /**
   * Set as soon as `collect` is called, while the phase is still 'land', so that no burst is added
   * while the last coins come down.
   */
  private collecting = false;
  /**
   * Stages that have burst already; the same index pays only once.
   */
  private readonly paid = new Set<number>();
  private readonly coins: Node[] = [];
  /** Of the coins to their landings. */
  private readonly flights: Tween[] = [];
  private readonly scores: Node[] = [];
  private readonly areas: Mirror7011ScoreArea[] = [];
  private bag: Node | undefined;
  private board: Node | undefined;
  private figure: Figure | undefined;
  private bagPoint: Mirror7011Point | undefined;
  /**
   * In milliseconds on the play's clock, with the bounce included.
   */
  private lastLanding = 0;

  constructor(
    private readonly play: SpecialPlay,
    private readonly art: FeatureArt,
  ) {}

  private get isValid(): boolean {
    return this.play.isOpen && this.phase !== 'done';
  }

  private get multiplier(): number {
    return this.play.value.criticalMultiplier;
  }

  private get parts() {
    return this.play.host.parts;
  }

  /** Tweens end with the special. */
  private move(target: Node): Tween {
    this.play.act.cleanup(() => cc.Tween.stopAllByTarget(target));
    return cc.tween(target);
  }

  burst(index: number, odds: number, at: Mirror7011Point, amount: string, scoreAnchor = at): void {
    if (!this.isValid || this.collecting || this.paid.has(index)) return;
    this.paid.add(index);
    const style = mirror7011CoinStyle(this.art.styles, odds);
    const seconds = style.flingTime || FLING;
    // The latest landing counts, so a short fling after a long one doesn't bring the gathering
    // forward.
    this.lastLanding = Math.max(this.lastLanding, this.play.now + (seconds + BOUNCE.seconds) * 1000);
    const { coin } = this.art;
    for (let i = 0; coin && i < style.count; i++)
      this.flingCoin(coin, at, mirror7011CoinLanding(at, i, style), style.height, seconds);
    if (this.art.score) this.scores.push(this.addScore(this.art.score, this.parts.format(amount), scoreAnchor));
    if (coin) this.play.sound(COINS);
  }

  private flingCoin(
    prefab: Prefab,
    at: Mirror7011Point,
    landing: Mirror7011Point,
    height: number,
    seconds: number,
  ): void {
    const coin = this.play.act.own(placeArt(prefab, this.parts.stage.coins));
    coin.setWorldPosition(at);
    mirror7011PlayAnimation(coin, 'Coin_turn', true);
    this.coins.push(coin);
    const flight = fling(coin, at, landing, height, seconds).start();
    this.flights.push(flight);
    this.play.act.cleanup(() => flight.stop());
  }

  private addScore(art: ScoreArt, text: string, anchor: Mirror7011Point): Node {
    const { x, y } = this.parts.screen.pointOf(anchor);
    const { heightSingle, scaleSingle } = art.style;
    // A scale below 1.5 is raised: 1.2 becomes 1.5, and 2 stays 2.
    const size = mirror7011ScoreSize(art.font, art.label, text, Math.max(1.5, scaleSingle));
    // Scores of the hammer come fast, and must not cover each other.
    const taken = this.art.theme === 'Crab' ? this.areas : [];
    const area = mirror7011PlaceHammerScore({ x, y: y + heightSingle }, size, taken, MIRROR7011_READABLE);
    this.areas.push(area);
    const node = popScore(this.parts.screen.rewards, 'OriginalFirecrackerStageScore', text, area, art);
    return this.play.act.own(node);
  }

  // ── The bag ────────────────────────────────────────────────────────────────────────────────────────────────────

  showBag(at: Mirror7011Point): void {
    const { bag: prefab, bagFigure, theme } = this.art;
    // Comes once, and only for a multiplier above 1. `collect` calls this again, which does
    // nothing when the bag is there.
    if (!this.isValid || this.multiplier <= 1 || this.bag || !prefab) return;
    const { screen, stage } = this.parts;
    const place = mirror7011PlaceHammerScore(
      screen.pointOf(at),
      MIRROR7011_CRITICAL_SIZE.own,
      this.play.host.takenAreas(),
      MIRROR7011_READABLE,
    );
    this.play.area = place;
    // Coins fly to where it is seen.
    this.bagPoint = mirror7011RayPlane(stage.eye.rayAt(place), at.y) ?? at;
    const bag = this.play.act.own(
      addNode(this.play.self ? screen.bonus : screen.others, 'OriginalFirecrackerFuBag', place),
    );
    this.bag = bag;
    if (bagFigure && cc.sp) {
      const figure = addNode(bag, 'OriginalHitMapSpine').addComponent(cc.sp.Skeleton);
      figure.skeletonData = bagFigure;
      this.figure = figure;
      this.play.act.cleanup(() => {
        figure.setCompleteListener(null);
        figure.clearTracks();
      });
    }
    const board = placeArt(prefab, bag);
    this.board = board;
    writeLabels(board, '');
    this.listenForVoices(board);
    mirror7011PlayAnimation(board, `Hit_${theme}_In`);
    this.play.sound(BAG);
    this.animate(`${theme}_In`, () => {
      // The figure can end its entrance after the gathering has begun; its loop would then take
      // the place of the boost.
      if (this.phase !== 'land') return;
      this.figure?.setAnimation(0, `${theme}_Loop`, true);
      mirror7011PlayAnimation(board, `Hit_${theme}_Loop`, true);
    });
  }

  /** Once, and then the next. */
  private animate(name: string, ended: () => void): void {
    // Without a figure `ended` is never called. What must happen in any case, such as the flight
    // to the fort, therefore runs on a timer.
    const { figure } = this;
    figure?.setCompleteListener(() => {
      // Taken off before `ended` runs, so that a loop started there doesn't call back after each
      // round.
      figure.setCompleteListener(null);
      ended();
    });
    figure?.setAnimation(0, name, false);
  }

  /** The board's clips call out the multiplier. */
  private listenForVoices(board: Node): void {
    const voice = mirror7011CriticalVoice(this.multiplier);
    const playSound = (sound: unknown) => {
      // 'multiple' means the voice of this multiplier. Of the numbers in VOICES only that same
      // voice is heard, while others pass: if it is 2004, a call for 2003 is silent and 2001
      // sounds. Zero and what isn't a number are dropped.
      const id = sound === 'multiple' ? voice : Number(sound);
      if (id && (!VOICES.includes(id) || id === voice)) this.play.sound(id);
    };
    // The engine looks up a clip event's function by name on the components of the animated node,
    // so it is put on the animation itself.
    for (const animation of componentsIn(board, cc.Animation)) Object.assign(animation, { playSound });
  }

  // ── The way home ───────────────────────────────────────────────────────────────────────────────────────────────

  /** All has burst. `at` is where the bag comes if it isn't there yet. */
  collect(at: Mirror7011Point): void {
    if (!this.isValid || this.collecting) return;
    this.collecting = true;
    // Done before the wait, which gives the bag the remaining landing time to come in.
    this.showBag(at);
    this.play.later(this.lastLanding - this.play.now, () => {
      if (!this.isValid) return;
      this.phase = 'collect';
      // A multiplied win without a bag has no point to fly to.
      if (this.multiplier > 1 && !this.bag) this.fade();
      else this.gather();
    });
  }

  private fade(): void {
    for (const node of [...this.coins, ...this.scores]) {
      const stop = fadeMirror7011Art(node);
      if (stop) this.play.act.cleanup(stop);
    }
    this.play.later(350, () => this.finish());
  }

  private gather(): void {
    const isCritical = this.multiplier > 1;
    // `bagPoint` is set here: a multiplied win only gets this far with a bag, and `showBag` sets
    // the point before the bag.
    const target = isCritical ? this.bagPoint! : MIRROR7011_SEATS[this.play.value.ownerSeat]!;
    // Coins for the seat rest half a second and are home after one; coins for the bag start at
    // once and are in it after half a second.
    const wait = isCritical ? 0 : FLIGHT;
    const last = this.coins.at(-1);
    // A fling still running would pull the coin against its flight home.
    for (const flight of this.flights) flight.stop();
    for (const coin of this.coins) {
      this.move(coin)
        .delay(wait)
        .to(FLIGHT, { position: besides(coin, target) }, { easing: 'quadIn' })
        .call(() => {
          coin.active = false;
          // All coins fly equally long, so the last one stands for the rest. A multiplied win goes
          // on with `boost` instead.
          if (coin === last && !isCritical) this.finish();
        })
        .start();
    }
    const home = this.parts.screen.pointOf(target);
    for (const score of this.scores) {
      cc.Tween.stopAllByTarget(score);
      this.move(score)
        .delay(wait)
        .to(FLIGHT, { position: home }, { easing: 'quadIn' })
        .call(() => (score.active = false))
        .start();
    }
    if (isCritical) this.play.later(FLIGHT * 1000, () => this.boost());
    else if (!last) this.finish();
  }

  /** The bag shows by how much it multiplies, and what that makes. */
  private boost(): void {
    const { board, multiplier, art } = this;
    if (!this.isValid || this.phase !== 'collect' || !board) return;
    this.phase = 'critical';
    this.showMultiplier(board);
    // `showMultiplier` may just have added a label of its own. It is passed over by name, so that
    // the total goes into one of the board's.
    const total = componentsIn(board, cc.Label).find(({ node }) => node.name !== 'CommittedMultiplier');
    if (total) {
      if (art.multiplierFont) write(total, art.multiplierFont);
      total.string = this.parts.format(this.play.value.totalReward);
    }
    // There are two sizes of clip: a multiplier of 10 or less plays 10X, and 12 plays 15X.
    const size = multiplier > 10 ? '15X' : '10X';
    const { figure } = this;
    this.animate(`${art.theme}_${size}_Boost`, () => {
      figure!.clearTracks();
      figure!.node.active = false;
    });
    const clip = `Hit_${art.theme}_${size}`;
    mirror7011PlayAnimation(board, clip);
    // A clip of 1.5 seconds waits 1600 ms, and one shorter than 0.1 seconds still waits 200.
    this.play.later(Math.max(100, clipDuration(board, clip) * 1000) + 100, () => this.toFort());
  }

  private showMultiplier(board: Node): void {
    const { multiplier, art } = this;
    const marks = nodeNamed(board, 'Hit_Mul');
    if (!marks) return;
    const wanted = `${multiplier}X`;
    // Only the child named after the multiplier is shown, for 10 the one called '10X', and in it
    // only the word 'cn'.
    for (const child of marks.children) {
      child.active = child.name === wanted;
      for (const word of child.children) word.active = child.active && word.name === 'cn';
    }
    // A label is made only when the art has no picture for this multiplier.
    if (marks.children.some(({ active }) => active)) return;
    const node = addNode(marks, 'CommittedMultiplier');
    setBox(node, [220, 100]);
    const label = node.addComponent(cc.Label);
    // The font's characters are listed by code. One without an X gets the bare number.
    const hasX = !!art.multiplierFont?.fntConfig?.fontDefDictionary?.['X'.charCodeAt(0)];
    if (art.multiplierFont) write(label, art.multiplierFont);
    label.fontSize = 64;
    label.lineHeight = 70;
    label.string = hasX ? wanted : `${multiplier}`;
  }

  private toFort(): void {
    if (!this.isValid || this.phase !== 'critical') return;
    this.phase = 'return';
    const { board, bag, parts, play } = this;
    // The first puts the multiplier away.
    for (const clip of ['Hit_Map_In', 'Hit_Map_Score']) mirror7011PlayAnimation(board!, clip);
    const home = parts.screen.pointOf(parts.stage.forts[play.value.ownerSeat]!.worldPosition);
    this.move(bag!)
      .to(FLIGHT, { position: home, scale: { x: 0.4, y: 0.4 } })
      .call(() => this.finish())
      .start();
  }

  private finish(): void {
    // No longer valid once done, so a second call can't end the play again.
    if (!this.isValid) return;
    this.phase = 'done';
    this.play.finishIn(100);
  }
}
