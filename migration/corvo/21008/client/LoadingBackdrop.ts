/*
 * Paints one of the page's listed loading frames on a canvas of the page, and hides that canvas
 * when loading is over. `poll` judges the state anew at each call, widens the game's own picture
 * to the whole plane and chooses the frame with the same name; the painting follows once its image
 * has arrived. `sizes` remembers how the widened pictures were, for `dispose` to put back.
 */
import { CORVO_PLANE } from '../../../../v2/src/mirror-corvo/geometry';
import type { EngineNode, SpriteComponent } from './engine';
import { boxOf, resize } from './nodes';
import type { HostedGame } from './page';

const ID = 'mirror-corvo-loading-background';
/**
 * In order of preference: the first that is active and has a frame is used.
 */
const PICTURES = ['LoadResourceView/BackgroundImg', 'Canvas/BackgroundImg'];
const LOADING = new Set(['loading', 'transition']);

/** A picture that may be seen while the game loads, as the page lists them. */
export interface LoadingFrame {
  /** The name of the game's own frame. */
  readonly name: string;
  readonly url: string;
  readonly rect: readonly [x: number, y: number, width: number, height: number];
  readonly originalSize: readonly [width: number, height: number];
}

/** Shows the game's loading picture over the whole window, until there is something to play. */
export class LoadingBackdrop {
  isLoading = true;
  /** The frame that is painted. */
  shown = '';
  private frame: LoadingFrame | undefined;
  private image: HTMLImageElement | undefined;
  private readonly sizes = new Map<
    SpriteComponent,
    { readonly width: number; readonly height: number; readonly mode: number }
  >();

  constructor(private readonly game: HostedGame) {}

  private get element(): HTMLCanvasElement | null {
    return this.game.page.document.getElementById(ID) as HTMLCanvasElement | null;
  }

  poll(scene: EngineNode | null): void {
    const { game, element } = this;
    const isBattle = game.find('Canvas/UnderPlayerDynamicLayer')?.activeInHierarchy === true;
    // No scene at all counts as loading, and so does a scene named 'Loading' or 'TRANSITION',
    // since case is ignored. An active battle layer overrules both.
    this.isLoading = !isBattle && (!scene || LOADING.has(String(scene.name).toLowerCase()));
    if (element) element.hidden = !this.isLoading;
    const { __mirrorCorvoLoadingFrames: frames } = game.page as {
      __mirrorCorvoLoadingFrames?: readonly LoadingFrame[];
    };
    if (!this.isLoading || !frames?.length) return;
    const sprite = PICTURES.map((path) => game.find(path))
      .map((node) => this.spriteOf(node))
      .find(Boolean);
    if (sprite) this.fill(sprite);
    // With no sprite, or one whose name isn't listed, the first frame stands in. The list isn't
    // empty here.
    this.choose(frames.find(({ name }) => name === sprite?.spriteFrame?.name) ?? frames[0]!);
  }

  private spriteOf(node: EngineNode | undefined): SpriteComponent | undefined {
    const { Sprite } = this.game.engine ?? {};
    const sprite = Sprite && node?.activeInHierarchy ? node.getComponent(Sprite) : undefined;
    return sprite?.spriteFrame ? sprite : undefined;
  }

  /** The game's own picture covers its plane, too. */
  private fill(sprite: SpriteComponent): void {
    // Measured only once; a second time the widened size would be taken for the sprite's own.
    if (this.sizes.has(sprite)) return;
    const engine = this.game.engine!;
    const box = boxOf(sprite.node, engine);
    if (!box) return;
    this.sizes.set(sprite, { width: box.width, height: box.height, mode: sprite.sizeMode });
    // In the other modes the sprite may take its size from its picture again.
    sprite.sizeMode = engine.Sprite!.SizeMode.CUSTOM;
    resize(box, CORVO_PLANE.width, CORVO_PLANE.height);
  }

  private choose(frame: LoadingFrame): void {
    // Polls that choose the same frame don't load it again.
    if (frame.name === this.frame?.name) return;
    this.frame = frame;
    const image = new Image();
    this.image = image;
    // An image that arrives after a newer choice, or after `dispose`, is no longer the current one
    // and paints nothing.
    image.onload = () => this.image === image && this.paint(frame, image);
    image.src = new URL(frame.url, this.game.page.location.href).href;
  }

  private paint({ name, rect, originalSize }: LoadingFrame, image: HTMLImageElement): void {
    const { element } = this;
    if (!element) return;
    // Setting the size also empties the canvas. The cut-out is then stretched to the original
    // size: a rect of 400 by 300 with an original size of 800 by 600 is drawn twice as large.
    [element.width, element.height] = originalSize;
    element.getContext('2d')?.drawImage(image, ...rect, 0, 0, ...originalSize);
    this.shown = element.dataset.frame = name;
  }

  dispose(): void {
    this.image = undefined;
    for (const [sprite, { width, height, mode }] of this.sizes) {
      if (!sprite.isValid) continue;
      // The size goes back while the mode is still CUSTOM, and the old mode follows.
      resize(boxOf(sprite.node, this.game.engine!)!, width, height);
      sprite.sizeMode = mode;
    }
    if (this.element) this.element.hidden = true;
  }
}
