/*
 * Draws one paid cannon as a pressable button, with an animated figure laid over a cleared
 * ActionButton. The owner hands a whole state to `show`, which sets visibility and the pressed
 * look, then enabling, the clip, the name and last the price. `allow` can also be called alone
 * when only the blocking has changed. The clip, word and price last put on are kept in fields, so
 * a repeated state returns early from those steps.
 */
import { ActionButton } from '../../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../../engine/index';
import { attempt } from '../../../battle-base/attempt';
import { dragonBitmapLabel, dragonImageFrame, dragonSlotDisplay, dragonSourceArmature } from '../../art';
import type { PymArmatureActor } from '../../art';
import { pymLockedAttackButtonFilters } from '../../controls/locked-filter';
import { pymGame } from '../../games';
import { formatPymCredits } from '../../PymCurrency';
import { pymPaidCannonCost, pymPaidCannonPose } from '../../weapons/PymPaidCannonRules';
import type { PymPaidCannonSpec } from '../../weapons/PymPaidCannonSource';
import { TEXTS } from '../texts';

const WIDTH = 80;
const HEIGHT = 100;
/** Where the figure stands in the button. */
const MIDDLE = { x: 40, y: 45 } as const;
const FIRST_FROST = 12;

export interface DockButtonState {
  readonly offered: boolean;
  readonly selected: boolean;
  /** The player has free shots, and buys none. */
  readonly freeAmmo: boolean;
  /**
   * Disables the button without greying it; only free shots bring the grey.
   */
  readonly blocked: boolean;
  /** The bet in money units; 0 while it isn't known. */
  readonly power: number;
}

/** A paid cannon in the dock, with its name and the price of a shot. It draws again only what has changed. */
export class DockButton {
  readonly type: number;
  /** As it stands on the button. */
  price = '';
  private readonly button: ActionButton;
  private readonly figure: PymArmatureActor;
  private readonly greysLocked: boolean;
  private clip = '';
  private word = '';

  constructor(
    dock: SceneNode,
    private readonly pack: number,
    private readonly spec: PymPaidCannonSpec,
    press: () => void,
  ) {
    const { body, button: row } = spec;
    this.type = row.bulletTypeID;
    this.greysLocked = pymGame(pack).dock.greysLocked;
    this.figure = dragonSourceArmature(body, row.idleAnimationName);
    const { x, y, scale } = pymPaidCannonPose(pack, this.type);
    // Shifts the button so that the figure, not the corner, lands on the pose point at any scale:
    // at scale 0.5 the left edge is 20 before x, and the figure's 40 inside the button shrinks to
    // the same 20.
    const left = x - MIDDLE.x * scale;
    this.button = new ActionButton(dock, body.enumNote, left, y - MIDDLE.y * scale, WIDTH, press, false, HEIGHT);
    const { node, label } = this.button;
    // The figure and its slots show the cannon, its name and its price, so the button's own
    // drawing and label go.
    node.scale(scale).draw.clear();
    label.visible = false;
    // A press that went on would aim and fire.
    for (const type of ['down', 'click'] as const) node.on(type, (event) => event.stop());
    node.add(this.figure.node, 0).at(MIDDLE.x, MIDDLE.y).input = 'off';
  }

  get enabled(): boolean {
    return this.button.enabled;
  }

  get visible(): boolean {
    return this.button.node.visible;
  }

  show(state: DockButtonState): void {
    const { offered, selected, power } = state;
    this.button.node.visible = offered;
    this.button.setPressed(selected);
    this.allow(state);
    this.playClip(state);
    if (this.spec.button.idleWordSlotName !== 'NULL') this.writeName(state);
    // A digit that the font lacks costs only the price.
    if (power > 0) attempt(() => this.writePrice(power));
  }

  /** A cannon that turns grey while free shots lock it stays opaque: its grey says it. */
  allow({ offered, freeAmmo, blocked }: DockButtonState): void {
    const { button, figure, greysLocked } = this;
    button.setEnabled(offered && !freeAmmo && !blocked);
    if (!greysLocked) return;
    // Compares with what the node wears now, so filters are made only when the lock begins or
    // ends.
    if (freeAmmo !== Boolean(figure.node.filters)) {
      figure.node.filters = freeAmmo ? pymLockedAttackButtonFilters() : undefined;
    }
    // Must follow `setEnabled`, so that this alpha is the one that stands.
    if (freeAmmo && offered && !blocked) button.node.alpha = 1;
  }

  private playClip({ selected, freeAmmo }: DockButtonState): void {
    const { runAnimationName, disableAnimationName, idleAnimationName } = this.spec.button;
    // Where locked cannons turn grey by filter, the idle clip goes on under free shots; elsewhere
    // the disabled clip tells of them. Being selected outranks both.
    const resting = freeAmmo && !this.greysLocked ? disableAnimationName : idleAnimationName;
    const clip = selected ? runAnimationName : resting;
    if (clip === this.clip) return;
    this.clip = clip;
    this.figure.play(clip, this.greysLocked && !selected ? 1 : 0);
  }

  private writeName({ freeAmmo }: DockButtonState): void {
    const cannon = `Battle_UI_Extragun_0${this.type === FIRST_FROST ? 1 : 2}`;
    // Type 12 under free shots gives `Battle_UI_Extragun_01_MSG_Disable_cn_png`; any other type
    // takes `02`.
    const word = `${cannon}_MSG${freeAmmo ? '_Disable' : ''}_cn_png`;
    const image = word === this.word ? undefined : dragonImageFrame(word);
    if (!image) return;
    // Kept only once the image is found, so a missing one is looked up again at the next `show`.
    this.word = word;
    const node = new SceneNode(word);
    // Centres the picture on the slot: with width 60 and no offset it is drawn from -30.
    node.draw.image(image.texture, image.offsetX - image.width / 2, image.offsetY - image.height / 2);
    dragonSlotDisplay(this.figure.armature.getSlot(this.spec.button.idleWordSlotName), node);
  }

  private writePrice(power: number): void {
    const { body, button, font } = this.spec;
    const price = formatPymCredits(pymPaidCannonCost(this.pack, this.type, power));
    if (price === this.price) return;
    dragonSlotDisplay(this.figure.armature.getSlot(button.betWordBoneName), dragonBitmapLabel(price, font));
    // Set after the label is in its slot: if making the label throws, the old price and caption
    // stay and the next `show` tries again.
    this.price = price;
    this.button.setCaption(TEXTS.paidCannon(body.enumNote, price));
  }

  dispose(): void {
    this.figure.dispose();
    this.button.node.destroy();
  }

  evidence() {
    const { type, enabled, visible, price, spec } = this;
    return { type, armature: spec.body.armatureName, enabled, visible, price };
  }
}
