/*
 * Paints the player's gun and the effects around it: steam rings, a laser beam, the rings of a
 * change of shape and the ball of lightning that flies to the gun. Each exported function builds a
 * new rig, with painted parts and clips that move those parts by name, and keeps nothing between
 * calls, so their order is free. The gun's pictures come from lists matched by position. Effects
 * that look alive are made from a few still pictures swapped, stretched or turned as the clip's
 * share runs from 0 to 1.
 */
import { trace } from '../../creatures/curve';
import { glint, oval, volume } from '../../creatures/volume';
import { softRing } from '../../hosted/art/auras';
import { apart, fade, glow, lighter, linear, random, type Colour, type Pen } from '../../kit';
import { both, breathe, keys, spin } from '../../rig/motion';
import { art, type Art, type Clip, type Rig } from '../../rig/rig';
import { paintFlash } from '../../weapons/gun-paint';
import { band, barrel, dome, muzzle } from '../../weapons/metal';
import { arc, BRASS, cog, COPPER, EMBER, IRON, LAMP, rivet, SPARK, STEEL } from '../look';
import { clip, each, RATE, size, wearing } from './moves';

/**
 * The position in this list also picks the entry of LIGHTS and BARRELS. The lookups assert that an
 * entry exists, so the compiler won't notice if a new type is added here without one in both
 * lists.
 */
const TYPES = ['Type01', 'Type02', 'Type03', 'Type04', 'Type05'];
const LIGHTS: readonly Colour[] = [LAMP, EMBER, '#ff4a3a', '#5ab8ff', SPARK];

/** Barrels point up from the middle of their turntable. */
const BARRELS: readonly ((pen: Pen) => void)[] = [
  (pen) => {
    barrel(pen, 0, -70, 0, 20, 27, STEEL);
    band(pen, 0, -22, 30, 8, BRASS);
    band(pen, 0, -48, 28, 8, BRASS);
    muzzle(pen, 0, -70, 28, BRASS, LAMP);
  },
  (pen) => {
    for (const x of [-11, 11]) {
      barrel(pen, x, -74, 0, 16, 20, STEEL);
      band(pen, x, -26, 24, 8, COPPER);
      muzzle(pen, x, -74, 22, BRASS, EMBER);
    }
    band(pen, 0, -52, 48, 9, BRASS);
  },
  (pen) => {
    for (const x of [-19, 19]) {
      barrel(pen, x, -66, 4, 14, 19, IRON);
      muzzle(pen, x, -66, 19, BRASS, EMBER);
    }
    barrel(pen, 0, -84, 0, 22, 29, COPPER);
    // The bands narrow towards the muzzle: 34 at y -30, 32 at -50 and 30.1 at -69.
    for (const y of [-30, -50, -69]) band(pen, 0, y, 35 - (y + 20) * -0.1, 8, BRASS);
    muzzle(pen, 0, -84, 30, BRASS, '#ff6a4a');
  },
  (pen) => {
    // One outline serves both prongs, since multiplying x by side mirrors it about the middle.
    for (const side of [-1, 1])
      volume(
        pen,
        trace('8,4 17,-8 15,-78 8,-86 9,-20').map(([x, y]) => [side * x, y]),
        IRON,
        { hard: true, gloss: 0.8 },
      );
    glow(pen, 0, -56, 34, '#5ab8ff', 0.8);
    for (const y of [-38, -50, -62, -74]) band(pen, 0, y, 40, 7, y % 4 ? COPPER : BRASS);
    // Painted after the prongs and bands, so the bright core lies over them. The gradient is white
    // at x 0 and blue towards both edges of the slot.
    pen.fillStyle = linear(pen, -5, 0, 5, 0, ['#3f9aff', '#ffffff', '#3f9aff']);
    pen.fillRect(-4, -86, 8, 82);
  },
  (pen) => {
    barrel(pen, 0, -44, 0, 22, 30, IRON);
    for (const y of [-14, -26, -38]) band(pen, 0, y, 32, 6, COPPER);
    glow(pen, 0, -58, 30, SPARK, 0.9);
    dome(pen, 0, -58, 12, SPARK, BRASS);
  },
];

