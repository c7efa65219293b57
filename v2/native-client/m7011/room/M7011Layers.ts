import { onViewport } from '../../../../client/src/ui/ViewportLayout';
import { SceneNode, Surroundings } from '../../../../engine/index';
import { shield } from '../../kit/controls/presses';

/** The scene's own size. The game's camera counts in it. */
export const SCENE = { width: 1564, height: 640 } as const;
/** What of it can be aimed at. Below lie the players' boards. */
export const SEA = { x: 0, y: 0, width: SCENE.width, height: 535 } as const;
const ABYSS = '#06182b';
const VEIL = '#031727bc';

/** The room's layers, from the lowest to the topmost, fitted into the screen as one picture. Presses go to the topmost. */
export class M7011Layers {
  readonly scene = new SceneNode('m7011');
  /** What is seen beside the scene. */
  readonly surroundings: Surroundings;
  private readonly veilBeside: SceneNode;
  private veils = 0;
  readonly backdrop = this.layer('backdrop');
  /** Holds the pass in which all models hide each other. */
  readonly depth = this.layer('depth');
  readonly world = this.layer('world');
  readonly effect = this.layer('effects');
  /** Takes the player's finger. */
  readonly surface = this.layer('surface');
  readonly hud = this.layer('controls');
  readonly plates = this.layer('plates', this.hud);
  readonly buttons = this.layer('buttons', this.hud);
  readonly menu = this.layer('menu', this.hud);
  readonly reward = this.layer('own rewards');
  readonly overlay = this.layer('panels');
  readonly ownerOverlay = this.layer('own bonus games');
  private readonly unbind: () => void;

  /** `resized`: what was aimed at lies elsewhere now. */
  constructor(parent: SceneNode, resized: () => void) {
    const { scene, surface } = this;
    const ground = parent.add(new SceneNode('ground'));
    ground.input = 'box';
    this.surroundings = new Surroundings(ground.add(new SceneNode('surroundings')));
    this.veilBeside = this.surroundings.cover(VEIL);
    this.veilBeside.visible = false;
    ground.add(scene);
    scene.clip = { x: 0, y: 0, ...SCENE };
    scene.draw.rect(0, 0, SCENE.width, SCENE.height, { fill: ABYSS });
    surface.input = 'box';
    surface.hitArea = SEA;
    this.unbind = onViewport(ground, ({ full, safe }) => {
      resized();
      ground.hitArea = full;
      ground.draw.clear().rect(full.x, full.y, full.width, full.height, { fill: '#000000' });
      const scale = Math.min(safe.width / SCENE.width, safe.height / SCENE.height);
      const [left, top] = [(safe.width - SCENE.width * scale) / 2, (safe.height - SCENE.height * scale) / 2];
      scene.at(safe.x + left, safe.y + top).scale(scale);
      this.surroundings.lay(full, { x: scene.x, y: scene.y, width: SCENE.width * scale, height: SCENE.height * scale });
    });
  }

  /** A node that takes every press and dims the whole screen until it is destroyed. */
  veil(name: string, parent: SceneNode): SceneNode {
    const node = parent.add(new SceneNode(name));
    shield(node, { x: 0, y: 0, ...SCENE });
    node.draw.rect(0, 0, SCENE.width, SCENE.height, { fill: VEIL });
    const count = (by: 1 | -1) => (this.veilBeside.visible = (this.veils += by) > 0);
    count(1);
    node.once('destroyed', () => count(-1));
    return node;
  }

  dispose(): void {
    this.unbind();
  }

  private layer(name: string, parent = this.scene): SceneNode {
    return parent.add(new SceneNode(name)).size(SCENE.width, SCENE.height);
  }
}
