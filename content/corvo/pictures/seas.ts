/*
 * Paints the four backgrounds, all through one function that takes a sea's colours, light and
 * scenery. It works from back to front: water, cliffs, hazy wrecks, shafts of light, sand, reefs,
 * near things, specks and at last darker edges. One seeded source of chance runs through those
 * steps, so their order matters for the result as well as for what covers what. The smaller
 * painters build ships, ribs, mines, cranes and pipes from shared strokes, and the list at the end
 * puts them together.
 */
import { trace, type Spot } from '../../creatures/curve';
import { oval, stroke, tube, volume } from '../../creatures/volume';
import { apart, darker, downwards, fade, glow, lighter, linear, mix, picture, radial, random } from '../../kit';
import type { Canvas, Colour, Pen, Random } from '../../kit';
import { cliff, sandFloor } from '../../scenes/ground';
import { reefs } from '../../scenes/reefs';
import {
  anchorSign,
  arc,
  BRASS,
  chain,
  cog,
  COPPER,
  EMBER,
  IRON,
  LAMP,
  porthole,
  rivet,
  RUST,
  SPARK,
  STEEL,
} from '../look';

/**
 * What sets one water apart from another. Positions inside `wrecks` and `near` are in the 1280 by
 * 720 measures, not in pixels of the finished canvas.
 */
interface Sea {
  readonly seed: string;
  readonly water: readonly [top: Colour, middle: Colour, deep: Colour];
  readonly light: Colour;
  readonly sand: Colour;
  readonly corals: readonly Colour[];
  /**
   * Strength of the light from above. Zero leaves the shafts out, and the sand floor receives the
   * same number.
   */
  readonly rays: number;
  /** What lies in the distance, from the farthest: how deep it stands in the haze, and who paints it. */
  readonly wrecks: readonly (readonly [haze: number, paint: (pen: Pen) => void])[];
  /** What stands so near that no haze reaches it. */
  readonly near: (pen: Pen) => void;
}

/** The scenery is drawn in these measures; screens show the plane at twice its size at the most. */
const [W, H] = [1280, 720];
/**
 * Canvas units for each measure: 1280 by 720 becomes 1920 by 1080.
 */
const FINE = 1.5;

function sea({ seed, water, light, sand, corals, rays, wrecks, near }: Sea): Canvas {
  const [top, middle, deep] = water;
  const haze = mix(middle, deep, 0.4);
  return picture(W * FINE, H * FINE, (pen) => {
    // Cliffs, shafts, sand, reefs and specks draw from this one source in turn. A draw added or
    // dropped in an early step changes the look of what follows.
    const chance = random(seed);
    pen.scale(FINE, FINE);
    pen.fillStyle = downwards(pen, { y: 0, h: H }, [top, [0.42, middle], [0.86, mix(middle, deep, 0.7)], deep]);
    pen.fillRect(0, 0, W, H);
    glow(pen, W * 0.5, -70, 660, light, 0.5);
    // The row with the smaller share keeps closer to the water's colour and is painted first, so
    // it seems farther off. Each side gets its own height: 260 comes out between about 224 and
    // 296.
    for (const [share, height, reach] of [
      [0.2, 260, 480],
      [0.45, 340, 330],
    ] as const)
      for (const side of [0, 1] as const)
        cliff(
          pen,
          chance,
          side,
          [height * chance.between(0.86, 1.14), reach],
          mix(middle, darker(deep, 0.15), share),
          3,
        );
    for (const [share, paint] of wrecks) {
      // A wreck gets a layer of its own because the tint below must touch nothing but the wreck.
      // With source-atop on the main canvas, the water around it would be tinted too.
      const layer = picture(W, H, (own) => {
        paint(own);
        own.globalCompositeOperation = 'source-atop';
        // Haze thickens downwards. A share of 0.74 gives 0.63 at the top and 0.93 at the bottom;
        // from 0.8 on, the lower value is held at 1.
        own.fillStyle = linear(own, 0, 120, 0, 680, [fade(haze, share * 0.85), fade(haze, Math.min(1, share * 1.25))]);
        own.fillRect(0, 0, W, H);
      });
      apart(pen, () => {
        // Farther wrecks are softer: 0.74 blurs by about 1.8 pixels, 0.4 by about 1. The filter is
        // set inside `apart` so that it does not reach the steps after it.
        pen.filter = `blur(${share * 2.4}px)`;
        pen.drawImage(layer, 0, 0);
      });
    }
    if (rays) shafts(pen, chance, light, rays);
    // Sand comes after the shafts and covers their feet, the reefs stand on the sand, and near
    // things come later still, so they take none of the haze.
    sandFloor(pen, chance, sand, deep, light, rays);
    reefs(pen, chance, { corals, light, haze, stone: mix(mix(sand, deep, 0.42), '#7c8aa0', 0.3) });
    apart(pen, () => near(pen));
    for (let i = 0; i < 90; i++)
      glow(pen, chance.between(0, W), chance.between(40, 660), chance.between(1.5, 4.5), lighter(light, 0.4), 0.5);
    // The middle stays calm, so that fish stand out; the edges fall back.
    pen.fillStyle = radial(pen, W / 2, H * 0.46, 830, [
      fade(deep, 0.1),
      [0.55, fade(deep, 0.05)],
      fade(darker(deep, 0.45), 0.75),
    ]);
    // This veil also covers the specks and the near things. Its radius of 830 goes beyond the
    // corners, which lie about 749 from its centre, so they are darkened by some 0.6 rather than
    // the full 0.75.
    pen.fillRect(0, 0, W, H);
  });
}

