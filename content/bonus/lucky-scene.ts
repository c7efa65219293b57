/*
 * Builds the ornaments that frame a stage and paints the words that go with it. The ornaments are
 * lanterns and clouds that slide in at staggered times and come to rest together at the clip's
 * end. The title and its light are two pictures of the same size that share text style and
 * position, so one lies exactly over the other. The smaller picture of words leaves a gap for a
 * number.
 */
import { apart, caption, CAPTIONS, fade, glow, picture, shadowed, type Canvas } from '../kit';
import { trace } from '../creatures/curve';
import { GOLD } from '../creatures/gold';
import { glint, oval, stroke, tube, volume } from '../creatures/volume';
import { art, type Art, type Motion, type Part, type Rig } from '../rig/rig';
import { cloud } from './shapes';

/** A red lantern on its cord, which ends at the joint. */
const lantern = (size: number, cord: number): Art => {
  // Half of the lantern's width and height: a size of 110 gives about 68 and 57.
  const [w, h] = [size * 0.62, size * 0.52];
  return art(-w - 30, -6, w * 2 + 60, cord + h * 2 + 96, (pen) => {
    tube(
      pen,
      [
        [0, 0],
        [0, cord],
      ],
      3,
      GOLD,
    );
    glow(pen, 0, cord + h, w + 28, '#ff8a2a', 0.55);
    const middle = cord + h + 6;
    // The strands are drawn before the body, which then covers their upper ends. The middle one,
    // where x is 0, gets the brighter red.
    for (const x of [-7, 0, 7])
      stroke(
        pen,
        [
          [x * 0.5, middle + h],
          [x, middle + h + 56],
        ],
        3,
        x ? '#c8141f' : '#ff5a3a',
      );
    volume(pen, oval(0, middle, w, h), '#e0202a', {
      gloss: 0.6,
      marks: (inner) => {
        // Each rib is half an ellipse, the left half for a negative x and the right for a positive
        // one, so they bulge outwards like a round body. At 0 the ellipse has no width and becomes
        // a straight line.
        for (const x of [-0.78, -0.42, 0, 0.42, 0.78]) {
          inner.beginPath();
          inner.ellipse(
            0,
            middle,
            Math.abs(x) * w,
            h,
            0,
            x < 0 ? Math.PI / 2 : -Math.PI / 2,
            x < 0 ? Math.PI * 1.5 : Math.PI / 2,
          );
          inner.lineWidth = 2;
          inner.strokeStyle = '#ffb52a90';
          inner.stroke();
        }
        glow(inner, 0, middle + 4, w * 0.8, '#ffd24a', 0.8);
      },
    });
    for (const [y, r] of [
      [middle - h, 0.42],
      [middle + h, 0.36],
    ] as const)
      volume(pen, oval(0, y, w * r, 7), GOLD, { gloss: 0.9 });
    // Reads the same in a mirror.
    caption(pen, '吉', 0, middle, {
      size: h,
      weight: 900,
      fill: ['#fff0a0', '#ffc53a'],
      outline: '#8f0a18',
      outlineWidth: 2,
    });
  });
};

const clouds = (w: number, places: readonly (readonly [x: number, y: number, size: number])[]): Art =>
  art(-w, -60, w * 2, 120, (pen) => {
    // The red clouds are finished before the first gold one, so the gold lies in front. A red
    // cloud at 40, 0 of size 42 gets a gold one at 46, 25.2 of size 25.2.
    for (const [x, y, size] of places) cloud(pen, x, y, size, '#e8503a');
    for (const [x, y, size] of places) cloud(pen, x * 0.7 + 18, y + size * 0.6, size * 0.6, GOLD);
  });

