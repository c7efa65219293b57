import type { Rect } from '../../../../v2/src/records/geometry';
import { FISHING_RECOVERED_MOTION } from './fishingRecoveredMotion';
import type {
  RecoveredEffectClip,
  RecoveredEffectNode,
  RecoveredMotionLibrary,
  RecoveredPropertyKey,
} from '../records/motion';
import type { RecoveredSpriteFrame } from '../records/sprite';

/** A node's pose and picture at one moment. Opacity may leave 0 to 1 where a track does. */
export interface RecoveredNodeSample {
  /** The clip's own record, for all that doesn't change. */
  readonly node: RecoveredEffectNode;
  readonly frame: string | undefined;
  readonly active: boolean;
  readonly x: number;
  readonly y: number;
  readonly sx: number;
  readonly sy: number;
  readonly angle: number;
  readonly opacity: number;
}

export interface RecoveredMotionSample {
  readonly ended: boolean;
  readonly nodes: readonly RecoveredNodeSample[];
}

/** A track's value at clip time `t`: `initial` before its first key, its last key's value after the last. */
export function curveValue(keys: readonly RecoveredPropertyKey[] | undefined, t: number, initial: number): number {
  const first = keys?.[0];
  if (!keys || !first || t < first.frame) return initial;
  let before = first;
  for (const key of keys) {
    if (key.frame > t) {
      return before.value + ((key.value - before.value) * (t - before.frame)) / (key.frame - before.frame);
    }
    before = key;
  }
  return before.value;
}

/** How many real seconds a clip lasts. */
export const clipSeconds = ({ duration, speed }: Pick<RecoveredEffectClip, 'duration' | 'speed'>): number =>
  duration / speed;

/** The pose of every node of a clip, `seconds` after it started. */
export function motionSample(
  key: string,
  seconds: number,
  library: RecoveredMotionLibrary = FISHING_RECOVERED_MOTION,
): RecoveredMotionSample {
  const clip = library.effects[key];
  if (!clip) throw new Error('Unknown original effect');
  const t = Math.max(0, seconds * clip.speed);
  return { ended: t >= clip.duration, nodes: clip.nodes.map((node) => nodeSample(node, t)) };
}

function nodeSample(node: RecoveredEffectNode, t: number): RecoveredNodeSample {
  const { props } = node;
  let frame = node.initialFrame;
  for (const change of node.frames) if (change.at <= t) frame = change.frame;
  let { active } = node;
  for (const key of props.active ?? []) if (key.frame <= t) active = Boolean(key.value);
  return {
    node,
    frame,
    active,
    x: curveValue(props.x, t, node.x),
    y: curveValue(props.y, t, node.y),
    sx: curveValue(props.scaleX, t, node.scaleX),
    sy: curveValue(props.scaleY, t, node.scaleY),
    angle: curveValue(props.rotation, t, node.rotation),
    opacity: curveValue(props.opacity, t, node.alpha * 255) / 255,
  };
}

type SpriteBox = Pick<RecoveredEffectNode, 'trimmed' | 'sizeMode' | 'drawWidth' | 'drawHeight' | 'anchorX' | 'anchorY'>;

/** Where a node draws a picture, in its own space. An untrimmed node keeps the picture's place in its untrimmed box. */
export function motionSpriteRect(frame: RecoveredSpriteFrame, node: SpriteBox): Rect {
  const trimmed = node.trimmed === true;
  const across = spriteSpan(trimmed, node.sizeMode, frame.width, frame.rawWidth, node.drawWidth, frame.offsetX);
  // The offset counts upwards, the node's space downwards.
  const down = spriteSpan(trimmed, node.sizeMode, frame.height, frame.rawHeight, node.drawHeight, -frame.offsetY);
  return {
    x: across.start - across.box * (node.anchorX ?? 0.5),
    y: down.start - down.box * (node.anchorY ?? 0.5),
    width: across.length,
    height: down.length,
  };
}

function spriteSpan(
  trimmed: boolean,
  sizeMode: SpriteBox['sizeMode'],
  size: number,
  rawSize: number | undefined,
  drawSize: number | undefined,
  offset: number,
): { box: number; start: number; length: number } {
  const raw = rawSize || size;
  const box = sizeMode === 2 ? raw : sizeMode === 1 ? size : (drawSize ?? (trimmed ? size : raw));
  if (trimmed) return { box, start: 0, length: box };
  return { box, start: (box * ((raw - size) / 2 + offset)) / raw, length: (box * size) / raw };
}
