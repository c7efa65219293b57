/*
 * Builds floating figures from tables of painted pieces, and an ice phoenix from parts laid out in
 * code. For a figure, the joints and boxes are scaled to the wanted width, the pieces are hung
 * from one unpainted part called Float, and their motions are gathered under the same names as the
 * parts. The paint functions work in unscaled measures around their own joint, because scaledArt
 * scales the pen just before they run. Within a paint function later calls cover earlier ones, so
 * the order of the calls is part of the picture.
 */
import { caption, darker, glow, lighter, type Colour, type Pen } from '../kit';
import { both, breathe, drift, swing } from '../rig/motion';
import type { Motion, Part } from '../rig/rig';
import { at, scaledArt, type Creature } from './creature';
import type { Spot } from './curve';
import { lamp, paintEye } from './fish-paint';
import { coin, gold } from './treasures';
import { jewel } from './turtle';
import { glint, oval, stroke, tube, volume } from './volume';

/** One piece of a figure: its joint, its box around the joint, its picture and how it moves. */
interface Piece {
  /**
   * Measured from the middle of the figure; inside paint this place is 0, 0.
   */
  readonly at: Spot;
  /**
   * x and y are the top left corner as seen from the joint, which is why they are negative.
   */
  readonly box: readonly [x: number, y: number, w: number, h: number];
  readonly paint: (pen: Pen) => void;
  /**
   * A piece without it gets no entry in swim and moves with Float alone.
   */
  readonly move?: Motion;
  /**
   * Set here just for light, such as the halo.
   */
  readonly add?: boolean;
}

/** Figures that face the viewer and float. Pieces from the back to the front, in measures of 100. */
export type Figure = Readonly<Record<string, Piece>>;

/**
 * A width of 110 is scale 1. At width 220 the scale is 2: a joint at [26, -44] lands at 52, -88,
 * and Float drifts by 6 instead of 3. The swing of Float is the same at any size.
 */
export function figure(pieces: Figure, width: number): Creature {
  const scale = width / 110;
  const draw = scaledArt(scale);
  // Object.entries keeps the written order for names like these, and that order is the depth of
  // the pieces. A name that looks like a whole number would jump to the front of the list and so
  // to the back of the picture.
  const parts: Part[] = Object.entries(pieces).map(([name, { at: place, box, paint, add }]) => ({
    name,
    parent: 'Float',
    at: at(scale, ...place),
    art: draw(...box, paint),
    add,
  }));
  // Still pieces give an empty list, which flatMap drops, so no undefined motion reaches swim.
  const moves = Object.entries(pieces).flatMap(([name, { move }]) => (move ? [[name, move] as const] : []));
  // The pieces' motions are spread after Float's, so a piece called Float would replace the
  // floating of the whole figure. Keep that name free.
  return {
    parts: [{ name: 'Float', bare: true }, ...parts],
    swim: { Float: both(drift(0, 3 * scale), swing(1.6, { late: 0.25 })), ...Object.fromEntries(moves) },
  };
}

/**
 * The box leaves 2 on each side of the light: radius 70 gives -72, -72, 144, 144.
 */
const halo = (colour: Colour, radius = 70): Piece => ({
  at: [0, 0],
  box: [-radius - 2, -radius - 2, radius * 2 + 4, radius * 2 + 4],
  paint: (pen) => glow(pen, 0, 0, radius, colour, 0.55),
  move: breathe(0.08),
  add: true,
});

/**
 * Sizes and distances all follow from `size`. With size 6 at 0, -9 the eyes sit at x -11.4 and
 * 11.4. The angry brows would run from 4.8, -14.4 out to 19.2, -20.4, lower at the inner end,
 * which makes the frown; they come after both eyes so that they lie on top.
 */
const face = (pen: Pen, x: number, y: number, size: number, line: Colour, iris: Colour, angry = false) => {
  for (const side of [-1, 1]) paintEye(pen, { at: [x + side * size * 1.9, y], size, iris }, { line });
  if (angry) for (const side of [-1, 1]) stroke(pen, [[x + side * size * 0.8, y - size * 0.9], [x + side * size * 3.2, y - size * 1.9]], size * 0.6, line);
};

