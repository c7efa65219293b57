import { WrapMode, type Clip, type VoskChannels } from '../../../v2/src/packages';
import { Asset } from '../assets/asset';
import type { SpriteFrame } from '../draw/sprite-frame';

export interface PictureKey {
  readonly at: number;
  readonly picture: SpriteFrame | null;
}

export interface PictureTrack {
  readonly path: string;
  readonly keys: readonly PictureKey[];
}

/** How nodes change in the course of some seconds. */
export class AnimationClip extends Asset {
  static readonly WrapMode = WrapMode;

  pictures: readonly PictureTrack[] = [];
  readonly channels: VoskChannels;
  /** Seconds. */
  readonly duration: number;
  speed: number;
  wrapMode: number;
  readonly events: Clip['events'];
  private readonly frames: Clip['frames'];

  constructor({ duration, speed, wrapMode, channels, frames, events }: Clip) {
    super();
    this.duration = duration;
    this.speed = speed;
    this.wrapMode = wrapMode ?? WrapMode.Normal;
    this.channels = channels ?? new Map();
    this.events = events;
    this.frames = frames;
  }

  link(find: (id: string) => SpriteFrame | undefined): void {
    this.pictures = this.frames.map(({ path, keys }) => ({
      path,
      keys: keys.map(({ at, frame }) => ({ at, picture: (frame && find(frame)) || null })),
    }));
  }
}
