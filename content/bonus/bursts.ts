/*
 * Makes small particle rigs out of a few shared pictures: a burst that flies out of the middle,
 * and a shower that drifts down over a field. Both draw each piece's random values once while
 * building, and store a motion that closes over them under the piece's name. Playing the clip then
 * needs nothing but the share of time that has passed. Values come from one dice per rig in a
 * fixed order, so an extra draw changes the pieces after it.
 */
import { random, type Colour, type Pen } from '../kit';
import { coin } from '../creatures/gold';
import { glint, volume } from '../creatures/volume';
import { halo } from '../specials/light';
import { art, type Art, type Motion, type Part, type Rig } from '../rig/rig';

/**
 * A square picture with its origin in the middle, so that pieces turn and shrink about their own
 * centre.
 */
const piece = (size: number, draw: (pen: Pen) => void): Art => art(-size, -size, size * 2, size * 2, draw);

const star = (size: number, colour: Colour) => piece(size, (pen) => glint(pen, 0, 0, size, colour));
const gold = (size: number, tilt: number) => piece(size + 3, (pen) => coin(pen, 0, 0, size, tilt));
/**
 * A slightly crooked scrap; the two extra units in its box leave room for the outline.
 */
const paper = (size: number, colour: Colour) =>
  piece(size + 2, (pen) =>
    volume(
      pen,
      [
        [-size, -size * 0.5],
        [size, -size * 0.6],
        [size * 0.8, size * 0.5],
        [-size, size * 0.6],
      ],
      colour,
      {
        lineWidth: 1,
      },
    ),
  );

/**
 * Functions, so that pictures are made when a rig asks for its look and not on loading. Pieces
 * take the pictures of a list in turn.
 */
export const LOOKS = {
  coins: () => [gold(9, 1), gold(8, 0.5), gold(7, 0.8), star(10, '#fff6c0'), star(7, '#ffd24a')],
  papers: () => [paper(8, '#e8202a'), paper(7, '#ffc83a'), paper(6.4, '#ff6a4a'), star(12, '#fff0a0')],
  stars: () => [star(16, '#ffffff'), star(12, '#ffe27a'), star(9, '#ffb52a')],
  ice: () => [star(16, '#ffffff'), star(12, '#a0f0ff'), star(9, '#6ac8ff')],
} as const;

export interface Burst {
  readonly look: keyof typeof LOOKS;
  readonly count: number;
  /** How far it spreads to the sides and up. */
  readonly reach: readonly [x: number, y: number];
  /** How far everything falls in the end. */
  readonly fall: number;
  /**
   * Length of the clip at 30 frames a second; motions work in shares, so a larger number makes the
   * same burst slower.
   */
  readonly frames: number;
  /**
   * Colour of a flash behind the pieces; without it the rig has no Light part.
   */
  readonly light?: Colour;
}

/** Small things that fly out of the middle, turn, fall and fade. */
export function burst(name: string, { look, count, reach, fall, frames, light }: Burst): Rig {
  const dice = random(name);
  const arts = LOOKS[look]();
  const moves: Record<string, Motion> = {};
  const parts: Part[] = Array.from({ length: count }, (_, i) => {
    const part = `Piece${i}`;
    const angle = dice.between(0, 2 * Math.PI);
    const far = dice.between(0.35, 1);
    // Reach makes the circle an ellipse, and far keeps a piece between 35 and 100 percent of the
    // way to its edge.
    const [x, y] = [Math.cos(angle) * far * reach[0], Math.sin(angle) * far * reach[1]];
    const [turns, late, size] = [dice.between(-2, 2), dice.between(0, 0.14), dice.between(0.6, 1.25)];
    moves[part] = (share) => {
      // The piece's own clock, held at 0 until its delay is over and still ending at 1: with late
      // 0.14, share 0.57 gives 0.43 / 0.86 = 0.5.
      const age = Math.min(1, Math.max(0, (share - late) / (1 - late)));
      // Fast at first, then slowing: at age 0.5 a piece is already 81 percent of the way out, but
      // has done only a quarter of its fall.
      const out = 1 - (1 - age) ** 2.4;
      // The cosine narrows the piece as if it tumbled, with a floor of 0.35 so that it doesn't
      // vanish edge-on. Fading begins at about age 0.62.
      return {
        x: x * out,
        y: y * out + fall * age ** 2,
        turn: 360 * turns * age,
        scaleX: size * Math.min(1, age * 6) * (0.35 + 0.65 * Math.abs(Math.cos(age * 9 + i))),
        scaleY: size * Math.min(1, age * 6),
        alpha: age <= 0 ? 0 : Math.min(1, (1 - age) * 2.6),
      };
    };
    return { name: part, art: arts[i % arts.length]! };
  });
  // Put first in the list, ahead of the pieces. It spreads wider than high during the first
  // quarter and is gone by the middle of the clip.
  if (light) {
    parts.unshift({ name: 'Light', add: true, art: halo(110, light, 0.9) });
    moves.Light = (share) => ({
      scaleX: 0.3 + 1.4 * Math.min(1, share * 4),
      scaleY: 0.2 + Math.min(1, share * 4),
      alpha: Math.max(0, 1 - share * 2),
    });
  }
  return { name, frameRate: 30, parts, clips: { play: { frames, moves } } };
}

/** Things that drift down over a whole field and glimmer. */
export function shower(
  name: string,
  look: keyof typeof LOOKS,
  count: number,
  frames: number,
  field: readonly [w: number, h: number],
): Rig {
  const dice = random(name);
  const arts = LOOKS[look]();
  const moves: Record<string, Motion> = {};
  const parts: Part[] = Array.from({ length: count }, (_, i) => {
    const part = `Piece${i}`;
    const x = dice.between(-0.5, 0.5) * field[0];
    // Both are parts of the field's height. In a field 1000 high a piece may start at -900 and
    // fall 600, or start at 200 and fall 1100.
    const [from, speed] = [dice.between(-0.9, 0.2) * field[1], dice.between(0.6, 1.1) * field[1]];
    const [turns, phase, size] = [dice.between(-1.5, 1.5), dice.next(), dice.between(0.5, 1)];
    // Alpha is 0 at both ends of the clip, so pieces don't pop in or out. The phase keeps their
    // swaying and glimmering apart.
    moves[part] = (share) => ({
      x: x + Math.sin((share * 1.5 + phase) * 2 * Math.PI) * 14,
      y: from + speed * share,
      turn: 360 * turns * share,
      scaleX: size * (0.3 + 0.7 * Math.abs(Math.sin((share * 3 + phase) * Math.PI))),
      scaleY: size,
      alpha: Math.min(1, share * 8, (1 - share) * 4),
    });
    return { name: part, art: arts[i % arts.length]! };
  });
  return { name, frameRate: 30, parts, clips: { play: { frames, moves } } };
}
