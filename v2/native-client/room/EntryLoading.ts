import { coverScreen } from '../../../client/src/ui/cover';
import { text, type ActionButton } from '../../../client/src/ui/Theme';
import { DESIGN } from '../../../client/src/ui/ViewportGeometry';
import { paintViewportShade } from '../../../client/src/ui/ViewportLayout';
import { SceneNode } from '../../../engine/index';
import { cancellation, waitForSubgame } from '../../client/SubgameAssets/waiting';
import { LAYER } from '../layers';
import { cancelButton } from '../loading/cancel-button';
import { showEntryArt } from '../loading/entry-art';
import { loadingLine, OVER_PICTURE } from '../loading/loading-line';
import { NativeDownload } from '../loading/NativeDownload';
import { showNativeLoadingArt } from '../loading/NativeLoadingArt';
import { waitingMark } from '../loading/waiting-mark';

/** The games whose art is made for the download's card. */
const CARD_SOURCES: readonly number[] = [7001, 7003, 7004, 7011];

interface Screen {
  tell(words: string): void;
  show(fraction: number): void;
  dispose(): void;
}

/** Covers everything while a room is entered, and shows how far that is. Until its files are there the player can turn back. */
export class EntryLoading {
  private readonly screen: Screen;
  private readonly exit: ActionButton;
  private readonly life = new AbortController();
  private reached = 0;

  constructor(
    root: SceneNode,
    sourceId: number,
    roomName: string,
    private readonly milestones: number,
  ) {
    this.screen = CARD_SOURCES.includes(sourceId) ? card(root, sourceId, roomName) : layer(root, sourceId, roomName);
    this.exit = cancelButton(root, () => this.life.abort(cancellation()));
    this.exit.node.z = LAYER.cover;
  }

  readonly isWanted = (): boolean => !this.life.signal.aborted;

  /** Waits for files, as long as the player does. */
  async wait<Result>(work: Promise<Result>): Promise<Result> {
    return waitForSubgame(work, this.life.signal);
  }

  /** From here on he is on his way to his seat. */
  commit(): void {
    this.life.signal.throwIfAborted();
    this.exit.node.destroy();
  }

  tell(words: string): void {
    this.screen.tell(words);
  }

  advance(): void {
    this.reached += 1;
    this.told(0);
  }

  /** How much there is of what the next step needs, from 0 to 1. */
  readonly told = (share: number): void => this.screen.show((this.reached + share) / this.milestones);

  dispose(): void {
    this.life.abort();
    this.exit.node.destroy();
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
  paintViewportShade(cover, '#071d30');
  const opening = cover.add(new SceneNode('entry-art'));
  const art = showNativeLoadingArt(cover, sourceId);
  // The picture that the game was opened with, until its family's own one has come.
  if (art) showEntryArt(opening, sourceId).catch(() => {});
  const line = (words: string, y: number, size: number) =>
    text(cover, words, 240, y, size, undefined, 800).restyle(OVER_PICTURE);
  line(roomName, art ? 44 : 278, 32);
  const say = loadingLine(line('', art ? 96 : 342, 22));
  waitingMark(cover, DESIGN.width / 2, art ? 156 : 402);
  return {
    tell: say,
    show: (fraction) => art?.setProgress(fraction),
    dispose() {
      art?.dispose();
      cover.destroy();
    },
  };
}
