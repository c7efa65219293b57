import { creature } from '../../creatures/catalogue';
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
} from '../../kit';
import { drawCreature } from '../../look/creature';
import { cliff, sandFloor } from '../../scenes/ground';
import { LANDMARKS } from '../../scenes/landmarks';
import { sunRay } from '../../scenes/lights';
import { reefs } from '../../scenes/reefs';
import type { SceneLook } from '../../scenes/scene';

/** A place under the sea, seen as the hosted games' stage shows it. */
export interface ReefMood extends SceneLook {
  /** Shoals that pass far away, by the kind of fish. */
  readonly shoals?: readonly string[];
}

/** The scenery is drawn in these measures. */
const [W, H] = [1280, 720];
const FINE = 1.5;

type Box = readonly [x: number, y: number, w: number, h: number];

/** Blurs cost by the area that they are drawn on: what is soft gets a canvas as small and as coarse as it may be. */
function apartOn(pen: Pen, [x, y, w, h]: Box, fine: number, draw: (own: Pen) => void): void {
  const own = picture(w * fine, h * fine, (layer) => {
    layer.scale(fine, fine);
    layer.translate(-x, -y);
    draw(layer);
  });
  pen.drawImage(own, x, y, w, h);
}

/** From the back to the front: water, walls in the haze, shoals, rays, and the reef that frames the view. */
export function reefScene({ seed, water, light, sand, corals, landmark, rays = 1, shoals = [] }: ReefMood): Canvas {
  const [top, middle, deep] = water;
  const haze = mix(middle, deep, 0.35);
  return picture(W * FINE, H * FINE, (pen) => {
    const chance = random(seed);
    pen.scale(FINE, FINE);
    pen.fillStyle = downwards(pen, { y: 0, h: H }, [top, [0.4, middle], [0.85, mix(middle, deep, 0.7)], deep]);
    pen.fillRect(0, 0, W, H);
    glow(pen, W * 0.5, -70, 660, light, 0.55);
    surface(pen, chance, light);
    for (const [share, height, reach, soft] of [
      [0.16, 230, 520, 9],
      [0.32, 300, 400, 6],
      [0.52, 370, 300, 4],
    ] as const) {
      for (const side of [0, 1] as const) {
        const size = [height * chance.between(0.86, 1.14), reach * chance.between(0.86, 1.14)] as const;
        apartOn(pen, [side ? W - 760 : 0, 120, 760, H - 120], 0.75, (own) =>
          cliff(own, chance, side, size, mix(middle, darker(deep, 0.15), share), soft / 2),
        );
      }
    }
    if (landmark) {
      apart(pen, () => LANDMARKS[landmark](pen, { stone: mix(haze, sand, 0.25), haze, light }));
      pen.fillStyle = linear(pen, 0, 430, 0, 670, [fade(haze, 0), fade(haze, 0.8)]);
      pen.fillRect(0, 430, W, 260);
    }
    for (const [i, name] of shoals.entries()) shoal(pen, chance, name, i % 2 > 0, haze);
    if (rays > 0) sunRays(pen, chance, light, rays);
    apartOn(pen, [0, 590, W, H - 590], FINE, (own) => sandFloor(own, chance, sand, deep, light, rays));
    reefs(pen, chance, { corals, light, haze, stone: mix(mix(sand, deep, 0.42), '#7c8aa0', 0.3) });
    motes(pen, chance, light);
    // The middle stays calm and a little darker than fish are; the edges fall back.
    pen.fillStyle = radial(pen, W / 2, H * 0.46, 830, [
      fade(deep, 0.06),
      [0.55, fade(deep, 0)],
      fade(darker(deep, 0.4), 0.7),
    ]);
    pen.fillRect(0, 0, W, H);
  });
}

