/*
 * Builds a loading overlay with the game's name, a status line, a waiting mark and a plain
 * progress bar, all there at once. The game's own art is fetched meanwhile, and if it brings a
 * progress painter, that one takes the plain bar's place in `paint`. Byte counts pass through
 * `progress` into both the bar and the words. Once a cancel is granted or the root is destroyed,
 * later updates are ignored.
 */
import { coverScreen } from '../../../client/src/ui/cover';
import { clamped } from '../../src/presentation/easing';
import { panel, text } from '../../../client/src/ui/Theme';
import { DESIGN } from '../../../client/src/ui/ViewportGeometry';
import { SceneNode } from '../../../engine/index';
import { LAYER } from '../layers';
import { cancelButton } from './cancel-button';
import { showEntryArt } from './entry-art';
import { loadingLine } from './loading-line';
import type { PaintProgress } from './pym-progress';
import { waitingMark } from './waiting-mark';

/**
 * In the card's own pixels: 30 + 500 leaves 30 free at the right of a card that is 560 wide.
 */
const BAR = { x: 30, y: 94, width: 500, height: 12, track: '#304d60', fill: '#64d9b2' };

/** Covers the screen while a game's package comes, or while its room is entered, with the game's own art. */
export class NativeDownload {
  private readonly root = new SceneNode('native-download').size(DESIGN.width, DESIGN.height);
  private readonly say: (words: string) => void;
  private readonly bar = new SceneNode('download-bar');
  private fraction = 0;
  private cancelled = false;
  private paint: PaintProgress = (fraction) => {
    const { x, y, width, height, track, fill } = BAR;
    const { draw } = this.bar;
    draw.clear().roundRect(x, y, width, height, height / 2, { fill: track });
    // The radius shrinks with a short fill: at 0.01 the fill is 5 wide and its corners take 2.5,
    // not 6.
    if (fraction > 0) draw.roundRect(x, y, width * fraction, height, Math.min(6, (width * fraction) / 2), { fill });
  };

  constructor(parent: SceneNode, sourceId: number, gameName: string, onCancel?: () => Promise<boolean>) {
    const { root } = this;
    parent.add(root);
    coverScreen(root, '#071d30');
    // Only an overlay without a cancel button is raised, to 1000 and so above the silence layer at
    // 999.
    if (!onCancel) root.z = LAYER.cover;
    const art = root.add(new SceneNode('download-art'));
    art.input = 'off';
    const card = panel(root, 360, 512, 560, 125, undefined, 14);
    const line = (words: string, y: number, size: number) =>
      text(card, words, 20, y, size, undefined, 520).restyle({ align: 'center' });
    line(gameName, 12, 25);
    this.say = loadingLine(line('正在读取游戏资源…', 51, 20));
    waitingMark(card, 48, 48);
    card.add(this.bar);
    this.paint(0);
    if (onCancel) this.addCancel(onCancel);
    // Without its art the game loads as well.
    showEntryArt(art, sourceId).then(
      (paint) => {
        // The art may come after the end, and then nothing is changed. Otherwise the new painter
        // starts from the last fraction, since progress may have been told before it came.
        if (!paint || this.isOver) return;
        this.bar.visible = false;
        this.paint = paint;
        paint(this.fraction);
      },
      () => {},
    );
  }

  setStatus(words: string): void {
    if (!this.isOver) this.say(words);
  }

  setFraction(fraction: number): void {
    // NaN and infinity are dropped before the clamp, so the bar stays where it was.
    if (this.isOver || !Number.isFinite(fraction)) return;
    this.fraction = clamped(fraction);
    this.paint(this.fraction);
  }

  /** In bytes. */
  progress(received: number, total: number): void {
    // A total of 0 gives no share to show, so bar and words both stay as they are.
    if (!Number.isFinite(received) || !Number.isFinite(total) || total <= 0) return;
    const fraction = clamped(received / total);
    this.setFraction(fraction);
    // Rounded down, so that 1023 of 1024 bytes reads 99%. The words change to checking only when
    // the fraction is 1.
    this.setStatus(fraction === 1 ? '正在校验游戏资源…' : `正在下载并校验游戏资源… ${Math.floor(fraction * 100)}%`);
  }

  dispose(): void {
    this.root.destroy();
  }

  private get isOver(): boolean {
    return this.cancelled || this.root.destroyed;
  }

  private addCancel(onCancel: () => Promise<boolean>): void {
    const cancel = async () => {
      // A refused cancel changes nothing, and the button can be pressed again.
      if (this.isOver || !(await onCancel())) return;
      // Must come before `cancelled` is set, because `setStatus` says nothing once the overlay is
      // over.
      this.setStatus('正在取消下载…');
      this.cancelled = true;
      button.setEnabled(false);
    };
    const button = cancelButton(this.root, () => void cancel());
  }
}

export const showNativeDownload = (
  parent: SceneNode,
  sourceId: number,
  gameName: string,
  onCancel?: () => Promise<boolean>,
): NativeDownload => new NativeDownload(parent, sourceId, gameName, onCancel);
