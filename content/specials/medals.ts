/*
 * Builds two kinds of medal as rigs, one for a caught boss and one for a critical, along with the
 * pictures of words and fish that go with them. A boss medal has a single clip; a critical's has
 * three, `Start`, `Loop` and `End`, and its parts hang from `Medal`, so that moving this one moves
 * the whole. Art that is the same for all medals of a kind is made through `shared`, while art
 * that depends on a colour or skin is made per medal. Parts named `MSG` and `FNT` carry no art and
 * only mark where the client writes.
 */
import {
  apart,
  caption,
  CAPTIONS,
  darker,
  glow,
  lighter,
  panel,
  radial,
  type Colour,
  type Pen,
  type Skin,
} from '../kit';
import { creature } from '../creatures/catalogue';
import { flip, trace } from '../creatures/curve';
import { oval, volume } from '../creatures/volume';
import { embedded } from '../interface/lobby';
import { both, breathe, keys, spin } from '../rig/motion';
import { art, type Art, type Motion, type Part, type Rig } from '../rig/rig';
import { rays, sparkles } from './light';
import { portrait } from './portrait';
import { shared } from './shared';
import { twice } from './twice';

/**
 * Frames a second, on which the length of the clips depends: `idle` lasts 3 seconds, `Start` just
 * under half a second, `Loop` 1.8 and `End` a third.
 */
const RATE = 30;
const GOLD: Colour = '#ffbe2b';

/**
 * Overshoots to 1.2, dips to 0.95 and ends at rest, so that the next clip can begin from the plain
 * pose. Over the 14 frames of `Start` the peak falls on frame 7.
 */
const spring: Motion = keys(
  [0, { scaleX: 0.05, scaleY: 0.05 }],
  [0.5, { scaleX: 1.2, scaleY: 1.2 }],
  [0.75, { scaleX: 0.95, scaleY: 0.95 }],
  [1, {}],
);

// ── Bosses ───────────────────────────────────────────────────────────────────────────────────────────────────────

/** A round window on the deep sea in a wreath of gold. */
const frame = (deep: Colour, light: Colour): Art =>
  art(-126, -126, 252, 252, (pen) => {
    // Leaves stand 15 degrees apart and point upwards before they are turned; `apart` keeps the
    // turns from adding up. The count must stay even, or two leaves of the same shade would meet
    // where the ring closes.
    for (let i = 0; i < 24; i++) {
      apart(pen, () => {
        pen.rotate((i / 24) * 2 * Math.PI);
        volume(pen, trace('-12,-96 -9,-116 0,-123 9,-116 12,-96'), i % 2 ? GOLD : lighter(GOLD, 0.35), {
          lineWidth: 2,
        });
      });
    }
    // With a radius of 106 the disc hides the inner ends of the leaves, which begin at 96. The
    // window of 91 then leaves a gold ring 15 wide.
    volume(pen, oval(0, 0, 106, 106), GOLD, { gloss: 0.9 });
    pen.beginPath();
    pen.arc(0, 0, 91, 0, 7);
    // The light sits 40 above the middle. The lowest point of the window is 131 away from it, so a
    // radius of 140 still covers everything.
    pen.fillStyle = radial(pen, 0, -40, 140, [light, [0.4, deep], [1, darker(deep, 0.65)]]);
    pen.fill();
    pen.lineWidth = 4;
    pen.strokeStyle = '#5a2a00';
    pen.stroke();
    apart(pen, () => {
      // Clips to the window, whose circle is still the current path after the stroke. The shafts
      // widen from 14 at the top to 46 at the bottom and would otherwise run across the ring.
      pen.clip();
      for (let i = 0; i < 5; i++) {
        pen.beginPath();
        pen.moveTo(-60 + i * 30, -100);
        pen.lineTo(-46 + i * 30, -100);
        pen.lineTo(-30 + i * 34, 100);
        pen.lineTo(-76 + i * 34, 100);
        pen.fillStyle = '#ffffff16';
        pen.fill();
      }
    });
  });

