/*
 * Builds the scene of a fortune wheel from its plan and repaints it on demand; it keeps no time of
 * its own. The constructor hangs a plate with the cells into the wheel armature, lays an unseen
 * start button over it and paints the first board. WheelShow then turns the plate through `angle`,
 * paints boards, raises cells one by one and shows the upgrade's text, which has to be written
 * before it can be shown. `wheelTotal` makes the separate board for the prize and shares
 * `writeTotal` with the scene's own.
 */
import { coverScreen, DIALOG_NAME } from '../../../../../client/src/ui/cover';
import { ActionButton } from '../../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../../engine/index';
import { requireValue } from '../../../../src/primitives';
import { WHEEL_CELLS as CELLS } from '../../../../src/pym/bonus/fortune-wheel';
import type { PymWheelPlan } from '../../../../src/records/pym';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import {
  dragonArmature,
  dragonImage,
  dragonMoney,
  dragonNumber,
  dragonSlotDisplay,
  dragonSlotImage,
  type Armature,
  type PymArmatureActor,
} from '../../art';
import { pinPicture } from '../slot-picture';
import { cellAngle, ringOf, worth, type Upgrade } from './wheel-plan';
import { TEXTS } from '../texts';

export const SKELETON = 'Bonus_Symbol_103';
const CELL_SKELETON = 'Bonus_Symbol_103_Wheel_Board';
/** What a wheel begins with. */
export const WHEEL_ART = [SKELETON, CELL_SKELETON];
const FONTS = {
  cell: 'Bonus_Symbol_103_WheelBoard_01_FNT',
  best: 'Bonus_Symbol_103_WheelBoard_02_FNT',
  add: 'Bonus_Symbol_103_Add_FNT',
  multiply: 'Bonus_Symbol_103_Xer_L1_FNT',
  multiplyHigh: 'Bonus_Symbol_103_Xer_L2_FNT',
  total: 'Bonus_Symbol_103_CreditEnd_FNT',
} as const;
const UPGRADE_ICONS = ['Bonus_Symbol_103_UPIcon_png', 'Bonus_Symbol_103_UPIcon'] as const;
const MASKS = ['GP_Mask_png', 'GP_Mask'] as const;
const CELL_SCALE = 0.7;
/** The colours of the nine wedges, so that no two neighbours are alike. */
const WEDGES = [2, 0, 1] as const;

/**
 * The names are tried in their order and the first picture that exists is taken; the result is
 * undefined if there is none.
 */
const firstImage = (names: readonly string[]) => names.map(dragonImage).find((image) => image !== undefined);

/** The pictures of a fortune wheel: a stage of its own over the battle, which takes every press. */
export class WheelArt {
  readonly root = new SceneNode(DIALOG_NAME).size(1280, 720);
  /** The whole scene, and the wheel that hangs in it. */
  readonly scene: PymArmatureActor;
  readonly wheel: Armature;
  readonly start: ActionButton;
  private readonly plate = new SceneNode('plate');
  private readonly cells: readonly PymArmatureActor[];
  private upgradeText: SceneNode | undefined;

  constructor(
    layer: SceneNode,
    private readonly plan: PymWheelPlan,
    actions: { stop(): void; start(): void },
  ) {
    const { root, plate } = this;
    layer.add(root);
    coverScreen(root, '#00192bb3', actions.stop);
    // Collects the actors made so far. If a later step throws, the caller gets no object on which
    // to call `dispose`, so the catch below has to release them from this list.
    const made: PymArmatureActor[] = [];
    const keep = (actor: PymArmatureActor) => (made.push(actor), actor);
    try {
      this.scene = keep(dragonArmature(SKELETON, 'TST', 'Start'));
      this.scene.play('Start', 1);
      root.add(this.scene.node).at(640, 360).scale(SOURCE_SCALE);
      dragonSlotImage(this.scene.armature, 'TST_LOGO', 'Bonus_Symbol_103_Logo_cn_png');
      const wheel = this.scene.armature.getSlot('Wheel')?.childArmature;
      requireValue(wheel, '7001_WHEEL_CHILD_MISSING');
      // The wheel must rest while the scene opens; WheelShow starts each of its clips when the
      // phase for it begins.
      wheel.animation.stop();
      this.wheel = wheel;
      const place = wheel.getSlot('Wheel_Board');
      requireValue(place, '7001_WHEEL_BOARD_SLOT_MISSING');
      dragonSlotDisplay(place, plate);
      this.cells = Array.from({ length: CELLS }, (_, i) => this.addCell(i, keep));
      this.start = this.addStart(actions.start);
    } catch (error) {
      // The stage would go on taking every press.
      for (const actor of made) actor.dispose();
      root.destroy();
      throw error;
    }
    const board = this.scene.armature.getSlot('CreditEnd')?.childArmature;
    if (board) writeTotal(board, dragonMoney(plan.reward, FONTS.total), Infinity);
    this.paint(0);
  }

  private addCell(index: number, keep: (actor: PymArmatureActor) => PymArmatureActor): PymArmatureActor {
    const cell = keep(dragonArmature(CELL_SKELETON, 'Wheel_Board', 'Idle'));
    // The pictures run 2, 0, 1, 2, 0, 1, 2, 0, 1, so the last cell and the first, which meet on
    // the round plate, differ as well.
    pinPicture(cell.armature.getSlot('Wheel_Board_01'), WEDGES[index % WEDGES.length]!);
    this.plate.add(cell.node).rotation = cellAngle(index);
    return cell;
  }

