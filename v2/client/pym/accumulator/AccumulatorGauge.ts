/*
 * Draws the pot's gauge and keeps its animations in step with the pot. `show` takes the pot's
 * figures and picks the level's loop, the bar, the amount and the button's caption. Animations
 * that play once note when they end, and `tick` then returns the figure to its loop or hides the
 * flash. So `tick` has to be called regularly, with times from the clock of `performance.now()`.
 * All nodes hang under one root, which follows the viewport until `dispose`.
 */
import { ActionButton } from '../../../../client/src/ui/Theme';
import { onViewport, type ViewportGeometry } from '../../../../client/src/ui/ViewportLayout';
import { SceneNode, type Point } from '../../../../engine/index';
import type { PymDisplayRecord } from '../../../src/records/pym-art';
import { SOURCE_SCALE } from '../../../src/records/source-pack';
import {
  dragonAnimationTimeline,
  dragonImage,
  dragonMoney,
  dragonSlotDisplay,
  dragonSourceArmature,
  type PymArmatureActor,
} from '../art';
import { formatPymCredits } from '../PymCurrency';
import type { AccumulatorDisplay } from './accumulatorDisplay';
import type { GaugeArt } from './gauge-art';

/**
 * The height in the art's units that falls on the middle of the safe area.
 */
const MIDDLE_Y = 270;
/**
 * Above this ratio of width to height the gauge takes its adaptive x.
 */
const WIDE = 2;
const AMOUNT = { top: 80, width: 120, scale: 0.65 } as const;
const FLASH = 'newAnimation';

/** From how many percent on the gauge looks so. */
const LEVELS = [
  { from: 100, loop: 'Bonus_Idle', bar: 'Red' },
  { from: 66, loop: 'Idle_3', bar: 'Red' },
  { from: 34, loop: 'Idle_2', bar: 'Green' },
  { from: 0, loop: 'Idle_1', bar: 'Blue' },
] as const;

/**
 * Takes the first level reached, so `LEVELS` must stay in falling order: 70 passes 100 by and
 * stops at 66. Progress must be at least 0, or no level is found.
 */
const levelOf = (progress: number) => LEVELS.find(({ from }) => progress >= from)!;

/** The pot's picture at the edge of the battle: how full it is, its amount, and a button that shows nothing itself. */
export class AccumulatorGauge {
  private readonly root = new SceneNode('ombrel-accumulator');
  private readonly figure: PymArmatureActor;
  private readonly flash: PymArmatureActor | undefined;
  private readonly button: ActionButton;
  private readonly offViewport: () => void;
  private amount: SceneNode | undefined;
  /**
   * The loop that suits the present level. While an animation plays once, it is only noted here
   * and not yet playing. The empty start differs from every level, so the first `show` sets it.
   */
  private loop = '';
  /** When the animation that plays once is over; 0 while none does. */
  private until = 0;
  private flashUntil = 0;

  constructor(
    parent: SceneNode,
    private readonly art: GaugeArt,
    collect: () => void,
  ) {
    const { place, figure, flash } = art;
    parent.add(this.root);
    this.offViewport = onViewport(this.root, (geometry) => this.stand(geometry));
    this.figure = this.hang(figure, LEVELS.at(-1)!.loop);
    this.flash = flash && this.hang(flash, FLASH);
    if (this.flash) this.flash.node.visible = false;
    const [width, height] = [place.clickWidth * SOURCE_SCALE, place.clickHeight * SOURCE_SCALE];
    this.button = new ActionButton(this.root, '领取聚宝连连', -width / 2, -height / 2, width, collect, false, height);
    const { node, label } = this.button;
    node.draw.clear();
    label.visible = false;
    // A press that went on would aim and fire.
    for (const type of ['down', 'click'] as const) node.on(type, (event) => event.stop());
  }

  private hang(record: PymDisplayRecord, label: string): PymArmatureActor {
    const actor = dragonSourceArmature(record, label);
    // The pictures take no input, which leaves presses to the button.
    this.root.add(actor.node).scale(SOURCE_SCALE).input = 'off';
    return actor;
  }

  private stand({ width, height, safe }: ViewportGeometry): void {
    const { poolBtnX, poolBtnY, poolBtnXBySelfAdaptive } = this.art.place;
    const x = width / height > WIDE ? poolBtnXBySelfAdaptive : poolBtnX;
    // The ordinary x, counted from the safe area's edge, is the least: a wide inset pushes the
    // gauge inwards.
    this.root.at(
      Math.max(safe.x + poolBtnX * SOURCE_SCALE, x * SOURCE_SCALE),
      safe.y + safe.height / 2 + (poolBtnY - MIDDLE_Y) * SOURCE_SCALE,
    );
  }

