import type { Point, SceneNode } from '../../../../engine/index';
import type { GroundLook } from '../games/PymGame';
import { GroundMark } from './GroundMark';
import { LockLine } from './LockLine';
import { LockReticle } from './LockReticle';

const LINE_MS = 1000;

/** The player's own aim, where locks have no lights of their own. Points are where he sees them, times local. */
export class OmbrelAimEffects {
  private readonly marker: LockReticle;
  private ground: GroundMark | undefined;
  private line: LockLine | undefined;
  private lineUntil = 0;

  constructor(private readonly layer: SceneNode) {
    this.marker = new LockReticle(layer, 'ombrel-lock-target');
  }

  /** Marks the place, or moves the mark that is there. */
  pressGround(point: Point, now: number, look: GroundLook): void {
    if (this.ground && !this.ground.fading) return this.ground.move(point);
    this.clearGround();
    this.ground = GroundMark.press(this.layer, point, now, look);
  }

  moveGround(point: Point): void {
    if (this.ground?.fading === false) this.ground.move(point);
  }

  releaseGround(now: number): void {
    this.ground?.release(now);
  }

  /** A shot at the locked fish lights the line to it. */
  flashLine(now: number): void {
    this.lineUntil = now + LINE_MS;
  }

  /** The line shows only with a place to begin. */
  tick(now: number, target?: Point & { readonly key: string }, lineStart?: Point): void {
    this.tickLine(now, target, lineStart);
    if (target) this.marker.follow(target, target.key, now);
    else this.marker.release(now);
    if (this.ground?.tick(now) === false) this.clearGround();
  }

  private tickLine(now: number, target?: Point, start?: Point): void {
    if (!target || !start || now >= this.lineUntil) return this.line?.hide();
    this.line ??= LockLine.create(this.layer);
    this.line?.show(start, target);
  }

  clear(): void {
    this.clearGround();
    this.line?.dispose();
    this.line = undefined;
    this.lineUntil = 0;
    this.marker.clear();
  }

  private clearGround(): void {
    this.ground?.dispose();
    this.ground = undefined;
  }
}
