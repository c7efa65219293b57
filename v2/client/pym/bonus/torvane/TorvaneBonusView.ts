/*
 * Plays the stone pick stage by stage from a finished plan: the player's choice decides which
 * stone opens, while the order of the balls comes from the plan. `enter` clears the stage, builds
 * the scene as it stood before the current step and puts cues on the timeline. `play` then runs
 * the cues that are due, ticks the scene and the flights, and works out the fades from the stage's
 * age. What has been shown is noted in `shown` along the way and read through `evidence`.
 */
import type { SceneNode } from '../../../../../engine/index';
import { clamped } from '../../../../src/presentation/easing';
import { fail } from '../../../../src/primitives';
import type { TorvanePlan } from '../../../../src/pym/bonus/torvane';
import type { ServerMs } from '../../../../src/records/authority';
import type { SourceBonusState } from '../../../../src/records/pym-bonus';
import type { Point } from '../../../../src/records/geometry';
import { BonusView, type BonusRoom } from '../stage/BonusView';
import { movieRow, type Clip } from '../stage/Cast';
import { shrinkAway } from '../stage/win-board';
import { BallFlights, type Target } from './BallFlights';
import { BASE_SCENE, SKELETON, TIMES_SCENE, writeCredits, writeTotal, type CreditScene } from './credit-board';
import { GoldenUpgrade } from './GoldenUpgrade';
import { torvanePickTiming, torvaneProgress } from './pick-timing';
import { BACKGROUND, PickScene } from './PickScene';
import { dragonsOf, TORVANE_STONES } from './table';
import { wear, wearBall } from './variants';
import { TEXTS } from '../texts';

const INTRO = 801;
const MIST = 802;
const MUSIC = 3002;
const CENTRE: Point = { x: 480, y: 270 };
/** Where a multiplier flies to. */
const CREST: Point = { x: 480, y: 25 };
/** Without an intro movie, the stones come at this time. */
const PLAIN_INTRO_MS = 3800;
const INTRO_FADE_MS = 500;
const DRAGONS_MS = 3000;
const DROP = 50;
const STONE = 100;
const GOLDEN = 'Bonus_Symbol_103_Gold_';
const HIGHEST_BALL = 9;
const COMPLETE_MS = 1400;

/** The stone pick of 7004: every stone holds a ball, and a dragon with two of them pays its prize. */
export class TorvaneBonusView extends BonusView {
  static override readonly OPENING = [SKELETON, BACKGROUND, INTRO, MIST];
  private readonly shown = {
    stages: [] as string[],
    choices: 0,
    displayedTotal: 0,
    multiplier: 1,
    dragons: [0, 0, 0, 0, 0],
    sounds: [] as number[],
    missingMovies: 0,
  };
  /**
   * Initialised after the base constructor has returned, since it reads the state held there. A
   * state without a Torvane plan makes the construction fail.
   */
  private readonly plan: TorvanePlan = this.state.torvane ?? fail('TORVANE_PLAN_INVALID');
  private scene: PickScene | undefined;
  private intro: Clip | undefined;
  private clouds: readonly Clip[] = [];
  /** What flies at the moment. */
  private flights: (BallFlights | GoldenUpgrade)[] = [];

  constructor(parent: SceneNode, state: SourceBonusState, room: BonusRoom) {
    super(parent, state, room, { shade: '#001525df' });
  }

  get evidence() {
    // The copy is shallow: numbers are a snapshot, but `stages` and `sounds` are the live arrays
    // and go on growing.
    return { ...this.shown, requests: this.requests.count };
  }

  private get step() {
    // Undefined for a stage without an entry, which stands for the intro. In a pick step the stage
    // number is also the index of the pick, so the picks must come first in the steps.
    return this.plan.steps[this.state.stage];
  }

  /** When the stones come. */
  private get selectionMs(): number {
    // Depends on `intro`, so read it only after `present` has set the clip; before that it gives
    // the plain 3800 ms.
    return this.intro?.durationMs ?? PLAIN_INTRO_MS;
  }

