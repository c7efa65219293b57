import { coverScreen } from '../../../client/src/ui/cover';
import { text } from '../../../client/src/ui/Theme';
import { DESIGN } from '../../../client/src/ui/ViewportGeometry';
import { paintViewportShade } from '../../../client/src/ui/ViewportLayout';
import { SceneNode } from '../../../engine/index';
import { LAYER } from '../layers';
import { NativeDownload } from '../loading/NativeDownload';
import { showNativeLoadingArt } from '../loading/NativeLoadingArt';

/** The games whose art is made for the download's card. */
const CARD_SOURCES: readonly number[] = [7001, 7003, 7004, 7011];

interface Screen {
  tell(words: string): void;
  show(fraction: number): void;
  dispose(): void;
}

/** Covers everything while a room is entered, and shows how far that is. */
export class EntryLoading {
  private readonly screen: Screen;
  private reached = 0;

  constructor(
    root: SceneNode,
    sourceId: number,
    roomName: string,
    private readonly milestones: number,
  ) {
    this.screen = CARD_SOURCES.includes(sourceId) ? card(root, sourceId, roomName) : layer(root, sourceId, roomName);
  }

  tell(words: string): void {
    this.screen.tell(words);
  }

  advance(): void {
    this.reached += 1;
    this.screen.show(this.reached / this.milestones);
  }

  dispose(): void {
    this.screen.dispose();
  }
}

function card(root: SceneNode, sourceId: number, roomName: string): Screen {
  const overlay = new NativeDownload(root, sourceId, roomName);
  return {
    tell: (words) => overlay.setStatus(words),
    show: (fraction) => overlay.setFraction(fraction),
    dispose: () => overlay.dispose(),
  };
}

function layer(root: SceneNode, sourceId: number, roomName: string): Screen {
  const cover = root.add(new SceneNode('entry-loading')).size(DESIGN.width, DESIGN.height);
  cover.z = LAYER.cover;
  coverScreen(cover);
  const art = showNativeLoadingArt(cover, sourceId);
  if (!art) paintViewportShade(cover, '#071d30');
  const line = (words: string, y: number, size: number) =>
    text(cover, words, 240, y, size, undefined, 800).restyle({ align: 'center' });
  line(roomName, art ? 44 : 278, 32);
  const status = line('', art ? 96 : 342, 22);
  return {
    tell: (words) => void (status.text = words),
    show: (fraction) => art?.setProgress(fraction),
    dispose() {
      art?.dispose();
      cover.destroy();
    },
  };
}
