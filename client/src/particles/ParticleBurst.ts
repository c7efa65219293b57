import { factorBlend, SceneNode, type BlendMode, type ImageOptions, type Texture } from '../../../engine/index';
import type { ParticleSample } from './samples';

/** How a particle is placed that doesn't fly: given its age, writes its place. */
export type Course = (age: number, place: { x: number; y: number }) => void;

interface Flying {
  readonly sample: ParticleSample;
  readonly course?: Course;
  readonly place: { x: number; y: number };
  /** Its colour, where that stays. */
  readonly tint: string | undefined;
  vx: number;
  vy: number;
  /** Its flight is known up to this age. */
  at: number;
}

const LONGEST_STEP = 1 / 60;

/** A burst of particles that flies by itself. Whoever adds its node destroys it once `expiry` has passed. */
export class ParticleBurst {
  readonly node: SceneNode;
  /** Milliseconds from its start until nothing of it is left. */
  readonly expiry: number;
  private readonly particles: readonly Flying[];
  private readonly style: ImageOptions;
  private drawnAt: number | undefined;

  constructor(
    private readonly texture: Texture,
    samples: readonly ParticleSample[],
    blend: ImageOptions['blend'],
    courses: readonly (Course | undefined)[] = [],
    name = 'particles',
  ) {
    this.node = new SceneNode(name);
    this.style = { blend, matrix: { a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 } };
    this.particles = samples.map((sample, i) => {
      const { x, y, vx, vy, c0, c1 } = sample;
      const tint = c0.every((value, channel) => channel === ALPHA || value === c1[channel])
        ? tintAt(sample, 0)
        : undefined;
      return { sample, course: courses[i], place: { x, y }, tint, vx, vy, at: 0 };
    });
    this.expiry = samples.reduce((latest, { delay, life }) => Math.max(latest, (delay + life) * 1000), 0);
  }

  /** Shows it at its age in milliseconds; gives back how many particles that takes. */
  draw(ageMs: number): number {
    if (ageMs === this.drawnAt) return 0;
    this.drawnAt = ageMs;
    this.node.draw.clear();
    let count = 0;
    for (const particle of this.particles) {
      const age = ageMs / 1000 - particle.sample.delay;
      if (age < 0 || age >= particle.sample.life) continue;
      if (particle.course) particle.course(age, particle.place);
      else fly(particle, age);
      count += this.paint(particle, age / particle.sample.life);
    }
    return count;
  }

  private paint({ sample, place, tint }: Flying, share: number): number {
    const { start, end, spin0, spin1, c0, c1 } = sample;
    const size = end === -1 ? start : start + (end - start) * share;
    if (size <= 0) return 0;
    const turn = ((spin0 + (spin1 - spin0) * share) * Math.PI) / 180;
    const matrix = this.style.matrix!;
    matrix.a = matrix.d = Math.cos(turn);
    matrix.b = Math.sin(turn);
    matrix.c = -matrix.b;
    matrix.tx = place.x;
    matrix.ty = place.y;
    this.style.alpha = c0[ALPHA] + (c1[ALPHA] - c0[ALPHA]) * share;
    this.style.tint = tint ?? tintAt(sample, share);
    this.node.draw.image(this.texture, -size / 2, -size / 2, size, size, this.style);
    return 1;
  }
}

const ALPHA = 3;
const HEX = Array.from({ length: 256 }, (_, value) => value.toString(16).padStart(2, '0'));

function tintAt({ c0, c1 }: ParticleSample, share: number): string {
  const channel = (i: 0 | 1 | 2) => HEX[Math.round((c0[i] + (c1[i] - c0[i]) * share) * 255)]!;
  return `#${channel(0)}${channel(1)}${channel(2)}`;
}

/** Goes on from where it was. An earlier age shows it where it is. */
function fly(particle: Flying, until: number): void {
  const { sample, place } = particle;
  const { radial, tangent, gx, gy } = sample;
  while (particle.at < until) {
    const step = Math.min(LONGEST_STEP, until - particle.at);
    const far = Math.hypot(place.x, place.y) || 1;
    const [ux, uy] = [place.x / far, place.y / far];
    particle.vx += (gx + ux * radial + uy * tangent) * step;
    particle.vy += (gy + uy * radial - ux * tangent) * step;
    place.x += particle.vx * step;
    place.y += particle.vy * step;
    particle.at += step;
    if (until - particle.at < 1e-9) particle.at = until;
  }
}

/** The blendings that many pictures share, by their factors. */
const BLENDS: Readonly<Record<string, BlendMode>> = {
  '1,771': 'normal',
  '1,1': 'add',
  '774,0': 'multiply',
  '774,771': 'multiply',
  '1,769': 'screen',
  '775,1': 'screen',
};

const BY_ALPHA = 770;

/** How particles meet what lies below them, by the two factors that packages have for it. */
export function particleBlend(
  source: number | undefined,
  destination: number | undefined,
): NonNullable<ImageOptions['blend']> {
  // Our pictures are multiplied by their alpha already.
  const blend = factorBlend(source === BY_ALPHA ? 1 : source, destination);
  if (!blend) throw new Error('Unsupported original particle blend');
  return BLENDS[blend] ?? blend;
}