  protected override enter(): void {
    const { state, step, shown, sounds } = this;
    this.clearStage();
    this.intro = undefined;
    // Both fields share one empty array. That holds because flights are pushed in pick stages
    // only, and clouds are read in the intro only.
    this.clouds = this.flights = [];
    shown.stages.push(step ?? 'intro');
    shown.choices = state.choices?.length ?? 0;
    // Music runs on from one pick to the next; any other step begins in silence, and the intro
    // starts the music again with its own cue.
    if (step !== 'pick') sounds.stopMusic();
    switch (step) {
      case undefined:
        this.build([]);
        return this.present();
      case 'pick':
        return this.pick(state.stage);
      case 'gather':
        this.build(state.choices ?? []);
        return this.gather();
      case 'credit':
        // The total already contains the multiplier, so it is divided out here: with a total of
        // 600 and a multiplier of 3 this board says 200, and the next one 600.
        return this.credit(BASE_SCENE, this.plan.totalWin / this.plan.multiplier, 1250, 3013, [806]);
      case 'multiply':
        return this.credit(TIMES_SCENE, this.plan.totalWin, 500, 3015, [806, 807]);
      case 'complete':
        return this.showTotal();
    }
  }

  protected override play(age: number, now: ServerMs): void {
    const { scene, step } = this;
    // Cues go first, so that a flight launched by a cue gets its first tick in this same call.
    this.timeline.run(age);
    scene?.tick(now);
    for (const flight of this.flights) flight.tick(now);
    if (step === undefined) this.moveIntro(age);
    // Dragons with fewer than two balls fade between 1000 and 2000 ms: at 1250 ms their alpha is
    // 0.75. `gather` makes the others leave.
    if (step === 'gather') {
      for (const { balls, node } of scene!.dragons) if (balls < 2) node.alpha = 1 - clamped((age - 1000) / 1000);
    }
    // Only the complete stage gets past this line: its board stands for a second, begins to
    // shrink, and the view is disposed of at 1400 ms.
    if (step !== 'complete') return this.proceed(age, step === undefined ? this.selectionMs + 1000 : 0);
    if (age >= 1000) shrinkAway(this.content, age - 1000);
    if (age >= COMPLETE_MS) this.dispose();
  }

  /** The scene after these picks. */
  private build(choices: readonly number[] | undefined): PickScene {
    // An empty list and `undefined` differ: `[]` counts no balls, while `undefined` counts the
    // whole draw, as the credit and total boards need.
    const { content, cast, plan, state, shown } = this;
    this.scene = new PickScene(content, cast, plan, choices, state.at);
    const { counts, multiplier } = torvaneProgress(plan.awardOrder, choices?.length ?? plan.drawBallNumber);
    Object.assign(shown, { dragons: counts, multiplier });
    return this.scene;
  }

  /** `from`: milliseconds of the stage. */
  private movie(id: number, { x, y }: Point, from = 0): Clip {
    // A movie asked for here is required, unlike the two of the intro, which are counted as
    // missing and left out.
    if (!movieRow(id)) fail(`TORVANE_MOVIE_MISSING ${id}`);
    const clip = this.cast.clip(this.content, id, this.state.at + from, { leaves: 0 });
    clip.node.at(x, y);
    return clip;
  }

  private sound(id: number, late: number): void {
    // The id is recorded only if the player gave something back for it.
    if (this.sounds.play(id, late)) this.shown.sounds.push(id);
  }

  private offerStones(): void {
    // The table holds centres and the offer takes a corner: the first stone at 58, 177.5 gets a
    // box from 8, 127.5 to 108, 227.5.
    TORVANE_STONES.forEach(({ x, y }, i) =>
      this.offer(this.content, TEXTS.pearl(i + 1), { x: x - STONE / 2, y: y - STONE / 2, width: STONE, height: STONE }),
    );
  }

  // ── Intro ──────────────────────────────────────────────────────────────────────────────────────────────────────

