/*
 * Shows which way of aiming is on and marks the fish that is aimed at. The buttons and the reticle
 * are built once their art has loaded, and each step after a wait checks that its parent node
 * still stands. From then on the methods below push the hand's state into what is drawn, so
 * nothing here decides what is fired at. A tap goes out through the click callback with the row's
 * id, and the button changes its look at the next render.
 */
import type { M7011AimButtonRow, M7011AssetRef } from '../../../../v2/src/mirror7011/art';
import { mirror7011AutoWaiting } from '../../../../v2/src/mirror7011/auto-fire';
import { expectAssets, loadAsset } from '../../page/engine/assets';
import { addNode, addPicture, setBox } from '../../page/engine/build';
import { cc } from '../../page/engine/cc';
import type { Figure, Label, Picture, Sprite } from '../../page/engine/members';
import type { RoomTable } from '../art/table';
import type { RoomParts } from '../parts';
import type { AimMode } from './Hand';
import type { Tracked } from './Sight';
import { onTap } from './tap';

type Look = keyof M7011AimButtonRow['words'];

interface ModeButton {
  readonly row: M7011AimButtonRow;
  readonly figure: Figure;
  readonly word: Sprite;
  /**
   * A word whose picture failed to load stays undefined here, and placeWord hides it.
   */
  readonly frames: Readonly<Record<Look, Picture | undefined>>;
  /**
   * Undefined until the first render, which makes that render start an animation and keeps taps
   * out before it.
   */
  look: Look | undefined;
}

/**
 * Row id of the button for automatic fire. A row with any other id is treated as a lock button.
 */
const AUTO = 4;
const BUTTONS_X = 700;

/** Has the buttons' art come while the rest of the room does. */
export function expectAimButtons({ aimButtons = [] }: RoomTable): void {
  const spines = aimButtons.map(({ spine }) => spine);
  // Without the Spine module the skeletons are not asked for, but the word pictures still are.
  if (cc.sp) expectAssets(spines, cc.sp.SkeletonData);
  const words = aimButtons.flatMap(({ words: { off, on, disabled } }) => [off, on, disabled]);
  expectAssets(words, cc.SpriteFrame);
}

/** The buttons that lock on a fish or fire by themselves, and the sign around the fish that is aimed at. */
export class Mirror7011AimUi {
  private readonly buttons: ModeButton[] = [];
  private reticle: Figure | undefined;
  /**
   * Id of the fish that the reticle last went to, so that its entrance plays once for each new
   * target.
   */
  private marked: string | undefined;
  private readonly notice: Label;

  constructor(
    private readonly parts: RoomParts,
    private readonly click: (id: number) => void,
  ) {
    this.notice = parts.screen.addNotice('AutoFireNotice', [800, 44]);
  }

  async start(): Promise<void> {
    const rows = this.parts.art.table.aimButtons ?? [];
    // The rows load side by side, so the list is in order of arrival. Render finds a button's role
    // by its row id and not by its place.
    await Promise.all(rows.map((row) => this.addButton(row)));
  }

  async loadLate(): Promise<void> {
    const { aimReticle } = this.parts.art.table;
    if (!aimReticle) return;
    const figure = await this.figure('MIRROR7011_AIM_RETICLE', aimReticle.spine);
    const { marks } = this.parts.screen;
    if (!figure || !marks.isValid) return;
    const node = addNode(marks, 'OriginalTargetAim');
    node.active = false;
    // The module is there at this point: figure throws without it, so no skeleton data could have
    // come.
    this.reticle = node.addComponent(cc.sp!.Skeleton);
    this.reticle.skeletonData = figure;
  }

  private figure(code: string, asset: M7011AssetRef | undefined): Promise<object | undefined> {
    return this.parts.reports.optional(code, async () => {
      if (!asset || !cc.sp) throw new Error(code);
      return loadAsset(asset, cc.sp.SkeletonData);
    });
  }

