/*
 * Supplies the drawing data for large swimmers, from sharks to an eel and a carp. Sharks come from
 * one builder that fills in a common shape and lets each kind replace parts of it; the others are
 * written out in full. Body entries are [x, upper edge, lower edge] and end at x = 100, with
 * negative y upwards and tails drawn beyond that. Functions stored under marks and extra do not
 * draw while the table is built; they wait for a pen. Artwork that reaches left of the body is
 * paired with a left room value, and the two should be changed together.
 */
import { apart, fade, linear, type Colour, type Pen } from '../kit';
import { blob, through, type Spot } from './curve';
import { paintEye } from './fish-paint';
import { all, along, patch, plates, spots } from './marks';
import type { FishColours, FishLook } from './fish-look';

/**
 * Two sharks hold this same object, and the hammer-shaped head also reads its line colour, so a
 * change here shows in all of those places.
 */
const STEEL: FishColours = { back: '#2d4f72', flank: '#6f9dc0', belly: '#ffffff', fin: '#4e7ba0', finEdge: '#7fa9c9', line: '#0d1f33' };
/**
 * Used whole by the golden shark, while the golden whale spreads it into a new object and replaces
 * only the belly, which leaves this one unchanged.
 */
const GOLD: FishColours = { back: '#c26a00', flank: '#ffc22e', belly: '#fff7c2', fin: '#f59b0c', finEdge: '#ffee9a', line: '#5a2500' };

/**
 * Returns a painter with the position already fixed, so it can be stored as marks or combined with
 * others. The back and belly arguments are the upper and lower y of the slits.
 */
const slits =
  (x: number, back: number, belly: number, count = 5) =>
  (pen: Pen) => {
    for (let i = 0; i < count; i++) {
      pen.beginPath();
      pen.moveTo(x + i * 2.3, back);
      // The control point lies halfway down and 2.6 to the right, which bows the slit. With x =
      // 26, back = -6 and belly = 6, the first runs from (26, -6) by way of (28.6, 0) to (25.6,
      // 6), and the next starts 2.3 further on.
      pen.quadraticCurveTo(x + 2.6 + i * 2.3, (back + belly) / 2, x - 0.4 + i * 2.3, belly);
      pen.lineWidth = 1;
      pen.strokeStyle = '#0b1c30b0';
      pen.stroke();
    }
  };

/**
 * The extra properties are spread last and replace whole values, with no deep merge. An override
 * of eye that gives only at and size therefore loses the default iris and angry settings, and an
 * override of marks has to include the slits again if they are wanted.
 */
const shark = (colours: FishColours, extra: Partial<FishLook> = {}): FishLook => ({
  body: [[0, -3, 0], [5, -8, 4], [18, -14.5, 11], [38, -18, 15], [62, -13, 11], [86, -5, 4.5], [100, -3.6, 3.4]],
  colours,
  tail: [[105, -9], [120, -31], [124, -32], [118, -12], [113, -1], [118, 13], [119, 20], [107, 9]],
  fins: [
    { outline: [[36, -16], [46, -27], [55, -42], [58, -42], [57, -30], [63, -12]], rays: false },
    { outline: [[80, -6], [86, -14], [90, -13], [90, -4]], rays: false },
    { outline: [[72, 8], [80, 17], [84, 16], [83, 5]], rays: false },
    { outline: [[42, 12], [56, 29], [62, 31], [58, 20], [56, 11]], rays: false },
  ],
  side: { at: [34, 8], outline: [[0, -4], [10, 3], [24, 24], [28, 30], [17, 25], [5, 12], [-1, 3]], rays: false },
  eye: { at: [15, -4.5], size: 3.1, iris: '#0e141c', angry: true },
  mouth: { line: [[4, 4], [10, 7.6], [17, 6.4], [21, 2.6]], teeth: 9 },
  marks: slits(26, -6, 6),
  swim: { reach: 0.13, waves: 0.7, tilt: 0.3 },
  ...extra,
});

/** Flukes lie flat: from the side they are seen at a slant. */
const FLUKES: readonly Spot[] = [[106, -5], [118, -15], [130, -16], [122, -4], [118, 1], [126, 9], [124, 15], [112, 11], [105, 5]];

/**
 * Draws the wide head in the same coordinates as the body. It spans x from -7 to 10 and y from -21
 * to 19, so it extends left of that shark's body, which starts at 4.
 */
