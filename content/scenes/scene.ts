import {
  apart,
  darker,
  downwards,
  fade,
  glow,
  lighter,
  linear,
  mix,
  picture,
  radial,
  random,
  type Canvas,
  type Colour,
  type Pen,
  type Random,
} from '../kit';
import { blob, type Spot } from '../creatures/curve';
import { stroke } from '../creatures/volume';
import { LANDMARKS, type Landmark } from './landmarks';

/** A place under the sea. */
export interface SceneLook {
  readonly seed: string;
  /** Water from the surface down. */
  readonly water: readonly [top: Colour, middle: Colour, deep: Colour];
  readonly light: Colour;
  readonly sand: Colour;
  readonly corals: readonly Colour[];
  readonly landmark?: Landmark;
  /** Rays of the sun: 0 in the deep sea. */
  readonly rays?: number;
}

const W = 1280;
const H = 720;

export function scene(look: SceneLook): Canvas {
  const { water, light, rays = 1 } = look;
  return picture(W, H, (pen) => {
    const chance = random(look.seed);
    pen.fillStyle = downwards(pen, { y: 0, h: H }, [water[0], [0.5, water[1]], water[2]]);
    pen.fillRect(0, 0, W, H);
    glow(pen, W * 0.5, -60, 620, light, 0.55);
    ridge(pen, chance, 440, 60, mix(water[1], water[2], 0.35), 0.9);
    ridge(pen, chance, 500, 70, mix(water[1], water[2], 0.62), 1.2);
    if (look.landmark) {
      apart(pen, () => {
        LANDMARKS[look.landmark!](pen, {
          near: mix(water[2], look.sand, 0.22),
          far: mix(water[1], water[2], 0.55),
          light,
        });
      });
    }
    if (rays > 0) sunRays(pen, chance, light, rays);
    floor(pen, chance, look);
    for (const side of [0, 1]) reef(pen, chance, look, side);
    for (let i = 0; i < 46; i++)
      bubble(pen, chance.between(0, W), chance.between(40, H), chance.between(1.5, 7) * (i % 9 === 0 ? 2 : 1));
    // The middle stays calm, so that fish stand out; the edges fall back.
    pen.fillStyle = radial(pen, W / 2, H / 2, 820, [
      fade(water[2], 0),
      [0.6, fade(water[2], 0)],
      [1, fade(darker(water[2], 0.4), 0.7)],
    ]);
    pen.fillRect(0, 0, W, H);
  });
}

function ridge(pen: Pen, chance: Random, y: number, rough: number, colour: Colour, steps: number): void {
  pen.beginPath();
  pen.moveTo(-20, H);
  for (let x = -20; x <= W + 80; x += 60 / steps) {
    const dip = Math.sin((x / W) * Math.PI) * 70;
    pen.lineTo(x, y + dip + chance.between(-rough, rough) * (0.4 + Math.abs(x / W - 0.5)));
  }
  pen.lineTo(W + 20, H);
  pen.closePath();
  apart(pen, () => {
    pen.filter = 'blur(3px)';
    pen.fillStyle = linear(pen, 0, y - rough, 0, H, [lighter(colour, 0.1), darker(colour, 0.2)]);
    pen.fill();
  });
}

function sunRays(pen: Pen, chance: Random, light: Colour, strength: number): void {
  apart(pen, () => {
    pen.globalCompositeOperation = 'screen';
    pen.filter = 'blur(14px)';
    for (let i = 0; i < 9; i++) {
      const x = 160 + i * 115 + chance.between(-50, 50);
      const lean = (x - W / 2) * 0.5 + chance.between(-40, 40);
      const width = chance.between(24, 80);
      pen.beginPath();
      pen.moveTo(x, -30);
      pen.lineTo(x + width * 0.6, -30);
      pen.lineTo(x + lean + width * 2, 620);
      pen.lineTo(x + lean - width, 620);
      pen.closePath();
      pen.fillStyle = linear(pen, 0, 0, 0, 600, [fade(light, 0.34 * strength), fade(light, 0)]);
      pen.fill();
    }
  });
}

function floor(pen: Pen, chance: Random, { sand, water, light }: SceneLook): void {
  const top = (x: number) => 640 - Math.cos((x / W) * 2 * Math.PI) * 26 + Math.sin(x / 90) * 5;
  pen.beginPath();
  pen.moveTo(0, H);
  for (let x = 0; x <= W; x += 20) pen.lineTo(x, top(x));
  pen.lineTo(W, H);
  pen.closePath();
  pen.fillStyle = linear(pen, 0, 600, 0, H, [mix(sand, water[1], 0.35), mix(sand, water[2], 0.55)]);
  pen.fill();
  apart(pen, () => {
    pen.clip();
    pen.filter = 'blur(1.5px)';
    for (let i = 0; i < 60; i++) {
      const x = chance.between(0, W);
      const y = chance.between(620, H);
      const w = chance.between(20, 70);
      stroke(
        pen,
        [
          [x - w, y],
          [x - w * 0.3, y - 4],
          [x + w * 0.3, y + 3],
          [x + w, y - 1],
        ],
        chance.between(1, 3),
        fade(light, chance.between(0.08, 0.3)),
      );
    }
  });
}

