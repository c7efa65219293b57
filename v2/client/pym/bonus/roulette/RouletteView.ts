/*
 * Plays the roulette stage by stage, following the steps of its plan: choosing, spin, stop,
 * perhaps a multiplier, and the result. For each new state `enter` clears the stage and builds it
 * again from state and plan alone, so a view can begin at any step. `play` then moves it by age,
 * runs the timeline and lets `proceed` ask for the next step. The result is the exception: it has
 * its own clock, asks for nothing more and disposes of the view.
 */
import { onViewport } from '../../../../../client/src/ui/ViewportLayout';
import { SceneNode } from '../../../../../engine/index';
import { clamped } from '../../../../src/presentation/easing';
import { fail } from '../../../../src/primitives';
import { ROULETTE_TIME, type RoulettePlan } from '../../../../src/pym/bonus/roulette';
import { rouletteRotation } from '../../../../src/pym/bonus/roulette-wheel';
import type { ServerMs } from '../../../../src/records/authority';
import { dragonMoney, dragonSlotDisplay } from '../../art';
import { BonusView } from '../stage/BonusView';
import type { Figure } from '../stage/Figure';
import { picture } from '../stage/pictures';
import { TimesBlast } from '../stage/times-blast';
import { popUp, winBoard } from '../stage/win-board';
import { limitToSector, rouletteSectorBounds } from './sector-touch';
import { pointerAngle, SECTOR, Wheel } from './Wheel';
import { TEXTS } from '../texts';

const INTRO = 'SS_Roulette';
const STARS = 3030;
const MUSIC = 3011;
/** The sectors at the top of the resting wheel flash brighter. */
const TOP_SECTORS: readonly number[] = [2, 3, 4];
const MULTIPLIER_FROM_MS = 10_000 / 24;

/** The roulette of 7003: the player aims the pointer, the wheel spins to its prize, and perhaps a multiplier follows. */
export class RouletteView extends BonusView {
  static override readonly OPENING = [INTRO, 'GP_Roulette_BG_01_png', STARS];
  private readonly shown = { stages: 0, displayedTotal: 0, selected: -1, rotation: 0 };
  /**
   * Runs after the base constructor has set `state`. A bonus without a plan throws here, before a
   * stage is built.
   */
  private readonly plan: RoulettePlan = this.state.roulette ?? fail('ROULETTE_PLAN_INVALID');
  private wheel: Wheel | undefined;
  private intro: Figure | undefined;
  private lastStep = -1;
  private result: { readonly node: SceneNode; readonly at: ServerMs } | undefined;

  get evidence() {
    return { ...this.shown, requests: this.requests.count };
  }

  /**
   * Before the first step the stage is -1, an index that no array has; the undefined it gives
   * stands for choosing.
   */
  private get step() {
    return this.plan.steps[this.state.stage];
  }

  /**
   * Needed from the spin on; a state that lacks the choice by then throws rather than showing a
   * wrong sector.
   */
  private get choice(): number {
    return this.state.choice ?? fail('INVALID_INTEGER');
  }

  protected override enter(now: ServerMs): void {
    this.clearStage();
    // `clearStage` has destroyed their nodes. Without this, `moveWheel` would go on moving the old
    // ones in stages that have no wheel.
    this.wheel = this.intro = undefined;
    // No step has been heard yet; with 0 here, a spin beginning at step 0 would begin without its
    // sound.
    this.lastStep = -1;
    this.shown.stages += 1;
    const late = now - this.state.at;
    switch (this.step) {
      case undefined:
        return this.present(late);
      case 'spin':
        return this.spin(late);
      case 'stopped':
        return this.stop(late);
      case 'multiply':
        return this.multiply();
      case 'complete':
        return this.showResult(now);
    }
  }

  protected override play(age: number, now: ServerMs): void {
    // Returns early, so neither the timeline nor `proceed` runs once the result is up.
    if (this.result) return this.playResult(this.result.node, now - this.result.at);
    this.timeline.run(age);
    if (this.wheel) this.moveWheel(this.wheel, age);
    this.proceed(age);
  }

  /** A layer that keeps to the screen's lower edge, where that lies deeper than the design's. */
  private lowLayer(): SceneNode {
    const layer = this.content.add(new SceneNode('low'));
    onViewport(layer, ({ safe }) => {
      // The factor turns design units (720 high) into stage units (540 high): a safe area ending
      // at 800 lowers the layer by 80 × 0.75 = 60.
      layer.y = (safe.y + safe.height - 720) * 0.75;
    });
    return layer;
  }

  private buildWheel(): Wheel {
    this.wheel = new Wheel(this.plan);
    this.lowLayer().add(this.wheel.node);
    return this.wheel;
  }

  private present(late: number): void {
    const { sounds, cast, state, content, timeline } = this;
    const wheel = this.buildWheel();
    content.add(picture('GP_Roulette_Msg_cn_png')).at(480, 123);
    // Added after the wheel, so that the buttons and the intro lie above it.
    const front = this.lowLayer();
    TEXTS.sectors.forEach((caption, choice) => {
      const button = this.offer(front, caption, rouletteSectorBounds(choice));
      // The areas overlap, so the pick may name another sector than the one whose button was
      // pressed.
      limitToSector(button, choice, wheel.node, (picked) => this.requests.ask(0, picked));
    });
    for (const sound of [3010, 3005]) sounds.play(sound, late);
    this.intro = cast.figure(front, INTRO, INTRO).play('animation', 1, state.at);
    this.intro.node.at(480, 540);
    cast.clip(front, STARS, state.at).node.scale(2);
    timeline.at(1000, () => sounds.playMusic(MUSIC));
  }

