/*
 * Assembles the rigs of a cannon, of its shots and of the nets in which they end. Each builder
 * turns a look into painted parts and into clips that move those parts by name, so a name in a
 * clip has to match a part of the same rig. The shapes are drawn once into their pictures, and
 * scale, turn and alpha do the rest while a clip runs. Shots and nets choose their painter from a
 * table by kind. These tables stand below the builders, which works because they are read only
 * when a rig is built.
 */
import { darker, fade, glow, lighter, radial, type Colour, type Pen } from '../kit';
import { flip, type Spot, trace } from '../creatures/curve';
import { glint, oval, stroke, volume } from '../creatures/volume';
import { both, breathe, keys, spin, swing } from '../rig/motion';
import { art, type Clip, type Part, type Rig } from '../rig/rig';
import type { GunLook } from './gun-look';
import { MUZZLE, paintBarrel, paintFlash, paintHouse } from './gun-paint';

const RATE = 30;

/**
 * The names under which a cannon's clips are stored. They must differ from each other, as they
 * become keys of one record and a repeated name would replace the earlier clip.
 */
export interface GunLabels {
  idle: string;
  fire: string;
  in: string;
  out: string;
  outFx: string;
}

export const GUN_CLIPS: GunLabels = {
  idle: 'Gun_Idle',
  fire: 'Gun_Fire',
  in: 'Gun_In',
  out: 'Gun_Out',
  outFx: 'Gun_Out_FX',
};
export const PLAIN_CLIPS: GunLabels = { idle: 'Idle', fire: 'Fire', in: 'In', out: 'Out', outFx: 'Out_FX' };

/** A cannon on its pivot, pointing up, with kick and muzzle flash. `size` enlarges it for rows that scale it down. */
export function gun(name: string, look: GunLook, labels: GunLabels, size = 1): Rig {
  // The flash lies behind the barrel and starts hidden, so only the clip for firing brings it out.
  // Everything hangs from 'Gun': coming, going and the size act on that part alone and carry the
  // rest along. The light sits at y 6, the centre of the house.
  const parts: Part[] = [
    { name: 'Gun', bare: true, scale: size },
    {
      name: 'Flash',
      parent: 'Gun',
      at: [0, MUZZLE + 4],
      hidden: true,
      art: art(-54, -72, 108, 126, (pen) => paintFlash(pen, look.light, 42)),
    },
    { name: 'Barrel', parent: 'Gun', art: art(-46, -84, 92, 96, (pen) => paintBarrel(pen, look)) },
    { name: 'House', parent: 'Gun', art: art(-48, -44, 96, 76, (pen) => paintHouse(pen, look)) },
    {
      name: 'Light',
      parent: 'Gun',
      at: [0, 6],
      add: true,
      art: art(-20, -20, 40, 40, (pen) => glow(pen, 0, 0, 19, look.light, 0.75)),
    },
  ];
  // It swells a little before it shrinks to a twentieth. It moves only the scale, and a swing is
  // laid over it in the clip that uses it.
  const vanish = keys([0, {}], [0.4, { scaleX: 1.08, scaleY: 1.08 }], [1, { scaleX: 0.05, scaleY: 0.05 }]);
  // In firing the barrel is down by 11 after a fifth of the clip, runs 1.5 past its place at 0.8
  // and then rests, while the house gives way by just 2.5. The flash fades slowly at first: at
  // 0.275, half of its time, its alpha is still 0.75, and it is 0 from 0.55 on.
  const clips: Record<string, Clip> = {
    [labels.idle]: { frames: 40, moves: { Light: breathe(0.16) } },
    [labels.fire]: {
      frames: 8,
      moves: {
        Barrel: keys([0, {}], [0.2, { y: 11, scaleY: 0.94 }], [0.5, { y: 5 }], [0.8, { y: -1.5 }], [1, {}]),
        House: keys([0, {}], [0.25, { y: 2.5 }], [1, {}]),
        // It stays faded once it is hidden: readers blend each pose into the next.
        Flash: (share) => ({
          show: share < 0.55 ? 'Flash' : '',
          scaleX: 0.8 + share * 0.7,
          scaleY: 0.7 + share * 1.1,
          alpha: Math.max(0, 1 - (share / 0.55) ** 2),
          turn: share * 20,
        }),
        Light: keys([0, { scaleX: 1.6, scaleY: 1.6 }], [1, {}]),
      },
    },
    [labels.in]: {
      frames: 12,
      moves: {
        Gun: keys([0, { scaleX: 0.2, scaleY: 0.2, turn: -120 }], [0.7, { scaleX: 1.12, scaleY: 1.12 }], [1, {}]),
      },
    },
    [labels.out]: {
      frames: 10,
      moves: { Gun: keys([0, {}], [0.3, { scaleX: 1.1, scaleY: 1.1 }], [1, { scaleX: 0.1, scaleY: 0.1, turn: 120 }]) },
    },
    [labels.outFx]: { frames: 14, moves: { Gun: both(vanish, swing(14, { times: 3 })) } },
  };
  return { name, frameRate: RATE, parts, clips };
}