  /** An invisible button over the whole wheel. */
  private addStart(press: () => void): ActionButton {
    const place = this.wheel.getSlot('Wheel_BTN_Area');
    requireValue(place, '7001_ORIGINAL_WHEEL_TOUCH_SLOT_MISSING');
    // Only the drawing and the label are hidden; the button keeps its caption and its area, 960 by
    // 540 around the slot's origin. It stays disabled until WheelShow finds the wheel ready.
    const button = new ActionButton(this.root, TEXTS.startWheel, -480, -270, 960, press, false, 540);
    button.node.draw.clear();
    button.label.visible = false;
    dragonSlotDisplay(place, button.node, true);
    button.setEnabled(false);
    return button;
  }

  get angle(): number {
    return this.plate.rotation;
  }
  set angle(degrees: number) {
    this.plate.rotation = degrees;
  }

  /** Writes the amounts of a board, or one of them, and dresses the wheel for it. */
  paint(stage: number, only?: number): void {
    const { plan, cells, wheel } = this;
    const board = plan.boards[stage]!;
    // Taken over the whole board even when a single cell is painted, so a cell raised from 15 to
    // 20 gets its font by the new board while cells not yet raised keep their old look. Cells that
    // share the highest value all get the best font.
    const best = Math.max(...board);
    cells.forEach(({ armature }, i) => {
      if (only !== undefined && i !== only) return;
      const value = board[i]!;
      const amount =
        value === 0 ? upgradeIcon() : dragonMoney(worth(plan, value), value === best ? FONTS.best : FONTS.cell);
      // Centres the amount at its scaled width: one 100 wide gets x = -35.
      amount.scale(CELL_SCALE).x = (-amount.width * CELL_SCALE) / 2;
      dragonSlotDisplay(armature.getSlot('FNT'), amount);
    });
    pinPicture(wheel.getSlot('Wheel'), ringOf(plan, stage));
  }

  /** Raises one cell to what it is worth on a board. */
  change(stage: number, cell: number): void {
    // Painted first, so that the clip plays with the new amount in place. This also sets the ring
    // of the new board, from the first raised cell on.
    this.paint(stage, cell);
    this.cells[cell]!.play('FNT_Change', 1);
  }

  /** Prepares what an upgrade says; it is hidden yet. */
  writeUpgrade({ kind, by, high }: Upgrade): void {
    const { plan, wheel } = this;
    const add = kind === 'add';
    const label = add
      ? dragonMoney(worth(plan, by), FONTS.add, '+')
      : dragonNumber(`X${by}`, high ? FONTS.multiplyHigh : FONTS.multiply);
    label.x = -label.width / 2;
    label.visible = false;
    dragonSlotDisplay(wheel.getSlot(add ? 'Add_FNT' : 'Xer_FNT'), label);
    this.upgradeText = label;
  }

  showUpgrade(visible: boolean): void {
    // Hiding also forgets the label, so a later `true` does nothing until `writeUpgrade` has made
    // a new one.
    if (this.upgradeText) this.upgradeText.visible = visible;
    if (!visible) this.upgradeText = undefined;
  }

  pressButton(): void {
    this.wheel.getSlot('Press_BTN')?.childArmature?.animation.play('newAnimation', 1);
  }

  dispose(): void {
    // The cells are actors of their own beside the scene, so they are disposed one by one, as in
    // the constructor's catch.
    for (const cell of this.cells) cell.dispose();
    this.scene.dispose();
    this.root.destroy();
  }
}

function upgradeIcon(): SceneNode {
  const image = firstImage(UPGRADE_ICONS);
  // The size lets `paint` centre the icon just like an amount; without a picture the width is 0.
  const node = new SceneNode('upgrade').size(image?.width ?? 0, image?.height ?? 0);
  node.draw.image(image, 0, 0);
  return node;
}

/** The board with the whole prize, alone on the stage. */
export function wheelTotal(root: SceneNode, reward: number): PymArmatureActor {
  const board = dragonArmature(SKELETON, 'CreditEnd', 'newAnimation');
  board.play('newAnimation', 1);
  root.add(board.node).at(640, 360).scale(SOURCE_SCALE).input = 'off';
  writeTotal(board.armature, dragonMoney(reward, FONTS.total), 620);
  return board;
}

function writeTotal(board: Armature, amount: SceneNode, widest: number): void {
  const image = firstImage(MASKS);
  const shade = board.getSlot('Mask');
  if (image && shade) {
    const mask = new SceneNode('mask');
    mask.alpha = 0.7;
    mask.draw.image(image, -480, -270, 960, 540);
    dragonSlotDisplay(shade, mask);
  }
  dragonSlotImage(board, 'MSG', 'CreditEnd_MSG_cn_png');
  // Shrinks but never enlarges: 775 wide with a limit of 620 gives 0.8 and x = -310. A limit of
  // Infinity keeps the full size, and the lower bound of 1 avoids dividing by a width of 0.
  const fit = Math.min(1, widest / Math.max(1, amount.width));
  dragonSlotDisplay(board.getSlot('FNT'), amount.scale(fit).at((-amount.width * fit) / 2, 0));
}