function hammer(pen: Pen): void {
  const head: Spot[] = [[2, -21], [8, -21], [10, -15], [9, -4], [7, 6], [3, 16], [-3, 19], [-7, 15], [-3, 5], [0, -6]];
  blob(pen, head);
  pen.lineWidth = 3;
  pen.strokeStyle = STEEL.line;
  // The outline goes on before the fill, which covers its inner half and leaves 1.5 of the 3 units
  // outside. Both use the path made by the single blob call above.
  pen.stroke();
  pen.fillStyle = linear(pen, -5, 0, 11, 0, ['#9cc3dd', '#5d8cb0', '#35597c']);
  pen.fill();
  apart(pen, () => {
    blob(pen, head);
    // The head is traced again to serve as the clip, which keeps the blurred streak from spilling
    // over the outline. Clip and blur are set inside this callback, so keep the eyes outside it.
    pen.clip();
    pen.filter = 'blur(1.2px)';
    pen.beginPath();
    pen.moveTo(4, -17);
    through(pen, [[4, -17], [3, -4], [-3, 13]], 1);
    pen.lineWidth = 2.4;
    pen.strokeStyle = '#ffffffb0';
    pen.stroke();
  });
  // One eye sits at each end of the head. This one repeats the position and size from the shark's
  // own eye entry, so move both together.
  paintEye(pen, { at: [5, -17], size: 2.8, iris: '#ffd24a' }, STEEL);
  paintEye(pen, { at: [-2.5, 14.5], size: 2.8, iris: '#ffd24a' }, STEEL);
}

/**
 * The white for the two light patches; the grey patch behind the fin has its own colour.
 */
const orca: Colour = '#f7fbff';