  private present(): void {
    const { cast, content, state, shown, timeline } = this;
    const { background, stones, crest } = this.scene!;
    const has = (id: number) => {
      const known = movieRow(id) !== undefined;
      if (!known) shown.missingMovies += 1;
      return known;
    };
    if (has(INTRO)) {
      this.intro = cast.clip(content, INTRO, state.at, { leaves: INTRO_FADE_MS });
      content.addAbove(this.intro.node, background).at(CENTRE.x, CENTRE.y);
      // The intro movie takes the place of the background until the cue at `selectionMs` shows it
      // again.
      background.visible = false;
    }
    if (has(MIST)) {
      // One movie serves both sides: it stands at x 479 as drawn and at x 481 mirrored.
      this.clouds = [1, -1].map((side) => {
        const cloud = cast.clip(content, MIST, state.at, { loop: true });
        cloud.node.at(CENTRE.x - side, CENTRE.y).scaleX = side;
        return cloud;
      });
    }
    const reveal = [...stones, crest!].map(({ node }) => node);
    for (const node of reveal) node.visible = false;
    timeline
      .at(0, (late) => {
        this.sound(3001, late);
        this.sound(3016, late);
      })
      .at(this.selectionMs, () => {
        for (const node of [background, ...reveal]) node.visible = true;
        this.sounds.playMusic(MUSIC);
      });
    this.offerStones();
  }

  private moveIntro(age: number): void {
    const { dragons, stones, cloud } = this.scene!;
    const selection = this.selectionMs;
    // The dragons sink into their seats within 500 ms. At 3250 ms `come` is 0.5, so they hang 25
    // above the seat at half alpha.
    const come = clamped((age - DRAGONS_MS) / 500);
    for (const { node, seat } of dragons) node.at(seat.x, seat.y - DROP * (1 - come)).alpha = come;
    for (const { node } of stones) node.alpha = clamped((age - selection) / 100);
    cloud.alpha = clamped((age - DRAGONS_MS) / 111);
    for (const { node } of this.clouds) node.alpha = clamped((age - DRAGONS_MS) / 333);
    if (this.intro) this.intro.node.alpha = 1 - clamped((age - selection) / INTRO_FADE_MS);
  }

  // ── Picks ──────────────────────────────────────────────────────────────────────────────────────────────────────

  private pick(pick: number): void {
    const { state, plan, timeline, sounds, content, cast } = this;
    const { at, choices = [] } = state;
    const { awardOrder, awardOrderBegin = awardOrder } = plan;
    // Stone 0 is a valid choice, so only a missing one fails.
    const choice = choices[pick] ?? fail('INVALID_INTEGER');
    const place = TORVANE_STONES[choice] ?? fail('INVALID_INTEGER');
    const timing = torvanePickTiming(plan, pick);
    // Built from the earlier picks only, so the chosen stone is still closed and its ball not yet
    // counted; `collect` adds it on arrival.
    const scene = this.build(choices.slice(0, pick));
    const stone = scene.stones[choice]!;
    sounds.playMusic(MUSIC);
    // The ball that the stone shows first. Where `awardOrderBegin` differs from `awardOrder`,
    // `upgrade` changes it into the final one before it flies.
    wearBall(stone.armature, awardOrderBegin[pick]!);
    stone.play(timing.clip, 1, at);
    this.movie(timing.movie, place);
    timeline
      .at(0, (late) => this.sound(timing.sound, late))
      .at(timing.flyAt, () => {
        stone.node.visible = false;
        const look = { stone: scene.stone, gold: timing.upgrade, at: at + timing.flyAt };
        this.flights.push(new BallFlights(content, cast, place, this.targets(awardOrder[pick]!), look));
      })
      .at(timing.arrivalAt, (late) => {
        scene.openStone(choice, pick, at + timing.arrivalAt);
        this.collect(pick, timing.arrivalAt, late);
      });
    // The upgrade has to fit between `delay` and `flyAt`, which lie 3800 ms apart. With a delay of
    // 800 its last cue comes at 3334, the ball flies at 4600 and lands at 5100.
    if (timing.upgrade) this.upgrade(awardOrder[pick]!, choice, timing.delay);
    this.offerStones();
  }

