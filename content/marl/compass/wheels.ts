/*
 * Draws the bonus wheels, the newer one with one or two discs and the older one with its numbers
 * painted on, and sets their motion. Small painters make discs, sectors, rims and hubs around the
 * pen's origin, rigs put them into named clips, and wheels stores it all as rows. The radii are
 * tied together across these pieces: a lit sector, the rim and the pointer fit only as long as the
 * discs keep their size. The helpers for centring, flashing and reduced skeletons also serve the
 * other art in this folder.
 */
import {
  BACKDROP_5009,
  CLASSIC_WHEEL,
  classicResultClip,
  WHEEL_DIGITS,
  WHEEL_SKELETONS,
  WHEEL_SPRITES,
} from '../../../v2/src/mirror-marl/art/wheels';
import { trace } from '../../creatures/curve';
import { glint, oval, volume } from '../../creatures/volume';
import { around, flareRing, softRing } from '../../hosted/art/auras';
import { headline, ribbon, sunburst } from '../../hosted/art/big-win';
import { plate } from '../../hosted/art/boards';
import { goldAmounts } from '../../hosted/art/digits';
import {
  button,
  caption,
  CAPTIONS,
  darker,
  fade,
  glow,
  inset,
  lighter,
  picture,
  radial,
  SKINS,
  type Canvas,
  type Colour,
  type Pen,
} from '../../kit';
import { withDetail } from '../../rig/detail';
import { both, breathe, keys, spin } from '../../rig/motion';
import { art, type Art, type Clip, type Motion, type Part, type Rig } from '../../rig/rig';
import { digits, inSheet, pictureAtlas, pictures, skeleton, texture, type Drawn, type Row } from '../build/rows';
import { node, sprite, type Branch } from '../build/tree';
import { numerals } from '../game/prizes';
import type { MarlLook } from '../look';

const SHEET = 'wheels';
const own = inSheet(SHEET);

/** A part's picture around its joint. */
export const round = (size: number, draw: (pen: Pen) => void, detail = 1): Art =>
  art(-size / 2, -size / 2, size, size, draw, detail);

/** A skeleton that is shown at two thirds of its size or less: twice the design has pixels for no more. */
export const smallSkeleton = (key: string, figure: () => Rig, shownAt = 2 / 3): Row =>
  skeleton(key, () => withDetail(figure(), 2 * shownAt));

/** A piece of a ring that points upwards, `degrees` wide. */
const sector = (pen: Pen, from: number, to: number, degrees: number): void => {
  // Half the width in radians: 60 degrees give 30 to each side of the upward line, which is -PI /
  // 2 because y runs down.
  const half = (degrees * Math.PI) / 360;
  pen.beginPath();
  pen.arc(0, 0, to, -Math.PI / 2 - half, -Math.PI / 2 + half);
  // The inner arc runs backwards, so that the outline goes once round the piece. In the same
  // direction the straight sides would cross. With from at 0 the arc shrinks to a point and the
  // piece becomes a wedge.
  pen.arc(0, 0, from, -Math.PI / 2 + half, -Math.PI / 2 - half, true);
  pen.closePath();
};

/** Fine rays all round: however the disc stands, its numbers lie on it in the same way. */
function disc(pen: Pen, radius: number, [deep, bright]: readonly [Colour, Colour]): void {
  pen.beginPath();
  // An end of 7 is more than 2 * PI, which a canvas draws as one full circle.
  pen.arc(0, 0, radius, 0, 7);
  pen.fillStyle = radial(pen, 0, 0, radius, [lighter(bright, 0.2), [0.4, bright], [0.85, deep], darker(deep, 0.4)]);
  pen.fill();
  // At this radius the 48 rays start about 0.126 of the radius apart and are 0.09 wide, so a
  // narrow gap stays between them.
  around(pen, 48, radius * 0.96, (i) => {
    pen.beginPath();
    pen.moveTo(-radius * 0.045, 0);
    pen.lineTo(radius * 0.045, 0);
    pen.lineTo(0, radius * 0.9);
    // Light and dark rays take turns. The count has to be even, or two of the same kind would meet
    // where the round closes.
    pen.fillStyle = i % 2 ? '#ffffff1c' : '#00000016';
    pen.fill();
  });
}

