/*
 * Lets the player choose target groups and a number of shots, and then starts the gunner's
 * automatic fire. The menu part owns the choice, and the board only draws it: each option gets one
 * function that reads the state and one that changes it. A press changes the state and then
 * redraws all options. The choice outlives the menu, while the board is built anew at each opening
 * and goes with its node.
 */
import { ActionButton, text } from '../../../../../client/src/ui/Theme';
import { SceneNode, type Label } from '../../../../../engine/index';
import {
  MIRROR7011_AUTO_COUNTS as COUNTS,
  MIRROR7011_AUTO_GROUPS as GROUPS,
  MIRROR7011_AUTO_TEXTS as TEXTS,
} from '../../../../src/mirror7011/auto-fire';
import { fail } from '../../../../src/primitives';
import { boxOf, drawM7011Sprite, mountM7011Ui, type M7011Art, type M7011UiNode, type M7011UiView } from '../../art';
import { SCENE } from '../M7011Layers';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import type { Gunner } from './Gunner';

const COLORS = { on: '#ffe097', off: '#d8e8f0', missing: '#ffb08a' };
const SCALE = 0.9;

const GROUP = 'SimpleMode/Group/Layout/Toggle-';
const COUNT = 'SimpleMode/Count/ToggleGroup/Toggle-';
const HEADING = 'SimpleMode/Group/LabelContent';
const [CANCEL, START] = ['SimpleMode/CancelButton', 'SimpleMode/ConfirmButton'];
/**
 * Nodes of the mounted board that this menu hides.
 */
const UNUSED = ['ExpertMode', 'SimpleMode/SwitchButton'];
/** The game has a picture for it. */
const ENDLESS = '∞';
/**
 * The keys are paths in the board's tree. The options there count from 1, the lists from 0, hence
 * the `i + 1`.
 */
const WORDS: ReadonlyMap<string, string> = new Map([
  ['SimpleMode/Group/LabelTitle', TEXTS.title],
  [HEADING, TEXTS.groups],
  ['SimpleMode/Count/TitleLabel', TEXTS.shots],
  [`${CANCEL}/Label`, TEXTS.cancel],
  [`${START}/Label`, TEXTS.start],
  ...GROUPS.map(({ caption }, i) => [`${GROUP}${i + 1}/Label`, caption] as const),
  ...COUNTS.map((count, i) => [`${COUNT}${i + 1}/Label`, Number.isFinite(count) ? String(count) : ENDLESS] as const),
]);

/** Where the player says what automatic fire aims at, and for how many shots. His choice holds as long as the room. */
export class AutoMenu implements M7011Part {
  /**
   * Places in GROUPS, not symbols; several may be chosen, and even none, which `START` refuses.
   */
  private readonly groups = new Set([0]);
  /**
   * A place in COUNTS. It begins with the last one, on whose label the board draws the infinity
   * picture.
   */
  private count = COUNTS.length - 1;
  private menu: SceneNode | undefined;

  constructor(
    private readonly table: M7011Table,
    private readonly gunner: Gunner,
  ) {}

  get isOpen(): boolean {
    return this.menu !== undefined;
  }

  open(): void {
    const { table, gunner, groups } = this;
    // An open menu blocks the act 'menu' and with it 'fire', so `canPlay` is false then and a
    // second menu can't be laid over the first.
    if (!table.canPlay || !gunner.canAutomate) return;
    table.host.stop();
    const menu = table.layers.veil('automatic fire', table.layers.overlay);
    this.menu = menu;
    const board = new AutoBoard(
      menu
        .add(new SceneNode('board'))
        .at(SCENE.width / 2, SCENE.height / 2)
        .scale(SCALE),
      table.art,
    );
    // `delete` returns false for a group that wasn't chosen, and only then is it added.
    const toggle = (i: number) => void (groups.delete(i) || groups.add(i));
    GROUPS.forEach((_, i) =>
      board.option(
        `${GROUP}${i + 1}`,
        () => groups.has(i),
        () => toggle(i),
      ),
    );
    COUNTS.forEach((_, i) =>
      board.option(
        `${COUNT}${i + 1}`,
        () => i === this.count,
        () => (this.count = i),
      ),
    );
    // Must follow the options, as it runs what they have registered; before it no mark shows the
    // choice.
    board.show();
    board.button(CANCEL, () => this.stop());
    // Without a group the menu stays open and its heading asks for one.
    board.button(START, () => (groups.size ? this.start() : board.askForGroup()));
  }

