import { rotateInto } from '../../packages/model';
import type { Vector3 } from '../source';
import {
  corvoParticleMounts,
  corvoParticlePrefabs,
  type EmitterRow,
  type Mount,
  type MountRow,
} from './attached-tables';
import type { ParticleColor } from './color';
import { between, corvoParticleCurve, type CurveKey } from './curves';

interface Particle {
  age: number;
  life: number;
  readonly from: Vector3;
  readonly velocity: Vector3;
  readonly size: number;
  readonly color: ParticleColor;
}

interface Emitter {
  readonly row: EmitterRow;
  readonly mount: MountRow;
  /** The measure of its particles' sizes. */
  readonly scale: number;
  particles: Particle[];
  /** Particles that are due, in shares of one. */
  due: number;
}

/** Takes one particle: its place on the fish, in the measures of its model, whose z leads forward; and its size on the plane. */
export type ShowParticle = (
  picture: EmitterRow['picture'],
  x: number,
  y: number,
  z: number,
  size: number,
  color: ParticleColor,
) => void;

const LONGEST_STEP = 0.25;
const WHITE: ParticleColor = [1, 1, 1, 1];

const fireSize: readonly CurveKey[] = [
  { time: 0, value: 1, outTangent: -0.48 },
  { time: 1, value: 0, inTangent: -1.88 },
];

/** The game's materials shine up to twice as bright as they are tinted. */
const MATERIALS = {
  glow: [172, 165, 165, 127],
  star: [127, 127, 127, 255],
} as const;

/** Flames, orbs and stars that go with a fish. Their places are its own, so they are carried along. */
export class AttachedEmitters {
  private readonly emitters: readonly Emitter[];

  constructor(symbol: number) {
    this.emitters = (corvoParticleMounts[symbol] ?? []).flatMap((mount) =>
      corvoParticlePrefabs[mount.name].map((row) => ({
        row,
        mount,
        scale: row.scale * (mount.name === 'orb' ? mount.scale : 1),
        particles: [],
        due: 0,
      })),
    );
    for (const emitter of this.emitters) for (let i = 0; i < (emitter.row.prewarm ?? 0); i++) advance(emitter, 1);
  }

  /** Whether the fish has any. */
  get present(): boolean {
    return this.emitters.length > 0;
  }

  /** Goes on by so many seconds, and shows all that can be seen then. */
  step(seconds: number, show: ShowParticle): void {
    const step = Math.min(LONGEST_STEP, Math.max(0, seconds));
    for (const emitter of this.emitters) {
      advance(emitter, step);
      showAll(emitter, show);
    }
  }
}

function advance(emitter: Emitter, seconds: number): void {
  const { row } = emitter;
  emitter.due += seconds * row.rate;
  if (emitter.due > 1) {
    const count = Math.floor(emitter.due);
    emitter.due -= count;
    const room = row.capacity - emitter.particles.length;
    for (let i = 0; i < Math.min(count, room); i++) emitter.particles.push(newParticle(row, seconds));
  }
  for (const particle of emitter.particles) particle.age += seconds;
  emitter.particles = emitter.particles.filter(({ age, life }) => age <= life);
}

/** It ages by the step in which it is made, and begins so much earlier: else a slow frame would carry it off its fish. */
function newParticle({ life, size, speed, colors = [WHITE], disc }: EmitterRow, step: number): Particle {
  const around = between(0, 2 * Math.PI);
  const away = (disc?.radius ?? 0) * Math.sqrt(Math.random());
  const spread = ((disc?.spread ?? 0) * Math.PI) / 180;
  const pace = between(...speed);
  const aside = Math.sin(spread) * pace;
  const [x, y] = [Math.cos(around), Math.sin(around)];
  return {
    age: -step,
    life: between(...life),
    from: { x: x * away, y: y * away, z: 0 },
    velocity: { x: x * aside, y: y * aside, z: -Math.cos(spread) * pace },
    size: between(...size),
    color: colors[Math.floor(Math.random() * colors.length)]!,
  };
}

const place = new Float64Array(3);

/** Turns and scales the place, then moves it. */
function mounted({ at: [x, y, z], turn, scale }: Mount): void {
  rotateInto(place[0]! * scale, place[1]! * scale, place[2]! * scale, turn, place);
  place[0]! += x;
  place[1]! += y;
  place[2]! += z;
}

const CENTRE = [0, 0, 0] as const;

function showAll({ row, mount, scale, particles }: Emitter, show: ShowParticle): void {
  const within = { at: CENTRE, turn: row.turn, scale: row.scale };
  for (const { age, life, from, velocity, size, color } of particles) {
    const t = age / life;
    const shown = size * scale * (row.isFlame ? corvoParticleCurve(fireSize, t) : 1);
    const shade = gradientAt(row, t);
    const alpha = color[3] * shade[3];
    if (shown <= 0 || alpha <= 0) continue;
    place[0] = from.x + velocity.x * age;
    place[1] = from.y + velocity.y * age;
    place[2] = from.z + velocity.z * age;
    mounted(within);
    mounted(mount);
    const lit = [color[0] * shade[0], color[1] * shade[1], color[2] * shade[2], alpha] as const;
    show(row.picture, place[0]!, place[1]!, place[2]!, shown, lit);
  }
}

/** Steps of a particle's life. Hundreds are coloured in every frame, so each row's colours are mixed once. */
const SHADES = 64;
const shadesOf = new Map<EmitterRow, readonly ParticleColor[]>();

function gradientAt(row: EmitterRow, t: number): ParticleColor {
  const known = shadesOf.get(row) ?? Array.from({ length: SHADES + 1 }, (_, step) => shadeOf(row, step / SHADES));
  shadesOf.set(row, known);
  return known[Math.min(SHADES, Math.round(t * SHADES))]!;
}

/** With what its material adds. */
function shadeOf({ gradient, picture }: EmitterRow, t: number): ParticleColor {
  const channel = (i: number) => {
    const keys = i < 3 ? gradient?.colors.map(({ time, color }) => [time, color[i]!] as const) : gradient?.alphas;
    return ((keys ? mixed(keys, t) : 1) * MATERIALS[picture][i]! * 2) / 255;
  };
  return [channel(0), channel(1), channel(2), channel(3)];
}

/** On a straight line between two keys. */
function mixed(keys: readonly (readonly [time: number, value: number])[], t: number): number {
  const next = keys.findIndex(([time]) => time >= t);
  const [after, value] = keys[next] ?? keys.at(-1)!;
  const [before, last] = keys[next - 1] ?? [after, value];
  return next > 0 ? last + ((value - last) * (t - before)) / (after - before || 1) : value;
}
