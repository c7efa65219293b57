import { frames } from './frames';
import type { Color } from './color';
import type { Drawing } from './drawing';
import type { Rect } from './geometry';
import { SceneNode } from './node/node';
import type { Texture } from './texture';

/** Lies over the ground. */
const SHADE = '#00000080';
/** A pixel that the shade covers in part belongs to the side. */
const SEAM = 0.49;
const NOWHERE: Rect = { x: 0, y: 0, width: 0, height: 0 };

/**
 * What a screen shows beside a scene that doesn't fill it: the scene's ground goes on there as in mirrors, in the shade.
 */
export class Surroundings {
  private readonly shown: SceneNode;
  private readonly fading: SceneNode;
  private readonly shade: SceneNode;
  /** One for each side, which shows nothing beyond it. */
  private readonly passing: SceneNode;
  private ground: Texture | undefined;
  private last: Texture | undefined;
  private place = NOWHERE;
  private sides: readonly Rect[] = [];
  private readonly covers = new Map<SceneNode, Color>();

  constructor(private readonly node: SceneNode) {
    node.input = 'off';
    this.shown = node.add(new SceneNode('ground'));
    this.fading = node.add(new SceneNode('last-ground'));
    this.shade = node.add(new SceneNode('shade'));
    this.passing = node.add(new SceneNode('passing'));
    this.fading.alpha = 0;
    this.shade.visible = false;
  }

  /** `scene`: what is seen of it in the screen. Its ground may end before it does. */
  lay(screen: Rect, scene: Rect, ground = scene): void {
    this.place = ground;
    this.sides = sidesOf(screen, scene);
    this.passing.destroyChildren();
    for (const side of this.sides) this.passing.add(new SceneNode('side')).clip = grown(side, SEAM);
    this.fill(this.shade, SHADE);
    for (const [cover, color] of this.covers) this.fill(cover, color);
    this.draw(this.shown, this.ground);
    this.draw(this.fading, this.last);
  }

  /** Another ground, into which the last one fades. */
  show(ground: Texture | undefined, fadeMs = 0): void {
    this.last = this.ground;
    this.ground = ground;
    this.shade.visible = ground !== undefined;
    this.draw(this.shown, ground);
    this.draw(this.fading, this.last);
    frames.still(this.fading);
    this.fading.alpha = fadeMs > 0 ? 1 : 0;
    if (fadeMs > 0) frames.tween(this.fading, this.fading, { alpha: 0 }, fadeMs);
  }

  /** What covers the scene goes on beside it. Whoever asks for the node shows and hides it with the rest. */
  cover(color: Color): SceneNode {
    const cover = this.node.add(new SceneNode('cover'));
    this.covers.set(cover, color);
    this.fill(cover, color);
    return cover;
  }

  /** What leaves the scene is seen beside it, too: it is drawn there in the screen's coordinates, until the next call. */
  pass(paint?: (draw: Drawing) => void): void {
    for (const { draw } of this.passing.children) {
      draw.clear();
      paint?.(draw);
    }
  }

  private fill({ draw }: SceneNode, fill: Color): void {
    draw.clear();
    for (const { x, y, width, height } of this.sides) draw.rect(x, y, width, height, { fill });
  }

  private draw({ draw }: SceneNode, ground: Texture | undefined): void {
    draw.clear();
    for (const side of this.sides) draw.mirror(ground, this.place, side);
  }
}

const grown = ({ x, y, width, height }: Rect, by: number): Rect => ({
  x: x - by,
  y: y - by,
  width: width + 2 * by,
  height: height + 2 * by,
});

/** What an area has around another one that lies in it. */
function sidesOf(area: Rect, inner: Rect): Rect[] {
  const [right, bottom] = [area.x + area.width, area.y + area.height];
  const [innerRight, innerBottom] = [inner.x + inner.width, inner.y + inner.height];
  const sides = [
    { x: area.x, y: area.y, width: inner.x - area.x, height: area.height },
    { x: innerRight, y: area.y, width: right - innerRight, height: area.height },
    { x: inner.x, y: area.y, width: inner.width, height: inner.y - area.y },
    { x: inner.x, y: innerBottom, width: inner.width, height: bottom - innerBottom },
  ];
  return sides.filter(({ width, height }) => width > 0 && height > 0);
}