  /** The dragons light up the stone, and its multiplier grows. */
  private upgrade(ball: number, choice: number, from: number): void {
    const { scene, timeline, content, cast, state } = this;
    const { dragons, stones } = scene!;
    const { armature } = stones[choice]!;
    timeline
      .at(from, (late) => {
        this.flights.push(new GoldenUpgrade(content, cast, dragons, TORVANE_STONES[choice]!, state.at + from));
        this.sound(3006, late);
      })
      .at(from + 1500, (late) => {
        // Balls 6 to 9 stand for 2X to 5X, so the value less 4 is the factor: ball 8 wears
        // `4X_FNT`.
        for (const slot of ['Xer', 'Xer_FX']) wear(armature, `${GOLDEN}${slot}`, `${GOLDEN}${ball - 4}X_FNT`);
        stones[choice]!.play('Update', 1, state.at + from + 1500);
        this.sound(3007, late);
      })
      .at(from + 2500, () => wearBall(armature, ball, true))
      .at(from + 2534, (late) => this.sound(ball === HIGHEST_BALL ? 3022 : 3021, late));
  }

  private targets(ball: number): Target[] {
    const takers = dragonsOf(ball);
    if (takers.length === 0) return [{ ...CREST, ball, size: 1 }];
    // The ball for every dragon, value 0, splits into five, each in its dragon's own colour. A
    // ball for one dragon gives a single target.
    return takers.map((taker) => {
      const { hand, seat } = this.scene!.dragons[taker]!;
      return { ...hand, ball: taker + 1, size: seat.ballSize };
    });
  }

  private collect(pick: number, from: number, late: number): void {
    const { plan, scene, shown, state } = this;
    const takers = dragonsOf(plan.awardOrder[pick]!);
    // Counts up to and including this pick, where `build` stopped before it.
    const { counts, multiplier } = torvaneProgress(plan.awardOrder, pick + 1);
    Object.assign(shown, { dragons: counts, multiplier });
    for (const taker of takers) {
      const dragon = scene!.dragons[taker]!;
      this.movie(810, dragon.hand, from);
      dragon.catchBall(state.at + from);
    }
    if (takers.length === 0) {
      scene!.raiseMultiplier(multiplier, state.at + from);
      this.movie(811, { x: CREST.x, y: 0 }, from);
    }
    this.sound(takers.length === 0 ? 3009 : 3008, late);
  }

  // ── The end ────────────────────────────────────────────────────────────────────────────────────────────────────

  private gather(): void {
    const { scene, timeline, state } = this;
    for (const { node } of scene!.stones) node.visible = false;
    // The same limit of two balls as the fade in `play`: each dragon either leaves here or fades
    // there.
    const finished = scene!.dragons.filter(({ balls }) => balls >= 2);
    for (const dragon of finished) {
      this.movie(808, dragon.seat, 1500);
      this.movie(809, dragon.seat, 2700);
      timeline.at(2500, () => dragon.leave(state.at + 2500));
    }
    timeline.at(2500, (late) => this.sound(3010, late));
  }

  private credit(credits: CreditScene, amount: number, cheer: number, sound: number, movies: readonly number[]): void {
    const { cast, content, state, plan, timeline, shown } = this;
    this.build(undefined);
    const board = cast.figure(content, SKELETON, 'CreditWin').play(credits.clip, 1, state.at);
    board.node.at(CENTRE.x, CENTRE.y);
    // The multiplier is passed for the sign at the top of the board even while the amount is still
    // without it.
    writeCredits(board, credits, { amount, multiplier: plan.multiplier, widest: 350 });
    for (const id of movies) this.movie(id, CENTRE, cheer);
    timeline.at(cheer, (late) => this.sound(sound, late));
    shown.displayedTotal = amount;
  }

  private showTotal(): void {
    const { cast, content, plan, shown } = this;
    this.build(undefined);
    const board = cast.figure(content, SKELETON, 'CreditWin');
    board.node.at(CENTRE.x, CENTRE.y);
    // Poses the board at the end of its last clip instead of playing it, so the total is there
    // from the first moment of the stage.
    writeTotal(board, plan, 350);
    shown.displayedTotal = plan.totalWin;
  }
}
