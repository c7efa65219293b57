/*
 * Draws what a gun sends out and what comes of it: harpoons and the water ball, the nets they end
 * in, the ring around a catch, the bursts of dying fish and the lion's roar. Builders for harpoons
 * and nets are made from a name and looks, so one recipe serves many bets; a level's key names its
 * picture and its clip alike. Motions are functions of a share from 0 to 1. Chances are drawn
 * while a picture or rig is built, never during play.
 */
import { trace } from '../../creatures/curve';
import { glint, oval, stroke, volume } from '../../creatures/volume';
import { softRing } from '../../hosted/art/auras';
import { thrownNet } from '../../hosted/art/shots';
import { apart, darker, fade, glow, lighter, radial, random, type Colour, type Pen } from '../../kit';
import { breathe, keys, spin } from '../../rig/motion';
import { art, type Art, type Motion, type Part, type Rig } from '../../rig/rig';
import { halo, rays } from '../../specials/light';
import { BRASS, cog, COPPER, EMBER, IRON, LAMP, rivet, RUST, SPARK, STEEL } from '../look';
import { clip, each, RATE, size, wearing } from './moves';

/** A harpoon in flight, pointing up. Each level has more barbs. */
function harpoon(pen: Pen, level: number, light: Colour): void {
  // Levels count from 1 and give 0.96, 1.12 and 1.28. At the third the tip reaches about 36 units
  // up and the butt 26 down, inside the box of 46 and 30.
  const big = 0.8 + level * 0.16;
  pen.scale(big, big);
  glow(pen, 0, -6, 22, light, 0.9);
  volume(pen, trace('-3,20 -3,-8 3,-8 3,20'), BRASS, { hard: true, lineWidth: 1.6 });
  // Level 1 has no barbs here, level 2 one pair and level 3 two, each pair 9 units further down
  // the shaft.
  for (let i = 1; i < level; i++)
    volume(
      pen,
      trace('0,0 10,9 10,13 0,8 -10,13 -10,9').map(([x, y]) => [x, y - 8 + i * 9]),
      STEEL,
      { hard: true, lineWidth: 1.6, gloss: 0.9 },
    );
  // The head comes after the shaft and the barbs, so that it covers the shaft's upper end.
  volume(pen, trace('0,-28 9,-6 3,-9 0,-6 -3,-9 -9,-6'), lighter(light, 0.25), { hard: true, lineWidth: 2, gloss: 1 });
  stroke(pen, trace('0,-24 0,-11'), 1.6, '#ffffff');
}

const tail = (light: Colour): Art =>
  art(-16, -4, 32, 62, (pen) => {
    // Squeezes a round glow into a streak: a radius of 52 stays 52 in length but becomes 12.5 in
    // width. The rectangle is widened to 66 to make up for the squeeze and still fill the box.
    pen.scale(0.24, 1);
    pen.fillStyle = radial(pen, 0, 6, 52, [fade(light, 0.9), [0.4, fade(light, 0.45)], fade(light, 0)]);
    pen.fillRect(-66, -4, 132, 62);
  });

/**
 * Order matters: the place in this list decides the level that is drawn.
 */
const LEVELS = ['bullet_01', 'bullet_02', 'bullet_03'];
const BALL = 'bullet_05';

/** Water that the whale has wound up. */
const waterBall = art(-44, -44, 88, 88, (pen) => {
  glow(pen, 0, 0, 42, SPARK, 0.9);
  volume(pen, oval(0, 0, 27, 27), '#2f9ad8', { gloss: 1 });
  // Three arcs of 3.4 radians, each smaller and begun 2.1 further round, which together read as a
  // spiral.
  for (const [turn, r] of [
    [0, 20],
    [2.1, 14],
    [4.2, 8],
  ] as const) {
    pen.beginPath();
    pen.arc(0, 0, r, turn, turn + 3.4);
    pen.lineWidth = 4;
    pen.strokeStyle = '#e8fcff';
    pen.stroke();
  }
});