export interface ShotLook {
  readonly colour: Colour;
  readonly kind?: 'bolt' | 'ball' | 'shell' | 'ice' | 'drill' | 'rocket';
  readonly size?: number;
}

/** A shot in flight, pointing up. */
export function shot(
  name: string,
  { colour, kind = 'bolt', size = 1 }: ShotLook,
  extra: Readonly<Record<string, Clip>> = {},
): Rig {
  // The glow is centred 14 below the origin, behind a shot that points up. Narrowing by 0.55 makes
  // it about 14 wide to each side, while it keeps its length.
  const trail = art(-18, -6, 36, 48, (pen) => {
    pen.scale(0.55, 1);
    glow(pen, 0, 14, 26, colour, 0.8);
  });
  // Extra clips are spread in last, so one that is called 'idle' takes the place of the one built
  // here.
  return {
    name,
    frameRate: RATE,
    parts: [
      { name: 'Trail', scale: size, add: true, art: trail },
      { name: 'Shot', scale: size, art: art(-22, -34, 44, 72, (pen) => SHOTS[kind](pen, colour)) },
    ],
    clips: {
      idle: {
        frames: 8,
        moves: {
          // Sine and cosine complete one whole turn, so the last pose meets the first and the clip
          // can repeat without a jump. The trail is longest, 1.3, at a quarter and faintest, 0.6,
          // at the half. Only a ball spins and only a drill shakes, four times to each side in a
          // clip; for other kinds the spread adds nothing.
          Trail: (share) => ({
            scaleY: 1 + 0.3 * Math.sin(share * 2 * Math.PI),
            alpha: 0.8 + 0.2 * Math.cos(share * 2 * Math.PI),
          }),
          ...(kind === 'ball' && { Shot: spin() }),
          ...(kind === 'drill' && { Shot: (share: number) => ({ x: Math.sin(share * 8 * Math.PI) * 0.8 }) }),
        },
      },
      ...extra,
    },
  };
}

/**
 * The painters share one picture, which reaches 22 to each side, 34 up and 38 down. A new kind
 * needs an entry here and has to stay within that space.
 */
const SHOTS: Record<NonNullable<ShotLook['kind']>, (pen: Pen, colour: Colour) => void> = {
  bolt: (pen, colour) => {
    glow(pen, 0, -2, 20, colour, 0.8);
    volume(pen, trace('-6,10 -7,-6 0,-22 7,-6 6,10 0,15'), colour, { gloss: 0.95, lineWidth: 2 });
    // The core is lighter than the body and even its outline is light, so it reads as glow and not
    // as a separate piece.
    volume(pen, oval(0, -6, 2.6, 7), lighter(colour, 0.85), { lineWidth: 0.8, line: lighter(colour, 0.4) });
  },
  ball: (pen, colour) => {
    glow(pen, 0, 0, 21, colour, 0.9);
    volume(pen, oval(0, 0, 10, 10), colour, { lineWidth: 2 });
    // Four slanting strokes, each from 3 to 8 off the middle and turned by 0.7 on the way. Without
    // them the ball would be an even disc, and its spin would hardly show.
    for (let i = 0; i < 4; i++) {
      const angle = (i * Math.PI) / 2;
      stroke(
        pen,
        [
          [Math.cos(angle) * 3, Math.sin(angle) * 3],
          [Math.cos(angle + 0.7) * 8, Math.sin(angle + 0.7) * 8],
        ],
        2,
        lighter(colour, 0.8),
      );
    }
  },
  shell: (pen, colour) => {
    volume(pen, trace('-8,14 -9,-6 -5,-18 0,-24 5,-18 9,-6 8,14'), colour);
    stroke(pen, trace('-8,-2 8,-2'), 4, '#ffd24a');
    stroke(pen, trace('-8,9 8,9'), 3, darker(colour, 0.5));
  },
  ice: (pen, colour) => {
    glow(pen, 0, 0, 21, colour, 0.9);
    volume(pen, trace('-7,8 -8,-6 0,-26 8,-6 7,8 0,18'), colour, { hard: true, gloss: 1, lineWidth: 2 });
    stroke(pen, trace('0,-24 -2,-4 0,16'), 1.4, '#ffffffd0');
    stroke(pen, trace('-8,-6 -1,-3 8,-6'), 1.2, '#ffffff90');
    glint(pen, 3, -10, 5);
  },
  drill: (pen, colour) => {
    // The cone keeps its steel tone whatever the colour; the colour goes to the collar at its
    // foot.
    volume(pen, trace('-13,8 -5,-16 0,-30 5,-16 13,8'), '#b9c8d8', { hard: true });
    // The thread narrows with the cone: the lowest line spans 12 to each side, the fifth 3.2.
    for (let i = 0; i < 5; i++)
      stroke(
        pen,
        [
          [-12 + i * 2.2, 3 - i * 7],
          [0, 6 - i * 7],
          [12 - i * 2.2, 0 - i * 7],
        ],
        2.6,
        '#4a5a6c',
      );
    volume(pen, trace('-14,8 14,8 12,18 -12,18'), colour);
    stroke(pen, trace('-8,22 0,32 8,22'), 5, '#ffb52a');
  },
  rocket: (pen, colour) => {
    // The flame comes first, so that the body covers the place where it starts.
    stroke(pen, trace('-4,20 0,34 4,20'), 5, '#ffb52a');
    for (const side of [-1, 1]) volume(pen, flip(side, '6,4 14,16 6,16'), '#ffd24a');
    volume(pen, trace('-8,16 -9,-8 0,-27 9,-8 8,16'), colour);
    stroke(pen, trace('-8,2 8,-3'), 3, '#ffffffc0');
  },
};

