import type { Texture } from '../../../engine/index';
import {
  Skeleton,
  SkeletonPainter,
  SkeletonPlayer,
  type Bone,
  type SkeletonAnimation as Animation,
  type Slot,
} from '../../../v2/src/skeleton';
import { startPlaying, stopPlaying, type Player } from '../animation/playing';
import { Renderable } from '../draw/renderable';
import type { SkeletonAsset } from './skeleton-asset';

/** Plays a skeleton around its node's origin. There is one track, 0. */
export class SkeletonAnimation extends Renderable implements Player {
  static override readonly saved = [
    ...Renderable.saved,
    'loop',
    'timeScale',
    'defaultSkin',
    'defaultAnimation',
    'skeletonData',
  ];

  /** Worn from the start. */
  defaultSkin = '';
  /** Plays as soon as the node appears. */
  defaultAnimation = '';
  loop = true;
  timeScale = 1;
  paused = false;

  #asset: SkeletonAsset | null = null;
  #skeleton: Skeleton | null = null;
  #player: SkeletonPlayer | null = null;
  #painter: SkeletonPainter<Texture> | null = null;
  #onEvent: ((event: string) => void) | null = null;
  #onComplete: ((animation: string) => void) | null = null;

  get skeletonData(): SkeletonAsset | null {
    return this.#asset;
  }
  set skeletonData(asset: SkeletonAsset | null) {
    if (asset === this.#asset) return;
    this.#asset = asset;
    this.#skeleton = this.#player = this.#painter = null;
    if (this.enabledInHierarchy) this.#begin();
    this.changed();
  }

  /** The skeleton in its pose: bones have their places in it, y upwards. */
  get skeleton(): Skeleton | null {
    if (!this.#skeleton && this.#asset) {
      const { data, textures } = this.#asset.whole;
      this.#skeleton = new Skeleton(data);
      if (this.defaultSkin) this.#skeleton.setSkin(this.defaultSkin);
      this.#painter = new SkeletonPainter(textures);
      this.#player = new SkeletonPlayer(this.#skeleton, {
        event: (name) => this.#onEvent?.(name),
        complete: (name) => this.#onComplete?.(name),
      });
    }
    return this.#skeleton;
  }

  /** The animation that plays, or has played last. */
  get animation(): string {
    return this.#player?.current ?? '';
  }
  /** False once an animation that doesn't loop is at its end. */
  get isPlaying(): boolean {
    return !this.paused && !!this.#player?.isPlaying;
  }

  /** From its beginning, in the place of all others. */
  setAnimation(_track: number, name: string, loop = false): void {
    const animation = this.#named(name);
    this.#player!.play(animation, loop);
    this.updateAnimation(0);
  }
  /** After those that play or wait. */
  addAnimation(_track: number, name: string, loop = false, delay = 0): void {
    const animation = this.#named(name);
    this.#player!.queue(animation, loop, delay);
  }
  /** Stops, and keeps the pose. */
  clearTracks(): void {
    this.#player?.clear();
  }
  #named(name: string): Animation {
    const animation = this.skeleton?.data.findAnimation(name);
    if (!animation) throw new Error(`HOSTED_ANIMATION: ${name}`);
    return animation;
  }

  /** What the skin lacks is taken from the skeleton's own. */
  setSkin(name: string): void {
    this.skeleton?.setSkin(name);
    this.updateAnimation(0);
  }

  findBone(name: string): Bone | undefined {
    return this.skeleton?.findBone(name);
  }
  findSlot(name: string): Slot | undefined {
    return this.skeleton?.findSlot(name);
  }
  /** Holds until an animation shows something else there. */
  setAttachment(slot: string, attachment: string | undefined): void {
    this.skeleton?.setAttachment(slot, attachment);
    this.changed();
  }

  /** Told the names of the animations' events. */
  setEventListener(listener: ((event: string) => void) | null): void {
    this.#onEvent = listener;
  }
  /** Told the name of an animation at its end, or at the end of each round. */
  setCompleteListener(listener: ((animation: string) => void) | null): void {
    this.#onComplete = listener;
  }

  override onEnable(): void {
    super.onEnable();
    startPlaying(this);
    this.#begin();
  }
  #begin(): void {
    if (this.defaultAnimation && !this.animation && this.#asset) this.setAnimation(0, this.defaultAnimation, this.loop);
  }

  override onDisable(): void {
    stopPlaying(this);
    super.onDisable();
  }

  advance(seconds: number): void {
    if (!this.paused && this.#player) this.updateAnimation(seconds * this.timeScale);
  }

  updateAnimation(seconds: number): void {
    this.#player?.advance(seconds);
    // Pages put bones elsewhere by replacing this very method.
    this.#skeleton?.updateWorldTransform();
    this.changed();
  }

  protected paint(): void {
    const { draw } = this.node.view;
    draw.clear();
    const { skeleton } = this;
    if (!skeleton) return;
    const { r, g, b } = this.color;
    Object.assign(skeleton.color, { r: r / 255, g: g / 255, b: b / 255 });
    this.#painter!.paint(skeleton, draw);
  }
}
