/*
 * Builds the rigs that show winnings: coins that rain or spray, and medals with a board for the
 * amount. The fish medals share one list of parts, in which a bare parent named Medal carries the
 * movement and the pictures hang from it. They differ in their clips: a boss medal gets an open, a
 * running and a close clip for each fish, meant to follow in that order, while a passing one lives
 * its whole life in one clip. A fish's key names both its picture and its clips, so the two must
 * be made from the same string.
 */
import { CORVO_BOSSES, CORVO_MEDAL_FISH } from '../../../v2/src/mirror-corvo/source/symbols';
import { trace } from '../../creatures/curve';
import { glint, volume } from '../../creatures/volume';
import { turningCoin } from '../../hosted/art/coins';
import { apart, glow, random, type Canvas, type Colour, type Pen, type Skin } from '../../kit';
import { both, breathe, keys, spin } from '../../rig/motion';
import { art, type Art, type Clip, type Motion, type Part, type Rig } from '../../rig/rig';
import { rays } from '../../specials/light';
import { portraitOf } from '../fish/fleet';
import {
  anchorSign,
  BRASS,
  chain,
  DEEP,
  EMBER,
  HULL,
  LAMP,
  plate,
  porthole,
  rivet,
  SIGNAL,
  SPARK,
  STEEL,
} from '../look';
import { clip, each, pop, RATE, size, wearing, within } from './moves';

/**
 * Pictures to one full turn of a coin. Both the drawing and the choice of a picture count by it,
 * so they stay in step.
 */
const TURNS = 12;
const COIN = 13;

/**
 * Draws coin0 to coin11, picture i showing the coin i twelfths of a turn round. The keys must
 * match what turned() spells.
 */
const coinArts = (): Record<string, Art> => {
  const draw = turningCoin(COIN * 2, LAMP);
  return each(
    Array.from({ length: TURNS }, (_, i) => `coin${i}`),
    (_, i) => {
      const image = draw(i / TURNS);
      // At two pixels to a unit, the side in units is half the width in pixels. The box is centred
      // on the origin, so a tumbling coin turns about its own middle.
      const side = image.width / 2;
      return { image, detail: 2, x: -side / 2, y: -side / 2, w: side, h: side };
    },
  );
};

/**
 * Names the picture for a number of turns, of which only the fraction counts. The second remainder
 * brings negative input into range: -0.25 becomes 0.75, times 12 is 9, so coin9. A whole turn
 * wraps to coin0, and coin12, which has no picture, is never asked for.
 */
const turned = (share: number) => `coin${Math.floor((((share % 1) + 1) % 1) * TURNS)}`;

/** Coins that rain out of a catch: one turns evenly, the other tumbles. */
export const coin = (): Rig => ({
  name: 'coin',
  frameRate: RATE,
  parts: [{ name: 'Coin', art: coinArts() }],
  clips: {
    coin_01: clip(0.6, { Coin: (share) => ({ show: turned(share) }) }),
    coin_02: clip(0.8, { Coin: (share) => ({ show: turned(share * 2), turn: 360 * share }) }),
  },
});

/**
 * Coins in one spray. Each is a part of its own, all sharing the same twelve pictures.
 */
const SPRAY = 26;

