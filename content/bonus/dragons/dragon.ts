/*
 * Paints the five dragons and builds the one rig that they all share. The body and paw parts each
 * hold a record with a picture per colour, while the clips come in three forms that differ in
 * temper. Every clip starts from the same resting motions and overrides what it needs. Pearls fill
 * the left paw first and then the right: the catching clips and the one-ball idle rely on that
 * order, and leaving shows both.
 */
import { apart, darker, fade, glow, lighter, radial, type Colour, type Pen } from '../../kit';
import { flip, trace } from '../../creatures/curve';
import { paintEye } from '../../creatures/fish/fish-paint';
import { glint, oval, stroke, tube, volume } from '../../creatures/volume';
import { both, breathe, drift, keys, swing } from '../../rig/motion';
import { art, type Art, type Clip, type Motion, type Part, type Pose, type Rig } from '../../rig/rig';
import { halo } from '../../specials/light';

/**
 * The three colours from which a whole dragon is shaded; outlines, scales and whiskers are darker
 * or lighter forms of them.
 */
interface Look {
  readonly skin: Colour;
  /**
   * Also used for the snout and the pads of the paws.
   */
  readonly belly: Colour;
  /**
   * Also used for brows, whiskers and the tips of the fingers.
   */
  readonly mane: Colour;
}

/** The five dragons, by the names that the client gives their colours. */
const LOOKS: Readonly<Record<string, Look>> = {
  White: { skin: '#e4eef8', belly: '#ffffff', mane: '#8fc0f0' },
  Blue: { skin: '#2f7fe0', belly: '#d8f0ff', mane: '#7fe8ff' },
  Green: { skin: '#1fa068', belly: '#eaf8b8', mane: '#a8f05a' },
  Red: { skin: '#d8282f', belly: '#ffe0b0', mane: '#ffb02a' },
  Black: { skin: '#4a3a78', belly: '#c8a8f0', mane: '#c04aff' },
};

/**
 * Painted from back to front, so the order of the blocks matters: the face covers the roots of
 * mane, horns and ears, and the snout covers the roots of the whiskers.
 */
function head(pen: Pen, { skin, belly, mane }: Look): void {
  // Mane, horns and ears behind the face.
  for (const side of [-1, 1]) {
    // From the lowest tuft up, so that each one overlaps the tuft below: i = 4 starts at (42, 46),
    // i = 0 at (26, -34). The colours alternate.
    for (let i = 4; i >= 0; i--) {
      const [x, y] = [26 + i * 4, -34 + i * 20];
      volume(
        pen,
        flip(side, `${x},${y} ${x + 40 - i * 3},${y - 16 + i * 6} ${x + 30},${y + 14} ${x},${y + 20}`),
        i % 2 ? mane : lighter(mane, 0.3),
        { lineWidth: 2.2 },
      );
    }
    tube(pen, flip(side, '18,-50 28,-78 46,-92'), 10, '#ffe0a0', '#6a4300');
    tube(pen, flip(side, '28,-74 18,-92'), 7, '#ffe0a0', '#6a4300');
    volume(pen, flip(side, '40,-38 68,-54 62,-30 44,-22'), skin, { lineWidth: 2.2 });
  }
  // Three tufts on the crown; the middle one reaches -72, the outer two only -72 + 7.2 = -64.8.
  for (const x of [-12, 0, 12])
    volume(
      pen,
      [
        [x - 8, -48],
        [x, -72 + Math.abs(x) * 0.6],
        [x + 8, -48],
      ],
      mane,
      { lineWidth: 2 },
    );
  volume(pen, trace('-46,-14 -40,-44 -16,-58 16,-58 40,-44 46,-14 38,8 30,18 -30,18 -38,8'), skin, {
    gloss: 0.8,
    marks: (inner) => {
      for (const [x, y] of trace('-18,-48 0,-52 18,-48 -9,-40 9,-40')) {
        inner.beginPath();
        // Canvas angles run clockwise with y pointing down, so 0.2 to 2.9 is the lower half of a
        // circle: a row of scales.
        inner.arc(x, y, 7, 0.2, 2.9);
        inner.lineWidth = 1.6;
        inner.strokeStyle = fade(darker(skin, 0.5), 0.6);
        inner.stroke();
      }
    },
  });
  for (const side of [-1, 1]) {
    paintEye(pen, { at: [side * 20, -18], size: 13, iris: '#ffb52a' }, { line: darker(skin, 0.82) });
    stroke(pen, flip(side, '9,-36 20,-40 33,-32'), 5, darker(mane, 0.25));
  }
  // A broad snout with whiskers and two friendly teeth.
  for (const side of [-1, 1]) {
    // Each whisker is drawn twice, a wide dark line and then a narrow light one, which leaves an
    // outline of 1.2 on either side.
    for (const [width, colour] of [
      [5, darker(mane, 0.7)],
      [2.6, lighter(mane, 0.3)],
    ] as const)
      stroke(pen, flip(side, '28,10 54,2 70,16 82,8'), width, colour);
  }
  volume(pen, trace('-34,8 -26,-4 -10,-8 10,-8 26,-4 34,8 28,24 0,32 -28,24'), belly, {
    line: darker(skin, 0.78),
    gloss: 0.8,
  });
  for (const side of [-1, 1]) {
    volume(pen, oval(side * 11, 1, 5.4, 4), darker(belly, 0.25), { lineWidth: 1.8 });
    volume(pen, flip(side, '12,18 18,18 15,28'), '#ffffff', { hard: true, lineWidth: 1.4 });
  }
  // After the teeth, so that the line of the mouth crosses their upper edge and they seem to grow
  // out from under it.
  stroke(pen, trace('-25,11 -13,19 0,17 13,19 25,11'), 3, darker(skin, 0.8));
  glint(pen, -26, -42, 7);
}

