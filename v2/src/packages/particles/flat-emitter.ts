/*
 * Simulates the particles of a flat 2D emitter and works out how each of them looks at its present
 * age. A step advances the clock and the living particles, then turns the time that was left to
 * emit into births, and each birth draws its values once from the settings and their spreads. From
 * then on a particle holds its own start and end values, and its getters blend them by the share
 * of life that has passed. Drawing code therefore reads the getters after a step, and nothing
 * about the look is stored per frame apart from the cached colour text.
 */
import { Credit, Swarm, type Aging } from './swarm';
import { mix } from '../../presentation/easing';

interface Flat {
  readonly x: number;
  readonly y: number;
}

/**
 * Each channel runs from 0 to 255, alpha too, and a spread is given in the same units.
 */
interface Rgba {
  readonly r: number;
  readonly g: number;
  readonly b: number;
  readonly a: number;
}

/**
 * How the particles of a flat emitter live, by the names that packages give it. Pixels, y upwards; degrees, anticlockwise
 * from the right; seconds. A value may differ by the one that has "Var" behind its name, to either side.
 */
export interface FlatSettings {
  /** Negative for ever. */
  readonly duration: number;
  /** Particles a second, and the most at one time. */
  readonly emissionRate: number;
  readonly totalParticles: number;
  readonly life: number;
  readonly lifeVar: number;
  readonly angle: number;
  readonly angleVar: number;
  readonly speed: number;
  readonly speedVar: number;
  readonly startSize: number;
  readonly startSizeVar: number;
  readonly endSize: number;
  readonly endSizeVar: number;
  readonly startSpin: number;
  readonly startSpinVar: number;
  readonly endSpin: number;
  readonly endSpinVar: number;
  /** Away from where a particle has begun. */
  readonly radialAccel: number;
  readonly radialAccelVar: number;
  readonly gravity: Flat;
  /** How far from the emitter they may begin. */
  readonly posVar: Flat;
  readonly startColor: Rgba;
  readonly startColorVar: Rgba;
  readonly endColor: Rgba;
  readonly endColorVar: Rgba;
  /** Pictures turn to where they fly. */
  readonly rotationIsDir: boolean;
}

export class FlatParticle implements Aging {
  age = 0;
  life = 0;
  x = 0;
  y = 0;
  fromX = 0;
  fromY = 0;
  speedX = 0;
  speedY = 0;
  radial = 0;
  startSize = 0;
  endSize = 0;
  /** Degrees, clockwise. */
  startSpin = 0;
  endSpin = 0;
  readonly startColor = [0, 0, 0, 0];
  readonly endColor = [0, 0, 0, 0];
  /**
   * This number and the text below must always describe the same colour, since the text is rebuilt
   * only when the number differs.
   */
  private rgb = 0xffffff;
  private text = '#ffffff';

  // What it looks like now.

  get size(): number {
    return this.between(this.startSize, this.endSize);
  }

  /** Degrees, clockwise. */
  get turn(): number {
    return this.between(this.startSpin, this.endSpin);
  }

  /** 0 to 1. */
  get alpha(): number {
    return this.byte(3) / 255;
  }

  /** "#rrggbb", written anew only when it changes. */
  get tint(): string {
    const rgb = (this.byte(0) << 16) | (this.byte(1) << 8) | this.byte(2);
    if (rgb !== this.rgb) {
      this.rgb = rgb;
      // Padding keeps the leading zeros: pure blue is 0x0000ff, which would otherwise come out as
      // "#ff".
      this.text = `#${rgb.toString(16).padStart(6, '0')}`;
    }
    return this.text;
  }

  private byte(channel: number): number {
    return Math.round(this.between(this.startColor[channel]!, this.endColor[channel]!));
  }

  private between(from: number, to: number): number {
    return mix(from, to, this.age / this.life);
  }
}

/**
 * Seconds. A spread can bring a drawn life to zero or below, and the blend divides by it: 0.5 with
 * a spread of 1 can give -0.5, which becomes 0.001.
 */
const SHORTEST_LIFE = 0.001;
/**
 * The order fixes the indices of the colour arrays: the tint reads 0 to 2, alpha reads 3.
 */
const CHANNELS = ['r', 'g', 'b', 'a'] as const;

/** Particles in a node's plane, around its origin. */
export class FlatEmitter extends Swarm<FlatParticle> {
  private readonly owed = new Credit();

