import { SceneNode, type Rect } from '../../../engine/index';
import { FISHING_RECOVERED_MOTION } from '../shared/fishingRecoveredMotion';
import { motionSample, motionSpriteRect } from '../shared/fishingRecoveredPlayer';
import type { RecoveredMotionLibrary } from '../shared/records/motion';
import { recoveredTexture } from './RecoveredTextureCache';

interface Painted extends Rect {
  readonly sprite: string;
  readonly tint: string | undefined;
}

/** One clip as a tree of nodes. It has no clock: its owner draws it at any moment of the clip, in any order. */
export class RecoveredEffect {
  readonly root: SceneNode;
  /** In the order of the clip's nodes. */
  readonly nodes: readonly SceneNode[];
  private readonly painted: Painted[] = [];

  constructor(
    readonly key: string,
    parent: SceneNode,
    readonly library: RecoveredMotionLibrary = FISHING_RECOVERED_MOTION,
  ) {
    const clip = library.effects[key];
    if (!clip) throw new Error('Unknown original effect');
    this.root = still(parent.add(new SceneNode(key)));
    const nodes: SceneNode[] = [];
    for (const { name, parent: above = -1 } of clip.nodes) {
      nodes.push(still((nodes[above] ?? this.root).add(new SceneNode(name))));
    }
    this.nodes = nodes;
  }

  /** Shows the clip as it is so many seconds after its start; nothing once it has ended. */
  draw(seconds: number): void {
    if (this.root.destroyed) return;
    const { ended, nodes } = motionSample(this.key, seconds, this.library);
    this.root.visible = !ended;
    nodes.forEach((sample, index) => {
      const node = this.nodes[index]!;
      const sprite = sample.frame === undefined ? undefined : this.library.sprites[sample.frame];
      node.visible = sample.active && (sprite !== undefined || sample.container);
      node.at(sample.x, sample.y).scale(sample.sx, sample.sy);
      node.rotation = sample.angle;
      node.alpha = Math.min(Math.max(sample.opacity, 0), 1);
      if (!sprite) return;
      const { x, y, width, height } = motionSpriteRect(sprite, sample);
      const paint: Painted = { sprite: sprite.uuid, tint: sample.color, x, y, width, height };
      if (same(paint, this.painted[index])) return;
      const texture = recoveredTexture(sprite);
      if (!texture) return;
      node.draw.clear().image(texture, x, y, width, height, { tint: sample.color });
      this.painted[index] = paint;
    });
  }

  /** The first node of the clip that bears the name. */
  nodeByName(name: string): SceneNode | undefined {
    return this.nodes.find((node) => node.name === name);
  }

  /** Carries the clip's own layout: what hangs here moves with the clip. */
  get starAttachment(): SceneNode {
    return this.nodes[0] ?? this.root;
  }

  get starSlot(): SceneNode | undefined {
    return this.nodeByName('animation');
  }

  /** Holds until the next `draw`, which poses every node anew. */
  setNodeLayout(name: string, values: { x?: number; y?: number; scaleX?: number; scaleY?: number }): void {
    const node = this.nodeByName(name);
    if (!node) return;
    for (const side of ['x', 'y', 'scaleX', 'scaleY'] as const) {
      const value = values[side];
      if (value !== undefined && Number.isFinite(value)) node[side] = value;
    }
  }

  dispose(): void {
    this.root.destroy();
  }
}

function still(node: SceneNode): SceneNode {
  node.input = 'off';
  return node;
}

function same(one: Painted, other: Painted | undefined): boolean {
  return (
    other !== undefined &&
    one.sprite === other.sprite &&
    one.tint === other.tint &&
    one.x === other.x &&
    one.y === other.y &&
    one.width === other.width &&
    one.height === other.height
  );
}
