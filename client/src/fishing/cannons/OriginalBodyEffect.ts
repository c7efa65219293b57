import type { SceneNode } from '../../../../engine/index';
import { FISHING_CANNON_BODY_ART } from '../../shared/effects/fishingCannonBodyArt';
import { curveValue } from '../../shared/effects/fishingRecoveredPlayer';
import type { CannonBodyClip, CannonBodyLayer } from '../../shared/records/cannon-body';
import type { RecoveredEffectNode } from '../../shared/records/motion';
import { RecoveredEffect } from '../clips/RecoveredEffect';

type LiveNode = { -readonly [Field in keyof RecoveredEffectNode]: RecoveredEffectNode[Field] };

const SHORTEST_LAYER = 0.001;
const BACK_AND_FORTH = 16;
const BACKWARDS = 32;

/** One state of a cannon's body. Its clip has several layers, so each draw poses a working copy of the nodes first. */
export class OriginalBodyEffect {
  private readonly live: readonly LiveNode[];
  private readonly effect: RecoveredEffect;

  constructor(
    readonly key: string,
    parent: SceneNode,
    readonly spec: CannonBodyClip,
  ) {
    this.live = spec.nodes.map((node) => ({ ...node, frames: [], props: {} }));
    const clip = { name: key, duration: 1, speed: 1, sample: spec.sample, nodes: this.live };
    this.effect = new RecoveredEffect(key, parent, { ...FISHING_CANNON_BODY_ART, effects: { [key]: clip } });
  }

  get root(): SceneNode {
    return this.effect.root;
  }

  /** Carries the body's own motion. */
  get starAttachment(): SceneNode {
    return this.effect.starAttachment;
  }

  get starSlot(): SceneNode | undefined {
    return this.effect.starSlot;
  }

  /** Shows the body as it is so many seconds after the clip's start. Heat runs from 0 to 100. */
  draw(seconds: number, heat = 0): void {
    const { spec, live } = this;
    spec.nodes.forEach(({ x, y, scaleX, scaleY, rotation, alpha, active, initialFrame }, index) => {
      Object.assign(live[index]!, { x, y, scaleX, scaleY, rotation, alpha, active, initialFrame });
    });
    applyLayer(live, spec.main, seconds, this.key.startsWith('stand'));
    for (const layer of spec.nested) applyLayer(live, layer, seconds);
    const bar = live[spec.heatBar ?? -1];
    if (bar) bar.scaleX = (spec.nodes[spec.heatBar!]!.scaleX * Math.min(100, Math.max(0, heat))) / 100;
    this.effect.draw(0);
  }

  dispose(): void {
    this.effect.dispose();
  }
}

/** Where a layer is in its own time. */
export function layerTime({ duration, speed, wrap }: CannonBodyLayer, seconds: number, repeats = wrap > 1): number {
  const length = Math.max(SHORTEST_LAYER, duration);
  const time = Math.max(0, seconds * speed);
  if (!repeats) return Math.min(time, length);
  let t = time % length;
  if (wrap & BACK_AND_FORTH && Math.floor(time / length) % 2 === 1) t = length - t;
  return wrap & BACKWARDS ? length - t : t;
}

/** Moves the nodes from the pose that earlier layers have left. */
function applyLayer(nodes: readonly LiveNode[], layer: CannonBodyLayer, seconds: number, forced = false): void {
  const t = layerTime(layer, seconds, forced || undefined);
  for (const { node: index, props, frames } of layer.tracks) {
    const node = nodes[index];
    if (!node) continue;
    for (const side of ['x', 'y', 'scaleX', 'scaleY', 'rotation'] as const) {
      node[side] = curveValue(props[side], t, node[side]);
    }
    node.alpha = curveValue(props.opacity, t, node.alpha * 255) / 255;
    for (const { frame, value } of props.active ?? []) if (frame <= t) node.active = Boolean(value);
    for (const { at, frame } of frames) if (at <= t) node.initialFrame = frame;
  }
}
