/*
 * Builds the medal that shows a winner the caught animal, the amount and, for a critical, its
 * multiple. Animals and stars are each drawn as sets of named pictures on a single part, so one
 * rig serves every symbol that its description lists. The medal springs in, idles for a set time
 * and shrinks away, in three clips that join because the first ends at rest and the last begins
 * there. Names for the criticals are drawn apart from the rig.
 */
import { apart, caption, CAPTIONS, darker, lighter, panel, radial, type Colour, type Pen, type Skin } from '../kit';
import { flip, trace } from '../creatures/curve';
import { glint, oval, volume } from '../creatures/volume';
import { arched, isDragon } from '../interface/dragon';
import { both, breathe, keys, spin } from '../rig/motion';
import { art, type Art, type Clip, type Motion, type Part, type Rig } from '../rig/rig';
import { rays } from '../specials/light';
import { portrait } from '../specials/portrait';
import { twice } from '../specials/twice';
import { CRITICAL_COLOURS, CRITICAL_MULTIPLES, criticalStar, type CriticalMultiple } from './critical-score';

const RATE = 30;
const GOLD: Colour = '#ffbe2b';
const RADIUS = 50;

/** A wreath of gold around a window on the sea. */
const wreath = (deep: Colour, light: Colour): Art =>
  art(-84, -72, 168, 144, (pen) => {
    // Six leaves to a side, turned from 0.95 down to -0.85 radians; the negative scale mirrors
    // them for the left.
    for (const side of [-1, 1]) {
      for (let i = 0; i < 6; i++) {
        apart(pen, () => {
          pen.scale(side, 1);
          pen.rotate(0.95 - i * 0.36);
          volume(pen, trace('50,-4 66,-13 78,-6 68,6 52,7'), i % 2 ? GOLD : lighter(GOLD, 0.3), { lineWidth: 2 });
        });
      }
    }
    // Painted after the leaves to cover their inner ends, and before the window, which leaves a
    // gold ring between 50.5 and 58.
    volume(pen, oval(0, 0, RADIUS + 8, RADIUS + 8), GOLD, { gloss: 0.9, lineWidth: 2.6 });
    pen.beginPath();
    pen.arc(0, 0, RADIUS - 1, 0, 7);
    // The light's centre sits 22 above the middle, so the window is brighter at the top.
    pen.fillStyle = radial(pen, 0, -22, RADIUS * 1.5, [light, [0.45, deep], darker(deep, 0.6)]);
    pen.fill();
    pen.lineWidth = 3;
    pen.strokeStyle = '#5a2a00';
    pen.stroke();
  });

/** The ribbon that bears the amount. */
const ribbon = (skin: Skin): Art =>
  art(-118, -30, 236, 62, (pen) => {
    // The tails come first, as the panel reaches to 96 and covers their inner ends at 78.
    for (const side of [-1, 1]) {
      volume(pen, flip(side, '78,-4 114,-10 102,8 114,27 78,24'), darker(skin.bottom, 0.1), {
        hard: true,
        gloss: 0.3,
        lineWidth: 2.4,
      });
    }
    panel(pen, { x: -96, y: -26, w: 192, h: 50 }, { skin, radius: 16, rim: 5 });
    for (const side of [-1, 1]) glint(pen, side * 86, -20, 9, '#fff6c8');
  });

/** A critical's multiple, a star in the medal's corner. */
const timesStar = (multiple: CriticalMultiple): Art =>
  art(-40, -40, 80, 80, (pen) => {
    criticalStar(pen, 37, CRITICAL_COLOURS[multiple]);
    caption(pen, `X${multiple}`, 0, 1, { size: multiple === 10 ? 27 : 32, ...CAPTIONS.gold, outlineWidth: 4 });
  });

/**
 * An empty picture, so that the Times part has something to show when there is no multiple.
 */
const nothing = art(0, 0, 1, 1, () => {});

const face = (name: string): Art =>
  art(-50, -50, 100, 100, (pen: Pen) => {
    // The clip has to be set before the animal is drawn. Its radius of 47 keeps the picture just
    // inside the window's dark border, which begins at 47.5.
    pen.beginPath();
    pen.arc(0, 0, RADIUS - 3, 0, 7);
    pen.clip();
    if (!isDragon(name)) return portrait(pen, name, 88, 68);
    // A whole dragon would be too thin to know: its head has to do.
    pen.scale(0.62, 0.62);
    // Counted in the scaled units, so the dragon moves by about 107 and 11 in the medal's own.
    pen.translate(172, 18);
    arched(pen, name);
  });

export interface WinMedal {
  readonly name: string;
  /** The animals that it may show, by symbol. */
  readonly stars: Readonly<Record<number, string>>;
  readonly skin: Skin;
  /**
   * `deep` fills most of the window and darkens towards its rim, and `light` is the bright spot in
   * it.
   */
  readonly deep: Colour;
  readonly light: Colour;
  /** Frames that it stays. */
  readonly stays?: number;
}