/** The share of a spin that a wheel has done: evenly for half of the time, then ever more slowly. */
const spinning: Motion = (share) => ({
  turn: share < 0.5 ? share * 2 * 1440 : 1440 + 720 * (share * 2 - 1) ** (1 / 1.2),
});

/**
 * Frames in a second. The clips of discs and pointer that last 4 * RATE take four seconds each, so
 * the pointer trembles for as long as a disc spins.
 */
const RATE = 30;
/**
 * Over the 20 frames of its clip the disc is largest at frame 12 and at rest from frame 17.
 */
const opening = keys([0, { scaleX: 0, scaleY: 0 }], [0.6, { scaleX: 1.12, scaleY: 1.12 }], [0.85, {}], [1, {}]);
const closing = keys([0, {}], [0.3, { scaleX: 1.06, scaleY: 1.06 }], [1, { scaleX: 0, scaleY: 0 }]);

/** The discs behind the numbers, which open, turn and close. */
function frameRig(isDouble: boolean): Rig {
  const inner: Part[] = isDouble
    ? [{ name: 'pan00', art: round(440, (pen) => disc(pen, 212, ['#8a2a1a', '#ff9a4a'])) }]
    : [];
  // These have to be the names of the parts, since all gives every disc listed here the same
  // motion. With one disc there is no pan00 to move.
  const names = isDouble ? ['pan01', 'pan00'] : ['pan01'];
  const all = (move: Motion) => Object.fromEntries(names.map((name) => [name, move]));
  // The discs of a double wheel spin in separate clips, the inner one in animation_3 and the outer
  // in animation_4. A single wheel leaves animation_3 out, as spreading false adds nothing. A spin
  // makes 1440 degrees in its first half and 720 in the second, six whole turns, so a disc ends
  // just as it began.
  return {
    name: 'wheel',
    frameRate: RATE,
    parts: [{ name: 'pan01', art: round(680, (pen) => disc(pen, 332, ['#0c4a56', '#3ac8a8'])) }, ...inner],
    clips: {
      animation_1: { frames: 20, moves: all(opening) },
      animation_2: { frames: 60, moves: { pan01: breathe(0.006) } },
      ...(isDouble && { animation_3: { frames: 4 * RATE, moves: { pan00: spinning } } }),
      animation_4: { frames: 4 * RATE, moves: { pan01: spinning } },
      animation_5: { frames: 9, moves: all(closing) },
    },
  };
}

/** One picture that lights up, beats and stays. */
export const flashing = (name: string, worn: Art, clips: readonly string[], seconds = 1): Rig => ({
  name,
  frameRate: RATE,
  parts: [{ name: 'light', art: worn, add: true }],
  clips: Object.fromEntries(
    clips.map((clip) => [
      clip,
      {
        frames: Math.round(seconds * RATE),
        moves: {
          light: keys(
            [0, { alpha: 0, scaleX: 0.7, scaleY: 0.7 }],
            [0.2, { scaleX: 1.06, scaleY: 1.06 }],
            [0.45, { alpha: 0.5 }],
            [0.7, {}],
            [1, { alpha: 0.7 }],
          ),
        },
      },
    ]),
  ),
});

/**
 * The picture is 20 wider than the piece, so that the outline, which reaches 4 beyond the edge,
 * isn't cut off. On a double wheel the outer piece begins at 216, just outside the inner disc with
 * its radius of 212, and the inner piece ends at 210.
 */
