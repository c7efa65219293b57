import {
  sampleVoskChannel,
  type ChannelProperty,
  type VoskChannel,
  readClip,
  readClipDocument,
  type SwitchTrack,
  type VoskChannels,
} from '../../../src/packages';
import type { FrameArt, Pose } from './frame-art';

/** How fast something plays, and whether it begins again at its end. */
export interface ClipClock {
  /** Seconds. */
  readonly duration: number;
  readonly speed: number;
  readonly loop: boolean;
}

export interface ClipFrame {
  /** Seconds. */
  readonly at: number;
  /** Null shows nothing. */
  readonly art: FrameArt | null;
}

/** What one node of an animation shows. */
export interface ClipTrack {
  /** The node's path; empty for the animated node itself. */
  readonly layer: string;
  /** In order of time. */
  readonly frames: readonly ClipFrame[];
  /** Its own timing, where it doesn't follow the clip's. */
  readonly clock?: ClipClock;
  /** The pose changes with time. */
  readonly animatedPose?: boolean;
  /** The pose at an age in ms. What loops goes by the continuous time, if there is one. */
  pose?(elapsedMs: number, continuousMs?: number): Pose;
}

/** Pictures in layers that move with time. The first track is at the back. Shared: make a copy to change one. */
export interface ClipArt {
  /** Seconds. */
  readonly duration: number;
  readonly speed: number;
  readonly name?: string;
  readonly tracks: readonly ClipTrack[];
  readonly channels?: VoskChannels;
  /** When it switches nodes on and off. */
  readonly switches?: readonly SwitchTrack[];
}

/** Reads a clip from its container's bytes or its plain document, and all its pictures with it. */
export async function readClipArt(
  content: unknown,
  readFrame: (id: string) => Promise<FrameArt>,
  code: string,
): Promise<ClipArt> {
  const clip = content instanceof Uint8Array ? readClip(content, code) : readClipDocument(content, undefined, code);
  const { name, duration, speed, frames, channels, switches } = clip;
  const tracks = frames.map(async ({ path, keys }) => {
    const pictures = keys.map(async ({ at, frame }) => ({ at, art: frame === null ? null : await readFrame(frame) }));
    return { layer: path, frames: await Promise.all(pictures) };
  });
  return {
    ...(name !== undefined && { name }),
    duration,
    speed,
    tracks: await Promise.all(tracks),
    channels,
    switches,
  };
}

/** How long one play takes. */
export const clipMs = ({ duration, speed }: Pick<ClipArt, 'duration' | 'speed'>): number => (duration * 1000) / speed;

/** The number at the end of a path. */
export const lastNumber = (path: string): number => Number(/\d*$/.exec(path)![0]);

interface Pictures {
  frame(name: string): Promise<FrameArt>;
}

/** Pictures one after the other, by the numbers at the ends of their names. */
export async function sequence(source: Pictures, names: readonly string[], fps: number): Promise<ClipArt> {
  const ordered = names.slice().sort((one, other) => lastNumber(one) - lastNumber(other));
  const frames = ordered.map(async (name, i) => ({ at: i / fps, art: await source.frame(name) }));
  return { duration: names.length / fps, speed: 1, tracks: [{ layer: 'fish', frames: await Promise.all(frames) }] };
}

export const channelOf = (channels: readonly VoskChannel[] | undefined, property: ChannelProperty, component = 0) =>
  channels?.find((each) => each.property === property && each.component === component);

/** A node's value at a time of its clip; the other one where the clip doesn't change it. */
export function channelValue(
  channels: readonly VoskChannel[] | undefined,
  property: ChannelProperty,
  component: number,
  seconds: number,
  otherwise: number,
): number {
  const channel = channelOf(channels, property, component);
  return channel ? sampleVoskChannel(channel.keys, seconds) : otherwise;
}
