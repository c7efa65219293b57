/*
 * Builds the tree of nodes that the room draws on, and fits it to the screen. The order of
 * creation is the order of depth, so moving a line in the constructor changes what covers what.
 * `layout` has to run again whenever the screen or the plane's fit changes.
 */
import { SceneNode, type Rect } from '../../../../../engine/index';
import type { CorvoPlaneFit } from '../../../../src/mirror-corvo/plane';

/** From back to front. What lies on `world` and all above it is placed on the game's plane, with y downwards. */
export class Layers {
  readonly background: SceneNode;
  /** Takes the finger, over the whole screen. */
  readonly touch: SceneNode;
  readonly world: SceneNode;
  readonly fish: SceneNode;
  readonly coins: SceneNode;
  readonly forts: SceneNode;
  readonly shots: SceneNode;
  readonly effects: SceneNode;
  readonly hud: SceneNode;
  readonly notices: SceneNode;
  readonly menu: SceneNode;

  constructor(parent: SceneNode) {
    const layer = (name: string, on = parent) => on.add(new SceneNode(name));
    this.background = layer('background');
    this.touch = layer('touch');
    this.touch.input = 'box';
    this.world = layer('world');
    this.fish = layer('fish', this.world);
    this.coins = layer('coins', this.world);
    this.forts = layer('forts', this.world);
    this.shots = layer('shots', this.world);
    this.effects = layer('effects', this.world);
    this.hud = layer('hud');
    this.notices = layer('notices');
    this.menu = layer('menu');
    // `hud` and `menu` aren't in this list and keep the input that a new node has.
    for (const each of [this.background, this.world, this.notices]) each.input = 'off';
  }

  layout({ x, y, width, height }: Rect, { left, top, scale }: CorvoPlaneFit): void {
    this.touch.at(x, y).size(width, height);
    // Fish, coins, forts, shots and effects move with `world`, their parent; listed here too, they
    // would be shifted and scaled twice. `touch` takes the bare screen instead, so its points need
    // converting to `world`.
    for (const layer of [this.world, this.hud, this.notices, this.menu]) layer.at(x + left, y + top).scale(scale);
  }
}