  allow(collecting: boolean): void {
    // May be called again and again; the button is touched only when the answer changes.
    if (this.button.enabled !== collecting) this.button.setEnabled(collecting);
  }

  /** `filled`: the pot has just become full. `uncertain`: nobody knows whether the last collection was paid. */
  show({ available, minimum, progress }: AccumulatorDisplay, { filled = false, uncertain = false }): void {
    const { loop, bar } = levelOf(progress);
    if (loop !== this.loop) {
      this.loop = loop;
      // An animation that plays once isn't cut short by a new level; `tick` starts the noted loop
      // afterwards. `filled` therefore has an effect only when the level changes and no such
      // animation is running.
      if (!this.until) {
        if (filled) this.playOnce('Bonus_On');
        else this.figure.play(loop);
      }
    }
    this.fill(bar, progress / 100);
    this.write(available);
    const pot = `聚宝连连 ${formatPymCredits(available)}，领取门槛 ${formatPymCredits(minimum)}`;
    this.button.setCaption(uncertain ? '确认上次聚宝领取' : pot);
  }

  private fill(colour: string, share: number): void {
    const image = dragonImage(`Accumulate_Bar_${colour}_png`);
    // Without its image the slot keeps the bar it has.
    if (!image) return;
    const { width } = image;
    const height = image.height * share;
    const bar = new SceneNode('Bar');
    if (height > 0) {
      // Cuts the lower part out of the image and stands it on the node's origin, so the bar grows
      // upwards. For a height of 80 and a share of 0.25 it takes the rows from 60 to 80 and draws
      // them from -20 to 0.
      const uvs = image.corners({ x: 0, y: image.height - height, width, height });
      bar.draw.image(image, -width / 2, -height, width, height, { uvs });
    }
    // An empty pot hands over a node without a picture, so that no earlier bar is left standing.
    dragonSlotDisplay(this.figure.armature.getSlot('BAR'), bar);
  }

  private write(available: number): void {
    // Each call builds a new node for the amount, so the former one has to go first.
    this.amount?.destroy();
    this.amount = this.root.add(dragonMoney(available, 'Battle_Accumulate_Bonus_FNT'));
    const { width } = this.amount;
    // Short amounts keep the scale of 0.65, long ones shrink to fit: a width of 240 gets 0.5 and
    // fills the 120. The lower limit of 1 avoids a division by zero.
    const scale = Math.min(AMOUNT.scale, AMOUNT.width / Math.max(1, width));
    this.amount.scale(scale).at((-width * scale) / 2, AMOUNT.top).input = 'off';
  }

  /** The pot is paid: the gauge lets it go. */
  empty(): void {
    this.playOnce('Bonus_Out');
  }

  private playOnce(label: string): void {
    this.figure.play(label, 1);
    // A later call replaces this end, so only the latest animation decides when the loop returns.
    this.until = performance.now() + lengthOf(this.art.figure, label);
  }

  /** Stars have arrived. */
  pulse(): void {
    const { flash, art } = this;
    if (!flash) return;
    flash.node.visible = true;
    flash.play(FLASH, 1);
    // Stars that arrive during a flash start it anew and move its end on.
    this.flashUntil = performance.now() + lengthOf(art.flash!, FLASH);
  }

  tick(now: number): void {
    if (this.flashUntil && now >= this.flashUntil) {
      this.flashUntil = 0;
      this.flash!.node.visible = false;
    }
    if (this.until && now >= this.until) {
      this.until = 0;
      // Plays the loop noted last, which may be of another level than before the animation.
      this.figure.play(this.loop);
    }
  }

  /** Where stars arrive, in the layer's coordinates. */
  targetIn(layer: SceneNode): Point | undefined {
    // Once the gauge is disposed of, there is no target any more, and callers have to cope with
    // that.
    return this.root.destroyed ? undefined : this.root.toNode({ x: 0, y: this.art.arrivalY * SOURCE_SCALE }, layer);
  }

  dispose(): void {
    // Ends the viewport's calls first, so that none moves a root that is already destroyed.
    this.offViewport();
    this.figure.dispose();
    this.flash?.dispose();
    this.root.destroy();
  }
}

/**
 * At least 1 ms, so that even an animation without length ends later than it starts.
 */
const lengthOf = (record: PymDisplayRecord, label: string): number =>
  Math.max(1, dragonAnimationTimeline(record, label).durationMs);