/** Large swimmers by their names in the symbol tables. */
export const BIG_FISH: Record<string, FishLook> = {
  大白鲨: shark(STEEL),
  黄金鲨: shark(GOLD, {
    eye: { at: [15, -4.5], size: 3.3, iris: '#e01b1b', angry: true },
    marks: all(plates('#b35c00', [36, 46, 56, 66, 76, 86]), slits(26, -6, 6, 3), along('#fffbe0a0', 0.35, 2, 30)),
  }),
  锤头鲨: shark(STEEL, {
    body: [[4, -6, 4], [8, -8, 7], [20, -13, 11], [38, -17, 14], [62, -12, 10.5], [86, -5, 4.5], [100, -3.6, 3.4]],
    eye: { at: [5, -17], size: 2.8 },
    mouth: { line: [[10, 5], [15, 8], [21, 6]], teeth: 5 },
    marks: slits(27, -6, 6),
    room: { left: 14 },
    extra: hammer,
  }),
  虎鲸: {
    body: [[0, 0, 3], [4, -8, 9], [16, -17, 17], [38, -22, 21], [62, -16, 15], [86, -6, 5.5], [100, -4, 4]],
    colours: { back: '#10131f', flank: '#232a3d', belly: '#ffffff', fin: '#151a29', finEdge: '#4a5878', line: '#04060c' },
    tail: FLUKES,
    fins: [
      { outline: [[38, -20], [46, -36], [54, -52], [57, -51], [57, -34], [62, -15]], rays: false },
      { outline: [[38, 16], [48, 32], [57, 35], [55, 24], [50, 14]], rays: false },
    ],
    side: { at: [31, 10], outline: [[0, -5], [10, 0], [20, 14], [21, 24], [12, 22], [3, 11], [-2, 3]], rays: false },
    eye: { at: [12, -1.5], size: 2.6, iris: '#6ecbff' },
    mouth: { line: [[0, 3.4], [8, 7], [16, 5]] },
    marks: all(
      patch(orca, [[15, -9], [22, -12], [29, -8], [23, -4]]),
      patch(orca, [[-2, 7], [14, 8], [34, 11], [52, 10], [66, 2], [74, 2], [64, 13], [46, 26], [16, 26], [0, 16]]),
      patch('#9fb4cc', [[56, -14], [64, -15], [74, -8], [66, -6]]),
    ),
    swim: { reach: 0.1, waves: 0.6, tilt: 1 },
  },
  黄金鲸: {
    body: [[0, -4, 6], [4, -16, 16], [18, -24, 25], [42, -25, 26], [66, -16, 15], [88, -6, 5.5], [100, -4, 4]],
    colours: { ...GOLD, belly: '#fffbe2' },
    tail: FLUKES,
    fins: [{ outline: [[64, -15], [72, -24], [78, -22], [78, -8]], rays: false }, { outline: [[38, 20], [50, 35], [60, 36], [54, 20]], rays: false }],
    side: { at: [34, 12], outline: [[0, -5], [14, 0], [30, 12], [33, 21], [20, 20], [5, 11], [-2, 3]], rays: false },
    eye: { at: [20, 1], size: 3, iris: '#7a1c00' },
    mouth: { line: [[0, 4], [10, 6], [20, 7], [27, 4]] },
    marks: all(
      (pen) => {
        for (let i = 0; i < 7; i++) {
          pen.beginPath();
          pen.moveTo(2 + i, 10 + i * 2.1);
          // Lines sit 2.1 apart at the left, 2.4 at the control point and 1.6 at the right, so
          // they fan out in the middle and draw together towards the tail. The right end also
          // moves in by 2 each time.
          pen.quadraticCurveTo(28, 15 + i * 2.4, 54 - i * 2, 12 + i * 1.6);
          pen.lineWidth = 0.9;
          pen.strokeStyle = fade('#a85a00', 0.7);
          pen.stroke();
        }
      },
      spots('#fffde8d0', 10, 1.6, { high: 0.35 }),
    ),
    swim: { reach: 0.1, waves: 0.6, tilt: 1 },
  },
  剑鱼: {
    body: [[-44, -1.6, -0.4], [-20, -2.4, 0], [0, -5, 2], [8, -9, 7], [22, -14, 11], [42, -14, 12], [66, -10, 9], [88, -4.5, 4], [100, -3, 3]],
    colours: { back: '#132b73', flank: '#3f7ddb', belly: '#f4fbff', fin: '#23479e', finEdge: '#6fb2f2', line: '#071236' },
    tail: [[104, -9], [118, -31], [123, -33], [114, -9], [111, 0], [114, 9], [123, 33], [118, 31], [104, 9]],
    fins: [
      { outline: [[20, -12], [24, -34], [32, -42], [44, -30], [62, -24], [78, -17], [80, -6]] },
      { outline: [[64, 8], [72, 20], [78, 19], [78, 6]], rays: false },
    ],
    side: { at: [24, 6], outline: [[0, -3], [12, 4], [24, 18], [23, 22], [10, 15], [0, 4]] },
    eye: { at: [9, -2.5], size: 3.6, iris: '#ffce3a' },
    mouth: { line: [[-18, -0.6], [-4, 1], [8, 3.4]] },
    gill: 20,
    marks: all(along('#8fd8ff', 0.42, 2.2, 14), spots('#0d1f5a70', 9, 2.4, { high: 0.3 })),
    swim: { reach: 0.12, waves: 0.7, tilt: 0.3 },
  },
  独角鲸: {
    body: [[0, -2, 4], [4, -10, 10], [16, -16, 16], [38, -18, 18], [64, -13, 12], [88, -5, 5], [100, -3.6, 3.6]],
    colours: { back: '#51708f', flank: '#a9c6dd', belly: '#ffffff', fin: '#6f90ae', finEdge: '#c4d9ea', line: '#192c42' },
    tail: FLUKES,
    fins: [{ outline: [[50, -16], [60, -21], [72, -17], [74, -9]], rays: false }],
    side: { at: [30, 11], outline: [[0, -4], [10, 0], [19, 10], [18, 17], [9, 15], [1, 7], [-2, 2]], rays: false },
    eye: { at: [13, -1], size: 2.8, iris: '#2a3f66' },
    mouth: { line: [[0, 5], [7, 7.6], [12, 6]] },
    marks: spots('#2c4763a0', 26, 1.9, { high: 0.55, from: 14 }),
    room: { left: 50, top: 6 },
    // Draws the tusk as a long triangle from a base near x = 4 to a tip at (-48, -17). The left
    // room of 50 leaves space for it.
    extra: (pen) => {
      pen.beginPath();
      pen.moveTo(4, -9);
      pen.lineTo(-48, -17);
      pen.lineTo(3, -4.5);
      pen.closePath();
      pen.lineWidth = 2.6;
      pen.strokeStyle = '#3a2a12';
      pen.stroke();
      // The gradient runs from y = -18 to -4, just beyond the tusk's own range of -17 to -4.5, so
      // all three colours are spread across its height.
      pen.fillStyle = linear(pen, 0, -18, 0, -4, ['#fffdf0', '#f0d9a2', '#b98f4a']);
      pen.fill();
      // The lower end of each groove rises by 1.15 per step and the upper end by only 0.62, so the
      // grooves shorten as the tusk narrows. The last one runs from (-39, -14) to about (-41.6,
      // -15).
      for (let i = 0; i < 9; i++) {
        const x = 1 - i * 5;
        pen.beginPath();
        pen.moveTo(x, -4.8 - i * 1.15);
        pen.lineTo(x - 2.6, -10 - i * 0.62);
        pen.lineWidth = 0.9;
        pen.strokeStyle = '#8a6426c0';
        pen.stroke();
      }
    },
    swim: { reach: 0.1, waves: 0.6, tilt: 1 },
  },
  海狮: {
    body: [[0, -8, -2], [4, -13, 2], [13, -17, 6], [24, -14, 12], [40, -16, 17], [64, -14, 14], [86, -7, 7], [100, -4, 4]],
    colours: { back: '#4c2c17', flank: '#93602f', belly: '#e7c08a', fin: '#5d3a1e', finEdge: '#a87747', line: '#221005' },
    tail: [[107, -7], [120, -12], [124, -7], [114, 0], [125, 6], [121, 12], [106, 7]],
    side: { at: [38, 10], outline: [[0, -5], [12, 2], [22, 18], [24, 27], [14, 25], [3, 13], [-2, 3]], rays: false },
    eye: { at: [11, -9], size: 3.4, iris: '#1b0e06' },
    mouth: { line: [[0, -3.6], [5, -1], [10, -2]] },
    extra: (pen) => {
      pen.beginPath();
      // Centred on x = 0, so the nose projects 2.4 units in front of the body's first point.
      pen.ellipse(0, -7, 2.4, 2, 0, 0, 7);
      pen.fillStyle = '#160a04';
      pen.fill();
      // The values are starting heights. The whisker at -5 goes from (4, -5) to (-7, -1), and the
      // other two repeat that curve 1.6 and 3.2 lower.
      for (const y of [-5, -3.4, -1.8]) {
        pen.beginPath();
        pen.moveTo(4, y);
        pen.quadraticCurveTo(-3, y + 1, -7, y + 4);
        pen.lineWidth = 0.6;
        pen.strokeStyle = '#f6e6c8';
        pen.stroke();
      }
      pen.beginPath();
      pen.ellipse(18, -10, 1.5, 2.6, 0.7, 0, 7);
      pen.fillStyle = '#2a1508';
      pen.fill();
    },
    room: { left: 6 },
    swim: { reach: 0.13, waves: 0.7, tilt: 1 },
  },
  电鳗: {
    body: [[0, -1, 2], [4, -5, 5.5], [12, -7.5, 8], [30, -8, 8.5], [56, -7, 7.5], [80, -5, 5.5], [100, -2.6, 3]],
    colours: { back: '#173d2c', flank: '#2f8f5a', belly: '#f6e35c', fin: '#3fd07a', finEdge: '#e9ff8a', line: '#06180f' },
    tail: [[104, -4], [111, -3], [114, 0], [111, 4], [104, 5]],
    fins: [{ outline: [[18, 8], [30, 15], [48, 15.5], [70, 14], [92, 11], [104, 5]] }, { outline: [[40, -7], [60, -12], [84, -10], [104, -3]] }],
    side: { at: [15, 3], outline: [[0, -2], [5, -2.4], [9, 1], [7, 5], [2, 4], [0, 2]] },
    eye: { at: [6, -1.6], size: 2.2, iris: '#fff04a', angry: true },
    mouth: { line: [[0, 1.4], [4, 3], [9, 2.4]], teeth: 4 },
    // Six lightning marks along the flank, 13 units apart. Each is 6.6 wide, which leaves a gap of
    // 6.4, and the last ends at x = 93.6, just before the body does.
    marks: (pen) => {
      for (let i = 0; i < 6; i++) {
        const x = 22 + i * 13;
        pen.beginPath();
        pen.moveTo(x, -4);
        pen.lineTo(x + 4, -0.6);
        // Steps back to the left before the final stroke, which makes the kink: for x = 22 the
        // points go 22, 26, 23.6, 28.6.
        pen.lineTo(x + 1.6, 0.4);
        pen.lineTo(x + 6.6, 4.4);
        pen.lineWidth = 1.5;
        pen.strokeStyle = '#fbff8f';
        pen.stroke();
      }
    },
    swim: { reach: 0.12, waves: 1.4, tilt: 0.85, head: 0.25 },
  },
  锦鲤: {
    body: [[0, 0, 3], [5, -8, 7], [18, -16, 14], [40, -20, 18], [66, -15, 14], [88, -7, 7], [100, -5.5, 5.5]],
    colours: { back: '#e9e4da', flank: '#ffffff', belly: '#fff4e6', fin: '#ffe9d6', finEdge: '#ffffff', line: '#4a1a10' },
    tail: [[108, -13], [124, -27], [134, -24], [124, -6], [120, 0], [126, 8], [134, 25], [122, 27], [107, 13]],
    fins: [{ outline: [[32, -19], [42, -34], [60, -31], [78, -22], [80, -11]] }, { outline: [[62, 14], [72, 27], [84, 23], [86, 7]] }],
    side: { at: [30, 6], outline: [[0, -4], [12, -2], [23, 7], [20, 15], [8, 12], [0, 4]] },
    eye: { at: [13, -4], size: 3.8, iris: '#2b1a10' },
    mouth: { line: [[0, 2], [4, 4.6], [7, 4]] },
    gill: 25,
    scales: 6,
    marks: all(
      patch('#f0321a', [[4, -10], [18, -18], [26, -10], [20, 0], [8, -3]]),
      patch('#f0321a', [[34, -24], [56, -22], [62, -8], [50, 4], [38, -2]]),
      patch('#f0321a', [[72, -18], [90, -10], [94, 2], [80, 4]]),
      patch('#1c1a22', [[54, -4], [62, -2], [60, 6], [53, 4]]),
      patch('#1c1a22', [[27, -16], [33, -18], [33, -10]]),
    ),
    extra: (pen) => {
      // Both barbels leave the same point by the mouth and differ only in where they end. The
      // longer reach, x = -4, equals the left room of 4.
      for (const [x, y] of [[-4, 10], [1, 12]] as const) {
        pen.beginPath();
        pen.moveTo(4, 5.4);
        pen.quadraticCurveTo(1, 8, x, y);
        pen.lineWidth = 1.1;
        pen.strokeStyle = '#8c3a1c';
        pen.stroke();
      }
    },
    room: { left: 4 },
  },
  金龙鱼: {
    body: [[0, -7, 0], [4, -10, 6], [16, -13, 14], [40, -15, 19], [68, -14, 16], [88, -9, 8], [100, -6, 6]],
    colours: { back: '#b04a00', flank: '#ffb31a', belly: '#ffeaa0', fin: '#ff7a1a', finEdge: '#ffe27a', line: '#4a1a00' },
    tail: [[106, -12], [119, -19], [127, -10], [128, 0], [127, 10], [119, 19], [106, 12]],
    fins: [{ outline: [[68, -13], [80, -27], [94, -21], [96, -7]] }, { outline: [[58, 17], [74, 33], [92, 26], [96, 7]] }],
    side: { at: [24, 8], outline: [[0, -3], [14, 2], [29, 15], [31, 22], [15, 17], [1, 5]] },
    eye: { at: [11, -4], size: 4, iris: '#e01b1b' },
    mouth: { line: [[0, -2], [5, 3], [11, 6]] },
    gill: 22,
    scales: 8.4,
    marks: along('#fff7c8a0', 0.3, 2, 26),
    extra: (pen) => {
      // The offset counts once at the root and twice at the tip, so the two feelers spread from 3
      // units apart to 6. Their tips at x = -13 fit in the left room of 14.
      for (const dy of [0, 3]) {
        pen.beginPath();
        pen.moveTo(1, -4 + dy);
        pen.quadraticCurveTo(-8, -10 + dy, -13, -4 + dy * 2);
        pen.lineWidth = 1.3;
        pen.strokeStyle = '#b85200';
        pen.stroke();
      }
    },
    room: { left: 14 },
  },
};