export interface NetLook {
  readonly colour: Colour;
  readonly radius: number;
  readonly kind?: 'web' | 'burst' | 'frost';
}

/** A net thrown open where a shot ends, or the burst of a heavier one. It is gone when its clip ends. */
export function net(name: string, { colour, radius, kind = 'web' }: NetLook, clip = 'Hit', seconds = 0.55): Rig {
  // A margin of 6 on each side leaves room for outlines and for the beads on the rim. A radius of
  // 60 gives a square of 132 that starts at -66.
  const box = [-radius - 6, -radius - 6, radius * 2 + 12, radius * 2 + 12] as const;
  // The net overshoots to 1.08, is back at its plain size by 0.6, and then widens again while it
  // fades to nothing.
  const open = keys(
    [0, { scaleX: 0.2, scaleY: 0.2, alpha: 1 }],
    [0.28, { scaleX: 1.08, scaleY: 1.08 }],
    [0.6, {}],
    [1, { scaleX: 1.12, scaleY: 1.12, alpha: 0 }],
  );
  // The clip's length is rounded to whole frames: 0.55 seconds at 30 a second are 16.5, which
  // becomes 17. The light is out by 0.8, before the net and the sparks.
  return {
    name,
    frameRate: RATE,
    parts: [
      { name: 'Light', add: true, art: art(...box, (pen) => glow(pen, 0, 0, radius, colour, 0.85)) },
      { name: 'Net', art: art(...box, (pen) => NETS[kind](pen, colour, radius)) },
      { name: 'Spark', add: true, art: art(...box, (pen) => sparks(pen, colour, radius)) },
    ],
    clips: {
      [clip]: {
        frames: Math.round(seconds * RATE),
        moves: {
          Light: keys(
            [0, { scaleX: 0.5, scaleY: 0.5 }],
            [0.25, { scaleX: 1.1, scaleY: 1.1 }],
            [0.8, { alpha: 0 }],
            [1, { alpha: 0 }],
          ),
          Net: both(open, (share) => ({ turn: share * 14 })),
          Spark: keys(
            [0, { scaleX: 0.3, scaleY: 0.3 }],
            [0.6, { scaleX: 1.1, scaleY: 1.1, alpha: 0.7 }],
            [1, { scaleX: 1.3, scaleY: 1.3, alpha: 0 }],
          ),
        },
      },
    },
  };
}

/**
 * Scatters the sparks without chance, so the same look gives the same picture each time. A step of
 * 2.4 is about 137.5 degrees, which keeps neighbours in the count far apart on the circle. The
 * distance takes five values from 0.55 to 0.91 of the radius, and a spark's size of 0.09 brings
 * the farthest just to the edge.
 */
function sparks(pen: Pen, colour: Colour, radius: number): void {
  for (let i = 0; i < 12; i++) {
    const angle = i * 2.4;
    const far = radius * (0.55 + ((i * 7) % 5) * 0.09);
    glint(pen, Math.cos(angle) * far, Math.sin(angle) * far, radius * 0.09, i % 2 ? '#ffffff' : lighter(colour, 0.5));
  }
}

