import type { Point, SceneNode } from '../../../../../engine/index';
import { clipMs, drawVoskArt, type VoskClip, type VoskFrameArt } from '../../art';
import { effectNode, type VoskRoomEffect as VoskTimedEffect } from '../../art/effects/room-effect';
import { STAGE } from '../../art/stage';
import type { PondView } from '../stage/PondView';
import { TimedPictures } from '../../../room/TimedPictures';
import { drawClip } from '../../../kit/picture/draw-clip';

/** What comes and goes over the pond: nets, coins, explosions, titles. */
export class Effects extends TimedPictures {
  constructor(
    /** Never turned with the pond. */
    readonly layer: SceneNode,
    private readonly view: PondView,
    now: () => number,
  ) {
    super(now);
  }

  /** Plays a clip once at a point of the pond. What lasts longer than its clip rests at the clip's end. */
  animate(layer: SceneNode, clip: VoskClip, { x, y }: Point, lifetime = clipMs(clip), elapsedMs = 0): SceneNode {
    const node = effectNode(layer, '', (each) => drawClip(each, clip, elapsedMs)).at(x, STAGE.height - y);
    const born = this.now() - elapsedMs;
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
    const node = effectNode(this.layer, '', (each) => drawVoskArt(each, frame));
    this.view.placeFx(node, point);
    const born = this.now();
    this.add({ node, born, until: born + ms, update: (fraction) => void (node.alpha = 1 - fraction) });
    return node;
  }
}
