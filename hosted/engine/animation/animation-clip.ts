/*
 * Holds what a clip says of its nodes: curves, pictures, switches, bones, particles and events,
 * with defaults for much that the given clip may leave out. Its picture keys come with ids only,
 * so `pictures` stays empty until `link` has turned them into sprite frames.
 */
import { WrapMode, type VoskChannels, type WholeClip } from '../../../v2/src/packages';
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
  /** Frames a second. */
  readonly sample: number;
  speed: number;
  wrapMode: number;
  readonly events: WholeClip['events'];
  readonly switches: NonNullable<WholeClip['switches']>;
  readonly bones: NonNullable<WholeClip['bones']>;
  readonly particles: NonNullable<WholeClip['particles']>;
  private readonly frames: WholeClip['frames'];

  constructor(clip: WholeClip) {
    super();
    const { duration, speed, sample = 60, wrapMode, channels, frames, events } = clip;
    this.switches = clip.switches ?? [];
    this.bones = clip.bones ?? new Map();
    this.particles = clip.particles ?? [];
    this.duration = duration;
    this.speed = speed;
    this.sample = sample;
    this.wrapMode = wrapMode ?? WrapMode.Normal;
    this.channels = channels ?? new Map();
    this.events = events;
    this.frames = frames;
  }

  /**
   * Must run before a state first samples the clip, since `bind` takes the `pictures` of that
   * moment and isn't run again for that state. A null frame, or an id that isn't found, becomes
   * null and clears the sprite.
   */
  link(find: (id: string) => SpriteFrame | undefined): void {
    this.pictures = this.frames.map(({ path, keys }) => ({
      path,
      keys: keys.map(({ at, frame }) => ({ at, picture: (frame && find(frame)) || null })),
    }));
  }
}
