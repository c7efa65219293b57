import { WrapMode, type Clip, type FrameTrack, type SwitchTrack, type VoskChannel } from '../clip';
import { CUBIC, LINEAR, STEP } from '../curve';
import type { AssetLink } from './values';

/** How nodes change in the course of some seconds. */
export interface Motion {
  readonly duration: number;
  readonly speed?: number;
  readonly loop?: boolean;
  readonly frames?: readonly FrameTrack[];
  /** By the path from the animated node to the one that moves; empty for the animated node itself. */
  readonly curves?: Readonly<Record<string, readonly VoskChannel[]>>;
  /** When nodes are there and when they aren't, by path and second. */
  readonly switches?: Readonly<Record<string, Readonly<Record<number, boolean>>>>;
  /** Calls to the scripts of the animated node. */
  readonly events?: readonly { readonly at: number; readonly name: string; readonly args?: readonly unknown[] }[];
}

export function clipOf(name: string, { duration, speed = 1, loop = false, ...motion }: Motion) {
  const events = (motion.events ?? []).map(({ at, name: event, args = [] }) => ({ at, name: event, args }));
  const wrapMode = loop ? WrapMode.Loop : WrapMode.Normal;
  const channels = new Map(Object.entries(motion.curves ?? {}));
  const switches = Object.entries(motion.switches ?? {}).map(([path, steps]): SwitchTrack => {
    const keys = Object.entries(steps).map(([at, on]) => ({ at: Number(at), on }));
    return { path, keys: keys.sort((one, other) => one.at - other.at) };
  });
  const clip: Clip = { name, duration, speed, wrapMode, frames: motion.frames ?? [], channels, events };
  return { ...clip, switches };
}

const NUMBERS = {
  'position.x': ['position', 0],
  'position.y': ['position', 1],
  'position.z': ['position', 2],
  'scale.x': ['scale', 0],
  'scale.y': ['scale', 1],
  'scale.z': ['scale', 2],
  angle: ['eulerAngles', 2],
  /** Out of the plane, for nodes of a 3D scene. */
  'angle.x': ['eulerAngles', 0],
  'angle.y': ['eulerAngles', 1],
  opacity: ['opacity', 0],
  'color.r': ['color', 0],
  'color.g': ['color', 1],
  'color.b': ['color', 2],
  'color.a': ['color', 3],
  /** How clear a model's material is. */
  'mainColor.a': ['mainColor', 3],
} as const;

const MODES = { linear: LINEAR, steps: STEP, smooth: CUBIC };

/** One moving number of a node: its value by second. 'smooth' comes to rest at every key. */
export function curve(
  number: keyof typeof NUMBERS,
  values: Readonly<Record<number, number>>,
  mode: keyof typeof MODES = 'linear',
): VoskChannel {
  const [property, component] = NUMBERS[number];
  const keys = Object.entries(values)
    .map(([at, value]) => ({ at: Number(at), value, mode: MODES[mode], incoming: 0, outgoing: 0 }))
    .sort((one, other) => one.at - other.at);
  return { property, component, keys };
}

/** Pictures that follow each other at a rate for each second, on the node at a path. */
export function flipbook(frames: readonly (AssetLink | null)[], rate: number, path = ''): FrameTrack {
  return { path, keys: frames.map((frame, i) => ({ at: i / rate, frame: frame && frame.id })) };
}