/**
 * The belly plate is painted as a mark on the neck, with cross lines every 13 units from -18 to
 * 47.
 */
function neck(pen: Pen, { skin, belly }: Look): void {
  volume(pen, trace('-36,0 -30,-30 30,-30 36,0 48,70 -48,70'), skin, {
    marks: (inner) => {
      volume(inner, trace('-17,-32 17,-32 24,64 -24,64'), belly, { lineWidth: 1.4, gloss: 0.2 });
      for (let y = -18; y < 60; y += 13)
        stroke(
          inner,
          [
            [-26, y],
            [0, y + 4],
            [26, y],
          ],
          1.8,
          darker(belly, 0.35),
        );
    },
  });
}

/**
 * The neck goes first and 44 lower, so that the chin covers its upper end. The shift is kept
 * apart, because the head is drawn around the unmoved origin.
 */
const bust = (look: Look): Art =>
  art(-92, -108, 184, 220, (pen) => {
    apart(pen, () => {
      pen.translate(0, 44);
      neck(pen, look);
    });
    head(pen, look);
  });

/** An open paw that waits for a pearl; the left one, or mirrored the right one. */
const paw = ({ skin, belly, mane }: Look, side: -1 | 1): Art =>
  art(-34, -26, 68, 76, (pen) => {
    // Only the arm leans to one side and needs mirroring; fingers, tips and pad are symmetrical.
    tube(pen, flip(side, '-16,44 4,30 0,8'), 17, skin);
    // Fingers start close together, at 0.3 of their spread, so the outer ones run from x = 6 to
    // 20. The pad is painted last and hides where they meet.
    for (const [x, y] of trace('-20,-8 -8,-16 8,-16 20,-8'))
      tube(
        pen,
        [
          [x * 0.3, 8],
          [x, y],
        ],
        8,
        skin,
      );
    for (const [x, y] of trace('-21,-12 -8,-21 8,-21 21,-12'))
      volume(pen, oval(x, y, 3.6, 4.6), mane, { lineWidth: 1.4 });
    volume(pen, oval(0, 7, 12, 8), belly, { lineWidth: 1.4 });
  });