/**
 * Swells by less than a hundredth at first, then shrinks ever faster, to 1 + 0.2 - 1.15 = 0.05 at
 * the end.
 */
const leave = (share: number) => ({
  scaleX: 1 + share * 0.2 - share ** 2 * 1.15,
  scaleY: 1 + share * 0.2 - share ** 2 * 1.15,
});

/** `rests`: frames before it goes. */
const leaving = (rests: number): Clip => {
  // The going itself takes 9 frames. With 20 frames of rest the clip has 29: until frame 20 the
  // difference is negative and held at 0, and at the end it is 9 / 9 = 1.
  const frames = rests + 9;
  return { frames, moves: { Medal: (share) => leave(Math.max(0, (share * frames - rests) / 9)) } };
};

/** The same medal, which lets its last amount be read before it goes. */
export const lingering = (medal: Rig, name: string): Rig => ({
  ...medal,
  name,
  clips: { ...medal.clips, End: leaving(20) },
});

/** A medal for the winner: the caught animal in a wreath, and the amount on a ribbon. */
export function winMedal({ name, stars, skin, deep, light, stays = 60 }: WinMedal): Rig {
  const faces = Object.fromEntries(Object.entries(stars).map(([symbol, star]) => [`Symbol_${symbol}`, face(star)]));
  // Pads the multiple to two digits, which gives Times_03_BK, Times_07_BK and Times_10_BK.
  const times = Object.fromEntries(
    CRITICAL_MULTIPLES.map((multiple) => [`Times_${`${multiple}`.padStart(2, '0')}_BK`, timesStar(multiple)]),
  );
  const parts: Part[] = [
    { name: 'Medal', bare: true },
    { name: 'Rays', parent: 'Medal', at: [0, -18], add: true, art: rays(104, '#ffcf4a', 16) },
    { name: 'Wreath', parent: 'Medal', at: [0, -22], art: wreath(deep, light) },
    { name: 'Fish', parent: 'Wreath', art: faces },
    { name: 'Ribbon', parent: 'Medal', at: [0, 46], art: ribbon(skin) },
    { name: 'FNT', parent: 'Ribbon', at: [0, -1] },
    { name: 'Times', parent: 'Medal', at: [62, -62], art: { None: nothing, ...times } },
    { name: 'MSG', parent: 'Medal', at: [0, -92], scale: 0.5 },
  ];
  const spring = keys(
    [0, { scaleX: 0.05, scaleY: 0.05 }],
    [0.45, { scaleX: 1.22, scaleY: 1.22 }],
    [0.7, { scaleX: 0.94, scaleY: 0.94 }],
    [1, {}],
  );
  // The ribbon stays rolled up until 0.45, when the medal is at its largest, and only then opens.
  const unroll: Motion = keys([0, { scaleX: 0.1 }], [0.45, { scaleX: 0.1 }], [0.85, { scaleX: 1.08 }], [1, {}]);
  const spinning = both(spin(0.2), breathe(0.05, { times: 2 }));
  // Loop has no track for the medal itself, and its length is `stays`. End has no rest here;
  // `lingering` swaps in a longer one.
  return {
    name,
    frameRate: RATE,
    parts,
    clips: {
      Start: {
        frames: 14,
        moves: {
          Medal: spring,
          Ribbon: unroll,
          Rays: spin(0.06),
          Times: keys([0, { scaleX: 0.1, scaleY: 0.1 }], [0.6, { scaleX: 0.1, scaleY: 0.1 }], [1, {}]),
        },
      },
      Loop: {
        frames: stays,
        moves: {
          Rays: spinning,
          Fish: breathe(0.05, { times: 2 }),
          Times: breathe(0.1, { times: 4 }),
          Ribbon: breathe(0.02, { times: 4 }),
        },
      },
      End: leaving(0),
    },
  };
}

/**
 * Threefold, sevenfold and tenfold reward. The type demands a text for each multiple in the colour
 * table.
 */
const WORDS: Record<CriticalMultiple, string> = { 3: '三倍奖励', 7: '七倍奖励', 10: '十倍奖励' };

/** The name of a critical, above its medal. */
export const criticalName = (multiple: CriticalMultiple) =>
  twice(180, 46, (pen) =>
    caption(pen, WORDS[multiple], 90, 23, {
      size: 34,
      weight: 900,
      fill: ['#ffffff', lighter(CRITICAL_COLOURS[multiple], 0.5), CRITICAL_COLOURS[multiple]],
      outline: darker(CRITICAL_COLOURS[multiple], 0.75),
      outlineWidth: 4,
    }),
  );
