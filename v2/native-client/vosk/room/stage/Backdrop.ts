import { coverRect } from '../../../../../client/src/ui/ViewportGeometry';
import { frames, SceneNode, type Rect, type Texture } from '../../../../../engine/index';
import { STAGE } from '../../art/stage';
import type { SceneArt } from '../../art/room/scene-art';

const FADE_MS = 420;
export const WHOLE_STAGE: Rect = { x: 0, y: 0, ...STAGE };

/** The sea behind the pond. Some games change it with the waves of fish, one when its boss comes. */
export class Backdrop {
  protected readonly picture: SceneNode;
  private readonly fade: SceneNode;
  private index: number;
  protected isBoss = false;
  private fading: Texture | undefined;
  private placeOf = (_sea: Texture): Rect => WHOLE_STAGE;

  constructor(
    layer: SceneNode,
    private readonly art: SceneArt,
    private readonly random: () => number = Math.random,
  ) {
    this.picture = layer.add(new SceneNode('sea'));
    this.fade = layer.add(new SceneNode('last-sea'));
    this.fade.alpha = 0;
    this.index = this.below(art.originalBackgrounds?.length ?? 1);
    this.draw(this.picture, this.texture);
  }

  /** Keeps its shape, and reaches beyond the screen where that has another one. */
  cover(screen: Rect): void {
    this.lay(({ width, height }) => coverRect(width, height, screen));
  }

  fill(area: Rect): void {
    this.lay(() => area);
  }

  private lay(placeOf: (sea: Texture) => Rect): void {
    this.placeOf = placeOf;
    this.draw(this.picture, this.texture);
    if (this.fading) this.draw(this.fade, this.fading);
  }

  /** `isNew`: the player has seen it come or go. */
  showBoss(isBoss: boolean, _isNew = false): void {
    this.isBoss = isBoss;
    this.draw(this.picture, this.texture);
  }

  /** Fades into another sea, where the game has several. */
  advance(): void {
    const { originalBackgrounds: seas } = this.art;
    if (!seas) return;
    this.fading = this.texture;
    this.index = (this.index + 1 + this.below(seas.length - 1)) % seas.length;
    this.draw(this.picture, this.texture);
    this.draw(this.fade, this.fading);
    frames.still(this.fade);
    this.fade.alpha = 1;
    frames.tween(this.fade, this.fade, { alpha: 0 }, FADE_MS);
  }

  protected get texture(): Texture {
    const { originalBackgrounds, bossBackground, background } = this.art;
    return originalBackgrounds?.[this.index] ?? (this.isBoss && bossBackground ? bossBackground : background);
  }

  protected draw(layer: SceneNode, texture: Texture): void {
    const { x, y, width, height } = this.placeOf(texture);
    layer.draw.clear().image(texture, x, y, width, height);
  }

  /** A whole number below the count; 0 where there is nothing to choose. */
  private below(count: number): number {
    return count > 1 ? Math.floor(this.random() * count) : 0;
  }
}
