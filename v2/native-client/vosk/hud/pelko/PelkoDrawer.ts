/*
 * Slides a settings sheet in and out at the left edge and swaps it with the button that opens it.
 * A call to turn only records the new direction; the movement happens in draw, which has to be
 * called every frame, because until a slide has ended every further turn is refused. The entries
 * rely on that refusal to run their action once at most for each opening.
 */
import { SceneNode } from '../../../../../engine/index';
import { PictureButton } from '../../../kit/controls/PictureButton';
import { around, drawFitted, drawSliced, type Size } from '../../../kit/controls/pictures';
import { shield } from '../../../kit/controls/presses';
import type { VoskHudActions } from '../room-controls';
import type { VoskPelkoHudArt } from './hud-art';
import { TEXTS } from './texts';
import type { FrameArt } from '../../../kit/picture/frame-art';

const SLIDE_MS = 100;
/**
 * Far enough for the sheet itself, but the close button at 201 would still peek in at the edge, so
 * the drawer is also made invisible once it is shut.
 */
const HIDDEN_X = -200;
const SHEET: Size = [200, 740];

const ENTRIES = [
  { action: 'settings', face: 'settingsSound', caption: TEXTS.sound, y: -240 },
  { action: 'rules', face: 'settingsRules', caption: TEXTS.rules, y: 120 },
  { action: 'exit', face: 'settingsExit', caption: TEXTS.leave, y: 240 },
] as const;

/** The settings of game 38003. They slide in from the left edge in place of the button that opens them. */
export class PelkoDrawer {
  private readonly button: PictureButton;
  private readonly drawer: SceneNode;
  /**
   * Where the drawer is heading, not where it has arrived: it changes as a slide starts.
   */
  private isOpen = false;
  /** Begins with the next frame. */
  private slide: { begun?: number } | undefined;

  constructor(parent: SceneNode, art: VoskPelkoHudArt, actions: VoskHudActions, button: PictureButton) {
    this.button = button;
    this.drawer = parent.add(new SceneNode('drawer')).at(HIDDEN_X, 490);
    this.drawer.visible = false;
    // The same rectangle as the sheet: its middle at 88 less half of 200 gives -12, and half of
    // 740 gives -370.
    shield(this.drawer, { x: -12, y: -370, width: 200, height: 740 });
    drawSheet(this.drawer.add(new SceneNode()).at(88, 0), art.settingsBackground);
    for (const { action, face, caption, y } of ENTRIES) {
      const run = actions[action];
      const up = art[face];
      // An action the app doesn't offer gets no button, and its place on the sheet stays empty
      // because the others have fixed heights.
      if (!run) continue;
      new PictureButton(this.drawer, {
        caption,
        at: [74, y],
        size: [up.originalWidth, up.originalHeight],
        faces: { up },
        area: around([110, 110]),
        press: () => {
          // Turning succeeds only when the drawer is fully open and at rest, so a press during a
          // slide, or the second of two quick presses, does nothing.
          if (this.isOpen && this.turn(false)) run();
        },
      });
    }
    new PictureButton(this.drawer, {
      caption: TEXTS.close,
      at: [201, -135],
      size: [104, 265],
      offset: [17, 2.65],
      faces: { up: art.settingsClose, down: art.settingsCloseDown },
      area: around([70, 190]),
      press: () => void this.turn(false),
    });
  }

  /** False while it is on its way, and where it is there already. */
  turn(isOpen: boolean): boolean {
    if (this.slide || isOpen === this.isOpen) return false;
    this.isOpen = isOpen;
    this.slide = {};
    this.button.node.visible = false;
    this.drawer.visible = true;
    return true;
  }

  draw(now: number): void {
    const { slide, drawer, isOpen } = this;
    if (!slide) return;
    const share = Math.min(1, (now - (slide.begun ??= now)) / SLIDE_MS);
    // Fast at first, then slowing down. Halfway through the 100 ms, eased is 0.75, so an opening
    // drawer is at -50 and a closing one at -150.
    const eased = 1 - (1 - share) ** 2;
    drawer.x = HIDDEN_X * (isOpen ? 1 - eased : eased);
    if (share < 1) return;
    this.slide = undefined;
    drawer.visible = isOpen;
    // The opening button comes back only after the drawer has left, never during the slide.
    this.button.node.visible = !isOpen;
  }
}

/** Only the middle of the sheet's height stretches. Its caps are measured before clear borders were cut off. */
function drawSheet(node: SceneNode, art: FrameArt): void {
  const { capInsets, originalWidth, originalHeight, offsetX, offsetY } = art;
  if (capInsets?.length !== 4) return drawFitted(node, art, SHEET);
  const [width, height] = SHEET;
  const across = width / originalWidth;
  const [, top = 0, , bottom = 0] = capInsets;
  // Clear rows cut off at the top. With an original height of 100, a cut height of 90 and an
  // offset of 2, that is 7 above and 3 below; caps of 20 shrink to 13 and 17, and the picture is
  // drawn from -363 with a height of 730.
  const trimTop = (originalHeight - art.height) / 2 + offsetY;
  const trimBottom = originalHeight - art.height - trimTop;
  const caps = [0, Math.max(0, top - trimTop), 0, Math.max(0, bottom - trimBottom)] as const;
  const left = ((originalWidth - art.width) / 2 + offsetX) * across - width / 2;
  drawSliced(node, art, caps, {
    x: left,
    y: trimTop - height / 2,
    width: art.width * across,
    height: height - trimTop - trimBottom,
  });
}