/** Shots of one extra bet by their levels. The plain ones also hold the whale's ball. */
export const harpoons =
  (name: string, light: Colour, levels: readonly string[] = LEVELS, withBall = false) =>
  (): Rig => {
    // Turns the place of a name into its level: index 0 is drawn as level 1.
    const drawn = each(levels, (_, i) => art(-24, -46, 48, 76, (pen) => harpoon(pen, i + 1, light)));
    // The trail's flicker, shared by the levels. It makes one full wave, so its end meets its
    // beginning. The length swings between 0.7 and 1.3, the alpha between 0.6 and 1.
    const flying = clip(0.3, {
      Trail: (share) => ({
        scaleY: 1 + 0.3 * Math.sin(share * 2 * Math.PI),
        alpha: 0.8 + 0.2 * Math.cos(share * 2 * Math.PI),
      }),
    });
    // Each level copies the shared clip and adds its own shot to the moves. Without the ball,
    // spreading false adds nothing, so neither its picture nor its clip exists. With it, the
    // ball's clip hides the trail, which belongs to harpoons.
    return {
      name,
      frameRate: RATE,
      parts: [
        { name: 'Trail', add: true, art: tail(light) },
        { name: 'Shot', art: { ...drawn, ...(withBall && { [BALL]: waterBall }) } },
      ],
      clips: {
        ...each(levels, (level) => ({ ...flying, moves: { ...flying.moves, Shot: wearing(level) } })),
        ...(withBall && { [BALL]: clip(0.5, { Trail: () => ({ alpha: 0 }), Shot: wearing(BALL, spin()) }) }),
      },
    };
  };

/**
 * Seconds from the throw of a net until it is gone.
 */
const LENGTH = 0.55;

/**
 * Springs open past its full size, settles at 0.6, then swells and fades, turning slowly
 * throughout.
 */
const opening: Motion = (share) => ({
  ...keys([0, size(0.2)], [0.28, size(1.08)], [0.6, {}], [1, size(1.14, { alpha: 0 })])(share),
  turn: share * 16,
});

/** Where a shot ends: a net of chains for each level, thrown open and gone. */
export const nets =
  (
    name: string,
    looks: Readonly<Record<string, readonly [colour: Colour, radius: number, kind?: 'web' | 'burst' | 'frost']>>,
  ) =>
  (): Rig => {
    const names = Object.keys(looks);
    const light = ([colour, radius]: (typeof looks)[string]) =>
      art(-radius - 8, -radius - 8, radius * 2 + 16, radius * 2 + 16, (pen) =>
        glow(pen, 0, 0, radius + 6, colour, 0.85),
      );
    // The net is painted into a box that starts at 0, 0, while the art is centred on its origin.
    // The pen is therefore moved to the corner first. A radius of 60 makes a box of 136, with 8
    // units to spare on each side.
    const worn = ([colour, radius, kind]: (typeof looks)[string]) => {
      const box = { x: 0, y: 0, w: radius * 2 + 16, h: radius * 2 + 16 };
      return art(-box.w / 2, -box.h / 2, box.w, box.h, (pen) => {
        pen.translate(-box.w / 2, -box.h / 2);
        thrownNet(colour, kind)(pen, box);
      });
    };
    // In the callbacks below, each is the name of a level and hides the helper of that name, so
    // the helper cannot be called inside them.
    return {
      name,
      frameRate: RATE,
      parts: [
        { name: 'Light', add: true, art: each(names, (each) => light(looks[each]!)) },
        { name: 'Net', art: each(names, (each) => worn(looks[each]!)) },
      ],
      clips: each(names, (each) =>
        clip(LENGTH, {
          Light: wearing(each, keys([0, size(0.5)], [0.25, size(1.1)], [0.8, { alpha: 0 }], [1, { alpha: 0 }])),
          Net: wearing(each, opening),
        }),
      ),
    };
  };

/** Marks what the whale's ball has caught. */
export function whaleCircle(): Rig {
  // A soft ring with hooks set evenly around it. The two rings get 7 and 5 hooks, so they do not
  // line up all the way round.
  const ring = (radius: number, arms: number) =>
    art(-92, -92, 184, 184, (pen) => {
      softRing(pen, radius, 10, SPARK, 0.9);
      for (let i = 0; i < arms; i++) {
        // Keeps the turn to this one hook. Otherwise the angles would add up and the spacing would
        // be lost.
        apart(pen, () => {
          pen.rotate((i / arms) * 2 * Math.PI);
          pen.beginPath();
          pen.arc(0, -radius, radius * 0.3, 0.3, 2.6);
          pen.lineWidth = 3.4;
          pen.strokeStyle = '#dcfbff';
          pen.stroke();
        });
      }
    });
  // Shared by the glow and both rings, so that they grow as one.
  const open = keys([0, size(0.1)], [0.6, size(1.15)], [1, {}]);
  // The rings turn against each other while they open. In closing, the size first swells to about
  // 1.04, is 0.88 halfway and ends at 0.02, so the circle seems to draw breath before it
  // collapses.
  return {
    name: 'whale_circle',
    frameRate: RATE,
    parts: [
      { name: 'Glow', add: true, art: halo(88, '#2f9ad8', 0.8) },
      { name: 'Outer', add: true, art: ring(70, 7) },
      { name: 'Inner', add: true, art: ring(42, 5) },
    ],
    clips: {
      El_open: clip(0.35, {
        Glow: open,
        Outer: (share) => ({ ...open(share), turn: share * 80 }),
        Inner: (share) => ({ ...open(share), turn: -share * 80 }),
      }),
      El_wait: clip(1.2, { Glow: breathe(0.1, { times: 2 }), Outer: spin(), Inner: spin(-1) }),
      El_close: clip(
        0.35,
        each(
          ['Glow', 'Outer', 'Inner'],
          () => (share: number) => size(1 + share * 0.5 - share ** 2 * 1.48, { alpha: 1 - share ** 2 }),
        ),
      ),
    },
  };
}

