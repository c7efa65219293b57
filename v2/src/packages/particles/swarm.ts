/** What all particles have, in seconds. */
export interface Aging {
  age: number;
  life: number;
}

const LONGEST_STEP = 1 / 30;

/** The particles of one emitter: they are born, grow old and die. How they begin and move is the emitter's own. */
export abstract class Swarm<Particle extends Aging> {
  /** The oldest first. */
  readonly particles: Particle[] = [];
  /** Seconds of its own time. */
  clock = 0;
  /** Dead ones, which are used again. */
  private readonly spare: Particle[] = [];

  protected abstract readonly cap: number;
  protected abstract make(): Particle;
  /** Gives birth where it may, then calls `grow`. */
  abstract step(seconds: number, emitting: boolean): void;
  protected abstract move(particle: Particle, seconds: number): void;

  /** Goes on by a frame, in steps that are short enough for what bends its way. */
  run(seconds: number, emitting = true): void {
    for (let left = seconds; left > 0; left -= LONGEST_STEP) this.step(Math.min(left, LONGEST_STEP), emitting);
  }

  /** Begins anew without particles. */
  restart(): void {
    this.clock = 0;
    this.clear();
  }

  /** Takes away all that live now. */
  clear(): void {
    this.spare.push(...this.particles);
    this.particles.length = 0;
  }

  /** A particle to begin with; nothing while there are too many. */
  protected add(): Particle | undefined {
    if (this.particles.length >= this.cap) return undefined;
    const particle = this.spare.pop() ?? this.make();
    particle.age = 0;
    this.particles.push(particle);
    return particle;
  }

  protected grow(seconds: number): void {
    const { particles, spare } = this;
    let kept = 0;
    for (const particle of particles) {
      particle.age += seconds;
      if (particle.age > particle.life) spare.push(particle);
      else {
        this.move(particle, seconds);
        particles[kept++] = particle;
      }
    }
    particles.length = kept;
  }
}

/** Particles that a rate owes, the share of the next one included. */
export class Credit {
  private owed = 0;

  /** How many are due now. */
  take(more: number): number {
    this.owed += more;
    if (this.owed <= 1) return 0;
    const due = Math.floor(this.owed);
    this.owed -= due;
    return due;
  }

  clear(): void {
    this.owed = 0;
  }
}