const ribbon = shared(() =>
  art(-150, -34, 300, 72, (pen) => {
    // The tails come first, because the panel must cover their inner ends: they begin at 92 and it
    // reaches to 112.
    for (const side of [-1, 1])
      volume(pen, flip(side, '92,-8 146,-14 130,8 146,32 92,28'), '#a5101f', { hard: true, gloss: 0.3 });
    panel(
      pen,
      { x: -112, y: -28, w: 224, h: 54 },
      { skin: { top: '#ff5a3a', bottom: '#a5101f', frame: '#ffd24a' }, radius: 14, rim: 5 },
    );
  }),
);
const bossRays = shared(() => rays(70, '#ffcf4a'));
const bossSparks = shared(() => sparkles(84, '#fff0a0', 16));

/**
 * `deep` and `light` colour the window only; wreath, ribbon, rays and sparks are the same for all
 * bosses.
 */
export interface BossMedal {
  readonly name: string;
  readonly star: string;
  readonly deep: Colour;
  readonly light: Colour;
}

/** A caught boss in its medal; the client hangs the name on the ribbon. */
export function bossMedal({ name, star, deep, light }: BossMedal): Rig {
  // The creature is 190 wide and the window 182, so it may reach a little over the ring. Its parts
  // therefore follow `Frame` in the list.
  const boss = embedded(creature(star, 190), 'Star', [0, -4]);
  // The sparks swell three times in the clip. Their alpha is 0.35 at both ends, since the sine of
  // 0 and of 3π is 0, so repeating the clip shows no jump in brightness.
  return {
    name,
    frameRate: RATE,
    parts: [
      { name: 'Rays', scale: 3.5, add: true, art: bossRays() },
      { name: 'Frame', art: frame(deep, light) },
      ...boss.parts,
      { name: 'Ribbon', at: [0, 92], art: ribbon() },
      { name: 'Sparks', add: true, scale: 2, art: bossSparks() },
      { name: 'MSG', parent: 'Ribbon', at: [0, -1], scale: 0.5 },
    ],
    clips: {
      idle: {
        frames: 90,
        moves: {
          ...boss.moves,
          Rays: spin(0.25),
          Star: breathe(0.05, { times: 2 }),
          Sparks: both(spin(0.1), (share) => ({ alpha: 0.35 + 0.65 * Math.abs(Math.sin(share * 3 * Math.PI)) })),
        },
      },
    },
  };
}

export const bossWord = (word: string) =>
  twice(230, 50, (pen) => caption(pen, word, 115, 25, { size: 34, ...CAPTIONS.gold, outlineWidth: 4, maxWidth: 206 }));

// ── Criticals ────────────────────────────────────────────────────────────────────────────────────────────────────

const CRITICALS = [
  { multiple: 3, colour: '#3fb4ff', word: '暴击' },
  { multiple: 10, colour: '#ff4a3a', word: '至尊暴击' },
  { multiple: 7, colour: '#ffb52a', word: '超级暴击' },
] as const;

const star = (pen: Pen, radius: number, points: number, colour: Colour) => {
  pen.beginPath();
  for (let i = 0; i < points * 2; i++) {
    const angle = (i / (points * 2)) * 2 * Math.PI;
    // Odd corners lie inwards at 0.78. For even `i` the remainder is only ever 0 or 2, so the tips
    // alternate between 1 and 0.96 of the radius: 114 and about 109 for the burst below.
    const far = radius * (i % 2 ? 0.78 : 1 - ((i * 5) % 4) * 0.02);
    pen.lineTo(Math.cos(angle) * far, Math.sin(angle) * far);
  }
  pen.closePath();
  pen.fillStyle = radial(pen, 0, 0, radius, [
    '#ffffff',
    [0.35, lighter(colour, 0.5)],
    [0.8, colour],
    [1, darker(colour, 0.4)],
  ]);
  pen.fill();
  pen.lineWidth = 4;
  pen.strokeStyle = darker(colour, 0.7);
  pen.stroke();
};

/** The multiple on a burst of its colour; the client chooses one of the three. */
const times = shared(() =>
  Object.fromEntries(
    CRITICALS.map(({ multiple, colour }) => [
      `X${multiple}`,
      art(-118, -118, 236, 236, (pen) => {
        star(pen, 114, 18, colour);
        caption(pen, `X${multiple}`, 0, 4, {
          size: multiple === 10 ? 84 : 100,
          ...CAPTIONS.gold,
          outlineWidth: 8,
          shadow: { colour: '#000a1ec0', blur: 8, y: 4 },
        });
      }),
    ]),
  ),
);
const criticalRays = shared(() => rays(70, '#ffdf7a', 18));

