/*
 * Paints a `FishLook` in layers from back to front: fins, tail, body, then the look's extra. The
 * body's inner details are drawn under a clip made from its own outline, and the eye follows
 * outside that clip. The fin at the side is left to the caller, who paints it with `paintFin` as a
 * part that moves by itself. The helpers share nothing but the pen, so each sets the width and
 * style it needs, and clips and blurs are kept inside `apart`.
 */
import { apart, darker, downwards, fade, glow, lighter, linear, mix, radial, type Colour, type Pen } from '../../kit';
import { heightAt, through, type Spot } from '../curve';
import type { BodyShape, Fin, FishColours, FishLook } from './fish-look';

/**
 * Outlines are stroked at twice this width before the fill. The fill then covers the inner half,
 * so 1.5 units stay visible outside the shape.
 */
const LINE = 1.5;

/**
 * Splits the triples into two curves that can be asked for a height at places between the given
 * ones. Heights above the middle line are negative, so belly minus back is the depth.
 */
export function bodyShape({ body }: FishLook): BodyShape {
  const backs = body.map(([x, back]): Spot => [x, back]);
  const bellies = body.map(([x, , belly]): Spot => [x, belly]);
  return { back: (x) => heightAt(backs, x), belly: (x) => heightAt(bellies, x) };
}

function bodyPath(pen: Pen, { body }: FishLook): void {
  const first = body[0]!;
  const backs = body.map(([x, back]): Spot => [x, back]);
  // Reversed so that the path runs along the back to the tail and returns along the belly as one
  // loop, rather than crossing the body.
  const bellies = body.map(([x, , belly]): Spot => [x, belly]).toReversed();
  pen.beginPath();
  pen.moveTo(first[0], first[1]);
  through(pen, backs);
  pen.lineTo(...bellies[0]!);
  through(pen, bellies);
  pen.closePath();
}

/** The fish but for the fin at its side. */
export function paintFish(pen: Pen, look: FishLook): void {
  const { colours, tail, fins = [] } = look;
  // The last entry of `body` is taken as the tail's root, so the places must be listed from snout
  // to tail.
  const root = look.body.at(-1)!;
  for (const fin of fins) paintFin(pen, fin, colours);
  // The tail is lengthened 6 units into the body at 70% of the root's height, and the body painted
  // afterwards hides the joint. A root of 100,-7,7 adds the points 94,-4.9 and 94,4.9, and the
  // rays spread from 92,0.
  paintFin(pen, { outline: [[root[0] - 6, root[1] * 0.7], ...tail, [root[0] - 6, root[2] * 0.7]] }, colours, [
    root[0] - 8,
    0,
  ]);
  paintBody(pen, look);
  look.extra?.(pen);
}

/**
 * With a `root`, the gradient and all rays start from that one point, as in a tail. Without it,
 * the rays start spread along the line between the outline's two ends, and the gradient is centred
 * on the middle of that line.
 */
export function paintFin(pen: Pen, fin: Fin, colours: FishColours, root?: Spot): void {
  const { outline, colour = colours.fin, rays = true } = fin;
  const edge = fin.edge ?? colours.finEdge ?? lighter(colour, 0.45);
  const [start, end] = [outline[0]!, outline.at(-1)!];
  const middle: Spot = root ?? [(start[0] + end[0]) / 2, (start[1] + end[1]) / 2];
  // The farthest outline point sets the gradient's radius, so the edge colours fall near the tips,
  // and it also sets the number of rays.
  const reach = Math.max(...outline.map(([x, y]) => Math.hypot(x - middle[0], y - middle[1])));
  const path = () => {
    pen.beginPath();
    pen.moveTo(...start);
    through(pen, outline, 0.8);
    pen.closePath();
  };
  path();
  pen.lineWidth = LINE * 2;
  pen.strokeStyle = colours.line;
  pen.stroke();
  pen.fillStyle = radial(pen, ...middle, reach, [
    darker(colour, 0.3),
    [0.45, colour],
    [0.85, edge],
    [1, lighter(edge, 0.3)],
  ]);
  pen.fill();
  if (!rays) return;
  apart(pen, () => {
    path();
    pen.clip();
    // A reach of 40 gives 13 steps. The loop starts at 1, so that makes 12 rays and none lies on
    // the fin's border; the smallest fin still gets 4.
    const count = Math.max(5, Math.round(reach / 3));
    for (let i = 1; i < count; i++) {
      const share = i / count;
      const tip = along(outline, share);
      const foot: Spot = root ?? [start[0] + (end[0] - start[0]) * share, start[1] + (end[1] - start[1]) * share];
      pen.beginPath();
      pen.moveTo(...foot);
      pen.quadraticCurveTo((foot[0] + tip[0]) / 2, (foot[1] + tip[1]) / 2 - 0.6, ...tip);
      pen.lineWidth = 0.8;
      pen.strokeStyle = fade(i % 2 ? darker(colour, 0.55) : lighter(edge, 0.5), 0.5);
      pen.stroke();
    }
  });
}

