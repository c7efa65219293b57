/*
 * Shows the rooms of a game and reports one choice or the wish to go back. If the game has a scene
 * of its own, a loading picture stands until that is read, and clear buttons are then laid over
 * what the scene draws; otherwise, or when the scene fails, a plain list serves. Both ways end in
 * the same `select` and `back`, which fall silent once a room is chosen or the selector is gone.
 * The owner takes the selector down with `dispose`.
 */
import { coverScreen } from '../../../client/src/ui/cover';
import { ignoreSecondPress } from '../../../client/src/ui/secondPress';
import { ActionButton, text } from '../../../client/src/ui/Theme';
import { DESIGN } from '../../../client/src/ui/ViewportGeometry';
import { anchorViewport } from '../../../client/src/ui/ViewportLayout';
import { frames, SceneNode, type Rect } from '../../../engine/index';
import { onEscape } from '../../client/hall/escape';
import { originalButton } from '../../client/hall/skin';
import type { HallRoom } from '../../src/records/hall';
import { showEntryArt } from '../loading/entry-art';
import { loadingLine, OVER_PICTURE } from '../loading/loading-line';
import { expectLoadingArt } from '../loading/NativeLoadingArt';
import { waitingMark } from '../loading/waiting-mark';
import { friendlyError } from '../texts';
import { tierList } from './tier-list';
import { prepareArtwork, type CreateTierScene, type TierArtworkView, type TierChoice } from './tier-scenes';
import { BACK, LOADING_SCENE, sceneFailed } from './texts';

export interface TierSelectorOptions extends TierChoice {
  readonly parent: SceneNode;
  /**
   * Not limited to one call, but it no longer comes after a choice or after `dispose`.
   */
  onBack(): void;
  /** Called once at most. */
  onSelect(room: HallRoom): void;
  /** The game's own scene stands. */
  onShown(): void;
  /** The game's own scene failed; the plain list has taken its place. */
  onError(error: unknown): void;
}

/** Lets the player choose among a game's rooms, on the game's own screen where its family draws one. */
class NativeTierSelector {
  private readonly root = new SceneNode('native-original-tier-selector').size(DESIGN.width, DESIGN.height);
  /** Holds what can be chosen. */
  private readonly choice = this.root.add(new SceneNode('tier-choice'));
  /** What shows until the scene is there. */
  private readonly waiting = new SceneNode('tier-waiting');
  /**
   * Undefined until the scene is made, and for good when the plain list is shown from the start.
   */
  private view: TierArtworkView | undefined;
  /**
   * Never set back: after a choice the selector is spent.
   */
  private selected = false;

  constructor(private readonly options: TierSelectorOptions) {
    const { root } = this;
    options.parent.add(root);
    coverScreen(root, '#031727');
    // What `onEscape` returns runs when the root is destroyed, so the key is tied to the life of
    // this screen.
    root.on('destroyed', onEscape(this.back));
    const scene = prepareArtwork(options);
    if (scene) void this.openScene(scene);
    else this.showList();
  }

  /**
   * A second call does nothing. A scene that is still being read is not stopped: `openScene` finds
   * the root destroyed and gives up.
   */
  dispose(): void {
    if (this.root.destroyed) return;
    this.view?.dispose?.();
    frames.clear(this.root);
    this.root.destroy();
  }

  private readonly back = (): void => {
    if (!this.root.destroyed && !this.selected) this.options.onBack();
  };

  private readonly select = (room: HallRoom): void => {
    if (this.root.destroyed || this.selected) return;
    // Set before the callback, so that a press arriving during it can't choose again.
    this.selected = true;
    this.options.onSelect(room);
  };

  private async openScene(preparing: Promise<CreateTierScene>): Promise<void> {
    const { root, waiting, options } = this;
    // A node of its own, so that a failed scene can be removed while `choice` stays and takes the
    // list.
    const scene = this.choice.add(new SceneNode('tier-scene'));
    root.add(waiting);
    // Without its art the scene loads as well.
    showEntryArt(waiting.add(new SceneNode('tier-loading-art')), options.sourceId).catch(() => {});
    loadingLine(text(waiting, LOADING_SCENE, 390, 317, 27, undefined, 500).restyle(OVER_PICTURE));
    waitingMark(waiting, DESIGN.width / 2, 390);
    // Lies in `waiting` and goes with it; `layButtons` or `showList` puts another on the root.
    this.backButton(waiting);
    try {
      const create = await preparing;
      // The selector may have been disposed of during the wait. Then nothing is drawn and no
      // callback is made.
      if (root.destroyed) return;
      // Kept before the buttons are laid, because the tick reads `this.view` and `dispose` needs
      // it.
      this.view = create(scene, this.select);
      this.layButtons(this.view);
      // Before all that the rooms need.
      expectLoadingArt(options.sourceId);
      // Still within the try: an error thrown by this callback also leads to the list and to
      // `onError`.
      options.onShown();
    } catch (error) {
      if (root.destroyed) return;
      console.error('[tidewyn] original tier artwork failed:', error);
      scene.destroy();
      this.showList(sceneFailed(friendlyError(error)));
      this.options.onError(error);
    }
    // Reached after success and after failure alike. The early returns skip it, as the root is
    // gone by then and `waiting` with it.
    waiting.destroy();
  }

  private layButtons({ slots, back, tick }: TierArtworkView): void {
    const { root, choice } = this;
    // A closed slot gets no button.
    for (const { box, room } of slots) if (room) clearOverlayButton(choice, room.name, box, () => this.select(room));
    // Covers only the choice, after its buttons are there. The way back lies on the root and so
    // works at once.
    ignoreSecondPress(choice);
    if (back) clearOverlayButton(root, BACK, back, this.back);
    else this.backButton(root);
    // The scene's time starts here, at 0 when it is shown, and not when loading began.
    const begun = performance.now();
    frames.each(root, () => tick.call(this.view, performance.now() - begun));
  }

  private showList(notice?: string): void {
    tierList(this.choice, this.options.rooms, this.select, notice);
    ignoreSecondPress(this.choice);
    this.backButton(this.root);
  }

  private backButton(parent: SceneNode): void {
    anchorViewport(originalButton(parent, BACK, 1100, 34, 148, this.back, 48).node, 'right', 'top');
  }
}

export const openNativeTierSelector = (options: TierSelectorOptions): { dispose(): void } =>
  new NativeTierSelector(options);

/** A button without a look, over a button that the scene draws. */
export function clearOverlayButton(
  parent: SceneNode,
  caption: string,
  { x, y, width, height }: Rect,
  press: () => void,
): ActionButton {
  // The button is built as usual and then loses its drawing and label. Its caption remains the
  // name by which it is found.
  const button = new ActionButton(parent, caption, x, y, width, press, false, height);
  button.node.draw.clear();
  button.label.visible = false;
  return button;
}