/**
 * Kinds 0 to 3 are a cog, a rivet, an iron shard and a rusty one; a higher number would also give
 * the rusty one.
 */
const scrap = (kind: number): Art =>
  art(-14, -14, 28, 28, (pen) => {
    if (kind === 0) cog(pen, 0, 0, 12, 8, BRASS);
    else if (kind === 1) rivet(pen, 0, 0, 7, COPPER);
    else if (kind === 2) volume(pen, trace('-10,-6 8,-9 11,5 -5,9'), IRON, { hard: true, lineWidth: 1.6, gloss: 0.9 });
    else volume(pen, trace('-11,-3 10,-6 12,1 -9,5'), RUST, { hard: true, lineWidth: 1.6 });
  });

const fireball = art(-64, -64, 128, 128, (pen) => {
  const chance = random('fireball');
  // From a dark, wide ring of puffs to a pale, narrow core. The order matters, as each tone is
  // laid over the one before.
  for (const [tone, reach, far] of [
    [darker(EMBER, 0.55), 40, 26],
    [EMBER, 32, 22],
    [LAMP, 24, 16],
    ['#fff8d8', 17, 8],
  ] as const) {
    for (let i = 0; i < 9; i++) {
      const angle = chance.between(0, 7);
      const [x, y] = [Math.cos(angle) * far, Math.sin(angle) * far];
      const r = reach * chance.between(0.7, 1);
      // Each puff clears to nothing at its own radius, so the square that is filled leaves no
      // edges.
      pen.fillStyle = radial(pen, x, y, r, [fade(tone, 0.7), [0.6, fade(tone, 0.4)], fade(tone, 0)]);
      pen.fillRect(x - r, y - r, r * 2, r * 2);
    }
  }
});

/**
 * Scrap parts in the rig. A blast may use fewer but not more, since there would be no part to
 * move.
 */
const PIECES = 16;

