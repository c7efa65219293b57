/*
 * Plays the treasure bowl stage by stage from a finished plan: opening, coins, ingots, multiplier
 * and result, as far as the plan's steps contain them. `enter` clears the stage and sets up
 * figures and cues; `play` runs those cues and moves what depends on the age. A new `TotalBoard`
 * is made for each stage that counts, starting from the sum reached before it. Once a result
 * exists, `play` leaves the timeline alone and follows the result's own clock until the view is
 * disposed of.
 */
import type { SceneNode } from '../../../../../engine/index';
import { fail } from '../../../../src/primitives';
import { TREASURE_TIME, treasureStepDelay, type TreasureBowlPlan } from '../../../../src/pym/bonus/treasure-bowl';
import { treasureMultiplierTime } from '../../../../src/pym/bonus/treasure-roll';
import type { ServerMs } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import { dragonData, dragonSlotDisplay, dragonSlotImage } from '../../art';
import { BonusView } from '../stage/BonusView';
import type { Figure } from '../stage/Figure';
import { popUp, winBoard } from '../stage/win-board';
import { BowlActors, SKELETON } from './BowlActors';
import { coinPoints, treasureCoinPoints } from './coin-places';
import { RollStrip } from './roll-strip';
import { TotalBoard } from './TotalBoard';
import { TEXTS } from '../texts';

const CENTRE: Point = { x: 480, y: 270 };
/** The three ingots to choose from: the corners of their boxes. */
export const TREASURE_INGOT_TOUCH: readonly Point[] = [
  { x: 255, y: 205 },
  { x: 415, y: 270 },
  { x: 575, y: 205 },
];
const INGOT = { width: 130, height: 110 };

/** When the bowl has opened, and when the multiplier begins to roll. */
const OPENED_MS = 248_000 / 30;
const ROLL_MS = 188_000 / 30;
/** What the multiplier's stage lasts after the roll has come to rest. */
const AFTER_ROLL_MS = 800 + 1500 + 10_000 / 24;
const FLIGHT = { from: 4500, ms: 400, to: { x: 480, y: 100 } } as const;
/**
 * Indexed by the chosen ingot, in the order of `TREASURE_INGOT_TOUCH`: left, centre, right.
 */
const INGOT_MOVES = ['MoveL', 'MoveC', 'MoveR'] as const;
/**
 * Keyed by the multiplier itself, not by a position.
 */
const MULTIPLIER_SOUNDS: Readonly<Record<number, number>> = { 3: 5011, 7: 5012, 10: 5013 };
const SHAKE_EFFECT = 100;

/** The treasure bowl of 7003: coins, perhaps one ingot of three, perhaps a multiplier, and the total. */
export class TreasureBowlView extends BonusView {
  static override readonly OPENING = [SKELETON];
  private readonly shown = { stages: 0, coinTotal: 0, ingotTotal: 0, displayedTotal: 0 };
  private readonly plan: TreasureBowlPlan = this.state.treasure ?? fail('TREASURE_PLAN_INVALID');
  /**
   * The stage and its start time change while this object stays, so both are read from the state
   * through functions at the moment of use.
   */
  private readonly actors = new BowlActors(
    this.content,
    this.cast,
    this.timeline,
    () => this.state.at,
    (key) => this.room.shake?.(SHAKE_EFFECT, `${this.id}:${this.state.stage}:${key}`, this.blocking, performance.now()),
  );
  private coins: { readonly figure: Figure; readonly home: Point }[] = [];
  private roll: RollStrip | undefined;
  private result: { readonly node: SceneNode; readonly at: ServerMs } | undefined;

  get evidence() {
    return { ...this.shown, requests: this.requests.count };
  }

  protected override enter(now: ServerMs): void {
    this.clearStage();
    // `play` goes on moving coins and ticking the roll while they are set, so both must be dropped
    // together with the stage they stood on.
    this.coins = [];
    this.roll = undefined;
    this.shown.stages += 1;
    // How much of the stage has already passed; sounds that start with the stage take it as their
    // delay.
    const late = now - this.state.at;
    switch (this.plan.steps[this.state.stage]) {
      case undefined:
        return this.openBowl(late);
      case 'collect':
        return this.layCoins();
      case 'ingot':
        return this.openIngots();
      case 'multiply':
        return this.multiply(late);
      case 'complete':
        return this.showResult(now);
    }
  }