/**
 * Paints eleven shafts that start above the upper edge, some 88 apart, and spread as they go down.
 * Screen blending can only brighten, so crossing shafts add light and never darken the water.
 */
function shafts(pen: Pen, chance: Random, light: Colour, strength: number): void {
  apart(pen, () => {
    pen.globalCompositeOperation = 'screen';
    pen.filter = 'blur(9px)';
    for (let i = 0; i < 11; i++) {
      const x = 180 + i * 88 + chance.between(-40, 40);
      // Shafts lean away from the middle: one at x 180 ends 322 farther left, while one at 640
      // falls straight.
      const lean = (x - W / 2) * 0.7;
      const width = chance.between(12, 70);
      pen.beginPath();
      // After beginPath the first lineTo merely sets the starting point, and fill closes the
      // shape, so no moveTo or closePath is needed.
      for (const [px, py] of [
        [x, -40],
        [x + width * 0.5, -40],
        [x + lean + width * 1.9, 620],
        [x + lean - width, 620],
      ] as const)
        pen.lineTo(px, py);
      // Brightness is at half by y 310 and gone at 620, so a shaft's lower end shows no edge.
      const bright = chance.between(0.14, 0.32) * strength;
      pen.fillStyle = linear(pen, 0, 0, 0, 620, [
        fade(light, bright),
        [0.5, fade(light, bright * 0.5)],
        fade(light, 0),
      ]);
      pen.fill();
    }
  });
}

