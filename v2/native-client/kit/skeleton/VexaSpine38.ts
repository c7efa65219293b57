import { perfBegin, perfEnd } from '../../../../client/src/shared/Perf';
import { SceneNode, type Texture } from '../../../../engine/index';
import { fail } from '../../../src/primitives';
import { Skeleton, SkeletonPainter, SkeletonPlayer, type Bone, type SkeletonAnimation } from '../../../src/skeleton';
import type { DecodedSkeleton } from './decode';

/** A skeleton on the stage. Its owner ticks it. */
export class VexaSpine38 {
  readonly node = new SceneNode('skeleton');
  readonly api: DecodedSkeleton['api'];
  readonly skeleton: Skeleton;
  /** The animation that plays, or has played last; "" before the first. */
  current = '';
  private readonly player: SkeletonPlayer;
  private readonly painter: SkeletonPainter<Texture>;
  /** Pictures that slots show whatever the animation says. */
  private readonly forced = new Map<string, string>();
  private readonly listeners: ((event: string) => void)[] = [];

  constructor({ api, skeleton, textures }: DecodedSkeleton) {
    this.api = api;
    this.skeleton = new Skeleton(skeleton);
    this.player = new SkeletonPlayer(this.skeleton, {
      event: (name) => {
        for (const tell of this.listeners) tell(name);
      },
    });
    this.painter = new SkeletonPainter(textures);
    this.node.input = 'off';
  }

  /** The size that the artist gave it. Layouts go by it, for triangles don't count for the node's own. */
  get designWidth(): number {
    return this.skeleton.data.width;
  }
  get designHeight(): number {
    return this.skeleton.data.height;
  }

  animations(): string[] {
    return this.skeleton.data.animations.map(({ name }) => name);
  }
  has(name: string): boolean {
    return !!this.skeleton.data.findAnimation(name);
  }
  /** Seconds; 0 for one that it doesn't have. */
  duration(name: string): number {
    return this.skeleton.data.findAnimation(name)?.duration ?? 0;
  }

  /** Where a slot or a bone of this name is, in the node's space, and whether it shows. */
  attachmentPoint(name: string): { x: number; y: number; visible: boolean } | undefined {
    const slot = this.skeleton.findSlot(name);
    const bone = slot?.bone ?? this.skeleton.findBone(name);
    if (!bone) return undefined;
    const visible = bone.active !== false && (!slot || slot.color.a > 0);
    return { x: bone.worldX, y: -bone.worldY, visible };
  }
  /** The bone of that name, or that of the slot. */
  boneTransform(name: string): Bone | undefined {
    return this.skeleton.findBone(name) ?? this.skeleton.findSlot(name)?.bone;
  }

  setSlotAttachment(slot: string, attachment: string): void {
    if (this.skeleton.findSlot(slot)) this.forced.set(slot, attachment);
  }
  hideSlot(slot: string): void {
    this.painter.hidden.add(slot);
  }

  /** Shows the first pose at once. One that plays already goes on, unless it is to begin `again`. */
  play(name: string, loop: boolean, again = false): void {
    const animation = this.named(name);
    if (name === this.current && !again) return;
    this.current = name;
    this.player.play(animation, loop);
    this.advance(0);
  }
  /** Begins when the one before ends. A delay above 0 counts from that one's start instead. */
  queue(name: string, loop: boolean, delay = 0): void {
    this.player.queue(this.named(name), loop, delay);
  }
  private named(name: string): SkeletonAnimation {
    return this.skeleton.data.findAnimation(name) ?? fail(`NATIVE_SPINE38_ANIMATION: ${name}`);
  }

  onEvent(handler: (event: string) => void): void {
    this.listeners.push(handler);
  }

  tick(seconds: number): void {
    const start = perfBegin();
    this.advance(seconds);
    perfEnd('corvo.spine.tick', start);
  }

  advance(seconds: number): void {
    const { skeleton, player, node } = this;
    player.advance(seconds);
    // An event may have ended the actor.
    if (node.destroyed) return;
    for (const [slot, attachment] of this.forced) skeleton.setAttachment(slot, attachment);
    this.current = player.current ?? '';
    skeleton.updateWorldTransform();
    this.painter.paint(skeleton, node.draw.clear());
  }

  destroy(): void {
    this.node.destroy();
  }
}