const hit = (from: number, to: number, degrees: number) =>
  round(to * 2 + 20, (pen) => {
    sector(pen, from, to, degrees);
    // Measured from the middle of the wheel and not of the piece, so the light grows towards the
    // outer edge.
    pen.fillStyle = radial(pen, 0, 0, to, ['#ffffff10', '#ffe98ac0']);
    pen.fill();
    pen.lineWidth = 8;
    pen.strokeStyle = '#fff6c0';
    pen.stroke();
  });

/**
 * It hangs at 350 above the middle and its tip reaches down to 284, over the edge of the disc at
 * 332. The sine makes about 24 swings in the clip, and the factor 1 - share lets them die away
 * from at most 16 degrees to none, so the pointer ends upright.
 */
const pointer = (): Rig => ({
  name: 'point',
  frameRate: RATE,
  parts: [
    {
      name: 'point',
      at: [0, -350],
      art: art(-50, -40, 100, 120, (pen) => {
        volume(pen, trace('-30,-30 0,-38 30,-30 24,8 0,66 -24,8'), '#ffc83a', { gloss: 1, lineWidth: 4 });
        volume(pen, oval(0, -12, 13, 13), '#e8304a', { gloss: 1 });
      }),
    },
  ],
  clips: {
    animation: { frames: 4 * RATE, moves: { point: (share) => ({ turn: 16 * Math.sin(share * 150) * (1 - share) }) } },
  },
});

/** What a wheel has won: a board that bursts open, and one for great wins. The amount follows its bone "number". */
function resultRig(): Rig {
  const word = (text: string, colour: Colour): Art =>
    art(-330, -85, 660, 170, centred(headline(text, colour), 660, 170));
  const pop = keys([0, { scaleX: 0.1, scaleY: 0.1 }], [0.4, { scaleX: 1.25, scaleY: 1.25 }], [0.6, {}], [1, {}]);
  // Makes two clips for a title: _1 bursts open, _2 stays and breathes. Both titles are pictures
  // of one part, so each clip has to say which one it shows. The size widens only the rays of the
  // second clip: at 1.25 they grow from 760 to 950.
  const clips = (title: string, size: number): Record<string, Clip> => ({
    [`${title}_1`]: {
      frames: 54,
      moves: {
        rays: both(pop, spin(0.4)),
        board: pop,
        number: pop,
        title: both(pop, () => ({ show: title })),
      },
    },
    [`${title}_2`]: {
      frames: 60,
      moves: {
        rays: both(spin(0.5), () => ({ scaleX: size, scaleY: size })),
        title: both(breathe(0.03), () => ({ show: title })),
        number: breathe(0.03, { times: 2 }),
      },
    },
  });
  return {
    name: 'result',
    frameRate: RATE,
    parts: [
      { name: 'rays', add: true, art: round(760, centred(sunburst('#fff0a8', '#ffb02a'), 760, 760)) },
      { name: 'board', art: art(-560, -130, 1120, 260, centred(ribbon('#c4202c'), 1120, 260)) },
      { name: 'title', at: [0, -220], art: { win: word('恭喜获得', '#ff8a1a'), bigwin: word('超级大奖', '#e8205a') } },
      { name: 'number', bare: true, at: [0, 10] },
    ],
    clips: { ...clips('win', 1), ...clips('bigwin', 1.25) },
  };
}

/** Paints what fills a box around the joint. */
export const centred =
  (paint: (pen: Pen, box: { x: number; y: number; w: number; h: number }) => void, w: number, h: number) =>
  (pen: Pen): void => {
    // A box of 600 by 160 starts at -300, -80. The pen stays moved afterwards, so whoever goes on
    // painting with it has to save and restore it.
    pen.translate(-w / 2, -h / 2);
    paint(pen, { x: 0, y: 0, w, h });
  };