  protected override play(age: number, now: ServerMs): void {
    const { result } = this;
    if (result) {
      popUp(result.node, now - result.at);
      if (now - result.at >= TREASURE_TIME.result) this.dispose();
      return;
    }
    // The cue that creates the roll runs before the tick below, so the strip first ticks with an
    // age of zero or more.
    this.timeline.run(age);
    this.moveCoins(age);
    this.roll?.tick(age - ROLL_MS);
    this.proceed(age);
  }

  private board(total: number): TotalBoard {
    return new TotalBoard(this.content, this.actors, (shown) => (this.shown.displayedTotal = shown), total);
  }

  private openBowl(late: number): void {
    const bowl = this.actors.make('Bonus_Jubao', 'Bonus_Jubao', { x: 480, y: 310 });
    bowl.node.scale(0.85);
    for (const slot of ['MSG', 'MSG_2']) {
      dragonSlotImage(bowl.armature, slot, 'Battle_Accumulate_Bonuse_MSG_cn_png');
    }
    this.sounds.play(4025, late);
    this.timeline.at(OPENED_MS, () => {
      this.actors.make('TS_Bonus_Jubao', 'TS_Bonus_Jubao', { x: 480, y: 540 }, OPENED_MS);
    });
  }

  private layCoins(): void {
    const { actors, sounds, timeline } = this;
    const { wins, ingotWin, summation } = this.plan;
    sounds.playMusic(4010);
    const board = this.board(0);
    // One place for each win. Whether there is an ingot win also goes into the choice of places.
    const homes = coinPoints(wins.length, treasureCoinPoints(dragonData().TreasureBowl, ingotWin > 0));
    this.coins = homes.map((home, i) => {
      const figure = actors.make('Coin_1', 'Idle', home);
      actors.write(figure, wins[i]!, 90);
      return { figure, home };
    });
    timeline
      .at(1500, (late) => sounds.play(51020, late))
      .at(2800, (late) => {
        for (const { figure } of this.coins) actors.play(figure, 'Out', 2800);
        sounds.play(51023, late);
      })
      .at(FLIGHT.from, (late) => sounds.play(51021, late))
      .at(5000, (late) => {
        // The coins have reached the board by 4900 ms, so they vanish there just as the total
        // rises.
        for (const { figure } of this.coins) figure.node.visible = false;
        this.shown.coinTotal = summation[0]!;
        board.raise(summation[0]!, 5000);
        sounds.play(51022, late);
      });
    if (ingotWin > 0) this.splitBigIngot();
  }

  private moveCoins(age: number): void {
    // Clamped, so a coin rests at home until 4500 ms and at the board from 4900 ms. At 4600 ms the
    // share is 0.25: a coin from x 80 is then at 180.
    const share = Math.min(1, Math.max(0, (age - FLIGHT.from) / FLIGHT.ms));
    for (const { figure, home } of this.coins) {
      figure.node.at(home.x + (FLIGHT.to.x - home.x) * share, home.y + (FLIGHT.to.y - home.y) * share);
      figure.node.alpha = Math.min(1, age / 500);
    }
  }

  /** Out of the big ingot come three, of which the player takes one. */
  private splitBigIngot(): void {
    const { actors, sounds, timeline } = this;
    const big = actors.make('Coin_2', 'IdleBig', CENTRE);
    const split = TREASURE_TIME.collect;
    // The big ingot gets 634 ms to burst, 19,000 / 30 rounded up, before the three replace it.
    const apart = split + Math.ceil(19_000 / 30);
    const ready = treasureStepDelay(this.plan, this.state.stage + 1);
    timeline
      .at(split, (late) => {
        actors.play(big, 'Appear', split);
        sounds.play(5016, late);
      })
      .at(apart, () => {
        big.node.visible = false;
        const { reel } = this.layIngots('Start', apart);
        // Offered inside the cue, so no ingot can be picked before the three are on the stage.
        TREASURE_INGOT_TOUCH.forEach((corner, i) =>
          this.offer(this.content, TEXTS.ingot(i + 1), { ...corner, ...INGOT }),
        );
        timeline.at(ready, () => actors.play(reel, 'Loop', ready));
      });
  }

