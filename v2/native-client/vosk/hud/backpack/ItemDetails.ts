/*
 * Fills the panel that describes one entry of the backpack and offers to use it. show() sets the
 * words and the button at once and empties the picture, then draw() waits for the entry's pictures
 * and paints them if that entry is still the one on show. The entry field ties this together: the
 * button's click and the late painting both read it.
 */
import { DIM } from '../../../kit/controls/PictureButton';
import { SceneNode, type Label } from '../../../../../engine/index';
import { drawSliced } from '../../../kit/controls/pictures';
import { centredText } from '../../../kit/controls/texts';
import type { VoskBackpackArt } from './art';
import { boxButton, TEXT } from './boxes';
import { remainText, type BackpackEntry } from '../../../../src/vosk/backpack';
import { drawArt } from '../../../kit/picture/frame-art';
import { TEXTS } from './texts';

/** The thing that is selected, and the button that uses it. */
export class ItemDetails {
  private readonly picture: SceneNode;
  private readonly title: Label;
  private readonly content: Label;
  private readonly remaining: Label;
  private readonly use: ReturnType<typeof boxButton>;
  private entry: BackpackEntry | undefined;

  constructor(
    parent: SceneNode,
    private readonly art: VoskBackpackArt,
    use: (entry: BackpackEntry) => void,
  ) {
    const root = parent.add(new SceneNode('details')).at(360, 10);
    if (art.details) drawSliced(root, art.details, [18, 18, 18, 18], { x: -200, y: -300, width: 400, height: 600 });
    this.picture = root.add(new SceneNode()).at(0, -260);
    this.title = centredText(root, '', [340, 40], 0, -152, { ...TEXT, size: 30 });
    const text = { ...TEXT, size: 22, wrap: true, leading: 6, valign: 'top' } as const;
    this.content = centredText(root, '', [340, 200], 0, -20, text);
    this.remaining = centredText(root, '', [340, 36], 0, 116, { ...TEXT, size: 26 });
    this.use = boxButton(root, {
      caption: TEXTS.use,
      at: [0, 210],
      size: [240, 108],
      textSize: 34,
      art: art.use,
      fill: '#2f8f4e',
      // Reads the field at the moment of the press, so the one button serves whichever entry is
      // shown and does nothing while there is none.
      click: () => this.entry && use(this.entry),
    });
  }

  show(entry: BackpackEntry | undefined, now: number): void {
    const { art, use, picture } = this;
    this.entry = entry;
    this.title.text = entry?.title ?? '';
    this.content.text = entry?.content ?? TEXTS.empty;
    this.remaining.text = entry ? remainText(entry.expires, now) : '--';
    use.node.alpha = entry ? 1 : DIM;
    use.dress(entry ? art.use : (art.useNothing ?? art.use));
    // Emptied before the new pictures are there, so that the old entry's picture doesn't stay
    // beside the new title while they load.
    picture.draw.clear();
    if (entry) void this.draw(entry);
  }

  private async draw(entry: BackpackEntry): Promise<void> {
    const { art, picture } = this;
    // An entry without a sprite puts a plain falsy value in the list; Promise.all passes it
    // through, and only the frame is drawn.
    const [icon, frame] = await Promise.all([entry.sprite && art.item(entry.sprite), art.item(entry.frame)]);
    // The player may have gone on to another one.
    if (picture.destroyed || entry !== this.entry) return;
    // Two calls of show() with the same entry both get past the check above. Clearing again keeps
    // the second from painting over the first.
    picture.draw.clear();
    // Shrinks to a width of 160 but doesn't enlarge: 320 wide gives 0.5, 100 wide stays at 1. The
    // frame below may grow a little, up to 1.05.
    if (icon) drawArt(picture, icon, 0, 0, Math.min(1, 160 / icon.originalWidth));
    if (frame) drawArt(picture, frame, 0, 0, Math.min(1.05, 190 / frame.originalWidth));
  }
}