/** A row of letters of one size, in the order of their codes. */
function strip({ width, height, first }: (typeof WHEEL_DIGITS)[keyof typeof WHEEL_DIGITS], slash: string): Canvas {
  // The letters are in the order of their codes, so a letter's place is its code less that of the
  // first. The font has to begin with a dot, for twelve letters, or a slash, for eleven: for
  // another one indexOf gives -1, and only the 9 would be left.
  const letters = './0123456789'.slice('./'.indexOf(first));
  // Every letter is centred in a cell of the same width. With a width of 40 and a slash at the
  // start, the 5 is the seventh letter and its middle lies at 260. The slash keeps its place in
  // the row but is painted as the sign that was passed in.
  return picture(width * letters.length, height, (pen) =>
    Array.from(letters).forEach((letter, i) =>
      caption(pen, letter === '/' ? slash : letter, (i + 0.5) * width, height / 2, {
        size: height * 0.86,
        ...CAPTIONS.gold,
        outlineWidth: height * 0.06,
        maxWidth: width - 2,
      }),
    ),
  );
}

const sign = (text: string, colour: Colour): Drawn => [
  120,
  76,
  (pen, { w, h }) =>
    caption(pen, text, w / 2, h / 2, { size: 44, ...CAPTIONS.white, outline: colour, maxWidth: w - 6 }),
];

const hub =
  (colour: Colour) =>
  (pen: Pen): void => {
    pen.translate(130, 130);
    volume(pen, oval(0, 0, 122, 122), '#c8923a', { gloss: 1 });
    volume(pen, oval(0, 0, 106, 106), colour, { gloss: 0.6 });
    // The glints sit at 114, halfway across the golden rim between the ovals of 106 and 122.
    around(pen, 8, 114, () => glint(pen, 0, 0, 9, '#fff6c0'));
  };

const rim = (pen: Pen): void => {
  pen.translate(380, 380);
  // Drawn on a radius of 348, the line covers 328 to 368. It hides the edge of the outer disc at
  // 332 and stays inside the picture's 380.
  pen.lineWidth = 40;
  pen.beginPath();
  pen.arc(0, 0, 348, 0, 7);
  // The gradient starts at the middle of the wheel, but only what lies beyond 328 is seen, a share
  // of about 0.89. That is why the stops crowd at the end: the brightest one, at 0.94, falls on
  // the middle of the line.
  pen.strokeStyle = radial(pen, 0, 0, 370, ['#6a4214', [0.89, '#6a4214'], [0.94, '#ffe6a0'], '#8a5a1e']);
  pen.stroke();
  // One lamp every 15 degrees, in two colours that take turns.
  around(pen, 24, 348, (i) => {
    glow(pen, 0, 0, 20, i % 2 ? '#ffe98a' : '#8affe0', 0.9);
    volume(pen, oval(0, 0, 9, 9), i % 2 ? '#ffe98a' : '#8affe0', { gloss: 1 });
  });
};

/**
 * Both states have the same size, so one can replace the other in place. The inset leaves 168, and
 * a radius of 84 makes that a circle.
 */
const go = (state: 'up' | 'down'): Drawn => [
  176,
  176,
  (pen, box) => button(pen, inset(box, 4), { skin: SKINS.red, radius: 84, rim: 11, state }),
];

/**
 * The width of one sector in degrees; eight multiples would give 45. The lit sector uses it too
 * and so fits the disc for any number of them.
 */
const SECTOR = 360 / CLASSIC_WHEEL.multiples.length;