  private spin(late: number): void {
    const { cast, sounds, state, plan, shown } = this;
    const wheel = this.buildWheel();
    sounds.playMusic(MUSIC);
    sounds.play(3009, late);
    wheel.pointer.rotation = pointerAngle(this.choice);
    wheel.burst.visible = true;
    plan.showWins.forEach((_, sector) => {
      // Hung on the ring's sectors, so the flashes turn with the wheel.
      cast.clip(wheel.onSector(sector), TOP_SECTORS.includes(sector) ? 3028 : 3029, state.at);
    });
    shown.selected = this.choice;
    shown.displayedTotal = 0;
  }

  private stop(late: number): void {
    const { sounds, plan, shown } = this;
    const wheel = this.buildWheel();
    sounds.playMusic(MUSIC);
    sounds.play(3007, late);
    wheel.pointer.rotation = wheel.mask.rotation = pointerAngle(this.choice);
    // An endless age gives the angle at rest, so the wheel stands right even if this view never
    // showed the spin.
    wheel.ring.rotation = rouletteRotation(plan.winningIndex, this.choice, Infinity);
    wheel.mask.visible = wheel.winnerGlow.visible = true;
    shown.selected = this.choice;
    shown.displayedTotal = plan.baseWin;
  }

  private moveWheel(wheel: Wheel, age: number): void {
    const { step, intro } = this;
    const { node, glow, pointer, burst, winnerGlow } = wheel;
    if (step === undefined) {
      // Dark for half a second, then fading in: at 750 ms the alpha is 0.5.
      node.alpha = clamped((age - 500) / 500);
      // The pointer visits the three choices in turn, a second each: at 4200 ms, 4 % 3 = 1, which
      // is straight up.
      pointer.rotation = pointerAngle(Math.floor(age / 1000) % 3);
      // Full until 1000 ms and gone at 1200; at 1100 it is 0.5.
      if (intro) intro.node.alpha = clamped((1200 - age) / 200);
    } else if (step === 'spin') {
      // The burst grows by up to 0.3 as it fades: after 250 ms its scale is 1.15 and its alpha
      // 0.5.
      const flash = clamped(age / 500);
      burst.scale(1 + 0.3 * flash).alpha = 1 - flash;
      // The spin's own time starts at the click, not at the start of the stage.
      if (age >= ROULETTE_TIME.click) this.turn(wheel, age - ROULETTE_TIME.click);
    } else {
      // Swings between 0 and 0.2 once a second.
      winnerGlow.alpha = 0.1 + 0.1 * Math.cos((Math.PI * age) / 500);
      glow.alpha = Math.max(0, 1 - age / 1000);
    }
  }

  /** Each sector that passes the pointer is heard. */
  private turn({ ring, glow }: Wheel, age: number): void {
    const angle = rouletteRotation(this.plan.winningIndex, this.choice, age);
    ring.rotation = this.shown.rotation = angle;
    // Rises from 0 to 1 in the first second, falls back in the next, and so on.
    glow.alpha = (1 - Math.cos((Math.PI * age) / 1000)) / 2;
    // Rounding changes the step halfway between two sector middles: 50 degrees is still step 1, 54
    // is step 2. A frame that passes several sectors plays one sound.
    const step = Math.round(angle / SECTOR);
    if (step === this.lastStep) return;
    this.lastStep = step;
    this.sounds.play(3006);
  }

  private multiply(): void {
    const { cast, sounds, content, timeline, plan, state, shown } = this;
    const { at } = state;
    const { baseWin, totalWin, multiplier } = plan;
    sounds.playMusic(MUSIC);
    shown.displayedTotal = baseWin;
    const board = cast.figure(content, 'RouletteBoard', 'RouletteBoard').play('In', 1, at);
    board.node.at(480, 270);
    const amount = dragonMoney(baseWin, 'Bonus_CreditWin_FNT');
    dragonSlotDisplay(board.armature.getSlot('FNT'), amount.at(-amount.width / 2, -55));
    const blast = new TimesBlast(
      { content, cast, sounds, timeline, at },
      multiplier,
      { x: 480, y: 150 },
      MULTIPLIER_FROM_MS,
    );
    // The board starts to leave a second after the multiplier has come to rest, and the multiplier
    // follows 300 ms later. Only then does the displayed total go from the base win to the full
    // one.
    const [ends, leaves] = [blast.restsAt + 1000, blast.restsAt + 1300];
    timeline
      .at(MULTIPLIER_FROM_MS, () => board.play('Idle', 0, at + MULTIPLIER_FROM_MS))
      .at(ends, () => {
        board.play('End', 1, at + ends);
        blast.hideHalo();
      })
      .at(leaves, () => {
        blast.leave(leaves);
        shown.displayedTotal = totalWin;
      });
  }

  private showResult(now: ServerMs): void {
    const { cast, sounds, content, plan, shown } = this;
    const { totalWin, multiplier } = plan;
    const multiplied = multiplier > 1;
    sounds.stopMusic();
    const node = winBoard(totalWin, { multiplied, y: multiplied ? 20 : 77, above: 55 });
    // Counted from now and not from the state's time, so a result entered late is still shown in
    // full.
    this.result = { node: content.add(node).at(480, 270), at: now };
    cast.clip(content, 3031, now).node.at(480, 270).scale(4);
    sounds.play(3008);
    shown.displayedTotal = totalWin;
  }

  private playResult(node: SceneNode, age: number): void {
    popUp(node, age);
    // Set after `popUp`, so that this scale is the one that stays. It grows steadily from 1: at
    // 3000 ms it is 1.5.
    if (age >= 2000) node.scale(1 + (age - 2000) / 2000);
    if (age >= ROULETTE_TIME.result) this.dispose();
  }
}
