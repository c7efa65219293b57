/*
 * Opens a bar of buttons over a shaded pond and leads from there to the help, or to a simpler
 * guide when the help can't be loaded. All of it hangs on root, which is undefined while the menu
 * is closed, so close() can destroy one node and reset the fields together. layout() fits the
 * shade and the bar to the present plane, and tick() drives the switches and the guide.
 */
import { ActionButton, panel, text } from '../../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../../engine/index';
import { onClickBeside, shield } from '../../../kit/controls/presses';
import { cornersOf } from '../../../kit/picture/frame-art';
import { VexaSpine38 } from '../../../kit/skeleton';
import { openCorvoHelp, type CorvoHelp } from '../../help/CorvoHelp';
import { TEXTS } from '../../texts';
import type { CorvoPond } from '../CorvoPond';
import { storeSettings, type CorvoSettings } from '../settings';
import { HudButton } from './HudButton';
import { SwitchControl } from './SwitchControl';

/** The bar lies on the button that opens it; places in it count from here. */
const ORIGIN = { x: 47.531, y: 270 };
/**
 * The bar is drawn in three pieces, 155 + 93 + 174 = 422 wide. Only the middle one is stretched,
 * so the ends keep their shape.
 */
const BAR = { x: 8.466, y: 226.5, height: 87, left: 155, middle: 93, right: 174 };
const SHADE = 130 / 255;
const { menu: WORDS } = TEXTS;
const SWITCH_SIZE = [61.2, 61.2] as const;

/** Help, sound, effects and the way out, over the darkened pond. */
export class SystemMenu {
  private root: SceneNode | undefined;
  private bar: SceneNode | undefined;
  private switches: { readonly control: SwitchControl; readonly setting: keyof CorvoSettings }[] = [];
  private guide: VexaSpine38 | undefined;
  private help: CorvoHelp | undefined;

  constructor(
    private readonly pond: CorvoPond,
    private readonly button: SceneNode,
  ) {}

  get isOpen(): boolean {
    return this.root !== undefined;
  }

  open(): void {
    if (this.root) return;
    const { pond } = this;
    const { info, home } = pond.art.hud.system;
    const root = (this.root = pond.layers.menu.add(new SceneNode('system-menu')));
    onClickBeside(root, () => {
      // The book has a button for that.
      if (!this.help) this.close();
    });
    const bar = (this.bar = root.add(new SceneNode('bar')));
    const at = (x: number) => [x, ORIGIN.y] as const;
    new HudButton(bar, WORDS.close, [pond.art.hud.menu], at(47.531), this.close);
    new HudButton(bar, WORDS.help, info, at(116.372), () => this.showHelp());
    this.addSwitch(bar, 'menuSound', WORDS.sound, 189.372, 'sound');
    new HudButton(bar, WORDS.leave, home, at(262.372), () => {
      // The menu goes first: leaving can be refused, and the pond then has to take presses again.
      this.close();
      pond.room.exit();
    });
    this.addSwitch(bar, 'menuEffects', WORDS.effects, 335.372, 'effects');
    this.layout();
  }

  private addSwitch(
    bar: SceneNode,
    name: 'menuSound' | 'menuEffects',
    caption: string,
    x: number,
    setting: keyof CorvoSettings,
  ): void {
    const { settings, sounds } = this.pond;
    const control = new SwitchControl(this.pond, bar, name, caption, SWITCH_SIZE, () => {
      // The sound is asked for under the old setting. follow() comes after the flip, so that it
      // finds the new one.
      sounds.play(6);
      settings[setting] = !settings[setting];
      storeSettings(settings);
      sounds.follow();
    });
    control.node.at(x, ORIGIN.y);
    this.switches.push({ control, setting });
  }

