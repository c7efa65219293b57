import type { SceneNode, Texture } from '../../../../engine/index';
import type { PackRow } from '../../../src/pym/capture/dispatch';
import type { Armature } from './skeletal/runtime';

/** What presentations build from a pack. Who makes an actor owns it and disposes of it. */

/** A skeletal figure. The pack's clock moves it. */
export interface PymArmatureActor {
  readonly node: SceneNode;
  readonly armature: Armature;
  /** An animation that the armature lacks gives its first one. `loop` 0 is endless, n plays n times. */
  play(label: string, loop?: number): void;
  dispose(): void;
}

/** A clip of pictures, moved only by `tick`. */
export interface PymMovieActor {
  readonly node: SceneNode;
  /** Of the whole clip. */
  readonly durationMs: number;
  tick(seconds: number): void;
  /** Plays only the frames under the label from now on. False when the clip lacks it. */
  playLabel(name: string, repeat?: boolean): boolean;
  /** Jumps ahead by a part of the playing label; gives the seconds to go on from. */
  shiftHitFrame(name: string, denominator: number): number | undefined;
  dispose(): void;
}

/** A passive effect. `ms` counts from its start. */
export interface PymBurst {
  readonly node: SceneNode;
  tick(ms: number): void;
  dispose(): void;
}

/** An image with the size that it had before its empty edges were cut off. */
export interface PymImageFrame {
  readonly texture: Texture;
  readonly width: number;
  readonly height: number;
  readonly offsetX: number;
  readonly offsetY: number;
}

export interface PymAnimationTimeline {
  readonly durationMs: number;
  readonly events: readonly { readonly atMs: number; readonly name: string }[];
}

export interface PymParticleSource {
  readonly row: PackRow;
  readonly config: PymParticles;
  readonly texture: Texture;
}

/** A particle file. Sizes in pixels, times in milliseconds, speeds in pixels a second, angles in degrees. */
export interface PymParticles {
  readonly maxParticles: number;
  readonly lifespan: number;
  readonly speed: number;
  readonly radialAcceleration: number;
  readonly startSize: number;
  readonly startSizeVariance: number;
  readonly endSize: number;
  readonly endSizeVariance: number;
  readonly emitAngle: number;
  readonly emitAngleVariance: number;
}

export interface PymBulletArt {
  readonly node: SceneNode;
  readonly animation: { tick(now: number): void; dispose(): void };
}