/**
 * Finds the point at a share of the line's length, measured along its straight pieces. For 0,0 to
 * 3,4 to 3,10 the lengths are 5 and 6; a share of 0.5 means 5.5, which uses up the first piece and
 * ends at 3,4.5.
 */
function along(points: readonly Spot[], share: number): Spot {
  const lengths = points.slice(1).map(([x, y], i) => Math.hypot(x - points[i]![0], y - points[i]![1]));
  let rest = share * lengths.reduce((sum, length) => sum + length, 0);
  for (const [i, length] of lengths.entries()) {
    if (rest <= length) {
      const [from, to] = [points[i]!, points[i + 1]!];
      return [from[0] + ((to[0] - from[0]) * rest) / length, from[1] + ((to[1] - from[1]) * rest) / length];
    }
    rest -= length;
  }
  // Reached when rounding leaves a tiny rest after the last piece.
  return points.at(-1)!;
}

function paintBody(pen: Pen, look: FishLook): void {
  const { body, colours } = look;
  const shape = bodyShape(look);
  const top = Math.min(...body.map(([, back]) => back));
  const bottom = Math.max(...body.map(([, , belly]) => belly));
  const height = bottom - top;

  bodyPath(pen, look);
  pen.lineWidth = LINE * 2;
  pen.strokeStyle = colours.line;
  pen.stroke();
  apart(pen, () => {
    bodyPath(pen, look);
    // The stops are shares of the full depth. For a body from -35 to 35 the pure back colour sits
    // at y -22.4 and the flank colour at -3.5.
    pen.fillStyle = downwards(pen, { y: top, h: height }, [
      darker(colours.back, 0.15),
      [0.18, colours.back],
      [0.45, colours.flank],
      [0.72, mix(colours.flank, colours.belly, 0.75)],
      [1, colours.belly],
    ]);
    pen.fill();
    pen.clip();
    // The order matters from here: marks and scales come before the light so that they are shaded
    // too, while gill and mouth come after it and stay crisp.
    look.marks?.(pen, shape);
    if (look.scales) paintScales(pen, look, shape, look.scales);
    paintLight(pen, look, shape, height);
    if (look.gill) paintGill(pen, look.gill, shape, colours.line);
    if (look.mouth) paintMouth(pen, look.mouth, colours);
  });
  // Outside the clip, so that the eye's rim and an angry brow may stand out over the body's edge.
  paintEye(pen, look.eye, colours);
}

function paintScales(pen: Pen, { colours, gill = 26 }: FishLook, shape: BodyShape, size: number): void {
  pen.lineWidth = Math.max(0.35, size * 0.13);
  for (let column = 0, x = gill + size; x < 98; column++, x += size * 0.8) {
    const back = shape.back(x);
    const belly = shape.belly(x);
    // Odd columns start half a scale lower, which makes the scales interlock like bricks.
    for (let y = back + (column % 2 ? size / 2 : 0); y < belly; y += size) {
      // Is 1 at the back and falls towards 0 at the belly, so the scales fade out downwards.
      const high = 1 - (y - back) / (belly - back);
      pen.beginPath();
      pen.arc(x - size * 0.5, y, size * 0.56, -1.15, 1.15);
      pen.strokeStyle = fade(darker(colours.back, 0.35), 0.16 + high * 0.3);
      pen.stroke();
      pen.beginPath();
      pen.arc(x - size * 0.62, y - size * 0.06, size * 0.42, -1, 0.5);
      // The alpha runs from 30 to 85, which is 1e to 55 in hex, and is appended to the colour as
      // its last two digits.
      pen.strokeStyle = `#ffffff${Math.round(30 + high * 55)
        .toString(16)
        .padStart(2, '0')}`;
      pen.stroke();
    }
  }
}

/** Roundness: a bright run below the back, a shaded belly, and light that the sea throws up from beneath. */
function paintLight(pen: Pen, { colours }: FishLook, shape: BodyShape, height: number): void {
  // Follows the body at a fixed share of its depth, 0 being the back and 1 the belly, through 14
  // places from x 4 to 95.
  const run = (share: number) => {
    pen.beginPath();
    pen.moveTo(4, 0);
    through(
      pen,
      Array.from({ length: 14 }, (_, i): Spot => {
        const x = 4 + i * 7;
        return [x, shape.back(x) + (shape.belly(x) - shape.back(x)) * share];
      }),
    );
  };
  apart(pen, () => {
    pen.filter = `blur(${height * 0.09}px)`;
    // So close to the belly, much of this wide stroke falls outside the body and is cut by the
    // clip of `paintBody`.
    run(0.97);
    pen.lineWidth = height * 0.28;
    pen.strokeStyle = fade(darker(mix(colours.flank, colours.belly, 0.4), 0.62), 0.5);
    pen.stroke();
    run(0.24);
    pen.lineWidth = height * 0.13;
    pen.strokeStyle = '#ffffffa0';
    pen.stroke();
  });
  apart(pen, () => {
    pen.filter = `blur(${height * 0.025}px)`;
    run(0.17);
    pen.lineWidth = height * 0.035;
    pen.strokeStyle = '#ffffffc8';
    pen.setLineDash([38, 9, 14, 60]);
    // The negative offset starts the line with a gap of 14, then come a gleam of 38, a gap of 9
    // and a short gleam of 14. The closing gap of 60 keeps the pattern from starting again before
    // the tail.
    pen.lineDashOffset = -14;
    pen.stroke();
    // Without this the rim light along the belly would be dashed as well.
    pen.setLineDash([]);
    run(0.985);
    pen.lineWidth = height * 0.05;
    pen.strokeStyle = '#7fe9ff90';
    pen.stroke();
  });
}