const house = (light: Colour, rank: number): Art =>
  art(-46, -46, 92, 92, (pen) => {
    // The radius grows from 36 through 38 to 40 and stops there at rank 2, so the later types keep
    // the same wheel within the picture's edge of 46.
    cog(pen, 0, 0, 36 + Math.min(rank, 2) * 2, 12, rank === 2 ? COPPER : IRON);
    volume(pen, oval(0, 0, 27, 27), rank > 2 ? '#2a4458' : IRON, { gloss: 0.9 });
    // Eight rivets, 45 degrees apart, on a circle of radius 21.
    for (let i = 0; i < 8; i++) rivet(pen, Math.cos((i / 4) * Math.PI) * 21, Math.sin((i / 4) * Math.PI) * 21, 2.2);
    glow(pen, 0, 0, 26, light, 0.6);
    dome(pen, 0, 0, 12, light, BRASS);
  });

/**
 * The outline starts at its foot in 0,0, so a turn about that point opens the claw from its root.
 * Side mirrors the shape for the left and right hand.
 */
const claw = (side: 1 | -1): Art =>
  art(-34, -56, 68, 62, (pen) => {
    volume(
      pen,
      trace('0,0 14,-12 20,-32 12,-48 8,-50 10,-32 3,-16 -4,-6').map(([x, y]) => [side * x, y]),
      BRASS,
      { gloss: 0.95 },
    );
    rivet(pen, side * 4, -6, 3);
  });

/**
 * The barrel points up, so a positive y is a kick backwards. It is deepest at 0.18, swings
 * slightly past its place at 0.8 and ends in the plain pose.
 */
const recoil = keys([0, {}], [0.18, { y: 10, scaleY: 0.93 }], [0.5, { y: 4 }], [0.8, { y: -1.5 }], [1, {}]);
/**
 * Goes 15 percent too far before it settles: for 34 degrees it reaches 39.1 at 0.6 and then falls
 * back to 34.
 */
const open = (degrees: number) => keys([0, {}], [0.6, { turn: degrees * 1.15 }], [1, { turn: degrees }]);
/**
 * Opening ends at this angle, waiting trembles around it and closing starts from it, so all three
 * must use the same value.
 */
const SPREAD = 34;