const NETS: Record<NonNullable<NetLook['kind']>, (pen: Pen, colour: Colour, radius: number) => void> = {
  web: (pen, colour, radius) => {
    const spokes = 12;
    // The index may be a fraction: half a step gives a direction midway between two spokes, which
    // the cross threads use.
    const spot = (i: number, far: number): Spot => {
      const angle = (i / spokes) * 2 * Math.PI;
      return [Math.cos(angle) * far, Math.sin(angle) * far];
    };
    pen.fillStyle = radial(pen, 0, 0, radius, [fade(colour, 0.05), [0.8, fade(colour, 0.22)], fade(colour, 0.4)]);
    pen.beginPath();
    pen.arc(0, 0, radius * 0.95, 0, 7);
    pen.fill();
    // The whole web is drawn twice, dark and wide, then light and thin on top, so no dark line
    // crosses a light one at the knots.
    for (const [width, tone] of [
      [3.4, fade(darker(colour, 0.5), 0.7)],
      [1.6, lighter(colour, 0.75)],
    ] as const) {
      pen.lineWidth = width;
      pen.strokeStyle = tone;
      for (let i = 0; i < spokes; i++) {
        pen.beginPath();
        pen.moveTo(0, 0);
        pen.lineTo(...spot(i, radius));
        pen.stroke();
      }
      for (const far of [0.3, 0.52, 0.75, 0.97]) {
        pen.beginPath();
        // It runs up to and including the number of spokes, so the last curve ends where the first
        // began and closes the ring.
        for (let i = 0; i <= spokes; i++) {
          const [x, y] = spot(i, radius * far);
          // The control point lies midway between two spokes and further in, so the thread sags
          // towards the middle. At a radius of 100 the ring at 0.75 is tied at 75 and pulled
          // towards 66.
          const [cx, cy] = spot(i - 0.5, radius * far * 0.88);
          if (i === 0) pen.moveTo(x, y);
          else pen.quadraticCurveTo(cx, cy, x, y);
        }
        pen.stroke();
      }
    }
    // The beads come last and cover the ends of the spokes.
    for (let i = 0; i < spokes; i++) volume(pen, oval(...spot(i, radius * 0.98), 3, 3), '#ffd24a', { lineWidth: 1.4 });
  },
  burst: (pen, colour, radius) => {
    // The layers go from the largest to the smallest and from dark to white. Any other order would
    // bury the bright middle.
    for (const [share, tone] of [
      [1, darker(colour, 0.15)],
      [0.78, colour],
      [0.56, lighter(colour, 0.5)],
      [0.32, '#ffffff'],
    ] as const) {
      pen.beginPath();
      for (let i = 0; i < 28; i++) {
        const angle = (i / 28) * 2 * Math.PI;
        // Odd points are notches at 0.66, even ones are tips that take turns between 0.86 and
        // 0.95, because the remainder is 0 or 2 for an even index. With a radius of 100 the outer
        // layer begins 86, 66, 95, 66.
        const far = radius * share * (i % 2 ? 0.66 : 0.86 + ((i * 5) % 4) * 0.045);
        pen.lineTo(Math.cos(angle) * far, Math.sin(angle) * far);
      }
      pen.closePath();
      pen.fillStyle = fade(tone, 0.92);
      pen.fill();
    }
  },
  frost: (pen, colour, radius) => {
    pen.fillStyle = radial(pen, 0, 0, radius, ['#ffffffb0', [0.5, fade(colour, 0.55)], fade(colour, 0)]);
    // A square is enough here, since the shading has faded to nothing at the radius and its
    // corners stay clear.
    pen.fillRect(-radius, -radius, radius * 2, radius * 2);
    for (let i = 0; i < 6; i++) {
      // The state is saved and restored for each arm; otherwise the turns would add up and the
      // arms would not stand 60 degrees apart.
      pen.save();
      pen.rotate((i * Math.PI) / 3);
      for (const [width, tone] of [
        [6, fade(darker(colour, 0.4), 0.8)],
        [3, '#ffffff'],
      ] as const) {
        stroke(
          pen,
          [
            [0, 0],
            [0, -radius * 0.92],
          ],
          width,
          tone,
        );
        for (const far of [0.4, 0.62, 0.8]) {
          // Branches get shorter towards the tip: at a radius of 100 the one at 0.4 reaches about
          // 20 sideways, the one at 0.8 about 15. They rise as far as they spread, so the
          // outermost ends at about 95, still inside the radius.
          const arm = radius * 0.2 * (1.3 - far * 0.7);
          stroke(
            pen,
            [
              [-arm, -radius * far - arm],
              [0, -radius * far],
              [arm, -radius * far - arm],
            ],
            width * 0.8,
            tone,
          );
        }
      }
      pen.restore();
    }
  },
};
