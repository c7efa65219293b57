/*
 * Draws the menu as a skeleton and lays invisible press areas over its bones. A press changes the
 * state at once and starts a clip; each tick then advances the skeleton, moves the areas to their
 * bones and shows just those that fit the state. Where the art has no menu, or its way home can't
 * be found on the skeleton, a plain button leads out instead. Sound and decorations are two flags
 * kept here, which also decide the images on their rows.
 */
import { ActionButton } from '../../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../../engine/index';
import { MIRROR7011_MENU, type M7011MenuButton } from '../../../../src/mirror7011/art';
import { shield, takePresses } from '../../../kit/controls/presses';
import { VexaSpine38 } from '../../../kit/skeleton';
import type { M7011Art } from '../../art';
import { MENU_TEXTS } from '../../texts';
import { SCENE } from '../M7011Layers';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import type { Guide } from './Guide';

const PLACE = { x: -740, y: -300 };
const TAB = 74;
const BOARD = { width: 140, height: 640 };
const SOUNDS = { open: 201, close: 202 };
/** For a menu that has no way home. */
const PLAIN_HOME = { x: 22, y: 18, width: 150, height: 48 };
/**
 * In seconds. After a pause of 500 ms the skeleton moves on by 0.08 s only, while a usual frame of
 * 16 ms passes unchanged as 0.016 s.
 */
const LONGEST_STEP = 0.08;

/**
 * A box centred on its node, since the node sits on the bone: 74 by 74 starts at -37, -37.
 */
const around = (width: number, height: number) => ({ x: -width / 2, y: -height / 2, width, height });

/** The menu at the left edge: the way out, sound, decorations and help. */
export class Options implements M7011Part {
  private readonly figure: VexaSpine38 | undefined;
  private readonly buttons: readonly M7011MenuButton[];
  /** What takes presses hangs on the skeleton's bones and moves with them. */
  private readonly areas: { readonly bone: string; readonly node: SceneNode; readonly when: 'open' | 'closed' }[] = [];
  /** There is always a way out. */
  private readonly plainHome: ActionButton | undefined;
  private readonly flags = { SOUND: true, EX: true };
  private isOpen = false;
  private before: number | undefined;

  constructor(
    private readonly table: M7011Table,
    private readonly guide: Guide,
  ) {
    const { layers, art } = table;
    const { menu } = art;
    // Has to be set before show runs, which makes one press area for each of these rows.
    this.buttons = menu?.buttons.filter(({ enable }) => enable) ?? [];
    this.figure = menu && this.show(menu);
    const home = this.buttons.find(({ enumName }) => enumName === 'HOME');
    const way = home ? [MIRROR7011_MENU.bones.closedTab, home.areaSlotName] : [];
    // The way home needs both the tab that opens the menu and the row in it. The length is tested
    // too, because every is true for an empty list, and without a HOME row there would be no way
    // out.
    if (way.length && way.every((bone) => this.figure?.boneTransform(bone))) return;
    const { x, y, width, height } = PLAIN_HOME;
    const holder = layers.menu.add(new SceneNode('home'));
    this.plainHome = new ActionButton(holder, MENU_TEXTS.HOME, x, y, width, () => this.leave(), false, height);
  }

  private show({ figure }: NonNullable<M7011Art['menu']>): VexaSpine38 {
    const actor = new VexaSpine38(figure);
    this.table.layers.menu.add(actor.node).at(SCENE.width / 2 + PLACE.x, SCENE.height / 2 + PLACE.y);
    actor.node.input = 'through';
    for (const slot of MIRROR7011_MENU.hidden) actor.hideSlot(slot);
    const { bones, clips } = MIRROR7011_MENU;
    const area = (bone: string, when: 'open' | 'closed') => {
      const node = actor.node.add(new SceneNode(bone));
      this.areas.push({ bone, node, when });
      return node;
    };
    shield(area(bones.board, 'open'), around(BOARD.width, BOARD.height));
    for (const row of this.buttons) {
      const box = around(row.areaWidth, row.areaHeight);
      takePresses(area(row.areaSlotName, 'open'), box, MENU_TEXTS[row.enumName], { click: () => this.act(row) });
    }
    const tab = around(TAB, TAB);
    takePresses(area(bones.openTab, 'open'), tab, MENU_TEXTS.close, { click: () => this.turn(false) });
    takePresses(area(bones.closedTab, 'closed'), tab, MENU_TEXTS.open, { click: () => this.turn(true) });
    // Both flags start as true, so the images are set to match before the first frame.
    this.showFlags(actor);
    actor.play(clips.closed, true);
    return actor;
  }

  /** A double tap may ask for it twice before the next frame. */
  private turn(opens: boolean): void {
    // A repeat would start the clip and the sound once more.
    if (opens === this.isOpen) return;
    const { clips } = MIRROR7011_MENU;
    this.table.host.stop();
    this.isOpen = opens;
    this.figure?.play(this.isOpen ? clips.open : clips.close, false, true);
    this.table.sounds.effect(this.isOpen ? SOUNDS.open : SOUNDS.close);
  }

  private act(row: M7011MenuButton): void {
    const { table, flags } = this;
    const { enumName: action } = row;
    if (action === 'HOME') return this.leave();
    table.host.stop();
    if (action === 'HELP') {
      table.sounds.effect(SOUNDS.open);
      this.guide.open();
    } else {
      // HOME and HELP are dealt with above, so the action is SOUND or EX, the two keys of flags.
      const isOn = (flags[action] = !flags[action]);
      if (action === 'SOUND') table.sounds.enable(isOn);
      else table.extras = isOn;
      table.sounds.effect(isOn ? row.onSoundID : row.offSoundID);
      // The figure exists here, since rows get their presses only in show, which makes it.
      this.showFlags(this.figure!);
    }
  }

  private leave(): void {
    this.table.host.stop();
    this.table.host.exit();
  }

  private showFlags(figure: VexaSpine38): void {
    for (const { enumName, imageBoneName, onImageName, offImageName } of this.buttons)
      if (enumName === 'SOUND' || enumName === 'EX')
        figure.setSlotAttachment(imageBoneName, this.flags[enumName] ? onImageName : offImageName);
  }

  tick(frame: number): void {
    const { figure, table, plainHome } = this;
    const { isFree } = table;
    // Help must not stay over a table that is no longer free, so it is closed from here in every
    // such frame.
    if (!isFree) this.guide.close();
    // An open menu lies over it.
    if (plainHome) plainHome.node.visible = isFree && !this.isOpen;
    if (!figure) return;
    // The first frame has none before it and counts as 0, and a clock that runs backwards does not
    // rewind the clip.
    figure.tick(Math.min(LONGEST_STEP, Math.max(0, frame - (this.before ?? frame)) / 1000));
    this.before = frame;
    for (const { bone, node, when } of this.areas) {
      const place = figure.boneTransform(bone);
      // Follows isOpen and not the clip, so the areas of the old state are gone by the next tick
      // even while the menu still moves. An area whose bone is missing stays hidden.
      node.visible = isFree && place !== undefined && (when === 'open') === this.isOpen;
      // Bones count upwards.
      if (place)
        node.setMatrix({ a: place.a, b: -place.c, c: -place.b, d: place.d, tx: place.worldX, ty: -place.worldY });
    }
  }
}