/** The player's gun: three of his own, one that a storm mine brings, and one full of lightning. */
export function fort(): Rig {
  const worn = (type: string) => ({ Barrel: wearing(type), House: wearing(type) });
  // Both claw parts start hidden, so a clip that needs them has to name their picture even when
  // they stand still. An empty object gives no motion and just shows them.
  const claws = (left: Clip['moves'], right: Clip['moves']) => ({
    ClawLeft: wearing('ClawLeft', left?.['x']),
    ClawRight: wearing('ClawRight', right?.['x']),
  });
  // Types without claws get an empty object here, which adds no moves, and their claws stay
  // hidden.
  const shut = (type: string) => (type === 'Type05' ? claws({}, {}) : {});
  const idle = (type: string) => clip(1.4, { ...worn(type), ...shut(type), Light: breathe(0.14) });
  // The Barrel entry must follow the spread of worn, which also sets Barrel: the later key wins,
  // and in the other order the recoil would be lost.
  const fire = (type: string): Clip =>
    clip(0.27, {
      ...worn(type),
      ...shut(type),
      Barrel: wearing(type, recoil),
      Light: keys([0, size(1.6)], [1, {}]),
      // Fades along a curve, from 1 through 0.75 at share 0.3 to 0 at 0.6. The maximum keeps alpha
      // from going negative for the rest of the clip.
      Flash: (share) => ({
        show: share < 0.6 ? `Flash${type}` : '',
        ...size(0.8 + share * 0.8),
        alpha: Math.max(0, 1 - (share / 0.6) ** 2),
        turn: share * 20,
      }),
    });
  // The light swells from 1.5 to 1.9 and back, so its end meets its beginning when the waiting
  // clip repeats.
  const held = { ...worn('Type05'), Light: keys([0, size(1.5)], [0.5, size(1.9)], [1, size(1.5)]) };
  return {
    name: 'fort',
    frameRate: RATE,
    parts: [
      {
        name: 'Flash',
        at: [0, -86],
        hidden: true,
        add: true,
        art: each(
          TYPES.map((type) => `Flash${type}`),
          (_, i) => art(-50, -66, 100, 116, (pen) => paintFlash(pen, LIGHTS[i]!, 38)),
        ),
      },
      { name: 'ClawLeft', at: [-8, -36], hidden: true, art: claw(-1) },
      { name: 'ClawRight', at: [8, -36], hidden: true, art: claw(1) },
      { name: 'Barrel', scale: 0.94, art: each(TYPES, (_, i) => art(-48, -102, 96, 112, BARRELS[i]!)) },
      { name: 'House', scale: 0.78, art: each(TYPES, (_, i) => house(LIGHTS[i]!, i)) },
      { name: 'Light', add: true, art: art(-22, -22, 44, 44, (pen) => glow(pen, 0, 0, 21, '#fff0c8', 0.6)) },
    ],
    clips: {
      ...Object.fromEntries(
        TYPES.flatMap((type) => [
          [`${type}_idle`, idle(type)],
          [`${type}_fire`, fire(type)],
        ]),
      ),
      Type05_open: clip(0.5, {
        ...held,
        ...claws({ x: open(-SPREAD) }, { x: open(SPREAD) }),
        Barrel: wearing('Type05', recoil),
      }),
      Type05_wait: clip(0.4, {
        ...held,
        ...claws(
          { x: (share) => ({ turn: -SPREAD + 2 * Math.sin(share * 4 * Math.PI) }) },
          { x: (share) => ({ turn: SPREAD + 2 * Math.cos(share * 4 * Math.PI) }) },
        ),
      }),
      Type05_close: clip(0.4, {
        ...worn('Type05'),
        ...claws({ x: keys([0, { turn: -SPREAD }], [1, {}]) }, { x: keys([0, { turn: SPREAD }], [1, {}]) }),
      }),
    },
  };
}

/**
 * The keys serve as picture names and as clip names. Their order matters too: later entries get
 * more flames and a shorter clip, 1.6, 1.3 and then 1 second.
 */
const PRESSURES = { Pressurize: LAMP, Pressurize_1: EMBER, Pressurize_2: '#ff3a5a' } as const satisfies Record<
  string,
  Colour
>;

/** Steam and fire around a gun that fires at an extra bet. */
export function pressure(): Rig {
  const names = Object.keys(PRESSURES) as (keyof typeof PRESSURES)[];
  const ring = (name: keyof typeof PRESSURES, count: number): Art =>
    art(-66, -66, 132, 132, (pen) => {
      softRing(pen, 46, 14, PRESSURES[name], 0.7);
      for (let i = 0; i < count; i++) {
        apart(pen, () => {
          // Turning before moving spreads the flames around the ring; the other way round they
          // would all spin on one spot. The angle is counted from the top, so every flame must
          // start from the same untouched transform, which is why each is drawn apart.
          pen.rotate((i / count) * 2 * Math.PI);
          pen.translate(0, -48);
          volume(pen, trace('-6,4 -5,-6 1,-14 2,-7 7,-3 5,5'), PRESSURES[name], {
            line: fade(PRESSURES[name], 0.4),
            lineWidth: 2,
            gloss: 0.5,
          });
        });
      }
    });
  return {
    name: 'pressure',
    frameRate: RATE,
    parts: [
      {
        name: 'Glow',
        add: true,
        art: each(names, (name) =>
          art(-70, -70, 140, 140, (pen) => glow(pen, 0, 0, 68, PRESSURES[name as keyof typeof PRESSURES], 0.5)),
        ),
      },
      { name: 'Outer', scale: 0.78, art: each(names, (name, i) => ring(name as keyof typeof PRESSURES, 8 + i * 3)) },
      {
        name: 'Inner',
        add: true,
        scale: 0.8,
        art: each(names, (name, i) => ring(name as keyof typeof PRESSURES, 5 + i * 2)),
      },
    ],
    clips: each(names, (name, i) =>
      clip(1.6 - i * 0.3, {
        Glow: wearing(name, breathe(0.12, { times: 2 })),
        Outer: wearing(name, both(spin(1), breathe(0.05, { times: 3 }))),
        Inner: wearing(name, spin(-1)),
      }),
    ),
  };
}

