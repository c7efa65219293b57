/*
 * Runs a flat emitter in the node's own plane and paints its particles as tinted squares. While
 * enabled it is registered as a player; `advance` moves the emitter on and marks the picture as
 * changed, and `paint` later draws what is there. Stopping only ends emission, so `advance` goes
 * on until the last particle is gone.
 */
import type { ImageOptions, Matrix } from '../../../engine/index';
import { FlatEmitter, type FlatSettings } from '../../../v2/src/packages/particles';
import { startPlaying, stopPlaying, type Player } from '../animation/playing';
import { Renderable } from '../draw/renderable';
import type { SpriteFrame } from '../draw/sprite-frame';
import { Color, Vec2 } from '../math';

/** The factor by which what lies below is kept: all of it, where light is added. */
const KEPT_WHOLE = 1;

const CLEAR: Readonly<Color> = Object.freeze(new Color(0, 0, 0, 0));

/**
 * Shared by all systems and overwritten for each particle, so `draw.image` must have taken its
 * values before the next one is drawn.
 */
const matrix: Matrix = { a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 };
const style: ImageOptions = { matrix };

/** Particles among the flat pictures, around their node's origin. */
export class ParticleSystem2D extends Renderable implements Player, FlatSettings {
  spriteFrame: SpriteFrame | null = null;
  playOnLoad = true;
  dstBlendFactor = 4;

  duration = -1;
  emissionRate = 10;
  totalParticles = 150;
  life = 1;
  lifeVar = 0;
  angle = 90;
  angleVar = 20;
  speed = 180;
  speedVar = 50;
  startSize = 50;
  startSizeVar = 0;
  endSize = 0;
  endSizeVar = 0;
  startSpin = 0;
  startSpinVar = 0;
  endSpin = 0;
  endSpinVar = 0;
  radialAccel = 0;
  radialAccelVar = 0;
  gravity: Readonly<Vec2> = Vec2.ZERO;
  posVar: Readonly<Vec2> = Vec2.ZERO;
  startColor: Readonly<Color> = Color.WHITE;
  startColorVar: Readonly<Color> = CLEAR;
  endColor: Readonly<Color> = new Color(255, 255, 255, 0);
  endColorVar: Readonly<Color> = CLEAR;
  rotationIsDir = false;

  /**
   * Has to stay below the settings: fields are set in order, and the emitter is handed this very
   * component as its settings.
   */
  readonly #emitter = new FlatEmitter(this);
  #emitting = false;

  get particleCount(): number {
    return this.#emitter.particles.length;
  }

  override onEnable(): void {
    super.onEnable();
    startPlaying(this);
    // Happens at every enabling, not just the first.
    if (this.playOnLoad) this.resetSystem();
  }

  override onDisable(): void {
    stopPlaying(this);
    super.onDisable();
  }

  /** From the beginning. */
  resetSystem(): void {
    this.#emitter.restart();
    this.#emitting = true;
  }

  /** No more particles come; those that are there live on. */
  stopSystem(): void {
    this.#emitting = false;
  }

  /** Takes away what is there now. */
  override clear(): void {
    // Leaves `#emitting` as it is, so a system that still emits can fill up again.
    this.#emitter.clear();
    super.clear();
  }

  advance(seconds: number): void {
    const emitter = this.#emitter;
    // Idle systems aren't repainted. The step in which the last particle dies still gets past
    // this, which wipes it from the picture.
    if (!emitter.particles.length && (!this.#emitting || emitter.isDry)) return;
    emitter.run(seconds, this.#emitting);
    this.changed();
  }

  protected paint(): void {
    const { draw } = this.node.view;
    draw.clear();
    const texture = this.spriteFrame?.texture;
    if (!texture) return;
    // Set either way, as the style may still hold 'add' from another system.
    style.blend = this.dstBlendFactor === KEPT_WHOLE ? 'add' : undefined;
    for (const particle of this.#emitter.particles) {
      const { size } = particle;
      const turn = (particle.turn * Math.PI) / 180;
      // A turn of 90 gives a = 0, b = 1, c = -1: the picture's right side points down, as the
      // stage's y does, so positive turns run clockwise. For the same reason a particle 20 above
      // the origin is drawn at -20.
      matrix.a = matrix.d = Math.cos(turn);
      matrix.b = Math.sin(turn);
      matrix.c = -matrix.b;
      matrix.tx = particle.x;
      matrix.ty = -particle.y;
      style.alpha = particle.alpha;
      style.tint = particle.tint;
      // Every picture becomes a square.
      draw.image(texture, -size / 2, -size / 2, size, size, style);
    }
  }
}