/** What is left of a fish: small ones burst into rivets, large ones explode, and a bear's bomb does both. */
export function death(): Rig {
  // Makes one clip. The reach sets the size of the whole blast, scraps how many pieces fly, and
  // withFire whether the fireball shows.
  const blast = (seed: string, reach: number, scraps: number, seconds: number, withFire: boolean) => {
    const chance = random(seed);
    // Fast at first, then slowing: half of the time already gives 0.875 of the way.
    const out = (share: number) => 1 - (1 - share) ** 3;
    // The flash is drawn with a radius of 70, so this is the factor that takes it to the reach:
    // 130 gives 1.86 and 175 gives 2.5.
    const scale = reach / 70;
    // Parts a clip does not use are given an alpha of 0, as they belong to the rig in all three
    // clips and would otherwise stand there at rest.
    const moves: Record<string, Motion> = {
      Flash: keys(
        [0, size(scale * 0.5)],
        [0.2, size(scale * 1.2)],
        [0.55, size(scale, { alpha: 0 })],
        [1, size(scale, { alpha: 0 })],
      ),
      Wave: (share) => size(scale * (0.1 + out(share)), { alpha: (1 - share) ** 1.2 }),
      Fire: (share) =>
        withFire
          ? size(scale * (0.35 + 0.85 * out(share)), { alpha: Math.max(0, 1 - share * 1.3), turn: share * 30 })
          : { alpha: 0 },
    };
    for (let i = 0; i < PIECES; i++) {
      // Spread evenly over the circle, then nudged by up to 0.3 radians. Sixteen pieces lie 22.5
      // degrees apart before that.
      const angle = (i / scraps) * 2 * Math.PI + chance.between(-0.3, 0.3);
      const far = reach * chance.between(0.6, 1.25);
      const turn = chance.between(-500, 500);
      // The root lets scraps grow more slowly than the blast: at a scale of 2.5 they are only
      // about 1.6 times as large.
      const grown = chance.between(0.6, 1.1) * Math.sqrt(scale);
      // Flies outwards, slowing, while a fall that grows with the square of the share pulls it
      // down by half the reach at the end. It fades over the last third.
      moves[`Scrap${i}`] = (share) =>
        i < scraps
          ? {
              x: Math.cos(angle) * far * out(share),
              y: Math.sin(angle) * far * out(share) + share ** 2 * reach * 0.5,
              turn: turn * share,
              ...size(grown * (1 - share ** 3 * 0.9)),
              alpha: Math.min(1, (1 - share) * 3),
            }
          : { alpha: 0 };
    }
    return clip(seconds, moves);
  };
  // The four kinds take turns, so the eight pieces of the small burst hold two of each.
  const scraps = Array.from({ length: PIECES }, (_, i): Part => ({
    name: `Scrap${i}`,
    art: SCRAPS[i % SCRAPS.length]!,
  }));
  return {
    name: 'death',
    frameRate: RATE,
    parts: [
      { name: 'Fire', art: fireball },
      { name: 'Wave', add: true, art: art(-76, -76, 152, 152, (pen) => softRing(pen, 64, 16, LAMP)) },
      ...scraps,
      {
        name: 'Flash',
        add: true,
        art: art(-72, -72, 144, 144, (pen) => {
          glow(pen, 0, 0, 70, LAMP, 0.9);
          glint(pen, 0, 0, 62, '#fff6d0');
        }),
      },
    ],
    clips: {
      small_blowout: blast('small', 62, 8, 0.6, false),
      big_blowout: blast('big', 130, PIECES, 0.85, true),
      bear_blowout: blast('bear', 175, PIECES, 0.9, true),
    },
  };
}

/**
 * Stands below death, which reads it only when called. A call made while the module is still
 * loading, before this line has run, would throw.
 */
const SCRAPS = [0, 1, 2, 3].map(scrap);

/** The lion's roar tears the water open. */
export function lion(): Rig {
  const ring = art(-96, -96, 192, 192, (pen) => {
    softRing(pen, 78, 26, LAMP);
    softRing(pen, 60, 8, EMBER);
  });
  const claw = art(-150, -60, 300, 120, (pen) => {
    // Three slashes, 34 units apart, drawn level; the part itself is tilted by 28 degrees.
    for (const y of [-34, 0, 34])
      volume(
        pen,
        [
          [-140, y + 22],
          [-40, y - 12],
          [60, y - 16],
          [142, y - 2],
          [50, y + 2],
          [-50, y + 8],
        ],
        '#fff2c8',
        { line: EMBER, lineWidth: 3, gloss: 1 },
      );
  });
  // A ring that starts late but ends with the clip, so the later ones spread faster.
  const wave =
    (late: number): Motion =>
    (share) => {
      // Held at 0 before the start, so that the size does not drop below 0.2. With late at 0.16, a
      // share of 0.58 gives age 0.5, a size of 2.3 and an alpha of about 0.41.
      const age = Math.max(0, (share - late) / (1 - late));
      return size(0.2 + 2.8 * (1 - (1 - age) ** 2), { alpha: share < late ? 0 : (1 - age) ** 1.3 });
    };
  // The rings follow one another at about 0.2 seconds. The claw marks rip open from the upper
  // left, hold, and fade while they drift on.
  return {
    name: 'lion',
    frameRate: RATE,
    parts: [
      { name: 'Rays', scale: 2.4, add: true, art: rays(100, EMBER, 16) },
      ...[0, 1, 2].map((i): Part => ({ name: `Ring${i}`, add: true, art: ring })),
      { name: 'Claw', turn: -28, art: claw },
    ],
    clips: {
      animation: clip(1.3, {
        Rays: keys([0, size(0.3)], [0.3, size(1, { turn: 20 })], [1, size(1.2, { alpha: 0, turn: 60 })]),
        Ring0: wave(0),
        Ring1: wave(0.16),
        Ring2: wave(0.32),
        Claw: keys(
          [0, { scaleX: 0.05, x: -120, y: -80 }],
          [0.22, { scaleX: 1.1 }],
          [0.5, {}],
          [0.85, { alpha: 0, x: 24, y: 16 }],
          [1, { alpha: 0 }],
        ),
      }),
    },
  };
}
