/*
 * Shows one owned cannon at a time and asks the authority to equip it. Each change of state, be it
 * a turn or a request that starts or ends, redraws the whole dialog from the selected index, the
 * busy flag and the caller's data. The caller owns the dialog's life: closing only tells the
 * caller, who then disposes of it.
 */
import { catalogCannon } from '../../../client/src/fishing/cannons/FishingCannonVisuals';
import { FISHING_UI_CATALOG } from '../../../client/src/shared/fishingUiCatalog';
import { SPRITE_IDS } from '../../../client/src/shared/spriteIds';
import { AccessibleButton } from '../../../client/src/ui/AccessibleButton';
import { coverScreen, DIALOG_NAME } from '../../../client/src/ui/cover';
import { ActionButton, text } from '../../../client/src/ui/Theme';
import { assets, frames, SceneNode } from '../../../engine/index';
import type { HallWallet } from '../../src/records/hall';
import { attempt } from '../battle-base/attempt';
import { DIALOG_INK, frame, originalButton } from '../hall/skin';
import { CannonArt, drawCannonBase } from './CannonArt';
import { TEXTS } from './texts';

type OwnedCannon = HallWallet['cannons'][number];

export interface CannonPickerOptions {
  /** Shared with the caller: `equipped` follows the player's choice. */
  data: Pick<HallWallet, 'cannons' | 'equipped'>;
  /** Ids that the room admits. */
  allowed: readonly string[];
  /** Settles when the authority has answered. */
  equip(id: string): Promise<unknown>;
  /**
   * The dialog stays until the caller calls `dispose`.
   */
  close(): void;
  error(failure: unknown): void;
}

/** The dialog in which a player looks through the own cannons and puts one in place. */
export class CannonPicker {
  readonly root = new SceneNode(DIALOG_NAME).size(1280, 720);
  /**
   * An index into `data.cannons`, not an id.
   */
  private selected: number;
  private busy = false;
  private art: CannonArt | undefined;

  constructor(
    parent: SceneNode,
    private readonly options: CannonPickerOptions,
  ) {
    const { root } = this;
    const { cannons, equipped } = options.data;
    // An equipped id that isn't in the list gives -1, which becomes 0 and opens the first cannon.
    this.selected = Math.max(
      0,
      cannons.findIndex(({ id }) => id === equipped),
    );
    coverScreen(root, '#00192baa');
    parent.add(root);
    this.draw();
    // Reads `art` anew at each frame, so one registration serves every cannon that is shown later.
    frames.each(root, (now) => this.art?.tick(now));
  }

  draw(): void {
    const { root, busy, selected } = this;
    const { cannons } = this.options.data;
    // Before the children are destroyed, as the art has its nodes among them. Clearing the field
    // keeps the frame callback off a disposed cannon when the next one can't be drawn.
    this.art?.dispose();
    this.art = undefined;
    root.destroyChildren();
    const board = root.add(new SceneNode());
    frame(board, SPRITE_IDS.dialogPanel, 106, 64, 1068, 592);
    frame(board, SPRITE_IDS.dialogTitle, 106, 64, 1068, 74);
    this.line(TEXTS.changeCannon, 330, 78, 34, 620, 50, '#ffffff');
    this.closeButton();

    const cannon = cannons[selected];
    if (cannon) {
      this.show(cannon);
      this.line(`${selected + 1} / ${cannons.length}`, 480, 460, 22, 320, 32);
      const turn = (caption: string, x: number, step: 1 | -1) =>
        originalButton(root, caption, x, 298, 130, () => this.turn(step), 60).setEnabled(!busy && cannons.length > 1);
      turn(TEXTS.previousCannon, 180, -1);
      turn(TEXTS.nextCannon, 970, 1);
      this.equipButton(cannon);
    } else {
      this.line(TEXTS.noCannon, 440, 300, 28, 400, 40);
    }
    // The buttons above are new nodes, so their accessible counterparts have to be brought in
    // line.
    AccessibleButton.syncAll();
  }