/** An ironclad that lies where she sank, some of her lamps still burning. */
function ironclad(pen: Pen, x: number, y: number, size: number, turn: number, lamps: Colour): void {
  // The hull is about 660 long around the origin before scaling. Parts are painted from back to
  // front: the deckhouse hides the feet of mast and funnels, and the hull covers the lower edges
  // of deckhouse and turrets.
  apart(pen, () => {
    pen.translate(x, y);
    pen.rotate(turn);
    pen.scale(size, size);
    tube(pen, trace('20,-150 24,-270'), 9, IRON);
    for (const level of [-206, -240])
      stroke(
        pen,
        [
          [-18, level],
          [62, level - 4],
        ],
        5,
        IRON,
      );
    // These pairs are not points: the first number is a funnel's place, the second its height
    // above -120. The first funnel stands at -70 and ends at -216.
    for (const [px, h] of trace('-70,96 -14,112 60,84')) {
      volume(
        pen,
        [
          [px - 17, -120],
          [px - 14, -120 - h],
          [px + 16, -122 - h],
          [px + 19, -120],
        ],
        RUST,
        { hard: true },
      );
      stroke(
        pen,
        [
          [px - 15, -104 - h],
          [px + 16, -106 - h],
        ],
        9,
        BRASS,
      );
    }
    volume(pen, trace('-150,-84 -132,-140 118,-146 142,-86'), STEEL, { hard: true });
    // The sign of the place turns the guns outward, so the turret at -186 points left to -278 and
    // the one at 170 points right to 262.
    for (const px of [-186, 170]) {
      for (const lift of [0, 12])
        volume(
          pen,
          [
            [px, -108 + lift],
            [px + Math.sign(px) * 92, -122 + lift],
            [px + Math.sign(px) * 92, -114 + lift],
            [px, -98 + lift],
          ],
          IRON,
          { hard: true },
        );
      volume(
        pen,
        [
          [px - 34, -82],
          [px - 26, -116],
          [px + 26, -116],
          [px + 34, -82],
        ],
        STEEL,
        { hard: true },
      );
    }
    volume(pen, trace('-330,-96 -250,-84 240,-84 330,-104 296,-20 236,24 -224,26 -286,-18'), IRON, {
      hard: true,
      marks: (inner) => {
        for (let px = -320; px < 330; px += 46)
          stroke(
            inner,
            [
              [px, -110],
              [px + 14, 40],
            ],
            2.6,
            darker(IRON, 0.5),
          );
        stroke(inner, trace('-320,-30 320,-34'), 5, RUST);
      },
    });
    for (let px = -250; px < 270; px += 44) {
      // Places that divide by five stay dark. With steps of 44 from -250 that is every fifth
      // porthole: -250, -30 and 190.
      const lit = (px * 7) % 5 !== 0;
      porthole(pen, px, -58, 9, (inner) => lit && glow(inner, 0, 0, 10, lamps, 1));
      if (lit) glow(pen, px, -58, 26, lamps, 0.4);
    }
    for (let px = -122; px < 110; px += 34) glow(pen, px, -112, 20, lamps, 0.7);
    volume(pen, trace('160,0 206,-18 214,22 176,30'), '#101c24', { gloss: 0.1 });
  });
}

/** The bare ribs of a hull, like a whale's. */
function ribs(pen: Pen, x: number, foot: number, size: number): void {
  // Counting down paints the right-hand ribs first, so those to the left overlap them. The sine
  // makes the middle ribs largest, about 1.09 times the size, against 0.77 at both ends.
  for (let i = 7; i >= 0; i--) {
    const reach = size * (0.6 + 0.5 * Math.sin(((i + 1) / 9) * Math.PI));
    const bow = Array.from({ length: 9 }, (_, step): Spot => {
      const angle = -0.35 + (step / 8) * 2.1;
      return [
        x + i * size * 0.42 - Math.sin(angle) * reach * 0.34,
        foot - reach * 0.62 + Math.cos(angle + 0.5) * reach * 0.62,
      ];
    });
    tube(pen, bow, size * 0.08, RUST);
  }
  // The keel comes last, to lie over the feet of the ribs, and runs a little past them on both
  // sides.
  tube(
    pen,
    [
      [x - size * 0.3, foot - 4],
      [x + size * 3.2, foot - 10],
    ],
    size * 0.1,
    IRON,
  );
}

function leaningAnchor(pen: Pen, x: number, y: number, size: number, turn: number, colour: Colour): void {
  apart(pen, () => {
    pen.translate(x, y);
    pen.rotate(turn);
    anchorSign(pen, 0, 0, size, colour);
  });
}

/**
 * Points lie one and a half sizes apart, from the top edge down to just short of `to`: 330 with
 * size 12 gives 19 points, the last at 324. The sway is a slow sine sideways; a negative one bends
 * it the other way.
 */