/** A boss that is hit loses coins by the bucket. */
export function coinSpray(): Rig {
  // Chances are drawn here, while the rig is built, and not inside the motions. Each motion
  // therefore depends on its share alone and gives the same pose for the same moment. An added
  // draw shifts the numbers of the coins after it.
  const chance = random('spray');
  const arts = coinArts();
  // Pairs of part name and motion. The parts list and the clip below are both made from these
  // pairs, so a coin cannot have one without the other.
  const flights = Array.from({ length: SPRAY }, (_, i): [string, Motion] => {
    const late = chance.between(0, 0.3);
    const [x, high, from, grown] = [
      chance.between(-190, 190),
      chance.between(150, 290),
      chance.next(),
      chance.between(0.9, 1.6),
    ];
    // The height is a parabola that crosses zero at age 0 and 0.72. With a high of 200 the coin
    // rises about 104 units at age 0.36 and ends 224 below its start. It stays opaque until age
    // 0.8 and has faded out at 1.
    return [
      `Coin${i}`,
      (share) => {
        // A coin's own clock: 0 until it starts, 1 at the end of the clip however late it was.
        // With late at 0.2, a share of 0.6 gives age 0.5. Since late stays near 0.3 at most, the
        // divisor cannot reach zero.
        const age = Math.min(1, Math.max(0, (share - late) / (1 - late)));
        return {
          show: share < late ? '' : turned(from + age * 4),
          x: x * age,
          y: -high * 4 * age * (0.72 - age),
          ...size(grown),
          alpha: Math.min(1, (1 - age) * 5),
        };
      },
    ];
  });
  return {
    name: 'coin_spray',
    frameRate: RATE,
    parts: [
      { name: 'Light', add: true, art: art(-120, -120, 240, 240, (pen) => glow(pen, 0, 0, 118, LAMP, 0.9), 1) },
      ...flights.map(([name]): Part => ({ name, art: arts })),
    ],
    clips: {
      run: clip(1.5, {
        ...Object.fromEntries(flights),
        Light: keys([0, size(0.3)], [0.15, size(1.2)], [0.6, { alpha: 0 }], [1, { alpha: 0 }]),
      }),
    },
  };
}

/** A fish, as large as a porthole lets it be. */
function face(id: number, radius: number): (pen: Pen) => void {
  let side: Canvas | undefined;
  return (pen) => {
    // The fish is fetched when the pen runs, not when face is called.
    side ??= portraitOf(id);
    // The tighter side decides, so the fish keeps its proportions. With radius 82 the room is
    // 155.8 by 131.2; a picture of 300 by 200 gets the smaller of 0.519 and 0.656 and ends up
    // 155.8 wide and about 104 high.
    const fit = Math.min((radius * 1.9) / side.width, (radius * 1.6) / side.height);
    const [w, h] = [side.width * fit, side.height * fit];
    pen.drawImage(side, -w / 2, -h / 2, w, h);
  };
}

/**
 * The box is 4 units wider than the radius on each side, to leave room for the rim.
 */
const portrait = (id: number, radius: number, rim: Colour, light: Colour): Art =>
  art(-radius - 4, -radius - 4, radius * 2 + 8, radius * 2 + 8, (pen) =>
    porthole(
      pen,
      0,
      0,
      radius,
      (inner) => {
        // The light goes on first and sits a little below the middle, so that the fish is painted
        // over it.
        glow(inner, 0, radius * 0.3, radius, light, 0.7);
        face(id, radius)(inner);
      },
      rim,
    ),
  );

/**
 * The box reaches 14 units past the board at either end, because the tails stick out by 12 and
 * their outline needs the rest.
 */
const board = (w: number, h: number, skin: Skin): Art =>
  art(-w / 2 - 14, -h / 2 - 6, w + 28, h + 12, (pen) => {
    // A notched tail on each side, mirrored by the sign. Its inner end lies 16 units inside the
    // board, so the tails must be painted before the plate that covers those ends.
    for (const side of [-1, 1])
      volume(
        pen,
        [
          [side * (w / 2 - 16), -h * 0.3],
          [side * (w / 2 + 12), -h * 0.42],
          [side * (w / 2 + 4), 0],
          [side * (w / 2 + 12), h * 0.42],
          [side * (w / 2 - 16), h * 0.3],
        ],
        skin.bottom,
        { hard: true, lineWidth: 2.4 },
      );
    plate(pen, { x: -w / 2, y: -h / 2, w, h }, { skin, radius: h * 0.32, rim: 3.4, bolts: 2.4 });
  });

