import { SceneNode, type Texture } from '../../../../engine';
import { FISHING_RECOVERED_MOTION } from '../../shared/effects/fishingRecoveredMotion';
import { motionSample, motionSpriteRect, type RecoveredNodeSample } from '../../shared/effects/fishingRecoveredPlayer';
import type { RecoveredEffectNode, RecoveredMotionLibrary } from '../../shared/records/motion';
import type { RecoveredSpriteFrame } from '../../shared/records/sprite';
import { recoveredTexture } from './RecoveredTextureCache';

/** The records that a picture was painted from. They never change, so the picture lasts as long as they are the same. */
interface Painted {
  readonly sprite: RecoveredSpriteFrame;
  readonly node: RecoveredEffectNode;
  readonly texture: Texture;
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
    this.root = untouchable(parent, key);
    const nodes: SceneNode[] = [];
    for (const { name, parent: above = -1 } of clip.nodes) nodes.push(untouchable(nodes[above] ?? this.root, name));
    this.nodes = nodes;
  }

  /** Shows the clip as it is so many seconds after its start; nothing once it has ended. */
  draw(seconds: number): void {
    if (this.root.destroyed) return;
    const { ended, nodes } = motionSample(this.key, seconds, this.library);
    this.root.visible = !ended;
    for (let index = 0; index < nodes.length; index++) this.pose(index, nodes[index]!);
  }

  private pose(index: number, sample: RecoveredNodeSample): void {
    const node = this.nodes[index]!;
    const sprite = sample.frame === undefined ? undefined : this.library.sprites[sample.frame];
    node.visible = sample.active && (sprite !== undefined || sample.node.container);
    node.at(sample.x, sample.y).scale(sample.sx, sample.sy);
    node.rotation = sample.angle;
    node.alpha = Math.min(Math.max(sample.opacity, 0), 1);
    if (sprite) this.paint(index, sprite, sample.node);
  }

  /** A picture that hasn't loaded yet is tried again with every draw. */
  private paint(index: number, sprite: RecoveredSpriteFrame, node: RecoveredEffectNode): void {
    const before = this.painted[index];
    if (before?.sprite === sprite && before.node === node && !before.texture.destroyed) return;
    const texture = recoveredTexture(sprite);
    if (!texture) return;
    const { x, y, width, height } = motionSpriteRect(sprite, node);
    this.nodes[index]!.draw.clear().image(texture, x, y, width, height, { tint: node.color });
    this.painted[index] = { sprite, node, texture };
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

/** Effects never take the pointer. */
function untouchable(parent: SceneNode, name: string): SceneNode {
  const node = new SceneNode(name);
  node.input = 'off';
  return parent.add(node);
}