const hanging = (pen: Pen, x: number, to: number, size: number, sway: number, colour?: Colour) =>
  chain(
    pen,
    Array.from({ length: Math.ceil(to / (size * 1.5)) }, (_, i): Spot => [x + sway * Math.sin(i / 7), i * size * 1.5]),
    size,
    colour,
  );

function mine(pen: Pen, x: number, y: number, r: number): void {
  hanging(pen, x, 0, 6, 0);
  // The tether runs from the mine's centre towards 690, so y must be smaller than that. From y 330
  // it has 30 points and ends at 678.
  chain(
    pen,
    Array.from({ length: Math.ceil((690 - y) / 12) }, (_, i): Spot => [x + 8 * Math.sin(i / 6), y + i * 12]),
    7,
  );
  // Ten spikes start at the centre, and the ball painted after them hides all but the outer 0.22
  // of the radius.
  for (let i = 0; i < 10; i++) {
    const angle = (i / 10) * 2 * Math.PI;
    stroke(
      pen,
      [
        [x, y],
        [x + Math.cos(angle) * r * 1.22, y + Math.sin(angle) * r * 1.22],
      ],
      r * 0.2,
      '#1a242c',
    );
    rivet(pen, x + Math.cos(angle) * r * 1.26, y + Math.sin(angle) * r * 1.26, r * 0.13, '#d8482a');
  }
  volume(pen, oval(x, y, r, r), '#3c4c58', { gloss: 0.9 });
  stroke(
    pen,
    [
      [x - r, y],
      [x, y + r * 0.26],
      [x + r, y],
    ],
    r * 0.14,
    BRASS,
  );
}

/**
 * A negative reach turns the crane to the left. At x 1010 with -190 the arm ends at 820 and its
 * short end at 1067.
 */
const crane = (pen: Pen, x: number, foot: number, reach: number) => {
  tube(
    pen,
    [
      [x, foot],
      [x, foot - 330],
    ],
    20,
    RUST,
  );
  tube(
    pen,
    [
      [x - reach * 0.3, foot - 300],
      [x + reach, foot - 360],
    ],
    14,
    RUST,
  );
  for (let i = 0; i < 6; i++)
    stroke(
      pen,
      [
        [x + (reach * i) / 6, foot - 306 - i * 9],
        [x + (reach * (i + 0.5)) / 6, foot - 335 - i * 9],
      ],
      5,
      IRON,
    );
  chain(
    pen,
    Array.from({ length: 14 }, (_, i): Spot => [x + reach * 0.9, foot - 350 + i * 10]),
    6,
  );
};

/**
 * Three pipes stand 54 apart towards `side`, and their mouths bend the same way, so 1 and -1 make
 * mirrored groups. Each pipe is 3 thinner than the one before.
 */
const pipes = (pen: Pen, x: number, foot: number, side: 1 | -1) => {
  for (const [i, h] of [210, 280, 170].entries()) {
    const at = x + side * i * 54;
    tube(
      pen,
      [
        [at, foot],
        [at, foot - h],
        [at + side * 46, foot - h - 44],
      ],
      30 - i * 3,
      i % 2 ? COPPER : IRON,
    );
    glow(pen, at + side * 50, foot - h - 52, 60, EMBER, 0.8);
    glow(pen, at + side * 50, foot - h - 50, 26, LAMP, 0.9);
  }
};

