/*
 * Builds the drawer at the left edge with its four controls, and the tab that opens it. Either the
 * drawer or the tab is visible, and open() switches between them. Two of the controls are modes:
 * their owner calls switch() when a mode changes and draw() for each frame, which turns the light
 * of a mode that is on. layout() moves both parts to the left edge it is given.
 */
import { SceneNode } from '../../../../../engine/index';
import { PictureButton } from '../../../kit/controls/PictureButton';
import { drawFitted, picture, type Size } from '../../../kit/controls/pictures';
import { Spin } from '../parts/Spin';
import type { VoskHudActions } from '../room-controls';
import type { VoskBrannHudArt } from './hud-art';
import type { FrameArt } from '../../../kit/picture/frame-art';
import { TEXTS } from './texts';

/** A mode that the drawer switches. While it is on, a light turns around its button. */
class ModeControl {
  private readonly light: SceneNode;
  private readonly title: SceneNode;
  private readonly spin: Spin;
  /**
   * Undefined at first, so that the switch(false) in the constructor isn't taken for a repetition
   * and does set the light and the title.
   */
  private isOn: boolean | undefined;

  constructor(
    { node }: PictureButton,
    light: FrameArt,
    art: VoskBrannHudArt,
    private readonly titles: { readonly on: FrameArt; readonly off: FrameArt; readonly size: Size },
  ) {
    this.light = picture(node, light, [135, 157]);
    this.title = node.add(new SceneNode()).at(...TITLE_AT);
    this.spin = new Spin(this.light, art.light);
    this.switch(false);
  }

  switch(isOn: boolean): void {
    // The same state may be reported again and again; without this the light would start its turn
    // over each time.
    if (isOn === this.isOn) return;
    this.isOn = isOn;
    this.spin.restart();
    this.light.visible = isOn;
    this.title.draw.clear();
    // The title names what a press will do, so a mode that is on shows the one for stopping it.
    drawFitted(this.title, isOn ? this.titles.on : this.titles.off, this.titles.size);
  }

  draw(now: number): void {
    if (this.isOn) this.spin.draw(now);
  }
}

/**
 * ModeControl reads this in its constructor, which runs only after the whole module has been
 * evaluated, so it may stand below the class.
 */
const TITLE_AT = [2, 76] as const;
const TAB: Size = [104, 215];

/** The controls of game 38001, in a drawer at the left edge. */
export class BrannDrawer {
  readonly auto: ModeControl;
  readonly lock: ModeControl;
  private readonly drawer: SceneNode;
  private readonly opener: PictureButton;

  constructor(parent: SceneNode, art: VoskBrannHudArt, actions: VoskHudActions, openMenu: () => void) {
    this.drawer = parent.add(new SceneNode('drawer'));
    picture(this.drawer, art.drawer, [208, 795], 104, 560);
    // The press area is larger than the picture: it reaches from 63.5 above the middle to 106.5
    // below it, and so takes in the title at 76. A control whose action the room doesn't offer
    // gets no press.
    const control = (
      face: 'settings' | 'exchange' | 'auto' | 'lock',
      caption: string,
      y: number,
      press: (() => void) | undefined,
    ) =>
      new PictureButton(this.drawer, {
        caption,
        at: [102, y],
        size: [128, 127],
        faces: { up: art[face], down: art[`${face}Down`] },
        area: { x: -74, y: -63.5, width: 148, height: 170 },
        press,
      });
    const settings = control('settings', TEXTS.settings, 271, () => {
      // The drawer closes first, so it isn't left open behind the menu.
      this.open(false);
      openMenu();
    });
    picture(settings.node, art.settingsTitle, [143, 42], ...TITLE_AT);
    picture(control('exchange', TEXTS.exchange, 447, actions.exchange).node, art.exchangeTitle, [155, 60], ...TITLE_AT);
    this.auto = new ModeControl(control('auto', TEXTS.auto, 643, actions.auto), art.autoLight, art, {
      off: art.autoTitle,
      on: art.stopAutoTitle,
      size: [131, 57],
    });
    this.lock = new ModeControl(control('lock', TEXTS.lock, 819, actions.lock), art.lockLight, art, {
      off: art.lockTitle,
      on: art.stopLockTitle,
      size: [136, 57],
    });
    // A child of the parent and not of the drawer, or it would vanish together with it.
    this.opener = new PictureButton(parent, {
      caption: TEXTS.openMenu,
      at: [40, 540],
      size: TAB,
      faces: { up: art.open, down: art.openDown },
      press: () => this.open(true),
    });
    new PictureButton(this.drawer, {
      caption: TEXTS.closeMenu,
      at: [248, 540],
      size: TAB,
      faces: { up: art.close, down: art.closeDown },
      press: () => this.open(false),
    });
    this.open(false);
  }

  private open(isOpen: boolean): void {
    this.drawer.visible = isOpen;
    this.opener.node.visible = !isOpen;
  }

  /** Puts it to the left edge of the safe area. */
  layout(left: number): void {
    // The drawer's parts are placed from its own left edge: the background is 208 wide with its
    // middle at 104.
    this.drawer.x = left;
    // The tab is placed by its middle, half its width further in: with left at -100 it stands at
    // -48.
    this.opener.node.x = left + TAB[0] / 2;
  }

  draw(now: number): void {
    // Nobody sees the lights while the drawer is closed, so they aren't turned.
    if (!this.drawer.visible) return;
    this.auto.draw(now);
    this.lock.draw(now);
  }
}
