import type { Label } from '../../../../hosted/engine';
import { Node, sp, type NodeTouch } from '../../../../hosted/engine';
import { addNode, addText } from '../../../../hosted/kit/nodes';
import { MIRROR7011_MENU, MIRROR7011_ORIGINAL_UI, type M7011MenuButton } from '../../../../v2/src/mirror7011/art';
import type { Point } from '../../../../v2/src/records/geometry';
import { loadAsset } from '../../page/assets';
import type { Mirror7011Audio } from '../Audio';
import type { Reports } from '../Reports';
import { onTap } from '../hand/tap';
import { mirror7011BoneHit } from './bone-hit';

export interface OptionMenuHooks {
  readonly layer: Node;
  readonly audio: Mirror7011Audio;
  readonly reports: Reports;
  stopFire(): void;
  /** Shows or hides what isn't needed to play. */
  extras(shown: boolean): void;
  openHelp(): void;
  leave(): void;
}

/** A part of the menu under the pointer. "AREA" is the board itself, which does nothing. */
type Part = M7011MenuButton['enumName'] | 'TOGGLE' | 'AREA';

const PLACE: Point = { x: -740, y: 300 };
const FALLBACK: Point = { x: -685, y: 278 };
const TAB = 74;
const BOARD = { width: 140, height: 640 };
const OPENED = 201;
const CLOSED = 202;

/** The menu at the left edge: the way out, sound, extra effects and the help. Its buttons ride on the bones of a skeleton. */
export class OptionMenu {
  opened = false;
  private extras = true;
  private readonly node: Node;
  private figure: sp.Skeleton | undefined;

  constructor(private readonly hooks: OptionMenuHooks) {
    this.node = addNode(hooks.layer, 'OriginalBattleOptionMenu', PLACE);
  }

  /** There is always a way out: without its art the menu is one plain button. */
  async start(): Promise<void> {
    try {
      const data = await loadAsset(MIRROR7011_ORIGINAL_UI.menu, sp.SkeletonData);
      if (!this.node.isValid) return;
      const figure = this.node.addComponent(sp.Skeleton);
      figure.skeletonData = data;
      figure.setAnimation(0, MIRROR7011_MENU.clips.closed, true);
      this.figure = figure;
      this.listen();
      this.tick();
    } catch {
      if (!this.node.isValid) return;
      this.hooks.reports.once('MIRROR7011_MENU_ART');
      this.showFallback();
    }
  }

  private showFallback(): void {
    const figure = this.node.getComponent(sp.Skeleton);
    if (figure) this.node.removeComponent(figure);
    this.figure = undefined;
    this.node.setPosition(FALLBACK.x, FALLBACK.y);
    const label: Label = addText(this.node, 'Back', '返回大厅', undefined, { size: 26, box: [150, 48], outline: 3 });
    onTap(label.node, { run: this.hooks.leave });
  }

  /** Runs when the finger leaves the part on which it came. */
  private listen(): void {
    const { node } = this;
    const { TOUCH_START, TOUCH_END } = Node.EventType;
    let pressed: Part | undefined;
    const partAt = ({ point }: NodeTouch) => this.hit(point.x - node.position.x, point.y - node.position.y);
    node.on(TOUCH_START, (touch) => {
      touch.stop();
      pressed = partAt(touch);
      this.hooks.stopFire();
    });
    const release = (touch: NodeTouch) => {
      touch.stop();
      const part = partAt(touch);
      if (part && part === pressed) this.hooks.reports.attempt('MIRROR7011_MENU_ACTION', () => this.act(part));
      pressed = undefined;
    };
    node.on(TOUCH_END, release);
    // The node has no box: the stage calls a release over its parts a cancelled one.
    node.on(Node.EventType.TOUCH_CANCEL, release);
    node.view.hitArea = (x, y) => this.hit(x, -y) !== undefined;
  }

  /** From the menu's own origin, y upwards. */
  hit(x: number, y: number): Part | undefined {
    const { bones } = MIRROR7011_MENU;
    const isOn = (bone: string, width: number, height: number) =>
      mirror7011BoneHit(this.figure?.findBone(bone), x, y, width, height);
    if (isOn(this.opened ? bones.openTab : bones.closedTab, TAB, TAB)) return 'TOGGLE';
    if (!this.opened) return undefined;
    const row = MIRROR7011_ORIGINAL_UI.menu.buttons.find((button) =>
      isOn(button.areaSlotName, button.areaWidth, button.areaHeight),
    );
    return row?.enumName ?? (isOn(bones.board, BOARD.width, BOARD.height) ? 'AREA' : undefined);
  }

  private act(part: Part): void {
    const { audio, leave, openHelp } = this.hooks;
    const { clips } = MIRROR7011_MENU;
    if (part === 'AREA') return;
    audio.unlock();
    if (part === 'TOGGLE') {
      this.opened = !this.opened;
      this.figure?.setAnimation(0, this.opened ? clips.open : clips.close);
      audio.play(this.opened ? OPENED : CLOSED);
    } else if (part === 'HOME') leave();
    else if (part === 'HELP') openHelp();
    else this.flip(part);
  }

  private flip(part: 'SOUND' | 'EX'): void {
    const { audio, extras } = this.hooks;
    const { onSoundID, offSoundID } = MIRROR7011_ORIGINAL_UI.menu.buttons.find(({ enumName }) => enumName === part)!;
    if (part === 'SOUND') {
      audio.setEnabled(!audio.diagnostics.enabled);
      return audio.play(onSoundID);
    }
    this.extras = !this.extras;
    extras(this.extras);
    audio.play(this.extras ? onSoundID : offSoundID);
  }

  /** Clips show pictures of their own; the switches' pictures say what is on. */
  tick(): void {
    const { figure } = this;
    if (!figure) return;
    const isOn = { SOUND: this.hooks.audio.diagnostics.enabled, EX: this.extras, HOME: true, HELP: true };
    for (const { enumName, imageBoneName, onImageName, offImageName } of MIRROR7011_ORIGINAL_UI.menu.buttons)
      if (figure.findSlot(imageBoneName))
        figure.setAttachment(imageBoneName, isOn[enumName] ? onImageName : offImageName);
    for (const name of MIRROR7011_MENU.hidden) {
      const slot = figure.findSlot(name);
      if (slot) slot.color.a = 0;
    }
  }
}