/**
 * The box ends at y 0 and the links go up from there, so the part can be placed at the top of a
 * porthole's rim. A length of 60 gives six points, from -54 to -4.
 */
const hang = (length: number): Art =>
  art(-12, -length, 24, length, (pen) =>
    chain(
      pen,
      Array.from({ length: Math.ceil(length / 10) }, (_, i) => [0, -length + 6 + i * 10] as const),
      6,
      STEEL,
    ),
  );

/**
 * What sets one fish medal apart from another; parts() turns it into the list of parts.
 */
interface Medal {
  readonly name: string;
  /** Whom it shows, by the names of its pictures. */
  readonly stars: Readonly<Record<string, number>>;
  /**
   * Of the porthole. The places of the rays, the chain, the fish and the glint follow from it, but
   * the board's place does not: that comes from amount and must be chosen to suit.
   */
  readonly radius: number;
  /** Where readers write the amount, below the middle, and how wide it may be. */
  readonly amount: readonly [y: number, w: number, h: number];
  readonly rim: Colour;
  /**
   * Colours both the rays and the glow behind the fish.
   */
  readonly light: Colour;
  /**
   * Dresses the board; its bottom tone also paints the tails.
   */
  readonly skin: Skin;
}

/** A porthole on a chain, and a board for what its fish has paid. */
const parts = ({ stars, radius, amount: [y, w, h], rim, light, skin }: Medal): Part[] => [
  { name: 'Medal', bare: true },
  { name: 'Rays', parent: 'Medal', at: [0, -radius * 0.3], scale: radius / 50, add: true, art: rays(84, light, 14) },
  { name: 'Chain', parent: 'Medal', at: [0, -radius], art: hang(60) },
  { name: 'Board', parent: 'Medal', at: [0, y], art: board(w, h, skin) },
  {
    name: 'Star',
    parent: 'Medal',
    at: [0, -radius * 0.3],
    art: Object.fromEntries(Object.entries(stars).map(([name, id]) => [name, portrait(id, radius, rim, light)])),
  },
  {
    name: 'Glint',
    parent: 'Medal',
    at: [-radius * 0.5, -radius],
    add: true,
    art: art(-22, -22, 44, 44, (pen) => glint(pen, 0, 0, 20, '#fff6d0')),
  },
];

/**
 * Falls in from 260 units above and swings past its place by 16, 7 and 3 units before it rests.
 * The empty pose is the place of rest.
 */
const drop: Motion = keys([0, { y: -260 }], [0.45, { y: 16 }], [0.65, { y: -7 }], [0.82, { y: 3 }], [1, {}]);
const unroll: Motion = keys([0, { scaleX: 0.06 }], [0.6, { scaleX: 1.07 }], [1, {}]);
/**
 * Dips 10 units before it rises. The closing clip takes only its y.
 */
const lift: Motion = keys([0, {}], [0.35, { y: 10 }], [1, { y: -220, alpha: 0 }]);
const fading: Motion = keys([0, {}], [1, { alpha: 0 }]);
/**
 * The children that have a picture. They are faded one by one, while their bare parent only moves.
 */
const ALL = ['Rays', 'Chain', 'Board', 'Star', 'Glint'];
/**
 * Five swells in a clip, between 0.3 and 1.3 in size. The absolute value folds the negative
 * half-waves up, so the glint does not flip over.
 */
const twinkle: Motion = (share) => size(0.3 + Math.abs(Math.sin(share * 5 * Math.PI)), { turn: share * 90 });