/**
 * `w` is the paper without its rods. For 74 the paper spans -37 to 37 and each rod 36 to 42, so
 * they overlap by 1 and the whole is 84 wide. A caller's box has to allow for those 5 extra on
 * each side.
 */
const scroll = (pen: Pen, words: string, w: number, colour: Colour) => {
  volume(pen, [[-w / 2, -10], [w / 2, -10], [w / 2, 10], [-w / 2, 10]], colour, { hard: true, line: '#5a0a0a' });
  for (const side of [-1, 1]) volume(pen, [[side * (w / 2 - 1), -13], [side * (w / 2 + 5), -13], [side * (w / 2 + 5), 13], [side * (w / 2 - 1), 13]], '#ffc83a', { hard: true });
  caption(pen, words, 0, 0, { size: 14, weight: 900, fill: ['#ffe27a'] });
};

/**
 * The outer key names a figure; the inner keys become part names and the keys of its motions.
 * Wherever `side` runs over -1 and 1, it multiplies x and leaves y alone, so one outline serves
 * both halves.
 */
export const FIGURES: Record<string, Figure> = {
  聚宝盆: {
    Halo: halo('#ffc83a'),
    Gold: { at: [0, -4], box: [-48, -58, 96, 66], paint: (pen) => gold(pen, 84, 46), move: breathe(0.03, { alongX: 0 }) },
    Bowl: {
      at: [0, 0],
      box: [-58, -16, 116, 72],
      // The handles come first because their ends, at x 44 and 42, lie within the bowl's outline
      // and are to vanish behind it.
      paint: (pen) => {
        for (const side of [-1, 1]) tube(pen, [[side * 44, 4], [side * 56, 2], [side * 54, 18], [side * 42, 18]], 6, '#ffc83a');
        volume(pen, [[-50, -6], [50, -6], [47, 14], [34, 34], [18, 41], [-18, 41], [-34, 34], [-47, 14]], '#c8202a', {
          // Three open curls, 30 apart. The one at 0 runs -8,20 to 0,12 to 8,20 to 0,28 and stops
          // at -6,22, short of its start.
          marks: (inner) => { for (const x of [-30, 0, 30]) { stroke(inner, [[x - 8, 20], [x, 12], [x + 8, 20], [x, 28], [x - 6, 22]], 2.4, '#ffc83a'); } },
        });
        // Reaches from -11 to -1 and so hides the bowl's upper edge at -6. The foot below does the
        // same at the bottom, starting at 39 where the bowl ends at 41.
        volume(pen, [[-54, -11], [54, -11], [54, -1], [-54, -1]], '#ffc83a', { gloss: 0.95 });
        volume(pen, [[-22, 39], [22, 39], [28, 50], [-28, 50]], '#ffc83a');
        jewel(pen, 0, 14, 8, '#3ad0ff');
      },
    },
    Coin: { at: [26, -44], box: [-14, -14, 28, 28], paint: (pen) => coin(pen, 0, 0, 11), move: both(drift(0, 7, { times: 2 }), breathe(0.5, { times: 2, alongY: 0 })) },
  },
  招财猫: {
    Halo: halo('#ffd24a'),
    Tail: { at: [30, 34], box: [-6, -26, 36, 32], paint: (pen) => tube(pen, [[0, 0], [16, -2], [22, -14], [14, -20]], 9, '#ffffff', '#5a3a2a'), move: swing(14) },
    Body: {
      at: [0, 24],
      box: [-44, -30, 88, 66],
      paint: (pen) => {
        volume(pen, [[-30, -22], [30, -22], [40, 10], [30, 30], [-30, 30], [-40, 10]], '#ffffff', { line: '#5a3a2a', marks: (inner) => volume(inner, oval(-30, 4, 14, 16), '#ff9a3a', { lineWidth: 1 }) });
        for (const side of [-1, 1]) volume(pen, oval(side * 20, 27, 12, 7), '#ffffff', { line: '#5a3a2a' });
        volume(pen, oval(0, 8, 17, 20), '#ffc83a', { gloss: 0.95 });
        // Two captions 15 apart make the writing run downwards, both on the golden belly, which
        // was painted just before.
        caption(pen, '招', 0, 1, { size: 14, weight: 900, fill: ['#8f3a00'] });
        caption(pen, '财', 0, 16, { size: 14, weight: 900, fill: ['#8f3a00'] });
      },
    },
    Head: {
      at: [0, -14],
      box: [-50, -46, 100, 78],
      // The ears are painted before the head, so that its outline covers their lower corners; the
      // collar and bell come last and cover the chin.
      paint: (pen) => {
        for (const side of [-1, 1]) {
          volume(pen, [[side * 10, -20], [side * 30, -42], [side * 38, -12]], side > 0 ? '#ff9a3a' : '#ffffff', { line: '#5a3a2a' });
          volume(pen, [[side * 18, -21], [side * 29, -34], [side * 33, -16]], '#ffb0b0', { lineWidth: 1, gloss: 0.2 });
        }
        volume(pen, [[-42, 0], [-32, -22], [0, -29], [32, -22], [42, 0], [30, 20], [0, 25], [-30, 20]], '#ffffff', { line: '#5a3a2a' });
        for (const side of [-1, 1]) {
          // The middle point is 6 higher than the ends, which gives a closed, smiling eye.
          stroke(pen, [[side * 11, -3], [side * 18, -9], [side * 25, -3]], 3.4, '#3a2018');
          // The whiskers fan out: the upper one goes from y 5 to 3, the lower from 10 to 10.5,
          // because `dy` counts one and a half times at the outer end.
          for (const dy of [0, 5]) stroke(pen, [[side * 27, 5 + dy], [side * 46, 3 + dy * 1.5]], 1.4, '#5a3a2a');
          volume(pen, oval(side * 27, 7, 5, 3.4), '#ffb8b8', { lineWidth: 0.1, gloss: 0 });
        }
        volume(pen, oval(0, 3, 3.4, 2.4), '#ff6a7a', { lineWidth: 1.4 });
        stroke(pen, [[-9, 9], [-4, 12], [0, 7], [4, 12], [9, 9]], 2.2, '#3a2018');
        volume(pen, [[-26, 19], [0, 25], [26, 19], [24, 26], [0, 31], [-24, 26]], '#e8202a');
        volume(pen, oval(0, 28, 5.4, 5.4), '#ffc83a');
      },
      move: swing(3, { times: 2 }),
    },
    Paw: {
      at: [32, 8],
      box: [-14, -48, 32, 58],
      // The arm runs from 6 up to -42, so the joint is near its lower end and the swing waves the
      // paw rather than the shoulder.
      paint: (pen) => {
        volume(pen, [[-8, 6], [-7, -22], [-9, -36], [2, -42], [13, -36], [10, -22], [8, 6]], '#ffffff', { line: '#5a3a2a' });
        for (const x of [-3, 2, 7]) stroke(pen, [[x, -39], [x, -34]], 1.6, '#5a3a2a');
      },
      move: swing(20, { times: 3, lean: 8 }),
    },
  },
  财神: {
    Halo: halo('#ffd24a', 78),
    Robe: {
      at: [0, 26],
      box: [-54, -34, 108, 82],
      paint: (pen) => {
        volume(pen, [[-24, -26], [24, -26], [40, 10], [46, 40], [-46, 40], [-40, 10]], '#d8202a', {
          marks: (inner) => {
            // Runs from -28 to 44, past the robe's own -26 and 40, so the panel leaves no gap at
            // the top or bottom.
            volume(inner, [[-9, -28], [9, -28], [12, 44], [-12, 44]], '#ffc83a', { hard: true, lineWidth: 1.4 });
            // Two sides by two heights make four curls, mirrored about the panel.
            for (const side of [-1, 1]) for (const y of [4, 22]) stroke(inner, [[side * 20, y], [side * 26, y - 5], [side * 32, y], [side * 26, y + 5], [side * 22, y + 2]], 2.2, '#ffc83a');
          },
        });
        // Painted after the robe with its marks, so the belt crosses the golden panel.
        volume(pen, [[-30, -2], [30, -2], [31, 7], [-31, 7]], '#2a8a5a');
        jewel(pen, 0, 2, 6, '#ff3a4a');
        volume(pen, [[-46, 34], [46, 34], [47, 43], [-47, 43]], '#ffc83a');
      },
    },
    Head: {
      at: [0, -16],
      box: [-62, -48, 124, 78],
      // Works from back to front: the wings of the hat, the face, the cap, then the band. The cap
      // covers the top of the face, and the band, from -18 to -10, covers the cap's lower edge at
      // -14. Both also hide the inner ends of the wings, which start at x 16.
      paint: (pen) => {
        for (const side of [-1, 1]) {
          volume(pen, [[side * 16, -24], [side * 40, -30], [side * 58, -26], [side * 56, -20], [side * 38, -20], [side * 16, -16]], '#1f2a3a');
          volume(pen, oval(side * 50, -24, 4, 4), '#ffc83a');
        }
        volume(pen, [[-24, -2], [-22, -18], [22, -18], [24, -2], [16, 14], [-16, 14]], '#ffd8b0', { line: '#6a3a1a' });
        volume(pen, [[-25, -14], [-20, -34], [-8, -43], [8, -43], [20, -34], [25, -14]], '#d8202a');
        volume(pen, [[-27, -18], [27, -18], [27, -10], [-27, -10]], '#ffc83a');
        jewel(pen, 0, -26, 6, '#3ad07a');
        for (const side of [-1, 1]) {
          stroke(pen, [[side * 5, -1], [side * 10, -4], [side * 15, -1]], 2.6, '#3a2018');
          volume(pen, oval(side * 15, 5, 4, 2.8), '#ff9a8a', { lineWidth: 0.1, gloss: 0 });
        }
        // The beard has to precede the moustache and the mouth, as its dark fill lies where both
        // are drawn.
        volume(pen, [[-12, 7], [0, 10], [12, 7], [8, 20], [0, 29], [-8, 20]], '#2a2018');
        stroke(pen, [[-14, 9], [-4, 6], [0, 8], [4, 6], [14, 9]], 3, '#2a2018');
        stroke(pen, [[-4, 11], [0, 13], [4, 11]], 2, '#ff6a6a');
      },
      move: swing(2.4, { times: 2 }),
    },
    Scroll: { at: [0, 30], box: [-52, -18, 104, 36], paint: (pen) => scroll(pen, '恭喜发财', 74, '#e8303a'), move: drift(0, 2, { times: 2 }) },
    LeftHand: { at: [-40, 26], box: [-16, -18, 34, 36], paint: (pen) => { volume(pen, [[12, -14], [-8, -10], [-12, 4], [2, 12], [12, 8]], '#d8202a'); volume(pen, oval(-1, 6, 6, 5), '#ffd8b0', { line: '#6a3a1a', lineWidth: 2 }); }, move: swing(6) },
    RightHand: { at: [40, 26], box: [-18, -18, 34, 36], paint: (pen) => { volume(pen, [[-12, -14], [8, -10], [12, 4], [-2, 12], [-12, 8]], '#d8202a'); volume(pen, oval(1, 6, 6, 5), '#ffd8b0', { line: '#6a3a1a', lineWidth: 2 }); }, move: swing(-6) },
  },
  月兔: {
    Moon: {
      at: [0, 0],
      box: [-70, -70, 140, 140],
      paint: (pen) => {
        // Radius 69 stays just inside the box, which reaches 70 each way.
        glow(pen, 0, 0, 69, '#fff0a0', 0.5);
        // Each spot is flattened to four fifths of its width: size 10 becomes 10 by 8.
        volume(pen, oval(0, 0, 50, 50), '#ffe89a', { line: '#b88a2a', marks: (inner) => { for (const [x, y, size] of [[-26, -18, 9], [28, -24, 6], [32, 14, 10], [-34, 16, 6]] as const) volume(inner, oval(x, y, size, size * 0.8), '#f2cf70', { lineWidth: 0.6, gloss: 0.1 }); } });
      },
      move: breathe(0.02),
    },
    LeftEar: { at: [-12, -24], box: [-14, -50, 28, 58], paint: (pen) => { volume(pen, [[-7, 4], [-10, -22], [-3, -44], [7, -24], [8, 4]], '#ffffff', { line: '#6a5a7a' }); volume(pen, [[-3, -2], [-4, -22], [-1, -34], [3, -22], [3, -2]], '#ffb8c8', { lineWidth: 0.8 }); }, move: swing(8) },
    RightEar: { at: [12, -24], box: [-14, -50, 28, 58], paint: (pen) => { volume(pen, [[7, 4], [10, -22], [3, -44], [-7, -24], [-8, 4]], '#ffffff', { line: '#6a5a7a' }); volume(pen, [[3, -2], [4, -22], [1, -34], [-3, -22], [-3, -2]], '#ffb8c8', { lineWidth: 0.8 }); }, move: swing(-8, { late: 0.1 }) },
    Body: {
      at: [0, 0],
      box: [-42, -36, 84, 86],
      paint: (pen) => {
        volume(pen, [[-22, 8], [22, 8], [30, 34], [18, 44], [-18, 44], [-30, 34]], '#ffffff', { line: '#6a5a7a' });
        volume(pen, [[-22, 10], [22, 10], [26, 28], [-26, 28]], '#e85a8a');
        // The head comes after the body and the dress, since its chin reaches down to 15 and has
        // to cover their upper edges at 8 and 10.
        volume(pen, [[-32, -8], [-22, -27], [0, -32], [22, -27], [32, -8], [22, 11], [0, 15], [-22, 11]], '#ffffff', { line: '#6a5a7a' });
        face(pen, 0, -9, 6, '#4a2a4a', '#e83a5a');
        volume(pen, oval(0, 0, 2.6, 2), '#ff7a9a', { lineWidth: 1.2 });
        stroke(pen, [[-5, 4], [0, 7], [5, 4]], 2, '#6a3a5a');
        for (const side of [-1, 1]) volume(pen, oval(side * 20, 2, 4.4, 3), '#ffb8c8', { lineWidth: 0.1, gloss: 0 });
      },
    },
    Cake: {
      at: [0, 32],
      box: [-24, -22, 48, 40],
      paint: (pen) => {
        volume(pen, oval(0, 0, 15, 13), '#e8a04a', { line: '#6a3a10' });
        caption(pen, '月', 0, 0, { size: 15, weight: 900, fill: ['#8f4a10'] });
        // The paws belong to this piece and not to the body, so they rise and sink with the cake
        // they hold. Painted last, they lie over its rim at x -15 and 15.
        for (const side of [-1, 1]) volume(pen, oval(side * 15, 2, 6, 5), '#ffffff', { line: '#6a5a7a' });
      },
      move: drift(0, 3, { times: 2 }),
    },
  },
  南瓜怪: {
    Halo: halo('#ff9a2a', 72),
    Stem: { at: [0, -38], box: [-16, -24, 36, 32], paint: (pen) => { tube(pen, [[0, 4], [-1, -8], [10, -17]], 9, '#4a9a3a'); volume(pen, [[0, -2], [14, -10], [18, 0], [8, 4]], '#5ab83a'); }, move: swing(6) },
    Body: {
      at: [0, 0],
      box: [-60, -46, 120, 94],
      paint: (pen) => {
        // Ribs go from the outside in, each lighter and over its neighbour: the outer right one
        // spans 20 to 56, the next -2 to 42, the middle one -22 to 22. Another order would put a
        // side rib across the front.
        for (const [x, w, tone] of [[-38, 18, '#e87a10'], [38, 18, '#e87a10'], [-20, 22, '#f58a18'], [20, 22, '#f58a18'], [0, 22, '#ff9a26']] as const) volume(pen, oval(x, 2, w, 40), tone, { line: '#5a2400' });
        // Dark hole, glow, then the bright pupil: the glow has to follow the hole or the dark fill
        // would swallow it. The mouth below keeps the same order.
        for (const side of [-1, 1]) {
          volume(pen, [[side * 8, -6], [side * 34, -22], [side * 32, 0], [side * 20, 4]], '#2a0a00', { hard: true, gloss: 0, lineWidth: 2 });
          glow(pen, side * 22, -7, 15, '#ffe14a', 1);
          volume(pen, oval(side * 21, -6, 4.4, 5), '#fff6a0', { lineWidth: 0.6 });
        }
        volume(pen, [[-38, 10], [-24, 15], [-18, 10], [-8, 17], [0, 12], [8, 17], [18, 10], [24, 15], [38, 10], [28, 28], [16, 24], [8, 32], [0, 26], [-8, 32], [-16, 24], [-28, 28]], '#2a0a00', { hard: true, gloss: 0, lineWidth: 2 });
        glow(pen, 0, 20, 26, '#ffb52a', 0.8);
      },
      move: breathe(0.03, { times: 2, alongX: -1 }),
    },
    Hat: {
      at: [-8, -38],
      box: [-46, -52, 90, 66],
      paint: (pen) => {
        volume(pen, [[-20, 2], [-10, -24], [4, -44], [18, -40], [8, -30], [16, -2]], '#5a2a9a');
        // The brim follows the cone to cover its open lower end.
        volume(pen, [[-38, 4], [-20, -2], [16, -4], [36, 0], [20, 9], [-20, 10]], '#6a36b0');
        stroke(pen, [[-18, -3], [0, -1], [15, -6]], 5, '#ffb52a');
        // Placed at the tip of the cone, so it has to move along if that outline changes.
        glint(pen, 18, -40, 7, '#fff6b0');
      },
      move: swing(4, { late: 0.1 }),
    },
    Lamp: { at: [50, 22], box: [-16, -26, 34, 48], paint: (pen) => { stroke(pen, [[-8, -20], [2, -22], [2, -12]], 3, '#5a3a1a'); lamp(pen, 2, 0, 8, '#ffb52a'); stroke(pen, [[-6, -10], [10, -10]], 3, '#5a3a1a'); }, move: swing(12, { times: 2 }) },
  },
};

