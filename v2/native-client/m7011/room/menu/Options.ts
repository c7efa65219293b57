import { SceneNode } from '../../../../../engine/index';
import { MIRROR7011_MENU, MIRROR7011_ORIGINAL_UI, type M7011MenuButton } from '../../../../src/mirror7011/art';
import { shield, takePresses } from '../../../kit/controls/presses';
import { VexaSpine38 } from '../../../kit/skeleton';
import { MENU_TEXTS } from '../../texts';
import { SCENE } from '../M7011Layers';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import type { Guide } from './Guide';

const PLACE = { x: -740, y: -300 };
const TAB = 74;
const BOARD = { width: 140, height: 640 };
const SOUNDS = { open: 201, close: 202 };
const LONGEST_STEP = 0.08;

const around = (width: number, height: number) => ({ x: -width / 2, y: -height / 2, width, height });

/** The menu at the left edge: the way out, sound, decorations and help. */
export class Options implements M7011Part {
  private readonly actor: VexaSpine38;
  /** What takes presses hangs on the skeleton's bones and moves with them. */
  private readonly areas: { readonly bone: string; readonly node: SceneNode; readonly when: 'open' | 'closed' }[] = [];
  private readonly flags = { SOUND: true, EX: true };
  private isOpen = false;
  private before: number | undefined;

  constructor(
    private readonly table: M7011Table,
    private readonly guide: Guide,
  ) {
    const { layers, art } = table;
    const actor = new VexaSpine38(art.menu);
    this.actor = actor;
    layers.menu.add(actor.node).at(SCENE.width / 2 + PLACE.x, SCENE.height / 2 + PLACE.y);
    actor.node.input = 'through';
    for (const slot of MIRROR7011_MENU.hidden) actor.hideSlot(slot);
    const { bones, clips } = MIRROR7011_MENU;
    shield(this.area(bones.board, 'open'), around(BOARD.width, BOARD.height));
    for (const row of MIRROR7011_ORIGINAL_UI.menu.buttons) {
      if (!row.enable) continue;
      const click = () => this.act(row);
      takePresses(
        this.area(row.areaSlotName, 'open'),
        around(row.areaWidth, row.areaHeight),
        MENU_TEXTS[row.enumName],
        {
          click,
        },
      );
    }
    const tab = around(TAB, TAB);
    takePresses(this.area(bones.openTab, 'open'), tab, MENU_TEXTS.close, { click: () => this.toggle() });
    takePresses(this.area(bones.closedTab, 'closed'), tab, MENU_TEXTS.open, { click: () => this.toggle() });
    this.showFlags();
    actor.play(clips.closed, true);
  }

  private area(bone: string, when: 'open' | 'closed'): SceneNode {
    const node = this.actor.node.add(new SceneNode(bone));
    this.areas.push({ bone, node, when });
    return node;
  }

  private toggle(): void {
    const { clips } = MIRROR7011_MENU;
    this.table.host.stop();
    this.isOpen = !this.isOpen;
    this.actor.play(this.isOpen ? clips.open : clips.close, false, true);
    this.table.sounds.effect(this.isOpen ? SOUNDS.open : SOUNDS.close);
  }

  private act(row: M7011MenuButton): void {
    const { table, flags } = this;
    const { enumName: action } = row;
    table.host.stop();
    if (action === 'HOME') table.host.exit();
    else if (action === 'HELP') {
      table.sounds.effect(SOUNDS.open);
      this.guide.open();
    } else {
      const isOn = (flags[action] = !flags[action]);
      if (action === 'SOUND') table.sounds.enable(isOn);
      else table.extras = isOn;
      table.sounds.effect(isOn ? row.onSoundID : row.offSoundID);
      this.showFlags();
    }
  }

  private showFlags(): void {
    for (const { enumName, imageBoneName, onImageName, offImageName } of MIRROR7011_ORIGINAL_UI.menu.buttons)
      if (enumName === 'SOUND' || enumName === 'EX')
        this.actor.setSlotAttachment(imageBoneName, this.flags[enumName] ? onImageName : offImageName);
  }

  tick(frame: number): void {
    const { actor, table } = this;
    actor.tick(Math.min(LONGEST_STEP, Math.max(0, frame - (this.before ?? frame)) / 1000));
    this.before = frame;
    const { isFree } = table;
    if (!isFree) this.guide.close();
    for (const { bone, node, when } of this.areas) {
      const place = actor.boneTransform(bone);
      node.visible = isFree && place !== undefined && (when === 'open') === this.isOpen;
      // Bones count upwards.
      if (place)
        node.setMatrix({ a: place.a, b: -place.c, c: -place.b, d: place.d, tx: place.worldX, ty: -place.worldY });
    }
  }
}
