/*
 * Steps the firing speed through its three values, shows it as a multiple, and reports each new
 * value. The speed is held here: a press changes it, restarts the light, redraws and then reports.
 * Being disabled greys the button and stops presses but keeps the speed, so enabling it again
 * shows the same multiple.
 */
import type { Label, SceneNode } from '../../../../../engine/index';
import { PictureButton } from '../../../kit/controls/PictureButton';
import { picture } from '../../../kit/controls/pictures';
import { Spin } from '../parts/Spin';
import { centredText } from '../../../kit/controls/texts';
import type { ShotSpeed } from '../room-controls';
import type { VoskQuillPanelArt } from './panel-art';
import { TEXTS } from './texts';

/**
 * After the fastest comes the slowest: 4, 1, 2, 4.
 */
const NEXT: Readonly<Record<ShotSpeed, ShotSpeed>> = { 4: 1, 1: 2, 2: 4 };
const GREY = '#a6a6a6';
const CAPTION = '#fffdcd';

/** Sets how fast the cannon fires. A light turns around it at full speed. */
export class SpeedButton {
  private readonly button: PictureButton;
  private readonly glow: SceneNode;
  private readonly spin: Spin;
  private readonly multiple: Label;
  /**
   * The starting value is shown but not reported; the first report comes with the first press, and
   * is 1.
   */
  private speed: ShotSpeed = 4;
  private enabled = true;

  constructor(
    parent: SceneNode,
    private readonly art: VoskQuillPanelArt,
    report: ((speed: ShotSpeed) => void) | undefined,
  ) {
    this.button = new PictureButton(parent, {
      caption: TEXTS.speed,
      title: { at: [0, 35.43], box: [156, 40], size: 28, color: CAPTION },
      at: [1843, 746],
      size: [152, 152],
      faces: { up: art.speed, down: art.speedDown },
      area: { x: -60, y: -60, width: 120, height: 120 },
      press: () => {
        // The handler stays on the button when it is disabled, so the check has to be here.
        if (!this.enabled) return;
        this.speed = NEXT[this.speed];
        // Lets the light begin its turn afresh when the press leads to 4.
        this.spin.restart();
        this.show();
        report?.(this.speed);
      },
    });
    this.glow = picture(this.button.node, art.glow, [144.45, 167.99]);
    this.spin = new Spin(this.glow, art.glowClip);
    this.multiple = centredText(this.button.node, '', [110, 56], 0, -4, { size: 56 });
    this.show();
  }

  enable(enabled: boolean): void {
    // Repeated calls with the same value cost nothing, so it may be called on every update.
    if (enabled === this.enabled) return;
    this.enabled = enabled;
    const { speed, speedDown, speedDisabled } = this.art;
    // The disabled faces have no `down` picture.
    this.button.dress(enabled ? { up: speed, down: speedDown } : { up: speedDisabled });
    this.button.title!.restyle({ color: enabled ? CAPTION : GREY });
    this.multiple.restyle({ color: enabled ? '#ffffff' : GREY });
    this.show();
  }

  private show(): void {
    this.multiple.text = `*${this.speed}`;
    // Depends on both the speed and the enabled state, so whatever changes either must call
    // `show`.
    this.glow.visible = this.enabled && this.speed === 4;
  }

  draw(now: number): void {
    // A hidden light isn't turned.
    if (this.glow.visible) this.spin.draw(now);
  }
}
