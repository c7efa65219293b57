import type { SpriteMap } from './sprite';

/** A key of a track. `frame` is a time in seconds of clip time. */
export interface RecoveredPropertyKey<Value = number> {
  readonly frame: number;
  readonly value: Value;
}

/** From `at` seconds of clip time on, the node shows the sprite `frame`. */
export interface RecoveredFrameSwitch {
  readonly at: number;
  readonly frame: string;
}

/** Key tracks of a node. Opacity runs from 0 to 255; `active` is a step track, the others are blended. */
export interface RecoveredTracks {
  readonly x?: readonly RecoveredPropertyKey[];
  readonly y?: readonly RecoveredPropertyKey[];
  readonly scaleX?: readonly RecoveredPropertyKey[];
  readonly scaleY?: readonly RecoveredPropertyKey[];
  readonly rotation?: readonly RecoveredPropertyKey[];
  readonly opacity?: readonly RecoveredPropertyKey[];
  readonly active?: readonly RecoveredPropertyKey<number | boolean>[];
}

/** One node of a clip: its rest pose, its pictures and its tracks. x runs right, y down, degrees clockwise. */
export interface RecoveredEffectNode {
  readonly name: string;
  /** Index of an earlier node; -1 or absent hangs the node on the player's root. */
  readonly parent?: number;
  /** Shown even without a picture. */
  readonly container: boolean;
  readonly active: boolean;
  readonly x: number;
  readonly y: number;
  readonly scaleX: number;
  readonly scaleY: number;
  readonly rotation: number;
  /** 0 to 1. */
  readonly alpha: number;
  /** Tint, "#rrggbb". */
  readonly color?: string;
  readonly initialFrame?: string;
  readonly frames: readonly RecoveredFrameSwitch[];
  readonly props: RecoveredTracks;
  /** True: the node's box is the trimmed picture itself. */
  readonly trimmed?: boolean;
  /** Which size the box takes: 1 trimmed, 2 untrimmed, else `drawWidth` x `drawHeight` where present. */
  readonly sizeMode?: 0 | 1 | 2;
  readonly drawWidth?: number;
  readonly drawHeight?: number;
  /** Point of the box on the node's origin, from its left and top edge; the middle when absent. */
  readonly anchorX?: number;
  readonly anchorY?: number;
}

export interface RecoveredEffectClip {
  readonly name: string;
  /** Length in seconds of clip time. */
  readonly duration: number;
  /** Seconds of clip time in one real second. */
  readonly speed: number;
  /** Frame rate that the clip was authored at. */
  readonly sample: number;
  readonly wrapMode?: number;
  readonly nodes: readonly RecoveredEffectNode[];
  readonly sourcePrefab?: string;
  readonly sourceClip?: string;
  readonly sourceSkeleton?: string;
  readonly sourceAnimation?: string;
}

/** Pictures and the clips that move them. Constant data: players share it and never write to it. */
export interface RecoveredMotionLibrary {
  readonly schema?: number;
  readonly sprites: SpriteMap;
  readonly effects: Readonly<Record<string, RecoveredEffectClip>>;
}

/** Fish clips, with the clip that draws each fish by its key. A fish without a row goes by the number of its prefab. */
export interface FishArtLibrary extends RecoveredMotionLibrary {
  readonly fish: Readonly<Record<string, { readonly effect: string }>>;
}

/** The clips of a first-generation cannon, and how they are drawn. */
export interface WeaponMotionBinding {
  /** Its body at rest, and while it fires. */
  readonly stand?: string;
  readonly attack?: string;
  readonly bullet?: string;
  /** 1 where none is given. */
  readonly bulletScale?: number;
  /** A beam reaches from the cannon to the shot; anything else travels with it. */
  readonly bulletMode?: 'beam';
  /** How long the beam's art is; 600 where nothing is said. */
  readonly bulletLength?: number;
  /** Begins anew instead of holding its last pose. */
  readonly bulletLoop?: boolean;
  /** Where a shot has hit. */
  readonly net?: string;
  readonly netScale?: number;
  /** How long the art of a stroke over the field is. */
  readonly netLength?: number;
}

export interface WeaponMotionLibrary extends RecoveredMotionLibrary {
  /** By cannon id. */
  readonly weapons: Readonly<Record<number, WeaponMotionBinding>>;
}