  dispose(): void {
    this.art?.dispose();
    this.root.destroy();
    AccessibleButton.syncAll();
  }

  private turn(step: 1 | -1): void {
    const { length } = this.options.data.cannons;
    // Adding the length keeps the remainder from going negative: back from 0 of 3 is (0 + 3 - 1) %
    // 3 = 2. An empty list never gets here, since the turn buttons are made only for a cannon.
    this.selected = (this.selected + length + step) % length;
    this.draw();
  }

  private async equip(id: string): Promise<void> {
    const { data, equip, error } = this.options;
    // Set and drawn before the wait, so that turning, closing and a second request are disabled
    // until the answer is in.
    this.busy = true;
    this.draw();
    try {
      await equip(id);
      // The caller may have disposed of the dialog during the wait; then its data is left alone
      // and nothing is redrawn. A refusal skips this line, so the old choice stands, and it is
      // reported even after disposal.
      if (!this.root.destroyed) data.equipped = id;
    } catch (failure) {
      error(failure);
    }
    this.busy = false;
    if (!this.root.destroyed) this.draw();
  }

  /** The cannon on its base, as large as the board allows. */
  private show({ id, stars }: OwnedCannon): void {
    const entry = catalogCannon(Number(id));
    // An id that the catalogue doesn't know still gets a title, made from the id.
    this.line(TEXTS.cannon(entry?.name ?? TEXTS.unnamedCannon(id), stars), 300, 163, 30, 680, 44);
    const mount = this.root.add(new SceneNode());
    mount.input = 'off';
    drawCannonBase(mount, Number(id), 160, 100);
    // The base is drawn on the mount itself and the cannon is its child, so the cannon lies on
    // top. If its art can't be made, the base remains alone.
    this.art = attempt(() => new CannonArt(Number(id), mount));
    // An animated cannon should have its pose for this moment before it is measured.
    this.art?.tick(performance.now());
    const { x, y, width, height } = mount.bounds();
    // Enlarges by 1.5 at most. Bounds of 400 by 100 give min(1.5, 1.075, 2.32) = 1.075. The lower
    // limit of 1 avoids dividing by zero when nothing was drawn.
    const scale = Math.min(1.5, 430 / Math.max(1, width), 232 / Math.max(1, height));
    // Puts the centre of the bounds, not the mount's origin, at 640, 330: with scale 1, x -50 and
    // width 200 the mount goes to 590.
    mount.scale(scale).at(640 - (x + width / 2) * scale, 330 - (y + height / 2) * scale);
  }

  private closeButton(): void {
    const { root, busy, options } = this;
    const button = new ActionButton(root, TEXTS.closeCannons, 1094, 70, 65, () => options.close(), false, 65);
    button.setEnabled(!busy);
    const icon = assets.texture(FISHING_UI_CATALOG.hud.back);
    // Without the picture the button keeps its drawn face and its caption.
    if (!icon) return;
    button.node.draw.clear().image(icon, 0, 0, 65, 65);
    button.label.visible = false;
  }

  private equipButton({ id }: OwnedCannon): void {
    const { busy, options } = this;
    const equipped = id === options.data.equipped;
    const allowed = options.allowed.includes(id);
    // The order matters: a cannon in place reads as equipped even where the room doesn't admit it.
    // The button works only in the one case in which it offers to equip.
    const caption = busy ? TEXTS.equipping : equipped ? TEXTS.equipped : allowed ? TEXTS.equip : TEXTS.notHere;
    originalButton(this.root, caption, 490, 564, 300, () => void this.equip(id)).setEnabled(
      !busy && !equipped && allowed,
    );
  }

  private line(value: string, x: number, y: number, size: number, width: number, height: number, color = DIALOG_INK) {
    const label = text(this.root, value, x, y, size, color, width).restyle({ align: 'center', valign: 'middle' });
    label.height = height;
  }
}
