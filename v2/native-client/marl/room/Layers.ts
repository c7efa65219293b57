import { SceneNode } from '../../../../engine/index';

const DESIGN = { width: 1280, height: 720 };

/** The nodes that a room is drawn on, from the back to the front, in the app's design space. */
export class Layers {
  /** Holds the whole room. Game 5009 lets it swell. */
  readonly scene: SceneNode;
  readonly background: SceneNode;
  /** Takes the player's shots. */
  readonly touch: SceneNode;
  readonly ambient: SceneNode;
  /** Fish, and the ice over them. */
  readonly sea: SceneNode;
  readonly health: SceneNode;
  readonly shots: SceneNode;
  /** Badges of what players were paid. */
  readonly payouts: SceneNode;
  /** Cannons and purses. */
  readonly guns: SceneNode;
  readonly effects: SceneNode;
  /** Buttons and displays around the sea. */
  readonly hud: SceneNode;
  /** What the player alone sees, above his controls: wheels, and the free bullets that he gets. */
  readonly wheels: SceneNode;
  /** The menu, and panels that the player opens. Nothing that fills the screen may keep him from the way out. */
  readonly menus: SceneNode;

  constructor(root: SceneNode) {
    this.scene = layer(root, 'marl-scene', 'box');
    this.background = layer(this.scene, 'background');
    this.touch = layer(this.scene, 'touch', 'box');
    this.ambient = layer(this.scene, 'ambient');
    this.sea = layer(this.scene, 'sea');
    this.health = layer(this.scene, 'health');
    this.shots = layer(this.scene, 'shots');
    this.payouts = layer(this.scene, 'payouts');
    this.guns = layer(this.scene, 'guns');
    this.effects = layer(this.scene, 'effects');
    this.hud = layer(this.scene, 'hud', 'through');
    this.wheels = layer(this.scene, 'wheels', 'through');
    this.menus = layer(this.scene, 'menus', 'through');
  }
}

function layer(parent: SceneNode, name: string, input: SceneNode['input'] = 'off'): SceneNode {
  const node = parent.add(new SceneNode(name)).size(DESIGN.width, DESIGN.height);
  node.input = input;
  return node;
}