/** Sinks from above with its cloud, and swings out. */
const sink =
  (late: number, height: number): Motion =>
  (share) => {
    // Dividing by the time that is left makes a late part arrive at the end too. With late at 0.1
    // and a height of 260, half of the way in time leaves 32.5 to sink. The value of late must be
    // below 1.
    const age = Math.min(1, Math.max(0, (share - late) / (1 - late)));
    return { y: -height * (1 - age) ** 3, alpha: Math.min(1, age * 5) };
  };

/** The right half of the room's ornaments, around its own middle: 480 × 540. The client mirrors it. */
export function ornaments(): Rig {
  const parts: Part[] = [
    { name: 'Near', at: [134, -146], art: lantern(110, 46) },
    { name: 'Far', at: [60, -154], art: lantern(70, 20) },
    {
      name: 'HighCloud',
      at: [104, -160],
      art: clouds(130, [
        [-46, 6, 34],
        [40, 0, 42],
        [86, 18, 30],
      ]),
    },
    {
      name: 'LowCloud',
      at: [104, 214],
      art: clouds(150, [
        [-70, 22, 34],
        [6, 0, 52],
        [84, 12, 42],
      ]),
    },
  ];
  return {
    name: 'Ornaments',
    frameRate: 24,
    parts,
    clips: {
      play: {
        frames: 10,
        moves: {
          HighCloud: sink(0, 120),
          Near: sink(0.1, 260),
          Far: sink(0.25, 220),
          // This one rises from below, hence the positive offset.
          LowCloud: (share) => ({ y: 150 * (1 - share) ** 3, alpha: Math.min(1, share * 4) }),
        },
      },
    },
  };
}

/** The whole stage with words at its head, for a client that centres it. */
const head = (draw: (pen: Parameters<typeof caption>[0]) => void): Canvas => picture(960, 540, draw);

/**
 * Shared by the title and its light; a change here keeps them matched. What follows the spread
 * overrides the gold style.
 */
const TITLE = { size: 66, ...CAPTIONS.gold, outlineWidth: 6, spacing: 10 } as const;
const TITLE_AT = [480, 96] as const;

export const title = () =>
  head((pen) => {
    // The words are drawn twice because each drawing carries one shadow: first the wide red glow,
    // then the crisp words with a dark shadow on top.
    shadowed(pen, { colour: '#ff4a1af0', blur: 26 }, () => caption(pen, '好运红包', ...TITLE_AT, TITLE));
    caption(pen, '好运红包', ...TITLE_AT, { ...TITLE, shadow: { colour: '#000000c0', blur: 6, y: 4 } });
    for (const side of [-1, 1]) cloud(pen, 480 + side * 208, 100, 34, GOLD);
  });

export const titleLight = () =>
  head((pen) => {
    apart(pen, () => {
      pen.translate(480, 96);
      // Flattens the glow to about 99 above and below the words. The block ends before the
      // caption, which must not be squeezed.
      pen.scale(1, 0.3);
      glow(pen, 0, 0, 330, '#ffd24a');
    });
    shadowed(pen, { colour: fade('#fff0a0', 1), blur: 34 }, () =>
      caption(pen, '好运红包', ...TITLE_AT, { ...TITLE, fill: ['#ffffff'] }),
    );
    glint(pen, 322, 70, 34);
    glint(pen, 640, 118, 26);
  });

/** The client puts a number between the columns 163 and 211. */
export const pickWords = () =>
  picture(372, 54, (pen) => {
    // The words are aligned towards the gap, the first ending at 160 and the second starting at
    // 214, so a change of font width can't push them into the number.
    const style = { size: 38, ...CAPTIONS.white, weight: 900, outlineWidth: 4 } as const;
    caption(pen, '请选择', 160, 27, { ...style, align: 'right' });
    caption(pen, '个红包', 214, 27, { ...style, align: 'left' });
    volume(pen, trace('12,27 24,22 36,27 24,32'), GOLD, { lineWidth: 1 });
    volume(pen, trace('338,27 350,22 362,27 350,32'), GOLD, { lineWidth: 1 });
  });
