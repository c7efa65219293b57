/*
 * Paints reefs in from both edges of a scene 1280 wide, in passes from the haziest to the
 * clearest, so that later ones cover earlier ones. `reefs` sets place, size and colour; the
 * painters, which share the `Plant` signature, draw one thing each at the point they are given.
 * One `Random` runs through it all, so an added or removed draw shifts whatever is painted after
 * it.
 */
import { apart, darker, fade, lighter, linear, mix, radial, type Colour, type Pen, type Random } from '../kit';
import { blob, type Spot } from '../creatures/curve';
import { coral, fan, sponge, weed, type Plant } from '../look/reef';
import { sandAt } from './ground';

const W = 1280;

/** A boulder with light on its back, cracks and a skin of weed. */
const boulder: Plant = (pen, x, y, size, colour, dice) => {
  // From π to 2π the sine is negative and y grows downwards, so the ten points run over the top
  // from left to right, at 0.84 to 1.12 of the size.
  const outline: Spot[] = Array.from({ length: 10 }, (_, i) => {
    const angle = Math.PI * (1 + i / 9);
    const out = dice.between(0.84, 1.12);
    return [x + Math.cos(angle) * size * out, y + Math.sin(angle) * size * 0.72 * out];
  });
  // A function, because the outline is needed twice: the patches below replace the current path
  // before the rim is stroked.
  const shape = () => blob(pen, [...outline, [x + size * 0.9, y + size * 0.3], [x - size * 0.9, y + size * 0.3]], 0.8);
  shape();
  pen.fillStyle = radial(pen, x - size * 0.25, y - size * 0.62, size * 1.5, [
    lighter(colour, 0.46),
    [0.3, lighter(colour, 0.08)],
    [0.72, darker(colour, 0.4)],
    darker(colour, 0.66),
  ]);
  pen.fill();
  apart(pen, () => {
    pen.clip();
    pen.filter = `blur(${Math.max(1, size * 0.03)}px)`;
    for (let i = 0; i < 12; i++) {
      const [dx, dy] = [dice.between(-0.9, 0.9) * size, dice.between(-0.6, 0.2) * size];
      pen.beginPath();
      // The tilt in radians is the patch's own offset, -0.9 to 0.9, so patches lean outwards with
      // the slope. The end angle 7 is more than 2π and closes the ellipse.
      pen.ellipse(x + dx, y + dy, size * dice.between(0.06, 0.2), size * dice.between(0.03, 0.09), dx / size, 0, 7);
      pen.fillStyle = i % 2 ? fade(darker(colour, 0.6), 0.3) : fade(lighter(colour, 0.5), 0.22);
      pen.fill();
    }
    shape();
    pen.translate(0, size * 0.05);
    pen.lineWidth = size * 0.07;
    pen.strokeStyle = fade(lighter(colour, 0.7), 0.5);
    pen.stroke();
  });
};

/** A dome of winding ridges. */
const brain: Plant = (pen, x, y, size, colour, dice) => {
  const r = size * 0.46;
  pen.beginPath();
  pen.ellipse(x, y, r * 1.15, r, 0, Math.PI, 0);
  // Closes the dome with a sagging foot. At size 100, r is 46 and the foot hangs about 10 below y.
  pen.bezierCurveTo(x + r, y + r * 0.3, x - r, y + r * 0.3, x - r * 1.15, y);
  pen.fillStyle = radial(pen, x - r * 0.3, y - r * 0.7, r * 1.7, [lighter(colour, 0.5), colour, darker(colour, 0.6)]);
  pen.fill();
  apart(pen, () => {
    pen.clip();
    // Ridge radii go from 0.2r to 1.05r, so the clip cuts off most of the outermost one.
    for (let row = 0; row < 6; row++) {
      pen.beginPath();
      for (let step = 0; step <= 16; step++) {
        const angle = Math.PI * (1 + step / 16);
        const out = r * (0.2 + row * 0.17) + Math.sin(step * 1.9 + row * 2 + dice.between(0, 0.6)) * r * 0.05;
        pen.lineTo(x + Math.cos(angle) * out * 1.15, y + Math.sin(angle) * out);
      }
      pen.lineWidth = r * 0.05;
      pen.strokeStyle = fade(darker(colour, 0.6), 0.55);
      pen.stroke();
    }
  });
};