function paintGill(pen: Pen, x: number, shape: BodyShape, line: Colour): void {
  const [back, belly] = [shape.back(x), shape.belly(x)];
  const height = belly - back;
  // All distances are shares of the depth at x, so the slit fits any body; it bows towards the
  // tail. The second, pale arc is shifted by 1.1 and gives the slit a lit edge.
  const arc = (shift: number) => {
    pen.beginPath();
    pen.moveTo(x - height * 0.08 + shift, back + height * 0.2);
    pen.quadraticCurveTo(
      x + height * 0.17 + shift,
      back + height * 0.55,
      x - height * 0.08 + shift,
      back + height * 0.88,
    );
  };
  arc(0);
  pen.lineWidth = 1.1;
  pen.strokeStyle = fade(line, 0.65);
  pen.stroke();
  arc(1.1);
  pen.lineWidth = 0.8;
  pen.strokeStyle = '#ffffff66';
  pen.stroke();
}

function paintMouth(pen: Pen, { line, teeth = 0 }: NonNullable<FishLook['mouth']>, colours: FishColours): void {
  const path = () => {
    pen.beginPath();
    pen.moveTo(...line[0]!);
    through(pen, line, 1);
  };
  path();
  pen.lineWidth = teeth > 0 ? 2.6 : 1.4;
  pen.strokeStyle = teeth > 0 ? '#4a0d18' : fade(darker(colours.line, 0.2), 0.9);
  pen.stroke();
  for (let i = 0; i < teeth; i++) {
    // Sets each tooth in the middle of an equal part of the line: four teeth stand at 0.125,
    // 0.375, 0.625 and 0.875.
    const [x, y] = along(line, (i + 0.5) / teeth);
    pen.beginPath();
    pen.moveTo(x - 0.9, y - 1.1);
    pen.lineTo(x + 0.9, y - 1.1);
    pen.lineTo(x, y + 1.3);
    pen.fillStyle = '#ffffff';
    pen.fill();
  }
}

export function paintEye(pen: Pen, eye: FishLook['eye'], colours: Pick<FishColours, 'line'>): void {
  const { at, size, iris = '#f6b21b', angry } = eye;
  const [x, y] = at;
  const disc = (dx: number, dy: number, radius: number, fill: Parameters<Pen['fill']>[0] | string | CanvasGradient) => {
    pen.beginPath();
    // Seven radians are more than a full turn, so the arc closes to a whole circle.
    pen.arc(x + dx, y + dy, radius, 0, 7);
    pen.fillStyle = fill as string;
    pen.fill();
  };
  disc(0, 0, size * 1.22, darker(colours.line, 0.1));
  disc(0, 0, size, linear(pen, x, y - size, x, y + size, ['#ffffff', '#d5ecf7']) as unknown as string);
  // Iris and pupil are moved towards the snout, so the fish looks where it swims.
  disc(
    -size * 0.12,
    0,
    size * 0.74,
    radial(pen, x, y + size * 0.25, size * 0.8, [lighter(iris, 0.4), iris, darker(iris, 0.5)]) as unknown as string,
  );
  disc(-size * 0.16, 0, size * 0.44, '#06070d');
  disc(-size * 0.38, -size * 0.34, size * 0.25, '#ffffff');
  disc(size * 0.14, size * 0.32, size * 0.12, '#ffffffb0');
  if (angry) {
    pen.beginPath();
    // The brow falls towards the snout: for size 5 it runs from 1.25 above the eye's centre in
    // front to 6.25 behind.
    pen.moveTo(x - size * 1.5, y - size * 0.25);
    pen.quadraticCurveTo(x, y - size * 1.0, x + size * 1.4, y - size * 1.25);
    pen.lineWidth = size * 0.6;
    pen.strokeStyle = colours.line;
    pen.stroke();
  }
}

/** A soft light for lamps and magic. */
export const lamp = (pen: Pen, x: number, y: number, radius: number, colour: Colour) => {
  glow(pen, x, y, radius * 3, colour, 0.8);
  pen.beginPath();
  pen.arc(x, y, radius, 0, 7);
  // The bright centre is moved up and to the left. The radius of 1.4 then nearly reaches the far
  // edge, about 1.42 radii away.
  pen.fillStyle = radial(pen, x - radius * 0.3, y - radius * 0.3, radius * 1.4, [
    '#ffffff',
    lighter(colour, 0.4),
    colour,
  ]);
  pen.fill();
};