/** The older wheel with its numbers on it, each under the pointer in its turn. */
const classicDisc = (pen: Pen): void => {
  pen.translate(280, 280);
  CLASSIC_WHEEL.multiples.forEach((multiple, i) => {
    pen.save();
    // The sectors are laid out against the clock, so turning the disc clockwise by i * SECTOR
    // brings number i to the top, under the pointer. The angle is counted from the start for each
    // one, which is why the pen is restored at the end of the step.
    pen.rotate((-i * SECTOR * Math.PI) / 180);
    sector(pen, 0, 262, SECTOR);
    pen.fillStyle = radial(pen, 0, 0, 262, i % 2 ? ['#ffe0a0', '#d8862a'] : ['#8affe0', '#0c6a6a']);
    pen.fill();
    pen.lineWidth = 5;
    pen.strokeStyle = '#5a3a10';
    pen.stroke();
    // Written in the turned frame, so a number stands upright once its sector is at the top.
    caption(pen, `×${multiple}`, 0, -186, { size: 60, ...CAPTIONS.gold, outlineWidth: 5 });
    pen.restore();
  });
  // Comes after all sectors and covers their outer ends.
  softRing(pen, 262, 22, '#ffd98a');
};

const classicResult = (): Rig => {
  // The keys of the pictures. The clips below build the same names again for show, so both have to
  // change together. Only the painted text swaps the letter x for a real multiplication sign.
  const names = CLASSIC_WHEEL.multiples.map((multiple) => `x${multiple}`);
  const worn = names.map((name) => [
    name,
    art(
      -260,
      -130,
      520,
      260,
      (pen) => caption(pen, name.replace('x', '×'), 0, 0, { size: 210, ...CAPTIONS.gold, outlineWidth: 14 }),
      0.8,
    ),
  ]);
  // In the 66 frames of the clip the number is largest near frame 11, settles by 16, grows very
  // slowly until 56, then swells and fades. It starts and ends with an alpha of 0, so nothing is
  // left standing. The rays follow the same motion and come and go with the number.
  const pop = keys(
    [0, { scaleX: 0.1, scaleY: 0.1, alpha: 0 }],
    [0.16, { scaleX: 1.3, scaleY: 1.3 }],
    [0.24, {}],
    [0.85, { scaleX: 1.06, scaleY: 1.06 }],
    [1, { scaleX: 1.5, scaleY: 1.5, alpha: 0 }],
  );
  return {
    name: 'multiple',
    frameRate: RATE,
    parts: [
      { name: 'rays', add: true, art: round(560, centred(flareRing('#ffe27a'), 560, 560), 0.8) },
      { name: 'value', art: Object.fromEntries(worn) as Record<string, Art> },
    ],
    clips: Object.fromEntries(
      CLASSIC_WHEEL.multiples.map((multiple) => [
        classicResultClip(multiple),
        { frames: 66, moves: { rays: both(pop, spin(0.5)), value: both(pop, () => ({ show: `x${multiple}` })) } },
      ]),
    ),
  };
};