/** The whole life of a medal in one clip: it drops, shows its board, and is drawn up again. */
function whole(star: string, seconds: number, boardAt: number): Clip {
  // Motions run on shares of the clip, so seconds are divided by its length. In a clip of 3.1
  // seconds the drop ends at 0.161 and the leaving starts at 0.903. A clip must last longer than
  // 0.8 seconds, or the two would overlap.
  const [come, go] = [0.5 / seconds, (seconds - 0.3) / seconds];
  const fade = within(go, 1, fading);
  // The board waits for boardAt and takes 0.35 seconds to unroll. The children all carry the same
  // fade, timed to the last 0.3 seconds in which the medal is drawn up.
  return clip(seconds, {
    Medal: both(within(0, come, drop), within(go, 1, keys([0, {}], [0.35, { y: 10 }], [1, { y: -200 }]))),
    Star: wearing(star, both(fade, breathe(0.03, { times: 3 }))),
    Chain: fade,
    Board: both(fade, within(boardAt / seconds, (boardAt + 0.35) / seconds, unroll)),
    Rays: both(fade, spin(0.3)),
    Glint: both(fade, twinkle),
  });
}

/** A medal that stays as long as its counting takes. */
const staged = (star: string): Record<string, Clip> => ({
  [`${star}_open`]: clip(1.05, {
    Medal: within(0, 0.6, drop),
    Star: wearing(star),
    Board: within(0.55, 0.95, unroll),
    Rays: both(pop, spin(0.15)),
    Glint: twinkle,
  }),
  [`${star}_running`]: clip(1.8, { Star: wearing(star, breathe(0.04, { times: 2 })), Rays: spin(0.4), Glint: twinkle }),
  [`${star}_close`]: clip(0.4, {
    // The alpha of lift is dropped here because the children fade themselves. Star stands after
    // the shared fades on purpose: the later key wins, and Star must also say which fish it wears.
    Medal: (share) => ({ y: lift(share).y }),
    ...each(ALL, () => fading),
    Star: wearing(star, fading),
  }),
});

/**
 * Returns a builder, so the rig is only put together when that is called. For id 104 the picture
 * is symbol104 and the clips are symbol104_open, symbol104_running and symbol104_close. An id
 * given twice would yield one picture and one set of clips.
 */
const boss = (name: string, ids: readonly number[], look: Pick<Medal, 'rim' | 'light' | 'skin'>) => (): Rig => {
  const stars = Object.fromEntries(ids.map((id) => [`symbol${id}`, id]));
  return {
    name,
    frameRate: RATE,
    parts: parts({ name, stars, radius: 82, amount: [92, 270, 66], ...look }),
    clips: Object.assign({}, ...Object.keys(stars).map(staged)) as Rig['clips'],
  };
};

export const medalA = boss('medal_a', [104, 105], { rim: LAMP, light: EMBER, skin: SIGNAL });
export const medalC = boss('medal_c', CORVO_BOSSES, { rim: BRASS, light: LAMP, skin: HULL });

/**
 * For fish that need no counting: one clip for each, named like its picture.
 */
const passing =
  (
    name: string,
    ids: readonly number[],
    seconds: number,
    boardAt: number,
    amount: Medal['amount'],
    light: Colour,
    skin: Skin,
  ) =>
  (): Rig => {
    // Ids are padded to three digits, so 7 becomes symbol007. The boss medals do not pad, so a
    // short id would be spelt differently there.
    const stars = Object.fromEntries(ids.map((id) => [`symbol${String(id).padStart(3, '0')}`, id]));
    return {
      name,
      frameRate: RATE,
      parts: parts({ name, stars, radius: 52, amount, rim: BRASS, light, skin }),
      clips: each(Object.keys(stars), (star) => whole(star, seconds, boardAt)),
    };
  };

export const medalB = passing('medal_b', CORVO_MEDAL_FISH, 3.1, 0.9, [70, 206, 46], LAMP, HULL);
/**
 * Its board starts to unroll at 0.3 seconds, while the medal is still falling until 0.5.
 */
export const medalE = passing('medal_e', [200, 201, 202], 2.85, 0.3, [90, 212, 48], SPARK, SIGNAL);