/** Four waters, from the harbour down to where its iron was melted. */
export const SEAS: readonly (() => Canvas)[] = [
  () =>
    sea({
      seed: 'anchorage',
      water: ['#6fd0cc', '#1f8796', '#0a3a52'],
      light: '#d8fff0',
      sand: '#c8b080',
      corals: ['#e8703a', '#f2b04a', '#5ab8a0', '#c84a5a'],
      rays: 1,
      wrecks: [
        [
          0.74,
          (pen) => {
            crane(pen, 330, 620, 220);
            crane(pen, 1010, 630, -190);
          },
        ],
        [0.56, (pen) => ironclad(pen, 690, 590, 0.82, -0.05, LAMP)],
      ],
      near: (pen) => {
        leaningAnchor(pen, 150, 590, 190, -0.42, STEEL);
        chain(pen, trace('112,506 84,484 52,470 18,462 -12,470'), 13);
        leaningAnchor(pen, 1165, 612, 150, 0.5, RUST);
      },
    }),
  () =>
    sea({
      seed: 'graveyard',
      water: ['#5a8fd0', '#274f96', '#0c1c46'],
      light: '#bcd8ff',
      sand: '#9a94a8',
      corals: ['#9a5ad0', '#5a8ae0', '#d86a9a', '#e0a050'],
      rays: 0.7,
      wrecks: [
        [0.72, (pen) => ironclad(pen, 300, 560, 0.62, 0.2, LAMP)],
        [0.5, (pen) => ribs(pen, 590, 640, 190)],
      ],
      near: (pen) => {
        hanging(pen, 96, 330, 12, 9, IRON);
        leaningAnchor(pen, 100, 408, 150, 0.14, IRON);
        hanging(pen, 1206, 240, 10, -8, IRON);
        leaningAnchor(pen, 1200, 300, 118, -0.12, IRON);
      },
    }),
  () =>
    sea({
      seed: 'storm',
      water: ['#2f6a78', '#124052', '#04121e'],
      light: '#8ff0ff',
      sand: '#54707a',
      corals: ['#2fb0b0', '#4a78c8', '#7ac8a0'],
      rays: 0.45,
      wrecks: [
        [0.66, (pen) => ironclad(pen, 880, 560, 0.9, -0.24, SPARK)],
        [
          0.44,
          (pen) => {
            mine(pen, 330, 330, 42);
            mine(pen, 560, 430, 30);
            mine(pen, 1080, 250, 36);
          },
        ],
      ],
      near: (pen) => {
        // Near things receive only a pen, so the lightning needs its own source of chance. The
        // fixed seed keeps the bolts the same at each drawing.
        const chance = random('storm');
        // The two pairs are where the bolts start. Each bolt goes down by 24 and right by 14 a
        // step, with up to 26 of scatter, and ends at y 192.
        for (const [x, y] of trace('240,0 1010,0'))
          arc(
            pen,
            Array.from({ length: 9 }, (_, i): Spot => [x + i * 14 + chance.between(-26, 26), y + i * 24]),
            2.4,
          );
        mine(pen, 108, 520, 46);
        mine(pen, 1188, 470, 52);
      },
    }),
  () =>
    sea({
      seed: 'furnace',
      water: ['#7a3a44', '#4a1c34', '#16060f'],
      light: '#ffb070',
      sand: '#7a4638',
      corals: ['#ff7a2a', '#e04a2a', '#ffb83a'],
      rays: 0.5,
      wrecks: [
        [
          0.62,
          (pen) => {
            cog(pen, 420, 500, 170, 16, RUST);
            cog(pen, 690, 400, 120, 13, IRON);
            cog(pen, 900, 560, 150, 15, COPPER);
          },
        ],
        [
          0.4,
          (pen) => {
            pipes(pen, 250, 660, 1);
            pipes(pen, 1030, 660, -1);
          },
        ],
      ],
      near: (pen) => {
        // The centres lie close to the lower edge at 720, so little more than the upper half of
        // each glow is seen.
        for (const [x, y, r] of [
          [210, 700, 190],
          [640, 730, 260],
          [1090, 700, 200],
        ] as const)
          glow(pen, x, y, r, EMBER, 0.6);
        hanging(pen, 70, 420, 13, 8, RUST);
        hanging(pen, 1218, 360, 13, -8, RUST);
        cog(pen, 64, 640, 84, 13, darker(RUST, 0.2));
        cog(pen, 1222, 650, 92, 13, darker(IRON, 0.2));
      },
    }),
];