/**
 * The beam is a picture 64 high, stretched 1300 / 64 = 20.3 times. That works because its colours
 * change only across its width, so stretching lengthwise blurs nothing.
 */
const REACH = 1300;
const TILE = 64;

/** A beam from the gun's muzzle across any screen. */
export function laser(): Rig {
  // The picture lies wholly above y 0, so stretching from there lengthens the beam away from the
  // muzzle and not back into the gun. Its colour fades to nothing at both sides, which hides the
  // edges.
  const tile = (width: number, stops: readonly [outer: Colour, inner: Colour]): Art =>
    art(
      -width / 2,
      -TILE,
      width,
      TILE,
      (pen) => {
        pen.fillStyle = linear(pen, -width / 2, 0, width / 2, 0, [
          fade(stops[0], 0),
          [0.25, fade(stops[0], 0.5)],
          [0.5, stops[1]],
          [0.75, fade(stops[0], 0.5)],
          fade(stops[0], 0),
        ]);
        pen.fillRect(-width / 2, -TILE, width, TILE);
      },
      1,
    );
  const bolts = each(['a', 'b', 'c'], (seed) =>
    art(
      -56,
      -330,
      112,
      330,
      (pen) => {
        // Steps 0 and 11 leave no remainder, so both ends of a bolt sit at x 0 while the ten
        // points between stray up to 40 to either side. The last point lies at -330, the full
        // height of the picture.
        const chance = random(seed);
        for (let i = 0; i < 2; i++)
          arc(
            pen,
            Array.from({ length: 12 }, (_, step) => [step % 11 ? chance.between(-40, 40) : 0, -step * 30] as const),
            2,
          );
      },
      1,
    ),
  );
  const stretch = REACH / TILE;
  const beam = (width: (share: number) => number) => (share: number) => ({ scaleX: width(share), scaleY: stretch });
  // Swaps the three pictures twelve times in a clip. At share 0.5 the product is 5.995, cut to 5,
  // and 5 % 3 picks c. Using 11.99 keeps the count at 11 when share is exactly 1.
  const crackle = (alpha: (share: number) => number) => (share: number) => ({
    show: ['a', 'b', 'c'][Math.floor(share * 11.99) % 3]!,
    scaleY: REACH / 330,
    alpha: alpha(share),
  });
  // Six whole waves between 0.9 and 1.1, with the value 1 at both ends of the clip.
  const flicker = (share: number) => 1 + 0.1 * Math.sin(share * 12 * Math.PI);
  // One width function drives the whole laser, so its parts swell and die together. The bolts use
  // it as alpha and cap it at 1, since it rises to 1.25 while opening.
  const all = (width: (share: number) => number) => ({
    Beam: beam(width),
    Core: beam((share) => width(share) * (0.8 + 0.2 * Math.cos(share * 20))),
    Bolts: crackle((share) => Math.min(1, width(share))),
    Ball: (share: number) => size(width(share) * flicker(share)),
  });
  // Opening creeps to 0.175, shoots up to 1.25 at share 0.7 and falls to 1, where waiting and
  // closing begin. Closing stops at 0.01, so the scale doesn't reach zero.
  return {
    name: 'laser',
    frameRate: RATE,
    parts: [
      { name: 'Beam', at: [0, -60], add: true, art: tile(88, [SPARK, '#bff8ff']) },
      { name: 'Bolts', at: [0, -60], add: true, art: bolts },
      { name: 'Core', at: [0, -60], add: true, art: tile(34, ['#ffffff', '#ffffff']) },
      {
        name: 'Ball',
        at: [0, -62],
        add: true,
        art: art(-72, -72, 144, 144, (pen) => {
          glow(pen, 0, 0, 70, SPARK);
          glow(pen, 0, 0, 30, '#ffffff');
        }),
      },
    ],
    clips: {
      Laser_open: clip(
        0.5,
        all((share) =>
          share < 0.35 ? share * 0.5 : Math.min(1.25, 0.2 + (share - 0.35) * 3) - Math.max(0, share - 0.75),
        ),
      ),
      Laser_wait: clip(0.4, all(flicker)),
      Laser_close: clip(
        0.4,
        all((share) => Math.max(0.01, (1 - share) ** 2)),
      ),
    },
  };
}

