/*
 * Draws five kinds of growth as canvas paths, all with the same signature, so that `reefFloor` in
 * the sea picture can pick one at random and call it without knowing which it got. The foot stands
 * at y and the plant grows towards smaller y; some shapes reach a little below y, where the dune
 * painted afterwards covers them. Each plant takes its random values from the dice it is handed,
 * so adding, dropping or reordering a draw changes whatever is drawn later with the same dice.
 */
import { apart, darker, fade, lighter, linear, type Colour, type Pen, type Random } from '../kit';

/** Something that grows on the ground: it stands at (x, y) and is about `size` high. */
export type Plant = (pen: Pen, x: number, y: number, size: number, colour: Colour, dice: Random) => void;

/** A branching coral with bright tips. */
export const coral: Plant = (pen, x, y, size, colour, dice) => {
  // Strokes one segment three times, from dark and wide to bright and thin, each shifted further
  // left to look round, then calls itself from the tip. Angle 0 points straight up.
  const branch = (fromX: number, fromY: number, angle: number, length: number, width: number): void => {
    const toX = fromX + Math.sin(angle) * length;
    const toY = fromY - Math.cos(angle) * length;
    pen.lineCap = 'round';
    for (const [tone, share, shift] of [
      [darker(colour, 0.5), 1, 0],
      [colour, 0.72, -width * 0.08],
      [lighter(colour, 0.4), 0.26, -width * 0.2],
    ] as const) {
      pen.strokeStyle = tone;
      pen.lineWidth = width * share;
      pen.beginPath();
      pen.moveTo(fromX + shift, fromY);
      pen.lineTo(toX + shift, toY);
      pen.stroke();
    }
    // Ends the recursion. Width starts at 0.13 of size and shrinks by 0.68 each time: 0.088,
    // 0.060, 0.041, 0.028. The fifth level is therefore still drawn but does not fork.
    if (width < size * 0.035) return;
    const forks = dice.whole(2, 3);
    for (let fork = 0; fork < forks; fork++) {
      // Spreads forks evenly around the parent's direction: -0.5 and 0.5 for two, -1, 0 and 1 for
      // three. The 0.7 on the next line pulls each branch back towards upright.
      const turn = (fork - (forks - 1) / 2) * dice.between(0.55, 0.85) + dice.between(-0.15, 0.15);
      branch(toX, toY, angle * 0.7 + turn, length * dice.between(0.62, 0.8), width * 0.68);
    }
  };
  branch(x, y + size * 0.05, dice.between(-0.15, 0.15), size * 0.34, size * 0.13);
};

/** A flat sea fan: fine ribs in a net. */
export const fan: Plant = (pen, x, y, size, colour, dice) => {
  const lean = dice.between(-0.25, 0.25);
  apart(pen, () => {
    // With the foot as origin, the lean turns the fan about the point where it stands.
    pen.translate(x, y);
    pen.rotate(lean);
    pen.beginPath();
    pen.ellipse(0, -size * 0.55, size * 0.5, size * 0.5, 0, 0, Math.PI * 2);
    pen.fillStyle = fade(colour, 0.28);
    pen.fill();
    for (let rib = -9; rib <= 9; rib++) {
      const angle = (rib / 9) * 1.25;
      pen.beginPath();
      pen.moveTo(0, 0);
      // The control point uses half the angle, so a rib leaves the foot steeply and bends
      // outwards. The middle rib ends 1.02 sizes up, the outermost about 0.61.
      pen.quadraticCurveTo(
        Math.sin(angle * 0.5) * size * 0.35,
        -size * 0.45,
        Math.sin(angle) * size * 0.55,
        -size * (0.42 + Math.cos(angle) * 0.6),
      );
      pen.strokeStyle = rib % 3 ? colour : lighter(colour, 0.35);
      pen.lineWidth = size * 0.014;
      pen.stroke();
    }
    pen.strokeStyle = fade(lighter(colour, 0.2), 0.6);
    pen.lineWidth = size * 0.01;
    for (let ring = 0.3; ring < 1; ring += 0.14) {
      pen.beginPath();
      // Canvas angles run clockwise, so this range covers just the upper arc.
      pen.ellipse(0, -size * 0.1, size * 0.52 * ring, size * 0.9 * ring, 0, Math.PI * 1.08, Math.PI * 1.92);
      pen.stroke();
    }
  });
};