/** The small medal: an anchor behind the amount, which springs up and is gone. */
export function medalD(): Rig {
  // The amount that readers write on it swells by the same curve.
  const beat = keys(
    [0, size(0.02)],
    [0.08, size(0.02)],
    [0.14, size(1.35)],
    [0.21, size(0.92)],
    [0.24, {}],
    [0.42, size(1.05)],
    [0.63, {}],
    [0.84, size(1.05)],
    [0.94, size(1.16)],
    [1, size(0.02)],
  );
  // The beat sits on the bare parent, so rays, anchor and board swell together and need only their
  // own small motions.
  return {
    name: 'medal_d',
    frameRate: RATE,
    parts: [
      { name: 'Medal', bare: true },
      { name: 'Rays', parent: 'Medal', add: true, art: rays(92, LAMP, 12) },
      {
        name: 'Anchor',
        parent: 'Medal',
        at: [0, -6],
        art: art(-52, -52, 104, 104, (pen) => anchorSign(pen, 0, 0, 96, BRASS)),
      },
      { name: 'Board', parent: 'Medal', at: [0, 5], art: board(196, 42, DEEP) },
    ],
    clips: {
      play: clip(2.38, {
        Medal: beat,
        Rays: spin(0.3),
        // Rocks 5 degrees to either side, three times, and is upright again at the end.
        Anchor: (share) => ({ turn: 5 * Math.sin(share * 6 * Math.PI) }),
      }),
    },
  };
}

/** Beside a special weapon's gun, counting what it wins. Readers mirror it both ways: it bears no sign that minds. */
export function medalG(): Rig {
  // Where the medal hangs, measured from the rig's origin. The chain's box is made from the same
  // numbers and so follows if they change.
  const [x, y] = [-141, -77];
  const shown = { alpha: 1 };
  // Moves the medal, and whatever else is named. The chain is no child of Medal, so it neither
  // pops nor shrinks with it and needs a fade of its own.
  const clips = (motion: Motion, more: Record<string, Motion> = {}) => ({ Medal: motion, ...more });
  return {
    name: 'medal_g',
    frameRate: RATE,
    parts: [
      {
        name: 'Chain',
        art: art(x, y, -x + 10, -y + 10, (pen) => chain(pen, trace('-6,-4 -20,-13 -36,-20 -52,-28 -66,-38'), 7, STEEL)),
      },
      { name: 'Medal', at: [x, y], bare: true },
      {
        name: 'Rays',
        parent: 'Medal',
        add: true,
        art: art(
          -116,
          -50,
          232,
          100,
          (pen) => {
            // Flattens the round glow into an ellipse: a radius of 114 becomes 49 in height, just
            // inside the box's 50.
            pen.scale(1, 0.43);
            glow(pen, 0, 0, 114, SPARK, 0.9);
          },
          1,
        ),
      },
      {
        name: 'Board',
        parent: 'Medal',
        art: art(-92, -32, 184, 64, (pen) => {
          // The plate gets no bolts of its own, since four rivets are set by hand below, clear of
          // the small portholes at its ends.
          plate(pen, { x: -80, y: -25, w: 160, h: 50 }, { skin: DEEP, radius: 20, rim: 4, bolts: 0 });
          for (const side of [-1, 1]) {
            // The shift must stay inside this call, or the rivets and the second porthole would
            // land in the wrong place.
            apart(pen, () => {
              pen.translate(side * 80, 0);
              porthole(pen, 0, 0, 11, (inner) => glow(inner, 0, 0, 11, SPARK));
            });
            for (const end of [-1, 1]) rivet(pen, side * 56, end * 20, 2.6);
          }
        }),
      },
    ],
    clips: {
      open: clip(0.5, clips(pop, { Chain: keys([0, { alpha: 0 }], [1, shown]) })),
      running: clip(1.6, { Rays: breathe(0.12, { times: 2 }) }),
      close: clip(0.4, clips(keys([0, {}], [0.3, size(1.1)], [1, size(0.02)]), { Chain: fading })),
    },
  };
}