  private layIngots(clip: 'Start' | 'Loop', from = 0): { reel: Figure; ingots: Figure[] } {
    const { actors } = this;
    const reel = actors.make('Reel', clip, CENTRE, from);
    dragonSlotImage(reel.armature, 'MSG', 'Battle_Accumulate_Bonuse_Ingots_MSG_cn_png');
    const ingots = TREASURE_INGOT_TOUCH.map((_, i) => {
      const ingot = actors.make('Coin_2', 'IdleNormal', { x: 0, y: 0 }, from);
      // Each ingot hangs in a slot of the reel, which gives it its place and movement; hence the
      // position 0, 0 above. Hiding the reel hides the ingots too.
      dragonSlotDisplay(reel.armature.getSlot(`Coin_${i}`), ingot.node);
      return ingot;
    });
    return { reel, ingots };
  }

  private openIngots(): void {
    const { actors, sounds, timeline } = this;
    const { summation, ingotWin } = this.plan;
    const board = this.board(summation[0]!);
    // Without a recorded choice the middle ingot opens. The choice only picks the figure: the
    // amount is `ingotWin` whichever is taken.
    const choice = this.state.choice ?? 1;
    const { reel, ingots } = this.layIngots('Loop');
    const chosen = ingots[choice]!;
    this.shown.ingotTotal = ingotWin;
    timeline
      .at(0, (late) => {
        actors.play(chosen, 'OpenWin', 0);
        actors.write(chosen, ingotWin, 160);
        sounds.play(51024, late);
      })
      .at(1700, () => {
        for (const ingot of ingots) if (ingot !== chosen) actors.play(ingot, 'OpenLose', 1700);
      })
      .at(2700, (late) => {
        actors.play(chosen, INGOT_MOVES[choice]!, 2700);
        sounds.play(51021, late);
      })
      .at(3034, (late) => {
        // The ingot has flown to the board by now, so the reel goes with all three and the sum
        // including the ingot takes over.
        reel.node.visible = false;
        board.raise(summation[1]!, 3034);
        sounds.play(51022, late);
      });
  }

  private multiply(late: number): void {
    const { actors, sounds, timeline, content } = this;
    const { multiplier, totalWin } = this.plan;
    sounds.playMusic(4011);
    // The total already includes the multiplier, so the board starts from the amount before it:
    // 700 with a multiplier of 7 begins at 100.
    const board = this.board(totalWin / multiplier);
    const sign = actors.make('Bonus_Multiple', 'In', CENTRE);
    dragonSlotImage(sign.armature, 'MSG', 'Battle_Accumulate_Bonuse_Critical_MSG_cn_png');
    sounds.play(5015, late);
    const end = treasureMultiplierTime(multiplier);
    // Counted back from the end of the stage: the roll rests about 2717 ms before it, and the
    // board changes to the full total 500 ms before it.
    const rested = end - AFTER_ROLL_MS;
    const counted = end - 500;
    timeline.at(ROLL_MS, (behind) => {
      actors.play(sign, 'Idle', ROLL_MS);
      this.roll = new RollStrip(multiplier);
      content.add(this.roll.node).y = CENTRE.y;
      const rolling = sounds.play(5018, behind);
      // Set from within the first cue because it needs that cue's `rolling` sound to stop it.
      timeline.at(rested, (since) => {
        rolling?.stop();
        actors.play(sign, 'Out', rested);
        actors.make('FX_Number', 'animation', CENTRE, rested);
        for (const sound of [MULTIPLIER_SOUNDS[multiplier]!, 5019]) sounds.play(sound, since);
      });
    });
    timeline.at(counted, () => {
      board.show(totalWin);
      board.celebrate(counted);
    });
  }

  private showResult(now: ServerMs): void {
    const { totalWin, multiplier } = this.plan;
    const multiplied = multiplier > 1;
    this.sounds.stopMusic();
    const node = winBoard(totalWin, { multiplied, y: multiplied ? 10 : 77 });
    // Timed from now and not from the start of the stage, so the board pops up in full even if the
    // stage is entered late.
    this.result = { node: this.content.add(node).at(CENTRE.x, CENTRE.y), at: now };
    this.shown.displayedTotal = totalWin;
    this.sounds.play(multiplied ? 4022 : 4021);
  }
}