/**
 * Wings, plumes and the glow take their tints from this colour. The body's fill and the dark
 * outlines are written out separately and do not follow it.
 */
const ICE: Colour = '#6ad0ff';

/** A phoenix of ice, flying left with its long tail behind. */
export function phoenix(width: number): Creature {
  // 190 is about the length from the beak, at -73, to the tips of the plumes, at 26 + 84 = 110.
  const scale = width / 190;
  const draw = scaledArt(scale);
  // Makes the paint function for one wing; `side` -1 spreads it upwards and 1 downwards. `count`
  // must be at least 2, since share divides by count - 1. With 6 feathers and a reach of 66, the
  // first ends at 8, 66 and the last at about 51.6, 33: the further back a feather is, the shorter
  // and more swept it gets.
  const feathers = (count: number, reach: number, side: number) => (pen: Pen) => {
    // Counts down so that the front feather is painted last and overlaps those behind it.
    for (let i = count - 1; i >= 0; i--) {
      const share = i / (count - 1);
      const x = 8 + share * reach * 0.66;
      const y = side * (reach - share * reach * 0.5);
      // The tint alternates between odd and even feathers to keep neighbours apart.
      volume(pen, [[-10 + share * 12, 0], [x * 0.4 - 6, y * 0.5], [x, y], [x * 0.7 + 12, y * 0.5], [6 + share * 14, 0]], i % 2 ? ICE : lighter(ICE, 0.35), { gloss: 0.95, lineWidth: 2.2, line: '#124a8a' });
    }
    // Covers the roots of the feathers, where they crowd together, out to half the reach.
    volume(pen, [[-14, side * -4], [-10, side * reach * 0.4], [6, side * reach * 0.5], [24, side * reach * 0.2], [22, side * -4]], lighter(ICE, 0.2), { line: '#124a8a' });
  };
  // Measured from the middle plume, number 2: plume 1 sits 5 higher and is turned by -11, plume 3
  // sits 5 lower and is turned by 11. The bend ends at 84, the tip of the diamond, and is
  // multiplied by scale here because it does not pass through `draw`.
  const plume = (i: number): Part => ({
    name: `Plume${i}`,
    at: at(scale, 26, (i - 2) * 5),
    turn: (i - 2) * 11,
    art: draw(-6, -16, 92, 32, (pen) => {
      tube(pen, [[0, 0], [24, 3], [50, -3], [70, 0]], 5, ICE);
      glow(pen, 74, 0, 12, '#d0f8ff', 0.7);
      volume(pen, [[62, 0], [72, -9], [84, 0], [72, 9]], '#b0f0ff', { gloss: 1, line: '#124a8a' });
      volume(pen, oval(73, 0, 3.6, 3.6), '#ffd24a', { lineWidth: 1.4 });
    }),
    bend: { from: 0, to: 84 * scale, joints: 5 },
  });
  // Kept in a variable because swim is built from the same list, which keeps the names in step.
  // The plumes start their swing at 0.2, 0.32 and 0.44, so the movement passes from one to the
  // next.
  const plumes = [1, 2, 3].map(plume);
  // The parts go from back to front, with the body between its two wings. No part names a parent,
  // so both wings repeat the body's drift, with the same distance and the same `late`, to stay
  // attached while they flap. Change one of the three and the others have to follow.
  return {
    parts: [
      { name: 'Glow', add: true, art: draw(-90, -90, 180, 180, (pen) => glow(pen, 0, 0, 88, ICE, 0.5)) },
      ...plumes,
      { name: 'FarWing', at: at(scale, -2, -6), art: draw(-24, -76, 84, 90, feathers(6, 66, -1)) },
      {
        name: 'Body',
        art: draw(-78, -44, 116, 70, (pen) => {
          for (const [x, y] of [[-50, -24], [-44, -28], [-38, -30]] as const) { stroke(pen, [[x, y], [x + 6, y - 11]], 2.4, '#124a8a'); volume(pen, oval(x + 7, y - 12, 3, 3), '#ffd24a', { lineWidth: 1.4 }); }
          volume(pen, [[-72, -12], [-60, -16], [-56, -25], [-44, -27], [-36, -18], [-30, -6], [-10, -14], [18, -10], [34, 0], [16, 11], [-14, 14], [-36, 8], [-48, -6], [-58, -8]], '#a8e8ff', { line: '#124a8a', gloss: 1 });
          volume(pen, [[-73, -13], [-58, -18], [-56, -10]], '#ffc83a');
          paintEye(pen, { at: [-48, -18], size: 4, iris: '#e83a5a', angry: true }, { line: '#0c3060' });
          // Four small chevrons, 10 apart, the last running from x 6 to 14.
          for (let i = 0; i < 4; i++) stroke(pen, [[-24 + i * 10, -4], [-20 + i * 10, 2], [-16 + i * 10, -4]], 1.8, darker(ICE, 0.4));
        }),
      },
      { name: 'NearWing', at: at(scale, -4, 2), art: draw(-24, -14, 84, 90, feathers(6, 66, 1)) },
    ],
    swim: {
      Body: drift(0, 4 * scale, { late: 0.25 }),
      FarWing: both(breathe(0.26, { alongX: 0 }), drift(0, 4 * scale, { late: 0.25 })),
      NearWing: both(breathe(0.26, { alongX: 0, late: 0.04 }), drift(0, 4 * scale, { late: 0.25 })),
      Glow: breathe(0.08),
      ...Object.fromEntries(plumes.map(({ name }, i) => [name, swing(7, { late: 0.2 + i * 0.12 })])),
    },
  };
}