/** Rings that close in on a gun which changes its shape. */
export function fortChange(): Rig {
  const ring = art(-80, -80, 160, 160, (pen) => softRing(pen, 66, 20, '#5ab8ff'));
  // Late delays the ring's closing. The extra 0.01 keeps the second key after the first when late
  // is 0, and the limit of 0.95 keeps the third before the last. With 0.2 the keys fall at 0,
  // 0.21, 0.7 and 1.
  const close = (late: number) =>
    keys(
      [0, size(1.5, { alpha: 0 })],
      [late + 0.01, size(1.5)],
      [Math.min(0.95, late + 0.5), size(0.3)],
      [1, size(0.1, { alpha: 0 })],
    );
  return {
    name: 'fort_change',
    frameRate: RATE,
    parts: [
      { name: 'First', add: true, art: ring },
      { name: 'Second', add: true, art: ring },
      {
        name: 'Flash',
        add: true,
        art: art(-90, -90, 180, 180, (pen) => {
          glow(pen, 0, 0, 88, SPARK);
          glint(pen, 0, 0, 80);
        }),
      },
    ],
    clips: {
      idle: clip(0.7, {
        First: close(0),
        Second: close(0.2),
        Flash: keys(
          [0, size(0.1)],
          [0.5, size(0.2)],
          [0.65, size(1.1, { turn: 30 })],
          [1, size(0.6, { alpha: 0, turn: 60 })],
        ),
      }),
    },
  };
}

/** Flies from the full meter to the gun. */
export function lightningPickup(): Rig {
  const ball = each(['a', 'b', 'c', 'd'], (seed) =>
    art(-46, -46, 92, 92, (pen) => {
      const chance = random(seed);
      glow(pen, 0, 0, 44, SPARK, 0.9);
      for (let i = 0; i < 7; i++) {
        // Neighbouring arcs are about 0.9 radians apart and each strays by at most 0.3, so they
        // keep their order around the ball and leave no large gap.
        const angle = (i / 7) * 2 * Math.PI + chance.between(-0.3, 0.3);
        arc(
          pen,
          Array.from(
            { length: 5 },
            (_, step) =>
              [
                Math.cos(angle) * step * 10 + chance.between(-4, 4),
                Math.sin(angle) * step * 10 + chance.between(-4, 4),
              ] as const,
          ),
          1.3,
        );
      }
      // Painted last, to cover the ragged start of the arcs in the middle.
      dome(pen, 0, 0, 13, lighter(SPARK, 0.2), BRASS);
    }),
  );
  return {
    name: 'lightning',
    frameRate: RATE,
    parts: [{ name: 'Ball', art: ball }],
    clips: {
      idle: clip(0.4, {
        // The factor stays just under 4 because share 1 would otherwise give index 4, past the end
        // of the list.
        Ball: (share) => ({ show: ['a', 'b', 'c', 'd'][Math.floor(share * 3.99)]!, turn: share * 90 }),
      }),
    },
  };
}