  layout(): void {
    const { root, bar, pond } = this;
    if (!root) return;
    const { offsetX, offsetY, planeWidth, planeHeight } = pond.fit;
    const { shade, backdrop } = pond.art.hud.system;
    // The shade and the hit area share this rectangle, so that presses are kept from the pond
    // wherever it is dark, also beyond the plane's origin.
    const area = { x: -offsetX, y: -offsetY, width: planeWidth, height: planeHeight };
    root.draw.clear().image(shade.atlas, area.x, area.y, area.width, area.height, { uvs: shade.uv, alpha: SHADE });
    root.input = 'box';
    root.hitArea = area;
    // With the help or the guide open there is no bar, and only the shade has to fit.
    if (!bar) return;
    // Puts the bar's own close button, at ORIGIN, exactly on the button that opened it: for one at
    // (60, 300) the bar goes to (12.469, 30).
    bar.at(this.button.x - ORIGIN.x, this.button.y - ORIGIN.y);
    bar.draw.clear();
    // The cuts as shares of the picture's width. In a picture 400 wide they lie at 0.3875 and
    // 0.565, and the 71 units between them are stretched to 93.
    const [left, right] = [BAR.left / backdrop.width, 1 - BAR.right / backdrop.width];
    let x = BAR.x;
    for (const [from, to, width] of [
      [0, left, BAR.left],
      [left, right, BAR.middle],
      [right, 1, BAR.right],
    ] as const) {
      bar.draw.image(backdrop.atlas, x, BAR.y, width, BAR.height, { uvs: cornersOf(backdrop, from, 0, to, 1) });
      x += width;
    }
  }

  tick(seconds: number): void {
    for (const { control, setting } of this.switches) {
      // The look is chosen anew in each tick from the shared settings, so a press needs to change
      // nothing but the setting.
      if (control.isHeld) control.showHeld();
      else control.show(this.pond.settings[setting] ? 'running' : 'close');
      control.tick(seconds);
    }
    this.guide?.tick(seconds);
  }

  /**
   * An arrow function, since the buttons and the help get it as a bare callback. It does no harm
   * when the menu is already closed.
   */
  readonly close = (): void => {
    this.help?.dispose();
    this.root?.destroy();
    this.root = this.bar = this.help = this.guide = undefined;
    this.switches = [];
  };

  /** Leaves the dark shade alone, which keeps presses from the pond. */
  private clear(): SceneNode {
    const root = this.root!;
    // The switches must go together with their nodes, or tick() would go on driving destroyed
    // ones.
    this.bar = undefined;
    this.switches = [];
    root.destroyChildren();
    return root;
  }

  private showHelp(): void {
    const root = this.clear();
    const book = root.add(new SceneNode('help'));
    shield(book, { x: 0, y: 0, width: 960, height: 540 });
    const help = (this.help = openCorvoHelp(book, this.close));
    help.ready.catch((error: unknown) => {
      // The failure may come after the menu was closed, or closed and opened again. The guide must
      // not appear then.
      if (this.help !== help || root.destroyed) return;
      console.warn('[tidewyn] CORVO help unavailable', error);
      help.dispose();
      this.help = undefined;
      this.showGuide();
    });
  }

  private showGuide(): void {
    const root = this.clear();
    const { art, ownSeat } = this.pond;
    const clip = ownSeat % 2 === 0 ? 'rule_001' : 'rule_002';
    // Without the art or the seat's clip, the guide is a panel of words.
    if (art.guide?.skeleton.findAnimation(clip)) {
      this.guide = new VexaSpine38(art.guide);
      root.add(this.guide.node).at(480, 270);
      this.guide.play(clip, true);
    } else {
      const words = panel(root, 180, 120, 600, 290, '#14374e');
      text(words, TEXTS.guide.title, 24, 20, 28, '#fff1bc', 550);
      text(words, TEXTS.guide.words, 24, 78, 23, '#ffffff', 550).restyle({ wrap: true }).height = 160;
    }
    new ActionButton(root, TEXTS.guide.close, 790, 36, 140, this.close, false, 44);
  }
}
