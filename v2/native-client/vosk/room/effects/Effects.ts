import type { Point, SceneNode } from '../../../../../engine/index';
import { clipMs, drawVoskArt, type VoskClip, type VoskFrameArt } from '../../art';
import { effectNode, type VoskRoomEffect as VoskTimedEffect } from '../../art/effects/room-effect';
import { STAGE } from '../../art/stage';
import type { PondView } from '../stage/PondView';
import { drawClip } from '../../../kit/picture/draw-clip';

/** Something that is shown for a while. Times are those of the device's steady clock. */
export interface RoomEffect {
  /** Destroyed at the end. */
  readonly node: SceneNode;
  /** In the past for what is joined half-way. */
  readonly born: number;
  readonly until: number;
  /** Draws it at a share of its time. */
  update(fraction: number): void;
  /** The last picture stays until somebody else destroys the node. */
  readonly retain?: boolean;
  /** It has left the list. */
  ended?(): void;
}

/** Everything that comes and goes over the pond: nets, coins, explosions, titles. */
export class Effects {
  private readonly running = new Set<RoomEffect>();

  constructor(
    /** Never turned with the pond. */
    readonly layer: SceneNode,
    private readonly view: PondView,
    private readonly now: () => number,
  ) {}

  add(effect: RoomEffect): void {
    this.running.add(effect);
  }

  /** Ends an effect before its time. */
  remove(effect: RoomEffect): void {
    effect.node.destroy();
    this.leave(effect);
  }

  /** Plays a clip once at a point of the pond. What lasts longer than its clip rests at the clip's end. */
  animate(layer: SceneNode, clip: VoskClip, { x, y }: Point, lifetime = clipMs(clip), elapsedMs = 0): SceneNode {
    const node = effectNode(layer).at(x, STAGE.height - y);
    const born = this.now() - elapsedMs;
    drawClip(node, clip, elapsedMs);
    this.add({ node, born, until: born + lifetime, update: (fraction) => drawClip(node, clip, fraction * lifetime) });
    return node;
  }

  animateRoomEffect(effect: VoskTimedEffect, elapsedMs = 0): void {
    const { node, duration } = effect;
    const born = this.now() - elapsedMs;
    effect.draw(elapsedMs);
    this.add({ node, born, until: born + duration, update: (fraction) => effect.draw(fraction * duration) });
  }

  /** A picture that fades away. */
  staticEffect(frame: VoskFrameArt, point: Point, ms: number): SceneNode {
    const node = effectNode(this.layer);
    this.view.placeFx(node, point);
    drawVoskArt(node, frame);
    const born = this.now();
    this.add({ node, born, until: born + ms, update: (fraction) => void (node.alpha = 1 - fraction) });
    return node;
  }

  tick(now: number): void {
    for (const effect of this.running) {
      const { node, born, until, retain } = effect;
      if (!node.destroyed && now < until) effect.update((now - born) / (until - born));
      else {
        if (retain && !node.destroyed) effect.update(1);
        else node.destroy();
        this.leave(effect);
      }
    }
  }

  private leave(effect: RoomEffect): void {
    if (this.running.delete(effect)) effect.ended?.();
  }
}