/** What a dragon holds when a ball has reached it. */
const pearl = art(-38, -46, 76, 84, (pen) => {
  glow(pen, 0, 0, 36, '#ffb52a', 0.9);
  // Three flames, the middle one tallest, painted before the ball so that it covers their feet.
  for (const [x, y, size] of [
    [-12, -14, 10],
    [12, -14, 10],
    [0, -24, 13],
  ] as const)
    volume(
      pen,
      [
        [x - size * 0.7, y + 12],
        [x, y - size],
        [x + size * 0.7, y + 12],
      ],
      '#ff8a1a',
      { lineWidth: 1.4, line: '#a03a00' },
    );
  pen.beginPath();
  pen.arc(0, 0, 18, 0, 7);
  pen.fillStyle = radial(pen, -5, -6, 24, ['#ffffff', [0.4, '#ffe27a'], [1, '#f08a12']]);
  pen.fill();
  pen.lineWidth = 2.4;
  pen.strokeStyle = '#8f3a00';
  pen.stroke();
  glint(pen, -6, -7, 7);
});

/**
 * One picture per colour, under the name that the callback forms from it.
 */
const each = (name: (colour: string) => string, draw: (look: Look) => Art) =>
  Object.fromEntries(Object.entries(LOOKS).map(([colour, look]) => [name(colour), draw(look)]));

const GONE: Pose = { alpha: 0 };
const hidden: Motion = () => GONE;
/** Where the client chooses the picture, strengths stand still: what isn't there is too small to be seen. */
const ABSENT = { scaleX: 0.001, scaleY: 0.001 };
const grow = (scale: number) => ({ scaleX: scale, scaleY: scale });
/**
 * A pearl lying in a paw: two breaths per clip and a slight drift.
 */
const held: Motion = both(breathe(0.06, { times: 2 }), drift(0, 2));

/** Dragons of one form have the same temper. */
const FORMS = { WhiteGreenDragon: 1, BlueRedDragon: 1.4, BlackDragon: 0.8 } as const;

/** Breathes, looks round, and moves its paws, in time with the others or not. */
const rests = (temper: number): Record<string, Motion> => ({
  Dragon: both(drift(0, 3.4), breathe(0.012)),
  Head: swing(3.4 * temper, { late: temper * 0.3 }),
  Left: both(swing(7, { late: 0.1 + temper * 0.2 }), drift(0, 3)),
  Right: both(swing(-7, { late: 0.3 + temper * 0.2 }), drift(0, 3)),
  // Put away by size and not by alpha, as the client chooses this picture. Clips that flash it
  // override this track.
  Shine: () => ABSENT,
});

/**
 * The five clips of one form, with its name at the end of theirs. The resting motions are spread
 * first in each, so the tracks written after them win.
 */
function clipsOf(form: string, temper: number): Record<string, Clip> {
  // Temper sets how far the head swings and how late it and the paws follow: 1.4 gives 3.4 * 1.4 =
  // 4.76 and a delay of 0.42, while 0.8 gives 2.72 and 0.24.
  const idle = rests(temper);
  // The body squashes, leaps and settles while the head and the catching paw tilt to the same
  // side. A left catch hides the right pearl, as that paw is still empty; a right catch keeps the
  // left pearl held. The new pearl swells to 1.5 before it rests.
  const catches = (side: 'Left' | 'Right'): Clip => ({
    frames: 22,
    moves: {
      ...idle,
      Dragon: keys(
        [0, {}],
        [0.16, { scaleX: 1.06, scaleY: 0.88 }],
        [0.42, { scaleX: 0.96, scaleY: 1.1, y: -16 }],
        [0.75, {}],
        [1, {}],
      ),
      Head: keys([0, {}], [0.3, { turn: side === 'Left' ? -10 : 10 }], [1, {}]),
      [side]: keys([0, { y: 8 }], [0.4, { y: -18, turn: side === 'Left' ? -14 : 14 }], [1, {}]),
      BallLeft: side === 'Left' ? keys([0, grow(0.4)], [0.3, grow(1.5)], [0.7, {}], [1, {}]) : held,
      BallRight: side === 'Left' ? hidden : keys([0, grow(0.4)], [0.3, grow(1.5)], [0.7, {}], [1, {}]),
      // A flash at the moment of contact: 0.16 of 22 frames is about the first four. The empty
      // pose shows the copy at full size, right over the head.
      Shine: (share) => (share < 0.16 ? {} : ABSENT),
    },
  });
  // When leaving, the dragon crouches, stretches and shoots up to -560 at half size. The sideways
  // shift comes from the temper, 30 * (temper - 1): 0, 12 or -6, so the three forms part on their
  // way.
  return {
    [`Idle_OneBall_${form}`]: { frames: 72, moves: { ...idle, BallLeft: held, BallRight: hidden } },
    [`Idle_TwoBall_${form}`]: {
      frames: 72,
      moves: {
        ...idle,
        BallLeft: held,
        BallRight: held,
      },
    },
    [`Tack_Left_${form}`]: catches('Left'),
    [`Tack_Right_${form}`]: catches('Right'),
    [`Dragon_Leave_${form}`]: {
      frames: 32,
      moves: {
        ...idle,
        BallLeft: held,
        BallRight: held,
        Dragon: keys(
          [0, {}],
          [0.2, { scaleX: 1.1, scaleY: 0.82, y: 12 }],
          [0.45, { scaleX: 0.9, scaleY: 1.2, y: -90 }],
          [1, { ...grow(0.5), y: -560, x: 30 * (temper - 1) }],
        ),
        // Lit from 0.3 to the end, as the leap begins; 0.3 of 32 frames is just under ten.
        Shine: (share) => (share < 0.3 ? ABSENT : {}),
        TorvaneTreasure_Credit: keys([0, {}], [0.2, grow(0.01)], [1, grow(0.01)]),
      },
    },
  };
}