  /** Free shots may have come meanwhile, which don't fire by themselves. */
  tick(): void {
    if (this.menu && !this.gunner.canAutomate) this.stop();
  }

  stop(): void {
    this.menu?.destroy();
    this.menu = undefined;
  }

  private start(): void {
    // Closed first, because an open menu blocks firing.
    this.stop();
    // The symbols follow the order of GROUPS, not the order in which they were pressed.
    const symbols = GROUPS.flatMap((group, i) => (this.groups.has(i) ? group.symbols : []));
    this.gunner.automate(symbols, COUNTS[this.count]!);
  }
}

/** The game's own board for it. */
class AutoBoard {
  private readonly view: M7011UiView;
  private readonly nodes: readonly M7011UiNode[];
  private readonly labels = new Map<string, Label>();
  private readonly options: (() => void)[] = [];

  constructor(parent: SceneNode, { autoMenu: { art, infinity } }: Pick<M7011Art, 'autoMenu'>) {
    this.nodes = art.nodes;
    this.view = mountM7011Ui(parent, art, (node, spec) => {
      // A label without an entry in WORDS stays unwritten. The endless one is made with empty
      // text, as a picture is drawn there.
      const words = WORDS.get(spec.path);
      if (words !== undefined) this.labels.set(spec.path, write(node, spec, words === ENDLESS ? '' : words));
    });
    for (const name of UNUSED) {
      const unused = this.view.node(name);
      if (unused) unused.visible = false;
    }
    const endless = this.view.node(`${COUNT}${COUNTS.length}/Label`);
    if (endless) drawM7011Sprite(endless.draw, infinity, -infinity.width / 2, -infinity.height / 2);
  }

  /** Lies over the picture of a button. */
  button(path: string, press: () => void): ActionButton {
    const spec = this.nodes.find((each) => each.path === path) ?? fail(`M7011_AUTO_MENU_NODE:${path}`);
    const { x, y, width, height } = boxOf(spec);
    // Each path given to `button` needs a '/Label' entry in WORDS, or the caption is undefined.
    const caption = WORDS.get(`${path}/Label`)!;
    const button = new ActionButton(this.view.node(path)!, caption, x, y, width, press, false, height);
    // The board's own picture and label are what is seen; the button on top gives only its area
    // and its press.
    button.node.draw.clear();
    button.label.visible = false;
    return button;
  }

  option(path: string, isOn: () => boolean, choose: () => void): void {
    const button = this.button(path, () => {
      choose();
      // All options are drawn again, because choosing one count takes the mark from another.
      this.show();
    });
    const mark = this.view.node(`${path}/Checkmark`);
    this.options.push(() => {
      button.setPressed(isOn());
      this.labels.get(`${path}/Label`)?.restyle({ color: isOn() ? COLORS.on : COLORS.off });
      if (mark) mark.visible = isOn();
    });
  }

  show(): void {
    for (const each of this.options) each();
    // Also takes back the request for a group as soon as any option is pressed.
    this.head(TEXTS.groups, COLORS.off);
  }

  askForGroup(): void {
    this.head(TEXTS.missing, COLORS.missing);
  }

  private head(words: string, color: string): void {
    const label = this.labels.get(HEADING);
    if (label) label.restyle({ color }).text = words;
  }
}

function write(node: SceneNode, spec: M7011UiNode, words: string): Label {
  const { x, y, width, height } = boxOf(spec);
  const label = text(node, words, x, y, spec.labelSize, COLORS.off, width);
  label.restyle({ align: 'center', valign: 'middle', bold: true, outline: { color: '#0b0530', width: 3 } });
  // Set apart from the rest since `text` is given only a width; centring from top to bottom needs
  // the height.
  label.height = height;
  return label;
}