export function wheels({ style }: MarlLook): Row[] {
  const { singleFrame, doubleFrame, singleHit, outerHit, innerHit, point, flash, light, result } = WHEEL_SKELETONS;
  const w = WHEEL_SPRITES;
  // A function, so that flash and light each get a picture of their own.
  const spark = () => round(420, centred(flareRing('#fff0a8'), 420, 420), 0.8);
  return [
    own(w.outer, [760, 760, rim]),
    own(w.singleCenter, [260, 260, hub('#0c5a5a')]),
    own(w.doubleCenter, [260, 260, hub('#8a2a3a')]),
    own(w.go, go('up')),
    own(w.goPressed, go('down')),
    own(w.goText, [150, 80, (pen) => caption(pen, 'GO', 75, 34, { size: 66, ...CAPTIONS.gold })]),
    own(w.title, [560, 130, headline('幸运转盘', '#0c8a8a')]),
    own(w.multiple, [430, 150, plate({ ...style, deep: style.panel })]),
    own(w.all, sign('全屏', '#8a1a4a')),
    own(w.randomTwo, sign('随机2', '#1a4a8a')),
    own(w.randomThree, sign('随机3', '#4a1a8a')),
    own(w.double, sign('双倍', '#8a4a0a')),
    ...Object.entries(WHEEL_DIGITS).map(([name, font]) =>
      texture(font.texture, () => strip(font, name === 'clock' ? '″' : '×'), `wheels/${name}`),
    ),
    texture(BACKDROP_5009, [
      16,
      16,
      (pen) => {
        pen.fillStyle = '#ffffff';
        pen.fillRect(0, 0, 16, 16);
      },
    ]),
    smallSkeleton(singleFrame.id, () => frameRig(false)),
    smallSkeleton(doubleFrame.id, () => frameRig(true)),
    smallSkeleton(singleHit.id, () => flashing('hit', hit(120, 326, 60), singleHit.animations)),
    smallSkeleton(outerHit.id, () => flashing('hit', hit(216, 326, 45), outerHit.animations)),
    smallSkeleton(innerHit.id, () => flashing('hit', hit(112, 210, 45), innerHit.animations)),
    smallSkeleton(point.id, pointer),
    smallSkeleton(flash.id, () => flashing('flash', spark(), flash.animations, 0.8)),
    smallSkeleton(light.id, () => flashing('light', spark(), light.animations, 0.6)),
    smallSkeleton(result.id, resultRig),

    ...pictures(SHEET, {
      classic: [560, 560, classicDisc],
      lit: [
        560,
        560,
        (pen) => {
          // The same middle, radius and width as the first sector of classicDisc, so this lies
          // exactly over the sector at the top. In classicWheel it hangs under the node of the
          // disc and shares its place there.
          pen.translate(280, 280);
          sector(pen, 0, 262, SECTOR);
          pen.fillStyle = fade('#fffbe0', 0.55);
          pen.fill();
        },
      ],
      needle: [
        190,
        230,
        (pen) => {
          // The joint lies 20 below the middle of the picture: the tip ends 7 from the top and the
          // round base 7 from the bottom. In classicWheel the needle is raised by 20, which brings
          // the base back to the middle, behind the button.
          pen.translate(95, 135);
          // Painted before the base, whose radius of 88 covers the lower corners of the spike.
          volume(pen, trace('-32,-60 0,-128 32,-60'), '#ffc83a', { gloss: 1 });
          volume(pen, oval(0, 0, 88, 88), '#c8923a', { gloss: 1 });
        },
      ],
      ground: [700, 120, plate(style)],
    }),
    skeleton(CLASSIC_WHEEL.result, classicResult),
    ...digits(CLASSIC_WHEEL.clockDigits, numerals(goldAmounts(44))),
    ...pictureAtlas(CLASSIC_WHEEL.atlas, {
      [CLASSIC_WHEEL.title]: [480, 130, headline('倍数转盘', '#0c8a8a')],
      [CLASSIC_WHEEL.tip]: [
        427,
        72,
        (pen, box) =>
          caption(pen, '正在转动倍数转盘…', box.w / 2, box.h / 2, { size: 44, ...CAPTIONS.white, maxWidth: 420 }),
      ],
    }),
  ];
}

/** The older wheel waits in the battle's scene. */
export const classicWheel = (): Branch =>
  node(CLASSIC_WHEEL.node, { hidden: true }, [
    node('content', [
      node('rotate', { size: [560, 560] }, sprite(`${SHEET}/classic`), [
        node('lightArea', { size: [560, 560] }, sprite(`${SHEET}/lit`)),
      ]),
      node('pointer', [
        node('needle', { at: [0, 20], size: [190, 230] }, sprite(`${SHEET}/needle`)),
        node('go', { size: [150, 150] }, sprite(WHEEL_SPRITES.go), [
          node('word', { at: [0, 10], size: [116, 62] }, sprite(WHEEL_SPRITES.goText)),
        ]),
        node('time', { at: [0, -46], size: [60, 34] }),
      ]),
      node('title_di', { at: [0, 318], size: [420, 72] }, sprite(`${SHEET}/ground`), [
        node('title', { size: [360, 98] }),
      ]),
    ]),
    node('result'),
  ]);