/** The net of light on the underside of the waves. */
function surface(pen: Pen, chance: Random, light: Colour): void {
  apart(pen, () => {
    pen.globalCompositeOperation = 'screen';
    pen.filter = 'blur(2px)';
    apartOn(pen, [0, 0, W, 100], FINE, (own) => {
      for (let i = 0; i < 70; i++) {
        const far = chance.next() ** 1.6;
        const y = 4 + far * 74;
        const x = W / 2 + chance.between(-1, 1) * (W * 0.56);
        own.beginPath();
        own.ellipse(x, y, chance.between(30, 90) * (1.2 - far), chance.between(2, 6) * (1.2 - far), 0, 0, 7);
        own.lineWidth = 1.6;
        own.strokeStyle = fade(lighter(light, 0.5), 0.34 * (1 - far));
        own.stroke();
      }
    });
  });
}

/** Small fish of one kind that pass in the distance, half lost in the haze. */
function shoal(pen: Pen, chance: Random, name: string, right: boolean, haze: Colour): void {
  const [x0, y0] = [chance.between(330, 950), chance.between(170, 380)];
  const fish = picture(60 * FINE, 60 * FINE, (own) => {
    own.scale(FINE, FINE);
    drawCreature(own, creature(name, 40), { x: 30, y: 30, right });
    own.globalCompositeOperation = 'source-atop';
    own.fillStyle = fade(haze, 0.68);
    own.fillRect(0, 0, 60, 60);
  });
  apart(pen, () => {
    pen.filter = 'blur(1.4px)';
    apartOn(pen, [x0 - 160, y0 - 60, 360, 150], FINE, (own) => {
      for (let i = 0; i < 26; i++) {
        const angle = chance.between(0, 7);
        const far = Math.sqrt(chance.next());
        const size = chance.between(15, 30);
        own.globalAlpha = chance.between(0.35, 0.75);
        own.drawImage(fish, x0 + Math.cos(angle) * far * 150, y0 + Math.sin(angle) * far * 46, size, size);
      }
    });
  });
}

function sunRays(target: Pen, chance: Random, light: Colour, strength: number): void {
  target.globalCompositeOperation = 'screen';
  apartOn(target, [0, 0, W, H], 0.5, (pen) => {
    pen.globalCompositeOperation = 'screen';
    for (let i = 0; i < 15; i++) {
      pen.filter = `blur(${i % 3 ? 7 : 3}px)`;
      const x = 160 + i * 70 + chance.between(-40, 40);
      const lean = (x - W / 2) * 0.75 + chance.between(-30, 30);
      const width = i % 3 ? chance.between(26, 78) : chance.between(7, 15);
      const foot = chance.between(440, 690);
      sunRay(pen, { x, width, lean, spread: 2, foot }, light, chance.between(0.14, 0.32) * strength);
    }
  });
  target.globalCompositeOperation = 'source-over';
}

/** What floats in the water: dust in the light, and chains of bubbles. */
function motes(pen: Pen, chance: Random, light: Colour): void {
  for (let i = 0; i < 110; i++)
    glow(pen, chance.between(0, W), chance.between(40, 660), chance.between(1, 3.6), lighter(light, 0.4), 0.5);
  for (let chain = 0; chain < 7; chain++) {
    let [x, y] = [(chain % 2 ? 0 : W * 0.68) + chance.between(20, W * 0.3), chance.between(420, 680)];
    for (let i = 0; i < 9; i++) {
      bubble(pen, x, y, chance.between(1.4, 4.4) * (1 + i * 0.1));
      x += chance.between(-9, 9);
      y -= chance.between(16, 46);
    }
  }
}

function bubble(pen: Pen, x: number, y: number, radius: number): void {
  pen.beginPath();
  pen.arc(x, y, radius, 0, 7);
  pen.fillStyle = radial(pen, x, y + radius * 0.3, radius, ['#ffffff08', [0.75, '#ffffff20'], '#ffffff80']);
  pen.fill();
  pen.beginPath();
  pen.arc(x - radius * 0.35, y - radius * 0.38, radius * 0.24, 0, 7);
  pen.fillStyle = '#ffffffd0';
  pen.fill();
}
