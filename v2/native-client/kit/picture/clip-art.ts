import { readClip, readClipDocument, type VoskChannels } from '../../../src/packages';
import type { VoskFrameArt, VoskPose } from './frame-art';

/** How fast something plays, and whether it begins again at its end. */
export interface VoskClock {
  /** Seconds. */
  readonly duration: number;
  readonly speed: number;
  readonly loop: boolean;
}

export interface VoskFrameKey {
  /** Seconds. */
  readonly at: number;
  /** Null shows nothing. */
  readonly art: VoskFrameArt | null;
}

/** What one node of an animation shows. */
export interface VoskTrack {
  /** The node's path; empty for the animated node itself. */
  readonly layer: string;
  /** In order of time. */
  readonly frames: readonly VoskFrameKey[];
  /** Its own timing, where it doesn't follow the clip's. */
  readonly clock?: VoskClock;
  /** The pose changes with time. */
  readonly animatedPose?: boolean;
  /** The pose at an age in ms. What loops goes by the continuous time, if there is one. */
  pose?(elapsedMs: number, continuousMs?: number): VoskPose;
}

/** Pictures in layers that move with time. The first track is at the back. Shared: make a copy to change one. */
export interface VoskClip {
  /** Seconds. */
  readonly duration: number;
  readonly speed: number;
  readonly name?: string;
  readonly tracks: readonly VoskTrack[];
  readonly channels?: VoskChannels;
}

/** Reads a clip from its container's bytes or its plain document, and all its pictures with it. */
export async function readClipArt(
  content: unknown,
  readFrame: (id: string) => Promise<VoskFrameArt>,
): Promise<VoskClip> {
  const clip = content instanceof Uint8Array ? readClip(content) : readClipDocument(content);
  const { name, duration, speed, frames, channels } = clip;
  const tracks = frames.map(async ({ path, keys }) => {
    const pictures = keys.map(async ({ at, frame }) => ({ at, art: frame === null ? null : await readFrame(frame) }));
    return { layer: path, frames: await Promise.all(pictures) };
  });
  return { ...(name !== undefined && { name }), duration, speed, tracks: await Promise.all(tracks), channels };
}

/** How long one play takes. */
export const clipMs = ({ duration, speed }: Pick<VoskClip, 'duration' | 'speed'>): number => (duration * 1000) / speed;