/** A cushion of arms that ends in bright knobs. */
const anemone: Plant = (pen, x, y, size, colour, dice) => {
  pen.lineCap = 'round';
  for (let arm = 0; arm < 26; arm++) {
    // 7 and 26 share no factor, so the arms fill 26 evenly spaced leans once, out of order: arm 0
    // gets -1, arm 1 about -0.46, arm 4 about -0.85.
    const lean = ((arm * 7) % 26) / 13 - 1 + dice.between(-0.08, 0.08);
    // Upright arms are the longest: at size 100 they rise 48 to 64, those leaning fully about 17
    // to 22.
    const high = size * dice.between(0.42, 0.56) * (1.15 - Math.abs(lean) * 0.75);
    const [toX, toY] = [x + lean * size * 0.46, y - high];
    pen.beginPath();
    pen.moveTo(x + lean * size * 0.2, y);
    pen.quadraticCurveTo(x + lean * size * 0.3, y - high * 0.7, toX, toY);
    pen.lineWidth = size * 0.055;
    pen.strokeStyle = linear(pen, 0, y, 0, toY, [darker(colour, 0.5), colour]);
    pen.stroke();
    pen.beginPath();
    pen.arc(toX, toY, size * 0.042, 0, 7);
    pen.fillStyle = lighter(colour, 0.6);
    pen.fill();
  }
};

/**
 * Coral and weed stand here twice, at two sizes, and so have two chances to be picked.
 */
const GROWTH: readonly (readonly [plant: Plant, size: number])[] = [
  [coral, 1.15],
  [coral, 1],
  [fan, 0.95],
  [brain, 0.8],
  [sponge, 0.8],
  [anemone, 0.7],
  [weed, 1.1],
  [weed, 0.9],
];

/**
 * Colours as seen close by; `reefs` mixes the haze into stone and corals itself.
 */
export interface ReefLook {
  readonly corals: readonly Colour[];
  readonly stone: Colour;
  /** What far things fade into. */
  readonly haze: Colour;
  readonly light: Colour;
}

/** The reefs that frame the view: three rows a side, each nearer, larger and clearer. The middle stays free. */
export function reefs(pen: Pen, chance: Random, { corals, stone, haze, light }: ReefLook): void {
  for (const near of [0, 0.5, 1]) {
    // The share of haze falls from 0.56 over 0.33 to 0.1.
    const tone = (colour: Colour) => mix(colour, haze, 0.56 - near * 0.46);
    for (const side of [0, 1] as const) {
      const across = (share: number) => W * (side ? 1 - share : share);
      // Nearer rows reach less far in, 512, then about 429, then 346 pixels from the edge, which
      // keeps the middle open although their plants are larger.
      const width = 0.4 - near * 0.13;
      const drop = near * 52;
      for (const [share, size] of [
        [0, 1.25],
        [0.34, 0.95],
        [0.62, 0.7],
        [0.88, 0.45],
      ] as const) {
        const x = across(share * width);
        boulder(
          pen,
          x,
          sandAt(x) + drop + 22,
          (54 + near * 34) * size * chance.between(0.85, 1.1),
          tone(stone),
          chance,
        );
      }
      const count = 11 - near * 2;
      for (let i = 0; i < count; i++) {
        // One plant to a slot, shifted within it: random, but without large gaps or heaps.
        const share = (i + chance.between(0.1, 0.9)) / count;
        const x = across(share * width);
        const [plant, grown] = chance.pick(GROWTH);
        const size = (58 + near * 44) * (1.25 - share * 0.75) * grown * chance.between(0.8, 1.15);
        // Lifts plants onto the boulders, which are highest at the edge: up to 34, 45 and 56
        // pixels there, falling to nothing at the inner end.
        const rise = (1 - share) * (34 + near * 22) * chance.between(0.1, 1);
        plant(pen, x, sandAt(x) + drop + 14 - rise, size, tone(chance.pick(corals)), chance);
      }
    }
  }
  // The light that falls on their backs.
  apart(pen, () => {
    // Covers the full width, so the sand between the reefs is tinted too. It starts transparent at
    // 480, is brightest at 576 and ends dark at 720.
    pen.globalCompositeOperation = 'soft-light';
    pen.fillStyle = linear(pen, 0, 480, 0, 720, [fade(light, 0), [0.4, fade(light, 0.4)], fade('#000814', 0.4)]);
    pen.fillRect(0, 480, W, 240);
  });
}
