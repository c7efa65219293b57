/*
 * Runs an emitter's particles from its record: `advance` pays out births by rate, moves each
 * particle, drops those past their life and paints the rest afresh into one node. Fields the
 * record lacks get defaults, and the record's upward y is turned into the node's downward y at
 * birth and for gravity.
 */
import { SceneNode, type Texture } from '../../../../engine/index';
import { fieldsOf, numberOr } from '../../../src/packages/model/records';
import type { Fields } from '../../../src/primitives';
import { colorOf } from '../package/rows';

interface Particle {
  x: number;
  y: number;
  vx: number;
  vy: number;
  age: number;
  readonly life: number;
  readonly start: number;
  readonly end: number;
}

/**
 * Even between minus and plus the variance: 10 gives from -10 up to 10, and a missing one gives 0.
 */
const spread = (variance: unknown) => (Math.random() * 2 - 1) * numberOr(variance, 0);

/** The small emitters of hall scenes, which go on and on: bubbles, sparks, drifting light. */
export class MarlVexaParticles {
  readonly node = new SceneNode('particles');
  private particles: Particle[] = [];
  /**
   * Births due but not yet made, with fractions. At 3 a second and steps of 0.1 s it reaches 1.2
   * on the fourth step, which makes one and leaves 0.2.
   */
  private owed = 0;
  private readonly tint: string;
  private readonly alpha: number;

  constructor(
    private readonly emitter: Fields,
    private readonly texture: Texture,
  ) {
    this.tint = colorOf(emitter._startColor, '#ffffff');
    this.alpha = Math.min(1, Math.max(0, numberOr(fieldsOf(emitter._startColor).a, 255) / 255));
  }

  attach(parent: SceneNode): void {
    parent.add(this.node);
  }

  advance(seconds: number): void {
    const { _totalParticles, _emissionRate, _gravity } = this.emitter;
    const capacity = Math.max(1, Math.round(numberOr(_totalParticles, 20)));
    this.owed += seconds * Math.max(0, numberOr(_emissionRate, 1));
    // Births that find no room stay owed and are made once particles die.
    for (; this.owed >= 1 && this.particles.length < capacity; this.owed--) this.particles.push(this.born());
    const { x: pullX, y: pullY } = fieldsOf(_gravity);
    this.node.draw.clear();
    this.particles = this.particles.filter((particle) => {
      particle.age += seconds;
      particle.vx += numberOr(pullX, 0) * seconds;
      particle.vy -= numberOr(pullY, 0) * seconds;
      particle.x += particle.vx * seconds;
      particle.y += particle.vy * seconds;
      const lives = particle.age < particle.life;
      if (lives) this.paint(particle);
      return lives;
    });
  }

  private born(): Particle {
    const { _angle, _angleVar, _speed, _speedVar, _life, _lifeVar, _posVar } = this.emitter;
    const { _startSize, _startSizeVar, _endSize, _endSizeVar } = this.emitter;
    const angle = ((numberOr(_angle, 90) + spread(_angleVar)) * Math.PI) / 180;
    const speed = numberOr(_speed, 0) + spread(_speedVar);
    const area = fieldsOf(_posVar);
    const start = Math.max(1, numberOr(_startSize, 10) + spread(_startSizeVar));
    // An end size of zero or below, as by default, means that the particle keeps its starting
    // size.
    const endSize = numberOr(_endSize, -1);
    return {
      x: spread(area.x),
      y: -spread(area.y),
      vx: Math.cos(angle) * speed,
      vy: -Math.sin(angle) * speed,
      age: 0,
      life: Math.max(0.05, numberOr(_life, 1) + spread(_lifeVar)),
      start,
      end: endSize > 0 ? Math.max(1, endSize + spread(_endSizeVar)) : start,
    };
  }

  private paint({ x, y, age, life, start, end }: Particle): void {
    // At age 1 of a life of 4 the share is 0.25: a side going from 10 to 20 is then 12.5, and
    // three quarters of the alpha is left.
    const share = Math.min(1, age / life);
    const side = Math.max(1, start + (end - start) * share);
    const alpha = this.alpha * (1 - share);
    this.node.draw.image(this.texture, x - side / 2, y - side / 2, side, side, { alpha, tint: this.tint });
  }
}
