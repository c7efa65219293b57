import {
  apart,
  darker,
  downwards,
  fade,
  glow,
  lighter,
  linear,
  mix,
  random,
  type Box,
  type Colour,
  type Pen,
  type Random,
  type Stops,
} from '../kit';
import { coral, fan, rock, sponge, weed } from './reef';

export interface Sea {
  seed: string;
  /** Water from the surface to the ground. */
  water: Stops;
  /** Colour of the light that falls in, and where along the width it comes from. */
  light: Colour;
  lightAt?: number;
  /** How densely the ground is grown over, 0 to 1. */
  growth?: number;
  corals?: readonly Colour[];
  /** Distant ridges, from far to near. */
  ridges?: number;
  bubbles?: number;
  /** Height of the ground as a part of the picture. */
  ground?: number;
  /** How strongly the light falls in, 0 to 1. */
  glare?: number;
  /** Something far away, drawn behind the nearer ridges. */
  distance?: (pen: Pen, w: number, h: number, colour: Colour) => void;
}

const CORALS: readonly Colour[] = ['#ff5d7a', '#ff9a3d', '#c95bff', '#ffd04a', '#35d0c0'];

/** An underwater view that fills the box: light from above, ridges in the haze and a reef along the ground. */
export function sea(pen: Pen, box: Box, look: Sea): void {
  const dice = random(look.seed);
  const { ridges = 3, growth = 0.7, bubbles = 26, ground = 0.2, lightAt = 0.5, glare = 0.6 } = look;
  apart(pen, () => {
    pen.beginPath();
    pen.rect(box.x, box.y, box.w, box.h);
    pen.clip();
    pen.translate(box.x, box.y);
    const { w, h } = box;
    pen.fillStyle = downwards(pen, { y: 0, h }, look.water);
    pen.fillRect(0, 0, w, h);
    glow(pen, w * lightAt, -h * 0.08, h * 1.05, look.light, glare);
    const deep = colourAt(look.water, 1);
    for (let index = 0; index < ridges; index++) {
      const near = (index + 1) / ridges;
      const colour = mix(colourAt(look.water, 0.6), darker(deep, 0.25), near * 0.75);
      if (index === ridges - 1) look.distance?.(pen, w, h, mix(colour, colourAt(look.water, 0.5), 0.45));
      ridge(pen, w, h, h * (1 - ground - 0.3 * (1 - near) - 0.04), h * 0.2, fade(colour, 0.55 + near * 0.35), dice);
    }
    rays(pen, w, h, w * lightAt, fade(look.light, glare * 0.62), dice);
    reefFloor(pen, w, h, ground, deep, growth, look.corals ?? CORALS, dice);
    for (let index = 0; index < bubbles; index++) {
      bubble(pen, dice.between(0, w), dice.between(h * 0.08, h), h * dice.between(0.003, 0.014));
    }
  });
}

function colourAt(stops: Stops, at: number): Colour {
  const stop = stops[Math.round((stops.length - 1) * at)]!;
  return typeof stop === 'string' ? stop : stop[1];
}

/** A line of hills that fades downwards into the haze. */
function ridge(pen: Pen, w: number, h: number, y: number, height: number, colour: Colour, dice: Random): void {
  const waves = [1, 2.3, 5.1, 11].map((pace, index) => {
    return { pace: pace * dice.between(0.8, 1.3), shift: dice.between(0, 7), size: [0.5, 0.28, 0.13, 0.05][index]! };
  });
  pen.beginPath();
  pen.moveTo(0, h);
  for (let x = 0; x <= w; x += w / 160) {
    const edge = Math.abs(x / w - 0.5) * 0.9;
    const rise = waves.reduce((sum, { pace, shift, size }) => sum + size * Math.sin((x / w) * 6.28 * pace + shift), 0);
    pen.lineTo(x, y - height * (rise * 0.55 + edge));
  }
  pen.lineTo(w, h);
  pen.fillStyle = linear(pen, 0, y - height, 0, h, [colour, fade(colour, 0.25)]);
  pen.fill();
}

