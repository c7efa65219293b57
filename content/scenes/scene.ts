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
import { cliff, sandFloor } from './ground';
import { LANDMARKS, type Landmark } from './landmarks';
import { sunRay } from './lights';
import { reefs } from './reefs';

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

/** From the back to the front: water, walls of rock in the haze, a landmark, rays, the ground and its reefs. */
export function scene(look: SceneLook): Canvas {
  const { water, light, sand, corals, rays = 1 } = look;
  const [top, middle, deep] = water;
  const haze = mix(middle, deep, 0.4);
  return picture(W, H, (pen) => {
    const chance = random(look.seed);
    pen.fillStyle = downwards(pen, { y: 0, h: H }, [top, [0.42, middle], [0.86, mix(middle, deep, 0.7)], deep]);
    pen.fillRect(0, 0, W, H);
    glow(pen, W * 0.5, -80, 640, light, 0.5);
    for (const [share, height, reach, soft] of [
      [0.2, 250, 470, 5],
      [0.5, 330, 330, 3],
    ] as const) {
      for (const side of [0, 1] as const) {
        const size = [height * chance.between(0.86, 1.14), reach * chance.between(0.86, 1.14)] as const;
        cliff(pen, chance, side, size, mix(middle, darker(deep, 0.15), share), soft);
      }
    }
    if (look.landmark) {
      apart(pen, () => LANDMARKS[look.landmark!](pen, { stone: mix(haze, sand, 0.3), haze, light }));
      // It stands in the haze, which lies thickest above the ground.
      pen.fillStyle = linear(pen, 0, 470, 0, 670, [fade(haze, 0), fade(haze, 0.75)]);
      pen.fillRect(0, 470, W, 220);
    }
    if (rays > 0) sunRays(pen, chance, light, rays);
    sandFloor(pen, chance, sand, deep, light, rays);
    reefs(pen, chance, { corals, light, haze, stone: mix(mix(sand, deep, 0.42), '#7c8aa0', 0.3) });
    motes(pen, chance, light);
    // The middle stays calm, so that fish stand out; the edges fall back.
    pen.fillStyle = radial(pen, W / 2, H * 0.46, 830, [
      fade(deep, 0),
      [0.58, fade(deep, 0)],
      [1, fade(darker(deep, 0.4), 0.72)],
    ]);
    pen.fillRect(0, 0, W, H);
  });
}

function sunRays(pen: Pen, chance: Random, light: Colour, strength: number): void {
  apart(pen, () => {
    pen.globalCompositeOperation = 'screen';
    for (let i = 0; i < 13; i++) {
      pen.filter = `blur(${i % 3 ? 12 : 5}px)`;
      const x = 200 + i * 74 + chance.between(-40, 40);
      const lean = (x - W / 2) * 0.72 + chance.between(-30, 30);
      const width = i % 3 ? chance.between(26, 74) : chance.between(8, 16);
      const foot = chance.between(470, 690);
      sunRay(pen, { x, width, lean, spread: 1.9, foot }, light, chance.between(0.16, 0.34) * strength);
    }
  });
}

/** What floats in the water: dust in the light, and bubbles. */
function motes(pen: Pen, chance: Random, light: Colour): void {
  for (let i = 0; i < 90; i++)
    glow(pen, chance.between(0, W), chance.between(60, 660), chance.between(1.5, 4.5), lighter(light, 0.4), 0.5);
  for (let i = 0; i < 34; i++) {
    const radius = chance.between(1.5, 6) * (i % 9 === 0 ? 1.8 : 1);
    const [x, y] = [chance.between(0, W), chance.between(40, H)];
    pen.beginPath();
    pen.arc(x, y, radius, 0, 7);
    pen.fillStyle = radial(pen, x + radius * 0.25, y + radius * 0.3, radius, [
      '#ffffff08',
      [0.75, '#ffffff20'],
      '#ffffff78',
    ]);
    pen.fill();
    pen.beginPath();
    pen.arc(x - radius * 0.35, y - radius * 0.38, radius * 0.22, 0, 7);
    pen.fillStyle = '#ffffffc0';
    pen.fill();
  }
}