/** The client chooses the colour by the names of these pictures. */
export function dragons(): Rig {
  // The head and its shine use this same record, so the shining copy fits the head in every
  // colour.
  const body = each((colour) => `TorvaneTreasure_${colour}Dragon`, bust);
  const paws = (word: 'Left' | 'Right') =>
    each(
      (colour) => `TorvaneTreasure_${colour}Dragon_${word}`,
      (look) => paw(look, word === 'Left' ? -1 : 1),
    );
  // A parent is named by its bone, so Shine and Ball_Position hang on Head and follow its swing.
  // Pearls and the bare fire places sit at the same point of each paw. All of it hangs on the bare
  // Dragon in the end, so one track carries the whole animal.
  const parts: Part[] = [
    { name: 'Dragon', bare: true, at: [0, 20] },
    { name: 'Aura', parent: 'Dragon', at: [0, -70], scale: 3, add: true, art: halo(36, '#6ab8ff', 0.5) },
    { name: 'TorvaneTreasure_BlackDragon', bone: 'Head', parent: 'Dragon', at: [0, -70], art: body },
    { name: 'TorvaneTreasure_Dragon_Shine', bone: 'Shine', parent: 'Head', add: true, art: body },
    { name: 'TorvaneTreasure_BlackDragon_Left', bone: 'Left', parent: 'Dragon', at: [-64, -16], art: paws('Left') },
    { name: 'TorvaneTreasure_BlackDragon_Right', bone: 'Right', parent: 'Dragon', at: [64, -16], art: paws('Right') },
    { name: 'BallLeft', parent: 'Left', at: [0, -24], art: pearl },
    { name: 'BallRight', parent: 'Right', at: [0, -24], art: pearl },
    { name: 'Fire_Left', parent: 'Left', at: [0, -24], bare: true },
    { name: 'Fire_Right', parent: 'Right', at: [0, -24], bare: true },
    { name: 'Ball_Position', parent: 'Head', at: [0, -60], bare: true },
    { name: 'TorvaneTreasure_Credit', parent: 'Dragon', at: [0, -20], scale: 0.9 },
  ];
  // Pairs of name and clip: three forms with five clips each give 15. The plain Idle beside them
  // has temper 1 and empty paws.
  const bare = Object.entries(FORMS).flatMap(([form, temper]) => Object.entries(clipsOf(form, temper)));
  return {
    name: 'Dragons',
    frameRate: 30,
    parts,
    clips: {
      Idle: { frames: 72, moves: { ...rests(1), BallLeft: hidden, BallRight: hidden } },
      ...Object.fromEntries(bare),
    },
  };
}