/** Shafts of light that fan out from the surface. */
function rays(pen: Pen, w: number, h: number, from: number, colour: Colour, dice: Random): void {
  apart(pen, () => {
    const strength = Number.parseInt(colour.slice(7), 16) / 255;
    pen.globalCompositeOperation = 'lighter';
    pen.filter = `blur(${Math.round(w / 160)}px)`;
    for (let index = 0; index < 9; index++) {
      const lean = (index - 4 + dice.between(-0.3, 0.3)) / 4;
      const [top, foot] = [from + lean * w * 0.16, from + lean * w * 0.62];
      const width = w * dice.between(0.012, 0.04);
      pen.beginPath();
      pen.moveTo(top - width * 0.4, -10);
      pen.lineTo(top + width * 0.4, -10);
      pen.lineTo(foot + width * 1.8, h * 0.95);
      pen.lineTo(foot - width * 1.8, h * 0.95);
      pen.fillStyle = linear(pen, 0, 0, 0, h * 0.9, [fade(colour, strength * dice.between(0.5, 1)), fade(colour, 0)]);
      pen.fill();
    }
  });
}

function reefFloor(
  pen: Pen,
  w: number,
  h: number,
  ground: number,
  deep: Colour,
  growth: number,
  corals: readonly Colour[],
  dice: Random,
): void {
  // The ground is a bowl: reefs grow on its sides and leave the middle free.
  const floorAt = (x: number) => h - h * ground * (0.34 + 1.5 * Math.abs(x / w - 0.5) ** 1.4);
  const dune = (drop: number, top: Colour, foot: Colour) => {
    pen.beginPath();
    pen.moveTo(0, h);
    for (let x = 0; x <= w; x += w / 80) pen.lineTo(x, floorAt(x) + drop + Math.sin((x / w) * 17 + drop) * h * 0.008);
    pen.lineTo(w, h);
    pen.fillStyle = linear(pen, 0, h * (1 - ground) + drop, 0, h, [top, foot]);
    pen.fill();
  };
  dune(0, mix(deep, '#6fb9d8', 0.3), darker(deep, 0.3));
  // Three rows, the nearest last; a dune before each hides where its plants stand.
  for (const near of [0, 0.5, 1]) {
    const count = Math.round((near === 1 ? 15 : 20) * growth);
    const haze = (colour: Colour) => mix(colour, mix(deep, '#3f8fc0', 0.5), 0.62 - near * 0.56);
    const drop = h * ground * (0.1 + near * 0.36);
    for (let index = 0; index < count; index++) {
      const side = index % 2;
      const x = w * (side + (side ? -1 : 1) * (dice.next() ** 1.5 * (0.5 - near * 0.14) - 0.01));
      const size = h * ground * (0.42 + near * 0.5) * (0.45 + Math.abs(x / w - 0.5) * 1.5);
      const plant = dice.pick([coral, coral, fan, sponge, weed, rock, rock]);
      const tone = plant === rock ? mix(deep, '#8fb0c4', 0.42) : dice.pick(corals);
      plant(pen, x, floorAt(x) + drop + h * 0.015, size, haze(tone), dice);
    }
    dune(drop, mix(deep, '#5aa3c8', 0.26 - near * 0.14), darker(deep, 0.35 + near * 0.2));
  }
}

function bubble(pen: Pen, x: number, y: number, radius: number): void {
  apart(pen, () => {
    pen.beginPath();
    pen.arc(x, y, radius, 0, Math.PI * 2);
    pen.fillStyle = '#ffffff22';
    pen.fill();
    pen.lineWidth = Math.max(0.6, radius * 0.14);
    pen.strokeStyle = '#ffffff90';
    pen.stroke();
    pen.beginPath();
    pen.arc(x - radius * 0.35, y - radius * 0.35, radius * 0.22, 0, Math.PI * 2);
    pen.fillStyle = lighter('#bfeaff', 0.7);
    pen.fill();
  });
}