  private async addButton(row: M7011AimButtonRow): Promise<void> {
    const { reports, screen } = this.parts;
    const word = (look: Look) =>
      reports.optional(`MIRROR7011_AIM_WORD_${look.toUpperCase()}:${row.id}`, () =>
        loadAsset(row.words[look], cc.SpriteFrame),
      );
    const [data, off, on, disabled] = await Promise.all([
      this.figure(`MIRROR7011_AIM_BUTTON:${row.id}`, row.spine),
      word('off'),
      word('on'),
      word('disabled'),
    ]);
    // Button art is required, while the words are not. The controls may also have been destroyed
    // during the wait.
    if (!data || !screen.controls.isValid) return;
    const node = addNode(screen.controls, row.enumName, { x: BUTTONS_X, y: row.positionY });
    setBox(node, [row.areaWidth, row.areaHeight]);
    const figure = node.addComponent(cc.sp!.Skeleton);
    figure.skeletonData = data;
    const sprite = addPicture(node, 'LocalizedWord', null).getComponent(cc.Sprite)!;
    const button: ModeButton = { row, figure, word: sprite, frames: { off, on, disabled }, look: undefined };
    onTap(node, {
      allows: () => button.look !== undefined && button.look !== 'disabled',
      run: () => this.click(row.id),
    });
    this.buttons.push(button);
  }

  render(canAim: boolean, canAuto: boolean, mode: AimMode): void {
    for (const button of this.buttons) {
      // With mode 'lock', canAim true and canAuto false, the lock button is 'on' and the automatic
      // one 'disabled'. Being disabled goes before being on.
      const isAuto = button.row.id === AUTO;
      const isOn = mode === (isAuto ? 'auto' : 'lock');
      const look = !(isAuto ? canAuto : canAim) ? 'disabled' : isOn ? 'on' : 'off';
      // Setting the animation again would start its loop from the beginning, so that is done on a
      // change alone. The word is placed in each render because its bone moves with the animation.
      if (look !== button.look) show(button, look);
      placeWord(button, look);
    }
  }

  /** Says why automatic fire rests. */
  tellAwaited(symbols: readonly number[] | undefined): void {
    const { notice } = this;
    notice.node.active = symbols !== undefined;
    if (symbols) notice.string = mirror7011AutoWaiting(symbols);
  }

  aimAt(target: Tracked | undefined): void {
    const { reticle } = this;
    if (!reticle) return;
    reticle.node.active = target !== undefined;
    if (target) reticle.node.setPosition(target.point.x, target.point.y);
    // The position above follows the fish in every call, but scale and animation wait for another
    // id. Losing the target clears the mark, so the same fish found again gets the entrance anew.
    if (target?.fish.id === this.marked) return;
    this.marked = target?.fish.id;
    if (!target) return;
    const scale = this.parts.art.table.aimReticle?.symbols?.[target.fish.symbolId]?.upScale ?? 1;
    reticle.node.setScale(scale, scale);
    reticle.setAnimation(0, 'In', false);
    // Queued on the same track, the loop begins when the entrance has ended.
    reticle.addAnimation(0, 'Loop', true);
  }
}

function show(button: ModeButton, look: Look): void {
  const { row, figure, word, frames } = button;
  const clips = { off: row.idleAnimationName, on: row.runAnimationName, disabled: row.disableAnimationName };
  button.look = look;
  figure.setAnimation(0, clips[look], true);
  word.spriteFrame = frames[look] ?? null;
}

/** The word rides on a bone of the button. */
function placeWord({ row, figure, word, frames }: ModeButton, look: Look): void {
  const name = { off: row.idleWordSlotName, on: row.runWordSlotName, disabled: row.disableWordBoneName }[look];
  // The disabled look names a bone where the others name a slot, so a name that fits no slot is
  // looked up among the bones.
  const slot = figure.findSlot(name);
  const bone = slot?.bone ?? figure.findBone(name);
  word.node.active = !!bone && !!frames[look] && (!slot || slot.color.a > 0);
  // Bone coordinates are relative to the skeleton's node. The word is a child of that node, so
  // they serve as its position unchanged.
  if (bone) word.node.setPosition(bone.worldX, bone.worldY);
}
