import { coverRect } from '../../../../../client/src/ui/ViewportGeometry';
import { frames, SceneNode, Surroundings, type Color, type Rect, type Texture } from '../../../../../engine/index';
import { STAGE } from '../../art/stage';
import type { SceneArt } from '../../art/room/scene-art';
import type { Layers } from './Layers';

const FADE_MS = 420;
/** Its sea comes under the title that announces it, and goes as slowly as the boss itself. */
const BOSS_FADE_MS = { comes: 420, goes: 2600 };
export const WHOLE_STAGE: Rect = { x: 0, y: 0, ...STAGE };
/** Blows shake the sea by less than this. What lies beyond the screen is seen then. */
const REACH = 120;

/** The sea behind the pond. Some games change it with the waves of fish, one when its boss comes. */
export class Backdrop {
  protected readonly picture: SceneNode;
  private readonly fade: SceneNode;
  protected readonly surroundings: Surroundings;
  private index: number;
  protected isBoss = false;
  private fading: Texture | undefined;
  /** What is seen of it in the screen. */
  protected shown = WHOLE_STAGE;

  constructor(
    layers: Pick<Layers, 'background' | 'surroundings'>,
    private readonly art: SceneArt,
    /** It covers the whole screen. Else it fills the stage, and goes on beside it in the shade. */
    private readonly isWide: boolean,
    private readonly random: () => number = Math.random,
  ) {
    this.picture = layers.background.add(new SceneNode('sea'));
    this.fade = layers.background.add(new SceneNode('last-sea'));
    this.fade.alpha = 0;
    this.surroundings = new Surroundings(layers.surroundings);
    this.index = this.below(art.originalBackgrounds?.length ?? 1);
    this.draw(this.picture, this.texture);
    this.surroundings.show(this.texture);
  }

  /** `shown` is the part of the screen in which the room is seen. */
  lay(screen: Rect, shown: Rect): void {
    this.shown = shown;
    this.surroundings.lay(screen, shown, WHOLE_STAGE);
    this.draw(this.picture, this.texture);
    if (this.fading) this.draw(this.fade, this.fading);
  }

  /** For what covers the stage, and goes on beside it. */
  cover(color: Color): SceneNode {
    return this.surroundings.cover(color);
  }

  /** `isNew`: the player has seen it come or go. */
  showBoss(isBoss: boolean, isNew = false): void {
    const change = () => void (this.isBoss = isBoss);
    this.change(change, isNew ? BOSS_FADE_MS[isBoss ? 'comes' : 'goes'] : 0);
  }

  /** Fades into another sea, where the game has several. */
  advance(): void {
    const { originalBackgrounds: seas } = this.art;
    if (!seas) return;
    this.change(() => void (this.index = (this.index + 1 + this.below(seas.length - 1)) % seas.length), FADE_MS);
  }

  /** The last sea fades into the next one. */
  private change(change: () => void, fadeMs: number): void {
    this.fading = this.texture;
    change();
    const { fade, fading, texture } = this;
    this.draw(this.picture, texture);
    this.draw(fade, fading);
    frames.still(fade);
    fade.alpha = fadeMs > 0 && fading !== texture ? 1 : 0;
    if (fade.alpha > 0) frames.tween(fade, fade, { alpha: 0 }, fadeMs);
    this.surroundings.show(texture, fadeMs);
  }

  protected get texture(): Texture {
    const { originalBackgrounds, bossBackground, background } = this.art;
    return originalBackgrounds?.[this.index] ?? (this.isBoss && bossBackground ? bossBackground : background);
  }

  /** All that has to be covered, whatever shakes the sea. */
  protected get area(): Rect {
    const { x, y, width, height } = this.shown;
    return { x: x - REACH, y: y - REACH, width: width + 2 * REACH, height: height + 2 * REACH };
  }

  protected draw(layer: SceneNode, texture: Texture, area = this.area): void {
    const place = this.isWide ? coverRect(texture.width, texture.height, this.shown) : WHOLE_STAGE;
    layer.draw.clear().mirror(texture, place, area);
  }

  /** A whole number below the count; 0 where there is nothing to choose. */
  private below(count: number): number {
    return count > 1 ? Math.floor(this.random() * count) : 0;
  }
}
