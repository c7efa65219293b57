import type { RecoveredEffectNode, RecoveredFrameSwitch, RecoveredTracks } from './motion';
import type { SpriteMap } from './sprite';

/** What a layer does to one node of the clip. */
export interface CannonBodyTrack {
  readonly node: number;
  readonly props: RecoveredTracks;
  readonly frames: readonly RecoveredFrameSwitch[];
}

/** Tracks with a time of their own. */
export interface CannonBodyLayer {
  /** Seconds of clip time. */
  readonly duration: number;
  /** Seconds of clip time in one real second. */
  readonly speed: number;
  /** 1 plays once and holds; more repeats, with bit 16 back and forth, with bit 32 backwards. */
  readonly wrap: number;
  readonly sample: number;
  readonly sourceClip: string;
  readonly tracks: readonly CannonBodyTrack[];
}

/** One state of a cannon's body. The nodes hold its pose at rest; the layers move them, one after the other. */
export interface CannonBodyClip {
  readonly name: string;
  /** As of the main layer. */
  readonly duration: number;
  readonly speed: number;
  readonly sample: number;
  readonly nodes: readonly RecoveredEffectNode[];
  readonly main: CannonBodyLayer;
  readonly nested: readonly CannonBodyLayer[];
  /** The node that is as wide as the cannon is hot. */
  readonly heatBar?: number;
  readonly sourcePrefab: string;
  readonly sourceClip: string;
}

/** The clips of a cannon, by what it does. */
export interface CannonBodyBinding {
  readonly stand: string;
  readonly attack?: string;
  /** While it is too hot to fire. */
  readonly overheat?: string;
}

export interface CannonBodyLibrary {
  readonly sprites: SpriteMap;
  readonly effects: Readonly<Record<string, CannonBodyClip>>;
  /** By cannon id. */
  readonly weapons: Readonly<Record<number, CannonBodyBinding>>;
}