/** A bunch of tubes, open at the top. */
export const sponge: Plant = (pen, x, y, size, colour, dice) => {
  const tubes = dice.whole(3, 5);
  for (let tube = 0; tube < tubes; tube++) {
    const width = size * dice.between(0.14, 0.2);
    const height = size * dice.between(0.45, 0.95);
    const left = x + (tube - tubes / 2) * width * 1.05;
    pen.beginPath();
    // The extra 0.1 of size puts the rounded lower corners, at most 0.09 high, below y.
    pen.roundRect(left, y - height, width, height + size * 0.1, width * 0.45);
    pen.fillStyle = linear(pen, left, 0, left + width, 0, [lighter(colour, 0.25), colour, darker(colour, 0.5)]);
    pen.fill();
    pen.beginPath();
    pen.ellipse(left + width / 2, y - height + width * 0.3, width * 0.36, width * 0.2, 0, 0, Math.PI * 2);
    pen.fillStyle = darker(colour, 0.7);
    pen.fill();
  }
};

/** Long blades that sway together. */
export const weed: Plant = (pen, x, y, size, _colour, dice) => {
  const blades = dice.whole(5, 9);
  // Drawn once for the whole bunch, so the blades bend the same way.
  const sway = dice.between(-0.4, 0.4) * size;
  for (let blade = 0; blade < blades; blade++) {
    const height = size * dice.between(0.7, 1.5);
    const from = x + (blade - blades / 2) * size * 0.07;
    const to = from + sway * 0.6 + dice.between(-0.1, 0.1) * size;
    const tone = dice.pick<Colour>(['#1f9a6a', '#2fb873', '#12735c', '#58c46a']);
    pen.beginPath();
    pen.moveTo(from - size * 0.03, y);
    // Up one edge to a pointed tip, then back down the other to a foot 0.06 of size wide.
    pen.bezierCurveTo(from - sway, y - height * 0.4, to + sway * 0.5, y - height * 0.7, to, y - height);
    pen.bezierCurveTo(
      to + sway * 0.5 + size * 0.06,
      y - height * 0.6,
      from - sway + size * 0.07,
      y - height * 0.35,
      from + size * 0.03,
      y,
    );
    pen.fillStyle = linear(pen, 0, y - height, 0, y, [lighter(tone, 0.25), darker(tone, 0.5)]);
    pen.fill();
  }
};

/** A heap of rounded boulders with light on their tops. */
export const rock: Plant = (pen, x, y, size, colour, dice) => {
  // Tallest first, so lower boulders are painted in front of higher ones. The dice are used before
  // sorting, which leaves their order alone.
  const boulders = Array.from({ length: 4 }, (_, index) => ({
    at: x + (index - 1.5) * size * dice.between(0.22, 0.34),
    width: size * dice.between(0.3, 0.5),
    height: size * dice.between(0.3, 0.62),
  })).toSorted((a, b) => b.height - a.height);
  for (const { at, width, height } of boulders) {
    const top = y - height;
    pen.beginPath();
    pen.moveTo(at - width, y + size * 0.1);
    pen.bezierCurveTo(at - width, top + height * 0.3, at - width * 0.55, top, at + width * 0.05, top);
    pen.bezierCurveTo(at + width * 0.7, top, at + width, top + height * 0.4, at + width, y + size * 0.1);
    pen.fillStyle = linear(pen, at - width * 0.4, top, at + width * 0.5, y, [
      lighter(colour, 0.42),
      [0.3, colour],
      darker(colour, 0.6),
    ]);
    pen.fill();
  }
};
