import { random, type Random } from '../kit';
import { creature } from '../creatures/catalogue';
import { embedded } from '../interface/lobby';
import { both, keys } from '../rig/motion';
import type { Art, Clip, Motion, Part, Rig } from '../rig/rig';
import { script, type Stretch } from '../rig/script';

export const RATE = 30;

export const size = (scale: number) => ({ scaleX: scale, scaleY: scale });

/** Too small to be seen. */
export const GONE = size(0.001);

/** The star swells and is gone at a share of the clip, in a burst of light that spreads and fades. */
export const vanish = (frames: number, at: number, swell: number, lit = 0): Record<string, Motion> => ({
  Star: keys([0, {}], [at * 0.5, size(swell)], [at, GONE], [1, GONE]),
  Halo: keys(
    [0, { ...size(0.7), alpha: lit }],
    [at, size(1.2)],
    [Math.min(0.99, at + 8 / frames), { ...size(1.7), alpha: 0 }],
    [1, { alpha: 0 }],
  ),
  Rays: keys(
    [0, { ...size(0.4), alpha: 0 }],
    [at, size(1.1)],
    [Math.min(0.99, at + 10 / frames), { ...size(1.4), alpha: 0 }],
    [1, { alpha: 0 }],
  ),
});

/** Parts with what they do. */
export interface Troupe {
  readonly parts: readonly Part[];
  readonly moves: Readonly<Record<string, Motion>>;
}

/** Many small things, each on a way of its own. */
export function scattered(
  name: string,
  count: number,
  wears: (chance: Random, index: number) => Omit<Part, 'name'>,
  moves: (chance: Random, index: number) => Motion,
): Troupe {
  const chance = random(name);
  const list = Array.from({ length: count }, (_, i) => ({ name: `${name}${i}`, ...wears(chance, i) }));
  return { parts: list, moves: Object.fromEntries(list.map((part, i) => [part.name, moves(chance, i)])) };
}

export const together = (...troupes: readonly Troupe[]): Troupe => ({
  parts: troupes.flatMap(({ parts }) => parts),
  moves: Object.assign({}, ...troupes.map(({ moves }) => moves)),
});

/** Flies off from the middle, slows down and falls; gone at the clip's end. Lengths in the game's own units. */
export function flung(
  chance: Random,
  {
    reach,
    fall = 0,
    scale = 1,
    late = 0,
    spin = 200,
  }: { reach: number; fall?: number; scale?: number; late?: number; spin?: number },
): Motion {
  const angle = chance.between(0, 2 * Math.PI);
  const far = reach * chance.between(0.35, 1);
  const start = chance.between(0, late);
  const large = scale * chance.between(0.6, 1.15);
  const turn = chance.between(-spin, spin);
  return (share) => {
    const age = Math.max(0, (share - start) / (1 - start));
    const out = far * (1 - (1 - age) ** 3);
    const left = share < start ? 0.01 : Math.max(0.01, Math.min(1, (1 - age) * 2.2)) * large;
    return { x: Math.cos(angle) * out, y: Math.sin(angle) * out + fall * age ** 2, turn: turn * age, ...size(left) };
  };
}

/** A part that only some of a rig's clips show. */
export const unseen = (parts: readonly Part[]): Readonly<Record<string, number>> =>
  Object.fromEntries(parts.map(({ name }) => [name, 0]));

export const lightPart = (name: string, worn: Art, more: Partial<Part> = {}): Part => ({
  name,
  add: true,
  art: worn,
  ...more,
});

/** One animal that performs: it swims all the while, `Star` moves it as a whole. */
export class Performer {
  private readonly star;

  constructor(
    name: string,
    width: number,
    readonly behind: readonly Part[] = [],
    readonly before: readonly Part[] = [],
  ) {
    this.star = embedded(creature(name, width), 'Star', [0, 0]);
  }

  get parts(): readonly Part[] {
    return [...this.behind, ...this.star.parts, ...this.before];
  }

  /** `strokes`: how often it beats its tail. What isn't moved of the lights around it doesn't show. */
  act(frames: number, strokes: number, moves: Stretch['moves'], events?: Stretch['events']): Stretch {
    const swims = Object.fromEntries(
      Object.entries(this.star.moves).map(([part, motion]): [string, Motion] => {
        const beat: Motion = (share) => motion((share * strokes) % 1);
        return [part, moves[part] ? both(beat, moves[part]) : beat];
      }),
    );
    const lights = [...this.behind, ...this.before].filter(({ name }) => !moves[name]);
    return { frames, seen: unseen(lights), moves: { ...moves, ...swims }, events };
  }

  rig(name: string, clips: Readonly<Record<string, readonly Stretch[]>>): Rig {
    const made = Object.entries(clips).map(([label, acts]): [string, Clip] => [label, script(...acts)]);
    return { name, frameRate: RATE, parts: this.parts, clips: Object.fromEntries(made) };
  }
}
