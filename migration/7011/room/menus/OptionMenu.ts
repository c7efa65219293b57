import { MIRROR7011_MENU, MIRROR7011_ORIGINAL_UI, type M7011MenuButton } from '../../../../v2/src/mirror7011/art';
import { MIRROR7011_ROOM_TEXTS } from '../../../../v2/src/mirror7011/texts';
import type { Point } from '../../../../v2/src/records/geometry';
import { addNode, addText, setBox } from '../../page/engine/build';
import { cc } from '../../page/engine/cc';
import { remove } from '../../page/engine/classes';
import type { Figure, Node } from '../../page/engine/members';
import { loadNamed, packageUi } from '../art/named';
import type { Mirror7011Audio } from '../Audio';
import type { Reports } from '../Reports';
import { onTap, shield } from '../hand/tap';

export interface OptionMenuHooks {
  readonly layer: Node;
  readonly audio: Mirror7011Audio;
  readonly reports: Reports;
  /** Nothing lies before the sea that wants the player's answer. */
  isFree(): boolean;
  stopFire(): void;
  /** Shows or hides what isn't needed to play. */
  extras(shown: boolean): void;
  openHelp(): void;
  leave(): void;
}

type Action = M7011MenuButton['enumName'] | 'OPEN' | 'CLOSE';

/** Takes presses over a bone of the figure, and goes along with it. */
interface Area {
  readonly bone: string;
  readonly node: Node;
  readonly when: 'open' | 'closed';
}

const PLACE: Point = { x: -740, y: 300 };
const PLAIN_WAY_OUT: Point = { x: -685, y: 278 };
const TAB = [74, 74] as const;
const BOARD = [140, 640] as const;
const OPENED = 201;
const CLOSED = 202;

/** The menu at the left edge: the way out, sound, extra effects and the help. Its buttons ride on the bones of a skeleton. */
export class OptionMenu {
  opened = false;
  private extras = true;
  private readonly node: Node;
  private figure: Figure | undefined;
  private buttons: readonly M7011MenuButton[] = MIRROR7011_ORIGINAL_UI.menu.buttons;
  private readonly areas: Area[] = [];

  constructor(private readonly hooks: OptionMenuHooks) {
    this.node = addNode(hooks.layer, 'OriginalBattleOptionMenu', PLACE);
  }

  /** There is always a way out: where the menu's art has none, it is a plain button. */
  async start(): Promise<void> {
    try {
      const data = await loadNamed(({ menu }) => menu, cc.sp!.SkeletonData);
      if (!this.node.isValid) return;
      const figure = this.node.addComponent(cc.sp!.Skeleton);
      figure.skeletonData = data;
      figure.setAnimation(0, MIRROR7011_MENU.clips.closed, true);
      if (!this.leadsHome(figure))
        this.buttons = (await packageUi().catch(() => undefined))?.menu.buttons ?? this.buttons;
      if (!this.node.isValid) return;
      this.figure = figure;
      this.addAreas();
      this.tick();
      if (!this.leadsHome(figure)) this.addPlainWayOut();
    } catch {
      if (!this.node.isValid) return;
      this.hooks.reports.once('MIRROR7011_MENU_ART');
      for (const figure of cc.sp ? this.node.getComponents(cc.sp.Skeleton) : []) remove(figure);
      this.figure = undefined;
      this.addPlainWayOut();
    }
  }

  /** The player can open the menu, and finds the way to the hall in it. */
  private leadsHome(figure: Figure): boolean {
    const home = this.buttons.find(({ enumName }) => enumName === 'HOME');
    return !!home && !!figure.findBone(MIRROR7011_MENU.bones.closedTab) && !!figure.findBone(home.areaSlotName);
  }

  private addPlainWayOut(): void {
    const label = addText(this.hooks.layer, 'Back', MIRROR7011_ROOM_TEXTS.home, PLAIN_WAY_OUT, {
      size: 26,
      box: [150, 48],
      outline: 3,
    });
    onTap(label.node, { run: this.hooks.leave });
  }

  private addAreas(): void {
    const { bones } = MIRROR7011_MENU;
    shield(this.addArea(bones.board, 'open', BOARD));
    for (const { areaSlotName, areaWidth, areaHeight, enumName } of this.buttons)
      this.addButton(areaSlotName, 'open', [areaWidth, areaHeight], enumName);
    this.addButton(bones.openTab, 'open', TAB, 'CLOSE');
    this.addButton(bones.closedTab, 'closed', TAB, 'OPEN');
  }

  private addArea(bone: string, when: Area['when'], size: readonly [number, number]): Node {
    const node = addNode(this.node, bone);
    setBox(node, size);
    this.areas.push({ bone, node, when });
    return node;
  }

  private addButton(bone: string, when: Area['when'], size: readonly [number, number], action: Action): void {
    const { reports, isFree, stopFire } = this.hooks;
    // A menu that is open already lies over whatever has come since: it can always be closed.
    const allows = () => isFree() || action === 'CLOSE';
    const run = () => reports.attempt('MIRROR7011_MENU_ACTION', () => this.act(action));
    onTap(this.addArea(bone, when, size), { allows, pressed: stopFire, run });
  }

  private act(action: Action): void {
    const { audio, leave, openHelp } = this.hooks;
    const { clips } = MIRROR7011_MENU;
    if (action === 'OPEN' || action === 'CLOSE') {
      // A double tap may ask for it twice before the next frame.
      if (this.opened === (action === 'OPEN')) return;
      this.opened = !this.opened;
      this.figure?.setAnimation(0, this.opened ? clips.open : clips.close, false);
      audio.play(this.opened ? OPENED : CLOSED);
    } else if (action === 'HOME') leave();
    else if (action === 'HELP') openHelp();
    else this.flip(action);
  }

  private flip(part: 'SOUND' | 'EX'): void {
    const { audio, extras } = this.hooks;
    const { onSoundID, offSoundID } = this.buttons.find(({ enumName }) => enumName === part)!;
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
    for (const { bone, node, when } of this.areas) {
      const place = figure.findBone(bone);
      node.active = !!place && (when === 'open') === this.opened;
      if (!place) continue;
      const { a, b, c, d, worldX, worldY } = place;
      node.setPosition(worldX, worldY);
      node.setScale(Math.hypot(a, c), Math.hypot(b, d));
      node.angle = (Math.atan2(c, a) * 180) / Math.PI;
    }
    const isOn = { SOUND: this.hooks.audio.diagnostics.enabled, EX: this.extras, HOME: true, HELP: true };
    for (const { enumName, imageBoneName, onImageName, offImageName } of this.buttons)
      if (figure.findSlot(imageBoneName))
        figure.setAttachment(imageBoneName, isOn[enumName] ? onImageName : offImageName);
    for (const name of MIRROR7011_MENU.hidden) {
      const slot = figure.findSlot(name);
      if (slot) slot.color.a = 0;
    }
  }
}