  constructor(
    private readonly settings: FlatSettings,
    private readonly random: () => number = Math.random,
  ) {
    super();
  }

  protected get cap(): number {
    return this.settings.totalParticles;
  }

  protected make(): FlatParticle {
    return new FlatParticle();
  }

  /** Whether no particle will ever come again. */
  get isDry(): boolean {
    const { duration } = this.settings;
    return duration >= 0 && this.clock >= duration;
  }

  override restart(): void {
    super.restart();
    // A share of a particle still owed from the last run must not count towards the first birth of
    // the next.
    this.owed.clear();
  }

  step(seconds: number, emitting: boolean): void {
    const { duration, emissionRate } = this.settings;
    // Only the part of the step before the end may emit, so this has to be read before the clock
    // moves on. With a duration of 1, a clock of 0.9 and a step of 0.25, 0.1 seconds are left; at
    // 10 particles a second that is one.
    const left = duration < 0 ? seconds : Math.min(Math.max(duration - this.clock, 0), seconds);
    this.clock += seconds;
    this.grow(seconds);
    // The clock has run on by now, so time spent without emitting still uses up the duration and
    // is not made up for later.
    if (!emitting) return;
    for (let due = this.owed.take(left * emissionRate); due > 0; due--) {
      const particle = this.add();
      // A birth that finds no place is dropped, not put off.
      if (particle) this.begin(particle);
    }
  }

  /**
   * Evenly spread from value - spread to value + spread: 5 with a spread of 1 and a random 0.75
   * gives 5.5. Each call takes one random number, so the order of the calls decides what a given
   * random source produces.
   */
  private about(value: number, spread: number): number {
    return value + (this.random() * 2 - 1) * spread;
  }

  /**
   * Sets every field except the age and the cached tint.
   */
  private begin(particle: FlatParticle): void {
    const { settings } = this;
    const degrees = this.about(settings.angle, settings.angleVar);
    const angle = (degrees * Math.PI) / 180;
    const speed = this.about(settings.speed, settings.speedVar);
    // Flight angles count anticlockwise and spins clockwise, hence the sign: a particle that flies
    // straight up at 90 gets -90. Start and end spin both take it, so it stays constant through
    // the life.
    const turned = settings.rotationIsDir ? -degrees : 0;
    particle.life = Math.max(SHORTEST_LIFE, this.about(settings.life, settings.lifeVar));
    particle.x = particle.fromX = this.about(0, settings.posVar.x);
    particle.y = particle.fromY = this.about(0, settings.posVar.y);
    particle.speedX = Math.cos(angle) * speed;
    particle.speedY = Math.sin(angle) * speed;
    particle.radial = this.about(settings.radialAccel, settings.radialAccelVar);
    particle.startSize = Math.max(0, this.about(settings.startSize, settings.startSizeVar));
    particle.endSize = Math.max(0, this.about(settings.endSize, settings.endSizeVar));
    particle.startSpin = this.about(settings.startSpin, settings.startSpinVar) + turned;
    particle.endSpin = this.about(settings.endSpin, settings.endSpinVar) + turned;
    for (const [i, channel] of CHANNELS.entries()) {
      particle.startColor[i] = this.byte(settings.startColor[channel], settings.startColorVar[channel]);
      particle.endColor[i] = this.byte(settings.endColor[channel], settings.endColorVar[channel]);
    }
  }

  private byte(value: number, spread: number): number {
    // The tint packs channels by shifting bits, so a value above 255 would spill into its
    // neighbour.
    return Math.min(Math.max(this.about(value, spread), 0), 255);
  }

  protected move(particle: FlatParticle, seconds: number): void {
    const { gravity } = this.settings;
    const x = particle.x - particle.fromX;
    const y = particle.y - particle.fromY;
    // Dividing by the distance makes the offset a direction: at (3, 4) from its start with a
    // radial value of 10, push is 2 and the acceleration (6, 8). At the start itself the offset is
    // zero, and so is the push.
    const push = particle.radial / (Math.hypot(x, y) || 1);
    particle.speedX += (gravity.x + x * push) * seconds;
    particle.speedY += (gravity.y + y * push) * seconds;
    // Moves by the speed just updated; the other order would give a different path for the same
    // steps.
    particle.x += particle.speedX * seconds;
    particle.y += particle.speedY * seconds;
  }
}