const board = (skin: Skin): Art =>
  art(-176, -46, 352, 92, (pen) => {
    // The glow is a circle pressed flat. It reaches 172 to each side and the panel only 160, so it
    // shows past the ends.
    apart(pen, () => {
      pen.scale(1, 0.3);
      glow(pen, 0, 0, 172, skin.frame, 0.6);
    });
    panel(pen, { x: -160, y: -38, w: 320, h: 76 }, { skin, radius: 36, rim: 8 });
  });

/** Springs up with a critical's multiple, its name and what it pays. `extra` stands beside the burst. */
export function criticalMedal(name: string, skin: Skin, extra: readonly Part[] = []): Rig {
  // Swells a little before it shrinks away, the counterpart of `spring`.
  const gone: Motion = keys(
    [0, {}],
    [0.35, { scaleX: 1.12, scaleY: 1.12 }],
    [1, { scaleX: 0.02, scaleY: 0.02, alpha: 0 }],
  );
  const shine = { Rays: spin(0.2) } satisfies Record<string, Motion>;
  // Names the parts that `End` fades one by one. Those in `extra` join by name, so a caller need
  // not give them a motion.
  const all = ['Rays', 'Board', 'MSG', 'FNT', ...extra.map((part) => part.name)];
  // An extra hangs from `Medal` unless it names another parent, because its own fields are spread
  // last. In `Start` the rays stay hidden up to the half, when the medal is at its largest, and
  // the burst turns from -160 past 0 to 14 and back.
  return {
    name,
    frameRate: RATE,
    parts: [
      { name: 'Medal', bare: true },
      { name: 'Rays', parent: 'Medal', at: [0, -60], scale: 3.8, add: true, art: criticalRays() },
      { name: 'Times', parent: 'Medal', at: [0, -74], art: times() },
      ...extra.map((part): Part => ({ parent: 'Medal', ...part })),
      { name: 'Board', parent: 'Medal', at: [0, 88], art: board(skin) },
      { name: 'MSG', parent: 'Medal', at: [0, 38], scale: 0.5 },
      { name: 'FNT', parent: 'Medal', at: [0, 79] },
    ],
    clips: {
      Start: {
        frames: 14,
        moves: {
          Medal: spring,
          Rays: keys([0, { alpha: 0 }], [0.5, { alpha: 0 }], [1, {}]),
          Times: keys([0, { turn: -160 }], [0.55, { turn: 14 }], [1, {}]),
        },
      },
      Loop: { frames: 54, moves: { ...shine, Times: breathe(0.06, { times: 3 }), Board: breathe(0.02, { times: 3 }) } },
      End: {
        frames: 10,
        moves: {
          Medal: gone,
          ...Object.fromEntries(all.map((part) => [part, (share: number) => ({ alpha: 1 - share })])),
        },
      },
    },
  };
}

/**
 * Has no `maxWidth`: the longest word has four characters, about 4 × 42 = 168 of the 250.
 */
const criticalWord = (word: string) =>
  twice(250, 62, (pen) =>
    caption(pen, word, 125, 31, {
      size: 42,
      ...CAPTIONS.gold,
      outlineWidth: 5,
      shadow: { colour: '#000a1ec0', blur: 5, y: 3 },
    }),
  );

/** The names of the criticals, as the client asks for them. */
export const criticalWords = () =>
  Object.fromEntries(
    CRITICALS.map(({ multiple, word }) => [`Battle_Critical_Medal_MSG_${multiple}X_cn_png`, () => criticalWord(word)]),
  );

/** A small picture of the caught fish for the medal's corner. */
export const portraitArt = (name: string): Art =>
  art(-56, -44, 112, 88, (pen) => {
    // The oval with its rim reaches 52.5 by 42.5 from the middle and just fits the box of 56 by
    // 44.
    apart(pen, () => {
      pen.beginPath();
      pen.ellipse(0, 0, 50, 40, 0, 0, 7);
      pen.fillStyle = radial(pen, 0, -16, 70, ['#8fe8ff', [0.5, '#1f78c8'], '#06265a']);
      pen.fill();
      pen.lineWidth = 5;
      pen.strokeStyle = GOLD;
      pen.stroke();
    });
    // Painted last and without a clip, so that the fish lies over the rim as well.
    portrait(pen, name, 84, 62);
  });
