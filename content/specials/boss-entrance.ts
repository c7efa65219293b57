/*
 * Builds the rig in which a band opens, a boss rushes in from the right and its title from the
 * left, both hold, and the boss storms off. Motions are functions of the clip's share, from 0 to
 * 1, and are tied to parts by name, so a part and its entry in `moves` must be renamed together.
 * `bossTitle` paints the words separately, since the rig holds only an empty slot for them.
 */
import { caption, CAPTIONS, darker, fade, linear, type Colour, type Pen } from '../kit';
import { creature } from '../creatures/catalogue';
import { embedded } from '../interface/lobby';
import { both, breathe, keys } from '../rig/motion';
import { art, type Motion, type Rig } from '../rig/rig';
import { halo, rays, sparkles } from './light';
import { twice } from './twice';

/**
 * `star` and `width` choose the creature and its size. `colour` paints the band alone, while
 * `light` goes into streaks, rays and sparks.
 */
export interface BossEntrance {
  readonly name: string;
  readonly star: string;
  readonly width: number;
  readonly colour: Colour;
  readonly light: Colour;
  /** Beneath the title; the client leaves it out for some. */
  readonly cry?: string;
}

/** A strip of the band, which is the same all along: stretched it is wider than any screen. */
const band = (colour: Colour) =>
  art(-6, -118, 12, 236, (pen) => {
    pen.fillStyle = linear(pen, 0, -104, 0, 104, [
      fade(darker(colour, 0.55), 0),
      [0.12, darker(colour, 0.6)],
      [0.5, darker(colour, 0.2)],
      [0.88, darker(colour, 0.6)],
      fade(darker(colour, 0.55), 0),
    ]);
    pen.fillRect(-6, -104, 12, 208);
    // The rim lines are 4 high and cover -92 to -88 and 88 to 92, so they lie evenly about the
    // middle.
    for (const y of [-92, 88]) {
      pen.fillStyle = linear(pen, 0, y, 0, y + 5, ['#fff2b0', '#f5a623']);
      pen.fillRect(-6, y, 12, 4);
    }
  });

const streaks = (light: Colour) =>
  art(-210, -24, 420, 48, (pen: Pen) => {
    for (let i = 0; i < 22; i++) {
      const y = -22 + ((i * 13) % 43);
      const x = -200 + ((i * 97) % 300);
      const length = 40 + ((i * 31) % 80);
      pen.fillStyle = linear(pen, x, 0, x + length, 0, [fade(light, 0), fade(light, 0.6), fade(light, 0)]);
      // Half a unit thin, because the part is enlarged four times.
      pen.fillRect(x, y, length, 0.5);
    }
  });

/** A boss storms across the whole screen, its title with it. The client writes the title into the slot "MSG". */
export function bossEntrance({ name, star, width, colour, light, cry }: BossEntrance): Rig {
  const boss = embedded(creature(star, width), 'Star', [236, -6]);
  // Beasts look to the left: that is where the boss goes, past its own title.
  const comes: Motion = keys(
    [0, { x: 800, scaleX: 1.3, scaleY: 1.3 }],
    [0.08, { x: 800, scaleX: 1.3, scaleY: 1.3 }],
    [0.2, { x: -44, scaleX: 1.3, scaleY: 1.3 }],
    [0.26, {}],
    [0.86, { x: -26 }],
    [0.9, { x: 20 }],
    [1, { x: -1200 }],
  );
  // The title sets off after the boss has begun to move, overshoots by 26 and settles at 0.3. It
  // has faded out by 0.93, while the boss, which turns to leave at 0.9, is still crossing to the
  // left.
  const title: Motion = keys(
    [0, { x: -900 }],
    [0.14, { x: -900 }],
    [0.25, { x: 26 }],
    [0.3, {}],
    [0.86, { x: 16 }],
    [0.93, { scaleX: 1.2, scaleY: 1.2, alpha: 0 }],
    [1, { alpha: 0 }],
  );
  // Moves band and streaks alike, so that they open and close together.
  const open: Motion = keys(
    [0, { scaleY: 0.01 }],
    [0.08, { scaleY: 1.1 }],
    [0.11, {}],
    [0.9, {}],
    [1, { scaleY: 0.01 }],
  );
  // 108 frames at 30 a second last 3.6 seconds. The band's strip of 12 is stretched 150 times, to
  // 1800. `boss.moves` is spread first, so that the entry for `Star` below wins over one the
  // creature brings. `FNT` exists even without a cry, only without art, and `MSG` then sits in the
  // middle instead of 18 higher.
  return {
    name,
    frameRate: 30,
    parts: [
      { name: 'Band', art: band(colour) },
      { name: 'Streaks', scale: 4, add: true, art: streaks(light) },
      { name: 'Rays', at: [236, 0], scale: 4.3, add: true, art: rays(70, light) },
      ...boss.parts,
      { name: 'Sparks', at: [236, 0], scale: 3.2, add: true, art: sparkles(90, light, 18) },
      { name: 'MSG', at: [-206, cry ? -18 : 0], scale: 0.5 },
      { name: 'FNT', at: [-206, 58], ...(cry && { art: art(-160, -26, 320, 52, (pen) => cryOf(pen, cry)) }) },
      { name: 'Flash', scale: 8, add: true, art: halo(60, '#ffffff', 1) },
    ],
    clips: {
      In: {
        frames: 108,
        moves: {
          ...boss.moves,
          Band: both(open, () => ({ scaleX: 150, scaleY: 1.08 })),
          Streaks: both(open, (share) => ({ x: -300 + ((share * 5) % 1) * 600, alpha: 0.9 })),
          Rays: both(
            keys(
              [0, { alpha: 0 }],
              [0.2, { alpha: 0 }],
              [0.26, {}],
              [0.86, {}],
              [0.92, { alpha: 0 }],
              [1, { alpha: 0 }],
            ),
            (share) => ({ turn: share * 60 }),
          ),
          Star: both(comes, breathe(0.04, { times: 4 })),
          MSG: title,
          FNT: title,
          Sparks: keys(
            [0, { alpha: 0 }],
            [0.2, { alpha: 0, scaleX: 0.3, scaleY: 0.3 }],
            [0.24, {}],
            [0.5, { scaleX: 1.6, scaleY: 1.6, alpha: 0 }],
            [1, { alpha: 0 }],
          ),
          Flash: keys(
            [0, { alpha: 0 }],
            [0.19, { alpha: 0 }],
            [0.21, { alpha: 0.8 }],
            [0.3, { alpha: 0 }],
            [1, { alpha: 0 }],
          ),
        },
      },
    },
  };
}

const cryOf = (pen: Pen, cry: string) => void caption(pen, cry, 0, 0, { size: 30, ...CAPTIONS.white, outlineWidth: 4 });

/**
 * 215, 55 is the middle of the picture. A `maxWidth` of 400 leaves 15 at either side, where
 * outline and shadow need room.
 */
export const bossTitle = (word: string) =>
  twice(430, 110, (pen) =>
    caption(pen, word, 215, 55, {
      size: 84,
      ...CAPTIONS.gold,
      outlineWidth: 8,
      maxWidth: 400,
      shadow: { colour: '#000a1ee0', blur: 10, y: 5 },
    }),
  );