/** Rocks, corals and weed that frame one side of the view. */
function reef(pen: Pen, chance: Random, look: SceneLook, side: number): void {
  const across = (share: number) => (side === 0 ? share * W : W - share * W);
  const { corals, water, sand } = look;
  const near = (colour: Colour) => mix(colour, water[2], 0.28);
  for (const [far, size] of [
    [0.03, 130],
    [0.13, 90],
    [0.22, 56],
  ] as const) {
    rock(pen, chance, across(far), 690, size * chance.between(0.9, 1.2), mix(sand, water[2], 0.62));
  }
  for (let i = 0; i < 13; i++) {
    const far = 0.005 + (i / 13) ** 1.25 * 0.36;
    const x = across(far + chance.between(-0.012, 0.012));
    const foot = 668 + chance.between(0, 40);
    const size = (1.2 - far * 2.4) * chance.between(70, 130);
    const colour = near(chance.pick(corals));
    const kind = chance.whole(0, 3);
    if (kind === 0) fanCoral(pen, chance, x, foot, size, colour);
    else if (kind === 1) tubes(pen, chance, x, foot, size * 0.7, colour);
    else if (kind === 2) brain(pen, x, foot, size * 0.4, colour);
    else weed(pen, chance, x, foot, size * 1.5, near('#3fae5a'));
  }
}

function rock(pen: Pen, chance: Random, x: number, y: number, size: number, colour: Colour): void {
  const outline: Spot[] = Array.from({ length: 9 }, (_, i) => {
    const angle = Math.PI + (i / 8) * Math.PI;
    const far = size * chance.between(0.75, 1.1);
    return [x + Math.cos(angle) * far * 1.2, y + Math.sin(angle) * far];
  });
  blob(pen, [...outline, [x + size * 1.1, y + 50], [x - size * 1.1, y + 50]], 0.7);
  pen.fillStyle = linear(pen, 0, y - size, 0, H, [lighter(colour, 0.3), colour, darker(colour, 0.25)]);
  pen.fill();
}

function fanCoral(pen: Pen, chance: Random, x: number, y: number, size: number, colour: Colour): void {
  const branch = (fromX: number, fromY: number, angle: number, length: number, width: number) => {
    const toX = fromX + Math.cos(angle) * length;
    const toY = fromY + Math.sin(angle) * length;
    pen.beginPath();
    pen.moveTo(fromX, fromY);
    pen.lineTo(toX, toY);
    pen.lineWidth = width;
    pen.strokeStyle = linear(pen, fromX, fromY, toX, toY, [darker(colour, 0.25), colour]);
    pen.stroke();
    if (width < 2.4) {
      pen.beginPath();
      pen.arc(toX, toY, width * 0.9, 0, 7);
      pen.fillStyle = lighter(colour, 0.5);
      pen.fill();
      return;
    }
    const arms = chance.whole(2, 3);
    for (let i = 0; i < arms; i++)
      branch(toX, toY, angle + (i - (arms - 1) / 2) * 0.62 + chance.between(-0.16, 0.16), length * 0.76, width * 0.7);
  };
  branch(x, y, -Math.PI / 2 + chance.between(-0.15, 0.15), size * 0.32, size * 0.11);
}

function tubes(pen: Pen, chance: Random, x: number, y: number, size: number, colour: Colour): void {
  for (let i = 0; i < 5; i++) {
    const at = x + (i - 2) * size * 0.22;
    const top = y - size * chance.between(0.6, 1.2);
    const width = size * 0.2;
    pen.beginPath();
    pen.roundRect(at - width / 2, top, width, y - top + 10, width / 2);
    pen.fillStyle = linear(pen, at - width / 2, 0, at + width / 2, 0, [
      darker(colour, 0.35),
      lighter(colour, 0.25),
      darker(colour, 0.3),
    ]);
    pen.fill();
    pen.beginPath();
    pen.ellipse(at, top + width * 0.3, width * 0.42, width * 0.2, 0, 0, 7);
    pen.fillStyle = darker(colour, 0.65);
    pen.fill();
  }
}

function brain(pen: Pen, x: number, y: number, size: number, colour: Colour): void {
  pen.beginPath();
  pen.arc(x, y, size, Math.PI, 0);
  pen.closePath();
  pen.fillStyle = radial(pen, x - size * 0.3, y - size * 0.7, size * 1.4, [
    lighter(colour, 0.45),
    colour,
    darker(colour, 0.5),
  ]);
  pen.fill();
  apart(pen, () => {
    pen.clip();
    for (let i = 1; i < 6; i++) {
      pen.beginPath();
      pen.arc(x + (i % 2 ? -1 : 1) * size * 0.2, y, size * 0.19 * i, Math.PI, 0);
      pen.lineWidth = size * 0.05;
      pen.strokeStyle = fade(darker(colour, 0.5), 0.6);
      pen.stroke();
    }
  });
}

function weed(pen: Pen, chance: Random, x: number, y: number, size: number, colour: Colour): void {
  for (let i = 0; i < 6; i++) {
    const at = x + (i - 2.5) * 11;
    const lean = chance.between(-22, 22);
    const high = size * chance.between(0.6, 1.1);
    const points: Spot[] = [
      [at, y],
      [at + lean, y - high * 0.35],
      [at - lean * 0.6, y - high * 0.7],
      [at + lean * 0.8, y - high],
    ];
    stroke(pen, points, 7, darker(colour, 0.3));
    stroke(pen, points, 3, lighter(colour, 0.15));
  }
}

function bubble(pen: Pen, x: number, y: number, radius: number): void {
  pen.beginPath();
  pen.arc(x, y, radius, 0, 7);
  pen.fillStyle = radial(pen, x + radius * 0.25, y + radius * 0.3, radius, [
    '#ffffff08',
    [0.75, '#ffffff22'],
    '#ffffff80',
  ]);
  pen.fill();
  pen.beginPath();
  pen.arc(x - radius * 0.35, y - radius * 0.38, radius * 0.22, 0, 7);
  pen.fillStyle = '#ffffffc0';
  pen.fill();
}
