/*
 * Slides a menu of four entries in and out at the left edge, following two recorded tracks. A
 * press only changes `opened` and sets a slide going; `draw` gives the slide its starting time,
 * poses the menu, and tidies up at the end. While a slide runs, a cover lies over the menu. An
 * open menu closes when its time is up, or when an entry is chosen.
 */
import { SceneNode } from '../../../../../engine/index';
import { sampleVoskChannel } from '../../../../src/packages';
import { PictureButton } from '../../../kit/controls/PictureButton';
import { shield } from '../../../kit/controls/presses';
import { STAGE, type VoskHudActions } from '../room-controls';
import type { VoskQuillPanelArt, VoskSettingTrack } from './panel-art';
import { TEXTS } from './texts';

/**
 * Counted from the first frame after the press, so the slide inwards is part of it.
 */
const STAYS_MS = 3000;

const ENTRIES = [
  { action: 'rules', caption: TEXTS.help, y: -219 },
  { action: 'history', caption: TEXTS.history, y: -73 },
  { action: 'settings', caption: TEXTS.sound, y: 73 },
  { action: 'exit', caption: TEXTS.leave, y: 219 },
] as const;

/** Comes in from the left edge when its arrow is pressed, and leaves by itself. */
export class SideMenu {
  private readonly root: SceneNode;
  private readonly drawer: SceneNode;
  private readonly arrow: PictureButton;
  /** Keeps presses off while the menu moves. */
  private readonly cover: SceneNode;
  /**
   * Where the menu is heading: it changes when a slide starts, not when it ends.
   */
  private opened = false;
  /**
   * Undefined until the first frame after opening, because a press doesn't know the time of the
   * frames.
   */
  private closesAt: number | undefined;
  /** Begins with the next frame. */
  private slide: { readonly track: VoskSettingTrack; begun?: number } | undefined;

  constructor(
    parent: SceneNode,
    private readonly art: VoskQuillPanelArt,
    actions: VoskHudActions,
  ) {
    this.root = parent.add(new SceneNode('side-menu')).at(0, STAGE.height / 2);
    // With the menu's root at 180 when open, the entries stand at x 90.
    this.drawer = this.root.add(new SceneNode()).at(-90, 0);
    this.drawer.visible = false;
    for (const { action, caption, y } of ENTRIES) {
      const run = actions[action];
      // The menu starts to leave before the action runs. An entry without an action gets no press
      // at all.
      const press = () => {
        this.close();
        run?.();
      };
      new PictureButton(this.drawer, {
        caption,
        title: {
          at: [0, 50],
          box: [120, 48],
          size: 26,
          bold: true,
          color: '#fff0a0',
          outline: { color: '#2a1004', width: 6 },
        },
        at: [0, y],
        size: [120, 120],
        faces: { up: art[action] },
        area: { x: -60, y: -60, width: 120, height: 132 },
        press: run && press,
      });
    }
    const { originalWidth, originalHeight } = art.arrow;
    this.arrow = new PictureButton(this.root, {
      caption: TEXTS.menu,
      size: [originalWidth, originalHeight],
      faces: { up: art.arrow },
      area: { x: -45, y: -67, width: 90, height: 134 },
      press: () => this.turn(),
    });
    // The last moment of the closing track is the resting place, so the menu begins shut. The
    // arrow must exist before this, as `pose` moves it.
    this.pose(art.close, art.close.duration);
    // Added after the drawer and the arrow, so that it lies above both.
    this.cover = this.root.add(new SceneNode()).at(-108.886, 0);
    this.cover.visible = false;
    shield(this.cover, { x: -150, y: -290, width: 300, height: 580 });
  }

  private turn(): void {
    // A press on the arrow in mid-slide is dropped, so the menu doesn't jump from one track to the
    // other.
    if (this.slide) return;
    if (this.opened) return this.close();
    this.opened = true;
    this.closesAt = undefined;
    this.move(this.art.open);
  }

  private close(): void {
    // Makes a second call harmless; it would otherwise start the closing slide from its beginning
    // again.
    if (!this.opened) return;
    this.opened = false;
    this.move(this.art.close);
  }

  private move(track: VoskSettingTrack): void {
    this.slide = { track };
    this.drawer.visible = this.cover.visible = true;
  }

  draw(now: number): void {
    // If this closes the menu, the new slide begins in the same frame, at second 0.
    if (this.opened && now >= (this.closesAt ??= now + STAYS_MS)) this.close();
    const { slide } = this;
    if (!slide) return;
    const { track } = slide;
    // Held at the duration, so the last pose is exact even after a late frame: a 0.3 s slide begun
    // at 100 is at 0.2 by 300, and at 0.3, not 0.4, by 500.
    const seconds = Math.min((now - (slide.begun ??= now)) / 1000, track.duration);
    this.pose(track, seconds);
    if (seconds < track.duration) return;
    this.slide = undefined;
    this.cover.visible = false;
    // Shut, the drawer is hidden and only the arrow remains.
    this.drawer.visible = this.opened;
  }

  private pose({ position, arrowX, scale }: VoskSettingTrack, seconds: number): void {
    // The track counts from the middle of the stage: -930 on a stage 1920 wide puts the root at
    // 30.
    this.root.x = STAGE.width / 2 + sampleVoskChannel(position, seconds);
    this.arrow.node.x = arrowX;
    this.arrow.node.scaleX = sampleVoskChannel(scale, seconds);
  }
}
